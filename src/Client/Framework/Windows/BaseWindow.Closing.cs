using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>How the player closes a window: by its button, a tap beside it or the back key. Some also close by themselves.</summary>
public partial class BaseWindow
{
    Routine? maskHold;

    /// <summary>
    /// A window may open just as the player taps. That tap was meant for what lay there before, and he has not seen the window yet, so the
    /// mask takes presses only once the window stands.
    /// </summary>
    void HoldMask(Image mask)
    {
        var cover = GroupOf(mask.Object);
        cover.Interactable = false;
        maskHold?.Stop(); // another question has taken the place of the one before
        maskHold = InvokeLater(() => cover.Interactable = true, AnimationTime);
    }

    /// <summary>A tap on the dimmed background closes the window as its cross does.</summary>
    public virtual void OnCloseBkg()
    {
        if (isAnimating || !ClickBgClose)
            return;
        OnClickClose();
        App.AudioManager.PlaySound(AudioPath.WinCloseNew);
    }

    /// <summary>Handles the close button.</summary>
    public virtual void OnClickClose()
    {
        App.WindowManager.CloseWindow(this);
        App.WindowManager.CheckShowHide();
    }

    /// <summary>
    /// The back key. A window without a button for it closes as by a tap beside it, and one that wants an answer, such as a vote, stays.
    /// False if the key is rather to ask whether to quit, since nothing else is left to do.
    /// </summary>
    protected internal virtual bool PressClose()
    {
        if (CloseButton is { } button)
        {
            if (!isAnimating && button.Interactable)
            {
                App.AudioManager.PlaySound(AudioPath.WinCloseNew);
                (ScreenButton ?? button).OnClick.Invoke();
            }
        }
        else
            OnCloseBkg();
        return true;
    }

    /// <summary>The button that closes this window: a cross, or else an arrow back or one that sounds like closing, such as "cancel".</summary>
    internal Button? CloseButton
    {
        get
        {
            var buttons = Object.GetComponentsInChildren<Button>();
            return buttons.Find(button => button.Style == "close")
                ?? buttons.Find(button => button is { Style: "back" } or BaseButton { isCloseBtn: true });
        }
    }

    /// <summary>
    /// An unseen button over the whole screen. It lies under a list or a hint that has opened over this window, which a tap anywhere
    /// beside it closes.
    /// </summary>
    Button? ScreenButton
    {
        get
        {
            // No other button reaches beyond the screen's corner.
            var corner = new Vector2(App.DeviceManager.GetScreenWidth(), App.DeviceManager.GetScreenHeight()) / 2;
            var met = Stage.Single<FlatWorld>().HitTest(corner + Vector2.One);
            return met?.GetComponentInParents<BaseWindow>() == this ? met.GetComponentInParents<Button>() : null;
        }
    }

    /// <summary>A menu or a bubble, which closes at any tap beside it.</summary>
    protected internal virtual bool IsPassing => false;

    /// <summary>What the window asks or offers has been settled without it: it then closes by itself.</summary>
    protected virtual bool IsSettled => false;

    protected override void OnLateFrame()
    {
        if (!IsClosing && IsSettled)
            App.WindowManager.CloseWindow(this);
    }
}

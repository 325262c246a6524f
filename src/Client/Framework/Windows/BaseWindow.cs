using System.Numerics;

namespace Lumora.Client.Framework;

public enum WindowActionType
{
    None,
    Default,
}

/// <summary>
/// Base of every window. Its template has the panel "Group" and, where the world behind is dimmed, the image "MaskBg".
/// The manager calls, once: <see cref="AppearAction"/>, <see cref="InitUI"/>; at each opening: <see cref="Open"/>;
/// at the end: <see cref="Close"/> and <see cref="CloseAction"/>.
/// </summary>
public class BaseWindow : BaseBehaviour
{
    /// <summary>Duration of the open and close animations, in seconds.</summary>
    public const float AnimationTime = 0.2f;

    const float Drop = -100;

    public WindowActionType windowActionType;

    // ---- how the window behaves, written at the root of its template ----

    /// <summary>What becomes of the other windows when it opens, and of it when they do.</summary>
    public WindowType windowType;

    public WindowLayer windowLayer;

    /// <summary>A higher number is stacked higher in the layer; a window without one goes on top.</summary>
    public int showPriority;

    /// <summary>The panel slides in and out; others only fade, and can be used at once.</summary>
    public bool m_animation;

    /// <summary>It fills the screen, and the player goes back from it. It fades as a whole, over the scenery or the table.</summary>
    public bool coversScreen;

    /// <summary>It shows by itself and leaves the player where he is.</summary>
    public bool isNotice;

    /// <summary>While it is open, the masks of the other windows stay as they are.</summary>
    public bool keepsMasks;

    /// <summary>A tap on the mask closes the window.</summary>
    public bool ClickBgClose = true;

    /// <summary>Keeps the mask's colour as the template has it.</summary>
    public bool m_useInspectorMaskBgColor;

    [SetByCode]
    public Image? maskBg;

    protected bool isAnimating;
    float bgAlpha = -1;
    double openedAt;
    Vector3? rest;
    bool counted,
        maskClickBound;
    int generation;

    /// <summary>Number of open windows in this scene; some features delay their animations until it is zero.</summary>
    public static int CurDisplayWindowCount
    {
        get => Stage.Current.Single<Counter>().Value;
        set
        {
            var counter = Stage.Current.Single<Counter>();
            counter.Value = value;
            if (value == 0)
                counter.Generation++;
        }
    }

    /// <summary>The close animation is running; the key can already be opened again.</summary>
    internal bool IsClosing { get; set; }

    // ---- what the manager calls ----

    /// <summary>One-time setup, called before the first <see cref="Open"/>.</summary>
    public virtual void InitUI()
    {
        if (m_useInspectorMaskBgColor || MaskImage is not { } mask)
            return;
        maskBg = mask;
        mask.Alpha = App.SceneController.GetCurSceneKey() == SceneConst.Game ? 0.6f : 0.8f;
    }

    /// <summary>Shows the given arguments. Also called when the window is already open.</summary>
    public virtual void Open(object?[] data)
    {
        Count();
        openedAt = Stage.Current.Clock.Time;
        if (maskClickBound || MaskImage is not { } mask)
            return;
        maskClickBound = true;
        mask.TakesPresses = true;
        var trigger = mask.Object.GetComponent<EventTrigger>() ?? mask.Object.AddComponent<EventTrigger>();
        trigger.Add(PointerKind.Click, _ => OnMaskTapped());
    }

    /// <summary>Unpacks the arguments of <see cref="Open"/> and logs wrong ones.</summary>
    protected WindowArgs Args(object?[] data) => new(Object.Name, data);

    /// <summary>A window may open just as the player taps. That tap was meant for what lay there before, and he has not seen the window yet.</summary>
    void OnMaskTapped()
    {
        if (Stage.Current.Clock.Time - openedAt >= AnimationTime)
            OnCloseBkg();
    }

    /// <summary>A tap on the dimmed background closes the window as its cross does.</summary>
    public virtual void OnCloseBkg()
    {
        if (isAnimating || !ClickBgClose)
            return;
        OnClickClose();
        App.AudioManager.PlaySound(AudioPath.WinCloseNew);
    }

    /// <summary>The button that closes this window: a cross, or else an arrow back or "cancel".</summary>
    internal Button? CloseButton
    {
        get
        {
            var buttons = Object.GetComponentsInChildren<Button>();
            return buttons.Find(button => button.Style == "close")
                ?? buttons.Find(button => button is { Style: "back" } or { Object.Name: "cancelBtn" or "BtnCloseBg" });
        }
    }

    /// <summary>
    /// Lies under a list or a hint that has opened over this window, which a tap anywhere closes. No other button reaches beyond the screen.
    /// </summary>
    Button? SheetBelowList
    {
        get
        {
            var screen = new Vector2(App.DeviceManager.GetScreenWidth(), App.DeviceManager.GetScreenHeight());
            var met = Stage.Single<FlatWorld>().HitTest(screen / 2 + Vector2.One);
            return met?.GetComponentInParents<BaseWindow>() == this ? met.GetComponentInParents<Button>() : null;
        }
    }

    /// <summary>A menu or a bubble, which closes at any tap beside it.</summary>
    protected internal virtual bool IsPassing => false;

    /// <summary>
    /// The back key. A window without a button for it closes as by a tap beside it. False for one that wants an answer, such as a vote.
    /// </summary>
    protected internal virtual bool PressClose()
    {
        if (CloseButton is { } button)
        {
            if (!isAnimating && button.Interactable)
            {
                App.AudioManager.PlaySound(AudioPath.WinCloseNew);
                (SheetBelowList ?? button).OnClick.Invoke();
            }
            return true;
        }
        OnCloseBkg();
        return isAnimating || IsClosing;
    }

    /// <summary>What the window asks or offers has been settled without it: it then closes by itself.</summary>
    protected virtual bool IsSettled => false;

    protected override void OnLateFrame()
    {
        if (!IsClosing && IsSettled)
            App.WindowManager.CloseWindow(this);
    }

    /// <summary>From here on the window hears no events, though it stays until its animation ends.</summary>
    public virtual void Close(object?[] data)
    {
        App.MessageCenter.RemoveListenerByTarget(this);
        Uncount();
        var appearing = isAnimating;
        Clear();
        isAnimating = appearing; // a window that is still appearing goes at once
        FeatureHooks.Current.RaiseWindowClosed();
    }

    /// <summary>Ends the running animations.</summary>
    public virtual void Clear() => ClearSequences();

    /// <summary>Handles the close button.</summary>
    public virtual void OnClickClose()
    {
        App.WindowManager.CloseWindow(this);
        App.WindowManager.CheckShowHide();
    }

    public virtual void AppearAction()
    {
        if (coversScreen)
        {
            FadeIn(Sheet).Set(OnCovering);
            return;
        }
        if (isAnimating || !HasPanel(out var group, out var mask))
            return;
        if (!CheckHasOtherWindow())
            FadeIn(GroupOf(mask.Object));
        if (!m_animation)
        {
            FadeIn(group);
            return;
        }
        isAnimating = true;
        var home = Rest(group);
        group.Transform.LocalPosition = home with { Y = home.Y + Drop };
        if (bgAlpha == -1)
            bgAlpha = mask.Alpha;
        group.Alpha = 0;
        group.Interactable = false;
        AddSequence(
            Stage
                .Tweens.Play(Tween.FadeGroup(group, 1, AnimationTime).With(Eases.InSine))
                .Set(() =>
                {
                    isAnimating = false;
                    group.Interactable = true;
                })
        );
        Play(Tween.MoveLocalY(group.Transform, home.Y, AnimationTime).With(Eases.InSine));
        Play(Tween.Fade(mask, bgAlpha, AnimationTime).With(Eases.InSine));
    }

    /// <summary>Plays the close animation. Must call <paramref name="done"/> exactly once, when the window may be destroyed.</summary>
    public virtual void CloseAction(Action done)
    {
        if (coversScreen)
        {
            FadeAway(done);
            return;
        }
        if (isAnimating || !HasPanel(out var group, out var mask))
        {
            done();
            return;
        }
        if (!CheckHasOtherWindow())
            Play(Tween.FadeGroup(GroupOf(mask.Object), 0, AnimationTime));
        if (!m_animation)
        {
            Sheet.BlocksPresses = false;
            AddSequence(Stage.Tweens.Play(Tween.FadeGroup(group, 0, AnimationTime)).AppendCallback(done));
            return;
        }
        isAnimating = true;
        var home = group.Transform.LocalPosition = Rest(group);
        group.Interactable = false;
        group.Alpha = 1;
        AddSequence(
            Stage
                .Tweens.Play(Tween.FadeGroup(group, 0, AnimationTime).With(Eases.OutSine))
                .AppendCallback(() =>
                {
                    isAnimating = false;
                    done();
                })
        );
        Play(Tween.MoveLocalY(group.Transform, home.Y + Drop, AnimationTime).With(Eases.OutSine));
    }

    /// <summary>Uncovers what lies below the window, which can be pressed at once.</summary>
    protected void FadeAway(Action done)
    {
        Sheet.BlocksPresses = false;
        AddSequence(Stage.Tweens.Play(Tween.FadeGroup(Sheet, 0, AnimationTime)).AppendCallback(done));
    }

    /// <summary>The window now hides the whole screen, so what lies below it need not be drawn.</summary>
    protected virtual void OnCovering() { }

    // ---- the mask ----

    public bool CheckShowMaskBg()
    {
        maskBg?.Object.SetActive(true);
        return maskBg != null;
    }

    public void HideMaskBg() => maskBg?.Object.SetActive(false);

    /// <summary>Whether a window with a mask lies below this one, which then keeps the world dim.</summary>
    public bool CheckHasOtherWindow()
    {
        if (Transform.Parent is not { } layer)
            return false;
        for (var i = Transform.SiblingIndex - 1; i >= 0; i--)
            if (layer.Child(i).Object is { ActiveSelf: true } below && below.GetComponent<BaseWindow>() is { maskBg: not null })
                return true;
        return false;
    }

    // ---- position ----

    public void SetParent(Transform parent, Vector3 position)
    {
        Transform.SetParent(parent);
        SetLocalPosition(position);
    }

    public void SetLocalPosition(Vector3 position) => Transform.AnchoredPosition = new(position.X, position.Y);

    protected override void OnDestroy()
    {
        Uncount();
        base.OnDestroy();
    }

    protected CanvasGroup Sheet => GroupOf(Object);

    Image? MaskImage => Transform.Find("MaskBg")?.Object.GetComponent<Image>();

    static CanvasGroup GroupOf(SceneObject part) => part.GetComponent<CanvasGroup>() ?? part.AddComponent<CanvasGroup>();

    bool HasPanel(out CanvasGroup group, out Image mask)
    {
        (group, mask) = (null!, null!);
        if (Transform.Find("Group")?.Object is not { } panel || MaskImage is not { } image)
            return false;
        (group, mask) = (GroupOf(panel), image);
        return true;
    }

    /// <summary>What opens before its scene is shown appears with that.</summary>
    protected Sequence FadeIn(CanvasGroup group)
    {
        group.Alpha = Stage.Scenes.IsComplete ? 0 : 1;
        var fade = Stage.Tweens.Play(Tween.FadeGroup(group, 1, AnimationTime));
        AddSequence(fade);
        return fade;
    }

    /// <summary>The panel's position in the template.</summary>
    Vector3 Rest(CanvasGroup group) => rest ??= group.Transform.LocalPosition;

    void Play(Tween motion) => AddSequence(Stage.Tweens.Play(motion));

    // A window is counted once even if reopened, and not at all in a later scene.
    void Count()
    {
        if (counted)
            return;
        var counter = Stage.Single<Counter>();
        (counted, generation) = (true, counter.Generation);
        counter.Value++;
    }

    void Uncount()
    {
        if (!counted)
            return;
        counted = false;
        var counter = Stage.Single<Counter>();
        if (generation == counter.Generation)
            counter.Value--;
    }

    sealed class Counter
    {
        public int Value,
            Generation;
    }
}

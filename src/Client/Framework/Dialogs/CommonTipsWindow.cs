/*
 * Shows one of three explanatory bubbles and hides it again without closing the window. Open
 * creates the view with no bubble visible; a Show method then picks one, and KeepOnScreen works on
 * the bubble picked last. While the window is up, OnFrame watches the first touch and hides
 * everything unless the touch began on that bubble. The view outlives Hide, so a Show method can
 * bring the window back.
 */
using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>A tooltip attached to the question mark of a room option. A press outside hides it.</summary>
public sealed class CommonTipsWindow : BaseWindow
{
    CommonTipsWindowView? view;

    /// <summary>The bubble that shows.</summary>
    Transform? tipsRectTransform;

    public override void Open(object?[] data)
    {
        base.Open([]);
        view = CreateView<CommonTipsWindowView>();
        InitView();
    }

    public void InitView()
    {
        Object.SetActive(true);
        HideBubbles();
    }

    public void ShowFanTips() => Show(view?.MaxFenRectTransform);

    public void ShowDifenTips() => Show(view?.HorseDifenRectTransform);

    public void ShowDeadHorseScoreTips() => Show(view?.DeadHorseScoreRectTransform);

    public void Show(Transform? bubble)
    {
        tipsRectTransform = bubble;
        if (view?.CommonTipsWindowRectTransform is { } root)
            root.LocalScale = Vector3.One;
        Object.SetActive(true);
        // Clearing all bubbles first leaves at most one visible; with a null bubble none shows.
        HideBubbles();
        bubble?.Object.SetActive(true);
    }

    /// <summary>Mirrors a bubble that would leave the screen on the right, so that its tail stays on the question mark.</summary>
    public void KeepOnScreen()
    {
        if (tipsRectTransform is not { } bubble)
            return;
        // The distance is taken without its sign because an earlier mirroring may have made x
        // negative, and the test must ask about the place on the right. With the window at 500, x
        // 100, width 300 and half a screen of 640, 500 + 100 + 150 = 750 is too far, so x becomes
        // -100.
        var offset = MathF.Abs(bubble.LocalPosition.X);
        var mirrored = Transform.Position.X + offset + bubble.Width / 2 > Stage.Single<FlatWorld>().Size.X / 2;
        bubble.Object.GetComponent<Image>()!.Mirrored = mirrored;
        App.DisplayUtils.SetLocalPosX(bubble, mirrored ? -offset : offset);
    }

    public void Hide()
    {
        HideBubbles();
        Object.SetActive(false);
    }

    protected internal override bool IsPassing => true;

    protected internal override bool PressClose()
    {
        Hide();
        return true;
    }

    protected override void OnFrame()
    {
        // Only a touch that begins in this frame counts; one held or dragged from before does not
        // hide the tooltip.
        if (Stage.Host.Input.Touches is [{ Phase: Engine.Platform.TouchPhase.Began } touch, ..] && !IsOnBubble(touch.Position))
            Hide();
    }

    bool IsOnBubble(Vector2 pixels)
    {
        if (tipsRectTransform is not { } bubble)
            return false;
        // The press is converted from pixels to this transform's coordinates, to be compared with
        // the bubble's LocalPosition. A bubble 300 wide is hit less than 150 from its centre.
        var point = Transform.ToFlat(Stage.Single<FlatWorld>().ToPlane(pixels));
        var away = point - new Vector2(bubble.LocalPosition.X, bubble.LocalPosition.Y);
        return MathF.Abs(away.X) < bubble.Width / 2 && MathF.Abs(away.Y) < bubble.Height / 2;
    }

    void HideBubbles()
    {
        view?.MaxFenRectTransform?.Object.SetActive(false);
        view?.HorseDifenRectTransform?.Object.SetActive(false);
        view?.DeadHorseScoreRectTransform?.Object.SetActive(false);
    }
}

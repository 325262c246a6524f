using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>A tooltip attached to the question mark of a room option. A press outside hides it.</summary>
public sealed class CommonTipsWindow : BaseWindow
{
    CommonTipsWindowView? view;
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
        HideBubbles();
        bubble?.Object.SetActive(true);
    }

    /// <summary>Mirrors a bubble that would leave the screen on the right, so that its tail stays on the question mark.</summary>
    public void KeepOnScreen()
    {
        if (tipsRectTransform is not { } bubble)
            return;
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

    protected override void OnFrame() => HandleTouchEvent();

    void HandleTouchEvent()
    {
        if (!Object.Active)
            return;
        var input = Stage.Host.Input;
        if (input.Touches is [{ Phase: Engine.Platform.TouchPhase.Began } touch, ..])
            OnTouchStart(touch.Position);
    }

    void OnTouchStart(Vector2 pixels)
    {
        if (!Object.Active)
            return;
        if (tipsRectTransform is not { } bubble)
        {
            Object.SetActive(false);
            return;
        }
        var point = Transform.ToFlat(Stage.Single<FlatWorld>().ToPlane(pixels));
        var away = point - new Vector2(bubble.LocalPosition.X, bubble.LocalPosition.Y);
        if (MathF.Abs(away.X) < bubble.Width / 2 && MathF.Abs(away.Y) < bubble.Height / 2)
            return;
        Hide();
    }

    void HideBubbles()
    {
        view?.MaxFenRectTransform?.Object.SetActive(false);
        view?.HorseDifenRectTransform?.Object.SetActive(false);
        view?.DeadHorseScoreRectTransform?.Object.SetActive(false);
    }
}

/// <summary>The window's parts, bound by their order in its reference list.</summary>
public sealed class CommonTipsWindowView : PureUIView
{
    public Transform? CommonTipsWindowRectTransform,
        MaxFenRectTransform,
        HorseDifenRectTransform,
        DeadHorseScoreRectTransform;
    public Text? MaxFenTipsText,
        HorseDifenTipsText,
        DeadHorseScoreTipsText;

    protected override void OnInit(Transform trans)
    {
        base.OnInit(trans);
        if (trans.Object.GetComponent<UIItemReference>()?.itemVarList is not { Count: > 0 } items)
            return;
        CommonTipsWindowRectTransform = items[0].Target;
        (MaxFenRectTransform, MaxFenTipsText) = (items[1].Target, TextOf(items[2]));
        (HorseDifenRectTransform, HorseDifenTipsText) = (items[3].Target, TextOf(items[4]));
        (DeadHorseScoreRectTransform, DeadHorseScoreTipsText) = (items[5].Target, TextOf(items[6]));
    }

    static Text? TextOf(UIItemVariable item) => item.Target.Object.GetComponent<Text>();
}

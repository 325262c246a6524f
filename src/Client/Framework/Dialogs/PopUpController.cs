using System.Collections;

namespace Lumora.Client.Framework;

/// <summary>Functions of the pop-up controller; only the two of the hint exist.</summary>
public static class PopUpConst
{
    public const int POPUP_SHOW = 10001,
        POPUP_HIDE = 10002,
        TOAST_SHOW = 10003,
        TIPS_SHOW = 10004,
        TIPS_HIDE = 10005,
        HINT_SHOW = 10006,
        HINT_HIDE = 10007,
        REQUESTMASK_SHOW = 10008,
        REQUESTMASK_HIDE = 10009,
        SVR_SHOW = 10010,
        SVR_HIDE = 10011,
        PaymentHint_SHOW = 10012,
        PaymentHint_HIDE = 10013,
        DIAMOND_BUY_SHOW = 10014,
        DIAMOND_BUY_HIDE = 10015,
        PRIVACYPOLICY_SHOW = 10016,
        PRIVACYPOLICY_HIDE = 10017;
}

/// <summary>Content of a hint or of a server notice board.</summary>
public sealed class PopUpStruct
{
    /// <summary>For a board: 0 maintenance (closing it quits the game), 1 a notice.</summary>
    public int type;
    public string title = "",
        text = "",
        textFlow = "";
    public float blackAlpha = 0.7f,
        stayTime = -1,
        height = 66,
        width = 720;

    /// <summary>Seconds until a hint hides; 0 lets it stay.</summary>
    public float duration;
    public bool isAutoClose = true,
        closeBtnV = true;
    public bool isHorizonCenter,
        isVerticalCenter,
        tapClose,
        isShowDots;

    /// <summary>A hint at the table stands just above the own hand, where it covers no discard.</summary>
    public bool isGameTips;
    public Action? closeFunc,
        cancelFn;
}

/// <summary>Shows and hides the one-line hint over the lobby or the table.</summary>
public sealed class PopUpController : BaseController
{
    Routine? hintCor;

    public override void Init()
    {
        base.Init();
        RegisterFunc(PopUpConst.HINT_SHOW, OnHintShow);
        RegisterFunc(PopUpConst.HINT_HIDE, OnHintHide);
    }

    object? OnHintShow(object?[] data)
    {
        if (data is not [PopUpStruct hint])
            return null;
        if (hintCor != null)
        {
            StopRoutine(hintCor);
            hintCor = null;
            OnHintHide([]);
        }
        App.WindowManager.Open(WindowConst.Hint, hint.text, hint.isGameTips);
        if (hint.duration > 0)
            hintCor = StartRoutine(DoHintHide(hint.duration));
        return null;
    }

    object? OnHintHide(object?[] value)
    {
        App.WindowManager.Close(WindowConst.Hint);
        return null;
    }

    IEnumerator DoHintHide(float time)
    {
        yield return Wait.Seconds(time);
        OnHintHide([]);
        hintCor = null;
    }
}

public sealed class HintWindow : BaseWindow
{
    const float AboveMiddle = 238;

    public SceneObject bg = null!;
    public Text label = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        var text = Args(data).Optional(0, "");
        var onTable = Args(data).Optional(1, false);
        var lift = Args(data).Optional(2, 0f);
        bg.Transform.LocalPosition = new(0, onTable ? lift : AboveMiddle, 0);
        label.Value = text;
    }
}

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

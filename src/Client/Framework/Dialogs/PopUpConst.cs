namespace Lumora.Client.Framework;

/// <summary>Ids of the functions of <see cref="PopUpController"/>.</summary>
public static class PopUpConst
{
    public const int HINT_SHOW = 10006,
        HINT_HIDE = 10007;

    // Reserved. Code patches know these ids too, but the controller has no function for them.
    public const int POPUP_SHOW = 10001,
        POPUP_HIDE = 10002,
        TOAST_SHOW = 10003,
        TIPS_SHOW = 10004,
        TIPS_HIDE = 10005,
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

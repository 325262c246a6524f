/*
 * Puts a phone check in front of the deletion flow it inherits. OnSend asks for an SMS code, and
 * only the answer to that request starts the countdown that blocks another one. OnLogout then
 * needs both inputs filled before it goes on to the inherited AskOnceMore, which handles the rest.
 */
using System.Collections;

namespace Lumora.Client.Login;

/// <summary>Account deletion that also asks for a code sent to the player's phone. Only patches open it.</summary>
public sealed class LogoutPhoneWindow : LogoutWindow
{
    const int ResendSeconds = 60;

    public TextInput phone = null!,
        msg = null!;
    public Button SendBtn = null!;
    public Text CDTxt = null!;
    Routine? resend;

    /// <summary>
    /// The inherited Open and OnClose read this too, so their statistics also count under
    /// PhoneCode.
    /// </summary>
    protected override Statistic.LogoutStage Reported => Statistic.LogoutStage.PhoneCode;

    public override void Open(object?[] data)
    {
        base.Open(data);
        Show(false);
    }

    void OnSend()
    {
        if (phone.Value.Length == 0)
        {
            GameUtils.ToastTips(SmsCode.WrongInput);
            return;
        }
        SmsCode.Sent.Listen(this, OnReceiveCode);
        SmsCode.RequestForDeletion(phone.Value);
    }

    void OnReceiveCode(JsonNode data)
    {
        // An older countdown must end first, or it would bring the button back while the new one
        // still runs.
        StopRoutine(resend);
        resend = StartRoutine(AwaitResend());
    }

    /// <summary>Until the next SMS code may be requested.</summary>
    IEnumerator AwaitResend()
    {
        Show(true);
        yield return Countdown.Run(ResendSeconds, left => CDTxt.Value = $"{left}秒", last: 0);
        Show(false);
    }

    /// <summary>
    /// Exactly one of the two is visible: the countdown while waiting, the button otherwise.
    /// </summary>
    void Show(bool waits)
    {
        CDTxt.Object.SetActive(waits);
        SendBtn.Object.SetActive(!waits);
    }

    protected override void OnLogout()
    {
        Statistic.LogoutAnswered(Reported, goesOn: true);
        if (phone.Value.Length == 0 || msg.Value.Length == 0)
        {
            GameUtils.ToastTips(SmsCode.WrongInput);
            return;
        }
        // Reported here because AskOnceMore reports only the answers to its dialog, not its
        // appearance.
        Statistic.LogoutShown(Statistic.LogoutStage.LastWarning);
        AskOnceMore();
    }

    void OnCaccel()
    {
        Statistic.LogoutAnswered(Reported, goesOn: false);
        App.WindowManager.CloseWindow(this);
    }
}

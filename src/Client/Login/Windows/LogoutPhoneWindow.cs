namespace Lumora.Client.Login;

/// <summary>Account deletion that also asks for a code sent to the player's phone. Only patches open it.</summary>
public sealed class LogoutPhoneWindow : LogoutWindow
{
    const int ResendSeconds = 60,
        Second = 1000;

    public TextInput phone = null!,
        msg = null!;
    public Button SendBtn = null!;
    public Text CDTxt = null!;
    int time;

    protected override Statistic.LogoutStage Reported => Statistic.LogoutStage.PhoneCode;

    public override void Open(object?[] data)
    {
        base.Open(data);
        Show(false);
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        TimerManager.Instance.clearTimer(UpdateTime);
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
        time = ResendSeconds;
        Show(true);
        TimerManager.Instance.RestartLoop(Second, UpdateTime);
    }

    void UpdateTime()
    {
        if (time > 0)
        {
            time--;
            Show(true);
            return;
        }
        Show(false);
        TimerManager.Instance.clearTimer(UpdateTime);
    }

    void Show(bool waits)
    {
        CDTxt.Object.SetActive(waits);
        SendBtn.Object.SetActive(!waits);
        CDTxt.Value = $"{time}秒";
    }

    protected override void OnLogout()
    {
        Statistic.LogoutAnswered(Reported, goesOn: true);
        if (phone.Value.Length == 0 || msg.Value.Length == 0)
        {
            GameUtils.ToastTips(SmsCode.WrongInput);
            return;
        }
        Statistic.LogoutShown(Statistic.LogoutStage.LastWarning);
        AskOnceMore();
    }

    void OnCaccel()
    {
        Statistic.LogoutAnswered(Reported, goesOn: false);
        App.WindowManager.CloseWindow(this);
    }
}

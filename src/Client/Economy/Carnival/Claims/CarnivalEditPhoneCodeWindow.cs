using System.Collections;

namespace Lumora.Client.Economy;

/// <summary>Asks for the phone number of a top-up and its SMS code. The manager closes it when the claim succeeds.</summary>
public sealed class CarnivalEditPhoneCodeWindow : CarnivalDialog
{
    const int CoolDownSeconds = 60;

    public TextInput PhoneInputField = null!,
        CodeInputField = null!;
    public SceneObject SendBtn = null!;
    public Text CDTxt = null!;

    CarnivalWindowParam? param;
    Routine? coolDown;

    public override void Open(object?[] data)
    {
        base.Open(data);
        Args(data).Require(1, out param);
        SmsCode.Sent.Listen(this, OnReceiveCode);
    }

    void OnSendCode()
    {
        if (PhoneInputField.Value == "")
            GameUtils.ToastTips(SmsCode.WrongInput);
        else
            SmsCode.RequestForPrize(PhoneInputField.Value);
    }

    void OnReceiveCode(JsonNode data)
    {
        SmsCode.TellSent();
        StopRoutine(coolDown);
        coolDown = StartRoutine(CoolDown());
    }

    /// <summary>Until the next SMS code may be requested.</summary>
    IEnumerator CoolDown()
    {
        ShowCountdown(true);
        yield return Countdown.Run(CoolDownSeconds, left => CDTxt.Value = $"{left}秒", last: 0);
        ShowCountdown(false);
    }

    void ShowCountdown(bool running)
    {
        CDTxt.Object.SetActive(running);
        SendBtn.SetActive(!running);
    }

    /// <summary>The countdown runs on, so that a new code can be requested after a wrong one.</summary>
    public override void OnSure()
    {
        var phone = PhoneInputField.Value;
        var code = CodeInputField.Value;
        if (phone == "" || code == "")
        {
            GameUtils.ToastTips(SmsCode.WrongInput);
            return;
        }
        CarnivalMgr.Instance.receiveTelephoneBillData?.mobile = phone;
        MahjongHttpCmd.CarnivalGetReward(phone, code, $"{phone}|{param?.Address}");
    }

    /// <param name="index">The input's step number in analytics.</param>
    void OnInputEnd(int index)
    {
        var step = (Statistic.ClaimStep)index;
        if ((step == Statistic.ClaimStep.Phone ? PhoneInputField : CodeInputField).Value != "")
            CarnivalMgr.Instance.LogClaimAction(step);
    }
}

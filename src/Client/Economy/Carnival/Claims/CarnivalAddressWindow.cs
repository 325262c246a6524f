using System.Collections;

namespace Lumora.Client.Economy;

/// <summary>The prize for which the delivery form asks.</summary>
/// <param name="num">The period.</param>
/// <param name="desc_id">The game text of the form's heading.</param>
public sealed record CarnivalAddressData(int num, string awardName, string endDate, int desc_id);

/// <summary>The delivery form for a prize that is sent by post.</summary>
public sealed partial class CarnivalAddressWindow : BaseWindow
{
    /// <summary>Milliseconds between two requests for an SMS code.</summary>
    const long cdTime = 60_000;
    const int PhoneLength = 11;

    /// <summary>The game text that repeats the delivery details.</summary>
    const int ConfirmText = 18;
    const string WrongPhone = "请输入正确的手机号",
        ChooseArea = "请选择地区";

    public TextInput nameTxt = null!,
        areaTxt = null!,
        address = null!,
        phoneTxt = null!,
        codeTxt = null!;
    public Text mainTitle = null!,
        getCodeBtnTxt = null!,
        kefuTxt = null!;
    public SceneObject addressHintArea = null!,
        kefuGroup = null!;

    Routine? getCodeCountCor;

    /// <summary>The customer service contact; empty for none.</summary>
    string kefuName = "";

    /// <summary>Milliseconds until the next SMS code may be requested.</summary>
    long CoolDown => Stage.Single<CodeRequests>().lastGetCodeTime is > 0 and var last ? last + cdTime - Now : 0;

    static long Now => PlayerInfoMgr.Instance.GetServerTime();

    public override void Open(object?[] data)
    {
        base.Open(data);
        if (!Args(data).Require(0, out CarnivalAddressData? addressData))
            return;
        RestartCountdown();
        mainTitle.Value = App.StringUtils.ReplaceStr(addressData.desc_id, $"{addressData.num}", addressData.awardName, addressData.endDate);
        Listen(EventConst.OnSelectCityEnd, SelectCityEnd);
        Listen(EventConst.UpdateAddressSuggest, OnUpdateSuggest);
        Listen(EventConst.OnSelectSuggestAddress, OnSelectSuggestAddress);
        SmsCode.Sent.Listen(this, _ => SmsCode.TellSent());
        AllowStreet(areaTxt.Value != "");
        kefuName = CarnivalMgr.Instance.carnivalInfo?.kefu ?? "";
        kefuTxt.Value = kefuName;
        kefuGroup.SetActive(kefuName != "");
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        StopRoutine(getCodeCountCor);
    }

    // ---- the SMS code ----

    void OnGetCode()
    {
        if (phoneTxt.Value.Length != PhoneLength)
            GameUtils.ToastTips(WrongPhone);
        else if (CoolDown > 0)
            GameUtils.ToastTips("请稍后再试");
        else
        {
            Stage.Single<CodeRequests>().lastGetCodeTime = Now;
            RestartCountdown();
            SmsCode.RequestForPrize(phoneTxt.Value);
        }
    }

    void RestartCountdown()
    {
        StopRoutine(getCodeCountCor);
        getCodeCountCor = StartRoutine(CountDown());
    }

    IEnumerator CountDown()
    {
        while (CoolDown is > 0 and var left)
        {
            getCodeBtnTxt.Value = $"{(left + 999) / 1000}秒后重试";
            yield return GetWaitForSeconds(0.1f);
        }
        getCodeBtnTxt.Value = "发送验证码";
    }

    // ---- submitting ----

    void OnCommit()
    {
        var name = Field(nameTxt);
        var area = Field(areaTxt);
        var street = Field(address);
        var phone = phoneTxt.Value;
        var code = codeTxt.Value;
        var complaint =
            name == "" ? "请输入姓名"
            : area == "" ? ChooseArea
            : street == "" ? "请填写详细地址"
            : phone.Length != PhoneLength ? WrongPhone
            : code == "" ? "请输入正确的验证码"
            : null;
        if (complaint != null)
        {
            GameUtils.ToastTips(complaint);
            return;
        }
        var question = CarnivalDialog.Message(
            App.StringUtils.ReplaceStr(ConfirmText, [.. new[] { name, area, street, phone }.Select(Text.Literal)])
        );
        question.sureFunc = () => MahjongHttpCmd.CarnivalGetReward(phone, code, $"{name}|{area}|{street}");
        App.WindowManager.Open(WindowConst.CarnivalConfirmReceiverInfoWindow, question);
        OnClickClose();
    }

    /// <summary>"|" separates the fields of a claim, so a field must not contain one.</summary>
    static string Field(TextInput input) => input.Value.Replace('|', ' ').Trim();

    void OnCopyUid()
    {
        GameUtils.ToastTips("复制成功");
        CopiedTexts.Copy(kefuName);
    }

    /// <param name="index">The input's step number in analytics.</param>
    void OnInputEnd(int index)
    {
        var step = (Statistic.ClaimStep)index;
        var input = step switch
        {
            Statistic.ClaimStep.Phone => phoneTxt,
            Statistic.ClaimStep.PhoneCode => codeTxt,
            Statistic.ClaimStep.Name => nameTxt,
            _ => address,
        };
        if (input.Value != "")
            CarnivalMgr.Instance.LogClaimAction(step);
    }

    /// <summary>Outlives the form, so that reopening it does not end the cool-down.</summary>
    sealed class CodeRequests
    {
        public long lastGetCodeTime;
    }
}

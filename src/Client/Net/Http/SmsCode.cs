namespace Lumora.Client.Net;

/// <summary>The code by text message that a claim, or the deletion of an account, needs.</summary>
static class SmsCode
{
    public const string WrongInput = "请输入正确信息";

    public static readonly Request<JsonNode> Sent = new(UrlData.GET_CODE, HttpMsg.GET_CODE)
    {
        Refusal = code =>
            code switch
            {
                101 or 218 => WrongInput,
                252 => "验证码刷新时间未到",
                253 => "发送失败",
                _ => null,
            },
    };

    /// <summary>For the claim of a carnival prize; the server calls the carnival a festival.</summary>
    public static void RequestForPrize(string phone) => MahjongHttpCmd.GetCode(phone, "festival");

    /// <summary>For the deletion of the account, which the request does not name.</summary>
    public static void RequestForDeletion(string phone) => MahjongHttpCmd.GetCode(phone, "");

    public static void TellSent() => GameUtils.ToastTips("发送验证码成功");
}

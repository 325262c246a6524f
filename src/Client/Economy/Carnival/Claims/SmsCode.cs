namespace Lumora.Client.Economy;

/// <summary>Requests the SMS code that a claim needs, and tells the player the answer.</summary>
static class SmsCode
{
    public const string WrongInput = "请输入正确信息";

    public static void Request(string phone) => MahjongHttpCmd.GetCode(phone, "festival");

    /// <returns>Whether the code was sent.</returns>
    public static bool TellAnswer(object? body)
    {
        var code = Json.Parse(body).Int("code", -1);
        var toast = code switch
        {
            0 => "发送验证码成功",
            101 or 218 => WrongInput,
            252 => "验证码刷新时间未到",
            253 => "发送失败",
            _ => null,
        };
        if (toast != null)
            GameUtils.ToastTips(toast);
        return code == 0;
    }
}

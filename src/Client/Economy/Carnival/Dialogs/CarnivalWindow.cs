using System.Globalization;

namespace Lumora.Client.Economy;

/// <summary>Exchanges a secret code from the live broadcast for a reward, on this account or on the player's mini-program account.</summary>
public sealed class CarnivalWindow : BaseWindow
{
    /// <summary>Stored key of the random code by which the server knows this device.</summary>
    const string DeviceKey = "CarnivalDevicedId";
    const string DeviceAlphabet = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ";
    const int DeviceCodeLength = 12;
    const string WhereToCopy = "在大厅点自己的头像，就能复制账号ID";

    /// <summary>The server's number of days of membership.</summary>
    const string Membership = "10013";

    /// <summary>The server's result code for an account that does not exist.</summary>
    const int WrongAccount = 3014;

    /// <summary>What the player is told, by the server's result code.</summary>
    static readonly Dictionary<int, string> refusals = new()
    {
        [3006] = "暗号已过期，每期的暗号只在当期有效",
        [3007] = "本次暗号奖励您已经完成兑换",
        [3008] = "暗号已被领完",
        [3009] = "暗号配置错误",
        [3010] = "暗号输入错误，请重新输入",
        [WrongAccount] = "账号ID输入错误！" + WhereToCopy,
        [3015] = "暗号兑换平台限制",
    };

    internal static readonly Claim<JsonNode> Exchange = new(UrlData.EXCHANGE_CARNING_REWARD, HttpMsg.EXCHANGE_CARNING_REWARD)
    {
        // The window tells these refusals in a dialog.
        Refusal = code => refusals.ContainsKey(code) ? "" : null,
    };

    /// <summary>How each reward is written, by the server's number. Of several only the first is named.</summary>
    static readonly (string Id, string Words)[] rewards =
    [
        (Membership, "会员({0}天)"),
        ($"{(int)RewardType.Diamond}", "钻石({0})"),
        ($"{(int)RewardType.Coin}", "金币({0})"),
        ($"{(int)RewardType.Ticket}", "翠岭币({0})"),
    ];

    public TextInput SecretCode = null!,
        MiniGameUid = null!;
    public SceneObject Tips = null!;

    /// <summary>The account that the player has entered for the last exchange.</summary>
    int account;

    public override void Open(object?[] data)
    {
        base.Open(data);
        Statistic.SecretCodeShown();
        Listen(HttpMsg.GET_MINI_UID, OnMiniUid);
        MahjongHttpCmd.Get_mini_uid();
    }

    void OnMiniUid(object? body)
    {
        if (Json.Parse(body).Get("data").Get("muid") is { } uid)
            MiniGameUid.Value = $"{uid.AsLong()}";
    }

    void OnRule() => Tips.SetActive(!Tips.ActiveSelf);

    /// <param name="index">0 for the code, 1 for the account.</param>
    void OnValueChange(int index) => Statistic.SecretCodeTyped(index);

    void OnExchange()
    {
        Statistic.SecretCodeSent();
        if (SecretCode.Value == "")
            // An empty action gives the dialog its usual button.
            GameUtils.ShowSmallPopTips(PopUpType.NORMAL, "信息输入错误，请重新输入", sureCallBack: () => { });
        else if (MiniGameUid.Value == "")
            Tell("请输入账号ID。" + WhereToCopy);
        else if (!int.TryParse(MiniGameUid.Value, out account))
            Tell(refusals[WrongAccount]);
        else
        {
            MoneyRequests.Handle(HttpMsg.EXCHANGE_CARNING_REWARD, OnExchanged);
            MahjongHttpCmd.Exchange_carning_reward(SecretCode.Value, account, DeviceCode());
        }
    }

    void OnExchanged(object? body)
    {
        var answer = Json.Parse(body);
        var code = answer.Int("code", -1);
        if (code == 0)
        {
            Statistic.SecretCodeAnswered(accepted: true);
            if (this.IsAlive())
                SecretCode.Value = "";
            TextDraft.Forget("secret-code");
            Congratulate(answer.Get("data").Get("awards"));
        }
        else if (refusals.TryGetValue(code, out var refusal))
        {
            Statistic.SecretCodeAnswered(accepted: false);
            Tell(refusal);
        }
    }

    void Congratulate(JsonNode? awards)
    {
        var granted = $"恭喜您获得直播专属{Describe(awards)}奖励";
        if (account == GameContext.Uid)
        {
            MahjongHttpCmd.GetMyInfo();
            Tell(granted + "，已经到账，马上生效！");
        }
        else
        {
            var note = awards.Has(Membership) ? "(注:会员奖励即刻生效，请及时查看)" : "";
            GameUtils.ShowSmallPopTips(
                PopUpType.NORMAL,
                $"{granted}，请前往翠岭广东麻将小程序查看{note}",
                sureCallBack: () => ShareUtils.LaunchMiniGame(""),
                sureLabel: "前往"
            );
        }
    }

    static string Describe(JsonNode? awards)
    {
        foreach (var (id, words) in rewards)
            if (awards.Has(id))
                return words.Replace("{0}", awards.Double(id).ToString(CultureInfo.InvariantCulture));
        return "";
    }

    static void Tell(string text) => GameUtils.ShowSmallPopTips(PopUpType.NORMAL, text, sureLabel: "确定");

    static string DeviceCode()
    {
        if (GameUtils.GetLocalStorage(DeviceKey) == "")
            GameUtils.SetLocalStorage(DeviceKey, new string(Random.Shared.GetItems(DeviceAlphabet.AsSpan(), DeviceCodeLength)));
        return GameUtils.GetLocalStorage(DeviceKey);
    }
}

namespace Lumora.Client.Economy;

// Claims the reliefs of the day, the free revive and the coins for a video.
public sealed partial class AlmsMgr
{
    /// <summary>The kinds of claim: without a condition, and after a video.</summary>
    public const string Free = "0",
        Video = "1";

    internal static readonly Claim<JsonNode> CoinRelief = Relief(UrlData.GetReliefAward, HttpMsg.GetReliefAward),
        BeanRelief = Relief(UrlData.GetBeanReliefAward, HttpMsg.GetBeanReliefAward),
        Revival = Relief(UrlData.GetFreeLifeAward, HttpMsg.GetFreeLifeAward),
        VideoCoins = Relief(UrlData.HttpReliefAward, HttpMsg.HttpReliefAward);

    /// <summary>The kind of the claim that awaits its answer; empty when there is none.</summary>
    string reliefAwardType = "",
        reliefBeanAwardType = "";

    static Claim<JsonNode> Relief(string path, string name) =>
        new(path, name) { Reload = MahjongHttpCmd.GetReliefInfo, Failure = "领取失败" };

    public void GetReliefAwardGold(string type, string awardtype)
    {
        reliefAwardType = type;
        MahjongHttpCmd.GetReliefAwardGold(type == Video ? 1 : 0, awardtype);
    }

    public void GetBeanReliefAward(string type)
    {
        reliefBeanAwardType = type;
        MahjongHttpCmd.GetBeanReliefAward(type == Video ? 1 : 0);
    }

    /// <param name="type">"1" at a bean table, "0" at a coin table.</param>
    public void GetFreeLifeAward(string type) => MahjongHttpCmd.GetFreeLifeAward(type == "1" ? 1 : 0);

    void OnGetReliefAwardGold(object? body)
    {
        var video = reliefAwardType == Video;
        reliefAwardType = "";
        OnAward(Json.Parse(body), beans: false, video);
    }

    void OnGetBeanReliefAward(object? body)
    {
        var video = reliefBeanAwardType == Video;
        reliefBeanAwardType = "";
        OnAward(Json.Parse(body), beans: true, video);
    }

    void OnAward(JsonNode? answer, bool beans, bool video)
    {
        // The answer carries the amount. A stale one would be credited with the next payment.
        Quick.GetGoldNum = 0;
        if (answer.Get("data") is not JsonObject data)
        {
            Statistic.ReliefClaimed(video, granted: false);
            App.WindowManager.Close(WindowConst.GoldBrokenWindow);
        }
        else if (answer.Int("code", -1) != 0)
            Statistic.WelfareClaimed(Statistic.WelfareActivity.Relief, granted: false);
        else
        {
            Statistic.WelfareClaimed(Statistic.WelfareActivity.Relief, granted: true);
            Statistic.ReliefClaimed(video, granted: true);
            reliefData?.Use(beans, video);
            App.WindowManager.Close(WindowConst.GoldBrokenWindow);
            Grant(answer, data, beans);
        }
        GoldBrokenWindow.ClearStatisticValues();
        WelfareCenterWindow.Refresh();
        SetAlmsCloseFunc(() => NotificationMgr.Instance.RequestNotificationAuthorization(NotificationMgr.AfterRelief));
    }

    /// <summary>Coins come with the answer, beans with a push of their own.</summary>
    static void Grant(JsonNode? answer, JsonObject data, bool beans)
    {
        var amount = Math.Max(0, data.Long("awardNum"));
        var hasBalance = data.Has("userInfo");
        var isBeans = beans || !hasBalance && data.Int("awardType") == (int)RewardType.Bean;
        if (!isBeans && hasBalance)
            Wallet.Current.Set(RewardType.Coin, data.Get("userInfo").Long("coin", Wallet.Current.Coins));
        else if (!isBeans)
            Wallet.Current.Add(RewardType.Coin, amount);
        if (amount > 0)
            Quick.OnGetGoldCb(amount, isBeans ? RewardType.Bean : RewardType.Coin, answer);
    }

    void OnGetFreeLifeAward(object? body)
    {
        var answer = Json.Parse(body);
        if (!answer.Has("data"))
            return;
        if (answer.Int("code", -1) != 0)
        {
            Statistic.WelfareClaimed(Statistic.WelfareActivity.Relief, granted: false);
            return;
        }
        if (reliefData != null)
            reliefData.freeLifeCount++;
        GameUtils.ToastTips("复活成功");
    }

    /// <summary>The coins for a video of <see cref="AlmsWindow"/> or <see cref="GetCoinWindow"/>.</summary>
    void OnReliefAward(object? body)
    {
        var answer = Json.Parse(body);
        if (answer.Get("data") is not JsonObject data)
        {
            App.WindowManager.Close(WindowConst.AlmsWindow);
            return;
        }
        if (answer.Int("code", -1) != 0)
            return;
        App.WindowManager.Close(WindowConst.AlmsWindow);
        if (data.Get("userInfo") is JsonObject user)
            Wallet.Current.Set(RewardType.Coin, user.Long("coin", Wallet.Current.Coins));
        GameUtils.ShowReward(RewardType.Coin, GlobalConst.VideoAwardCoin);
    }
}

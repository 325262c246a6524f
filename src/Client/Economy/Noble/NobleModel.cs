/*
 * Holds the player's rank, experience and claimed gifts as the server last reported them, beside
 * two configuration tables keyed by level and by privilege id. Login subscribes to the payment
 * events and requests the tables and the rank; a later payment event requests the rank again.
 * Answers end in OnNobleInfoReceive, which stores the values, refreshes the red point and notifies
 * the screens. A claimed gift goes through the static Gift claim to OnNobleRewardClaimed. Logout
 * removes the listeners and clears the tables and the rank.
 */
namespace Lumora.Client.Economy;

/// <summary>The player's noble rank, which recharging earns. This file loads it and claims its gifts.</summary>
public sealed partial class NobleModel : BaseModel
{
    /// <summary>The lowest rank that the player is congratulated on.</summary>
    const int FirstCelebrated = 2;

    /// <summary>What <see cref="LogMainWindow"/> reports.</summary>
    internal const int Shown = 1,
        Clicked = 2;

    static readonly string[] payEvents = [EventConst.IosPaySuccess, EventConst.CommonPaySuccess, EventConst.CommonPaySuccess2];

    /// <summary>
    /// Reload passes false, so a rank gained in the meantime still counts as unseen.
    /// </summary>
    static readonly Claim<JsonNode> Gift = new(UrlData.GetNobleReward, HttpMsg.NobleReward)
    {
        Reload = () => Current.RequestNobleInfo(false),
    };

    readonly Dictionary<int, PrivilegeLevelData> privilegeLevelDataDict = [];
    readonly Dictionary<int, PrivilegeDescData> privilegeDescDataDict = [];
    /// <summary>
    /// A curLevel of -1 means that no rank has arrived yet; IsModelReady waits for 0 or more.
    /// </summary>
    int maxLevel,
        curLevel = -1,
        previousLevel = -1,
        curLevelExp,
        curSumExp;

    /// <summary>Bit L - 1 is set when the gift of level L was claimed.</summary>
    int gotapp;

    public static NobleModel Current => UIModelManager.Instance.GetModel<NobleModel>();

    /// <summary>The rank has risen since the player last saw it.</summary>
    public bool IsAnimationNeedDisplay => previousLevel < curLevel && curLevel >= FirstCelebrated;

    /// <summary>
    /// Max keeps the mark from falling: seen at 5 and now at 4, it stays 5, so a return to 5 is not
    /// celebrated again.
    /// </summary>
    public void MarkRankSeen() => previousLevel = Math.Max(previousLevel, curLevel);

    public static void LogMainWindow(int type, int clickContent, int fromType) =>
        Statistic.SendEvent((int)StatisticEnum.Noble, [$"{type}", $"{clickContent}", $"{fromType}", "1"]);

    public override void Login(object?[] data)
    {
        foreach (var name in payEvents)
            App.MessageCenter.AddListener(name, OnPaySuccess);
        App.MessageCenter.AddListener(EventConst.RECHARGE_COMPLETE, OnRechargeComplete);
        RequestNobleLevelConfig();
        RequestNoblePrivilegeConfig();
        RequestNobleInfo(true);
    }

    public override void Logout(object?[] data)
    {
        gotapp = 0;
        curLevel = -1;
        previousLevel = -1;
        curLevelExp = 0;
        curSumExp = 0;
        privilegeLevelDataDict.Clear();
        privilegeDescDataDict.Clear();
        // Mirrors the registrations in Login; a listener left behind would be registered a second
        // time at the next login.
        foreach (var name in payEvents)
            App.MessageCenter.RemoveListener(name, OnPaySuccess);
        App.MessageCenter.RemoveListener(EventConst.RECHARGE_COMPLETE, OnRechargeComplete);
    }

    public override bool IsModelReady() =>
        privilegeDescDataDict.Count > 0 && privilegeLevelDataDict.Count > 0 && curLevel >= 0 && ItemModel.Current.IsModelReady();

    public void RequestNobleLevelConfig() =>
        ReadConfig(
            ConfigConst.NobleLevelConfig,
            row =>
            {
                var level = new PrivilegeLevelData(row);
                // Assigning by key lets a later row for the same level replace the earlier one,
                // where Add would throw.
                privilegeLevelDataDict[level.level] = level;
                maxLevel = Math.Max(maxLevel, level.level);
            }
        );

    public void RequestNoblePrivilegeConfig() =>
        ReadConfig(ConfigConst.NoblePrivilegeConfig, row => privilegeDescDataDict[row.Int("id")] = new(row));

    public void RequestNobleInfo(bool isFirstTimeRequest) =>
        App.Http.Send(
            HttpMsg.NobleInfo,
            UrlData.GetNobleInfo,
            new() { ["uid"] = GameContext.Uid },
            true,
            HttpPriority.System,
            ForThisPlayer<string>(msg => OnNobleInfoReceive(msg, isFirstTimeRequest))
        );

    public void RequestNobleReward(int curSelectLevel)
    {
        // The handler is set before the request goes out and captures the level, which
        // OnNobleRewardClaimed needs to look up the gift.
        Gift.Handle(ForThisPlayer<JsonNode>(data => OnNobleRewardClaimed(curSelectLevel, data)));
        Gift.Ask(("uid", GameContext.Uid), ("level", curSelectLevel), ("platform", 1));
    }

    public void OnNobleInfoReceive(string msg, bool isFirstTimeRequest)
    {
        Log.Debug($"NobleModel.OnNobleInfoReceive msg:{msg}");
        var data = Json.Parse(msg).Get("data");
        // The rank is the only entry, of a list or under a key.
        var rank = data is JsonObject members ? members.FirstOrDefault().Value : data.Items().FirstOrDefault();
        // The present value is the fallback here and below, so a field missing from the answer
        // leaves its old value in place.
        curLevel = rank.Int("level", curLevel);
        // The rank found at login counts as seen. Login at 3 sets both to 3, so nothing is
        // celebrated; a payment that then brings 4 leaves previousLevel at 3, and
        // IsAnimationNeedDisplay turns true.
        if (isFirstTimeRequest && rank.Has("level"))
            previousLevel = curLevel;
        curLevelExp = rank.Int("cur_exp", curLevelExp);
        curSumExp = rank.Int("sum_exp", curSumExp);
        gotapp = rank.Int("gotapp", gotapp);
        UpdateRedPoint();
        App.MessageCenter.Dispatch(EventConst.NOBLE_DATA_UPDATE);
    }

    void OnNobleRewardClaimed(int curSelectLevel, JsonNode data)
    {
        Log.Debug($"NobleModel.OnNobleRewardClaimed msg:{data}");
        gotapp = data.Get("nobleInfo").Int("gotapp", gotapp);
        PlayerInfoMgr.Instance.loginData.userInfo.SetUserInfoFromServerData(data.Get("userInfo"));
        Wallet.Current.Set(RewardType.Bean, data.Long("bean", Wallet.Current.Beans));
        // The contents of the gift come from the level's configuration, not from the answer, which
        // brings the new balances and claim bits.
        var gift = GetPrivilegeRewardInfoByLevel(curSelectLevel);
        List<RewardInfo> rewards = [.. gift.Select(item => new RewardInfo(item))];
        // A gift counts a dress-up item in days, the reward pop-up in hours.
        foreach (var cloth in rewards.Where(reward => reward.itemType == RewardType.ItemCloth))
            cloth.itemNumber *= 24;
        // The player's clothes are fetched again only when the gift holds one.
        if (gift.Any(item => item.isCloth))
            UserClothMgr.Instance.OnRefresh(null, true);
        UpdateRedPoint();
        App.MessageCenter.Dispatch(EventConst.NOBLE_REWARD_CLAIM_SUCCESS, rewards);
    }

    void OnPaySuccess(object? obj) => RequestNobleInfo(false);

    /// <summary>Daily coin packs and the offers after a round earn experience too, but raise none of the pay events.</summary>
    void OnRechargeComplete(object? obj)
    {
        if (PayUtils.CommonPayInfo == null && PayUtils.CommonPayInfo2 == null)
            RequestNobleInfo(false);
    }

    void UpdateRedPoint() => RedPointManager.Instance.SetRedPointNum(RedPointConst.NobleReward, IsClaimableRewardExist() ? 1 : 0);

    static void ReadConfig(string name, Action<JsonNode> readRow) =>
        ConfigCenter.Instance.GetConfigByName(
            name,
            _ =>
            {
                // Rows are read from ConfigCenter by name, not from the callback's argument, and
                // the update is dispatched once after the last row, so listeners see the whole
                // table.
                foreach (var row in ConfigCenter.Instance.GetConfig(name).Items("data"))
                    readRow(row);
                App.MessageCenter.Dispatch(EventConst.NOBLE_DATA_UPDATE);
            }
        );

    /// <summary>Drops an answer that arrives after another player has signed in.</summary>
    static Action<T> ForThisPlayer<T>(Action<T> handle)
    {
        // Read when the wrapper is made, before sending. Asked under uid 7 and answered under uid
        // 8, the handler is not called.
        var uid = GameContext.Uid;
        return msg =>
        {
            if (GameContext.Uid == uid)
                handle(msg);
        };
    }
}

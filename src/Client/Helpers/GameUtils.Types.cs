namespace Lumora.Client.Helpers;

/// <summary>Game type families, display names and roll-out checks.</summary>
public static partial class GameUtils
{
    public enum TestModeType
    {
        Percent,
        Range,
        Enums,
    }

    /// <summary>Display names, in the order in which a lookup by name searches them.</summary>
    public static readonly IReadOnlyDictionary<GameType, string> gameTypeString = new Dictionary<GameType, string>
    {
        [GameType.Type100] = "100张",
        [GameType.TypeTuiDaoHu] = "推倒胡",
        [GameType.TypeHongZhong] = "红中王",
        [GameType.TypeTwo] = "二人麻将",
        [GameType.TypeJiHu] = "广东鸡胡",
        [GameType.TypeBaiDaJiHu] = "百搭鸡胡",
        [GameType.TypeZhuanZhuan] = "转转麻将",
        [GameType.TypeHuiZhouZhuangGuiPai] = "惠州庄-鬼牌",
        [GameType.TypeHuiZhouZhuangBuHua] = "惠州庄-补花",
        [GameType.TypeQingYuan100] = "清远100张",
        [GameType.TypeHongZhongMj] = "红中麻将",
        [GameType.TypePuNing] = "普宁麻将",
        [GameType.TypeJieYang] = "揭阳麻将",
        [GameType.TypeHongZhongBao] = "梅州红中宝",
        [GameType.TypeShaoGuan] = "韶关麻将",
        [GameType.TypeJiPingHu] = "鸡平胡",
        [GameType.TypeZhuoJi] = "贵阳捉鸡",
        [GameType.TypeZhuoPaiTuiDaoHu] = "做牌推倒胡",
        [GameType.TypeChaoShan] = "潮汕麻将",
        [GameType.TypeTwoDingGuai] = "二丁拐",
        [GameType.TypeThreeDingGuai] = "三丁拐",
        [GameType.TypeZhanJiang] = "湛江麻将",
        [GameType.TypeXueLiuChengHe] = "血流麻将",
        [GameType.TypeXueZhanDaoDi] = "血战到底",
        [GameType.TYPE_MAOMING] = "茂名麻将",
        [GameType.TYPE_SHANWEI] = "汕尾麻将",
        [GameType.TYPE_CHAOZHOU] = "潮州门清",
        [GameType.TYPE_CRAZYMJ] = "无限胡",
        [GameType.TYPE_GUOHU100] = "过胡100张",
        [GameType.TYPE_CRAZYMJ_BUXIPAI] = "无限胡不洗牌",
        [GameType.TypeHZTuiDaoHu] = "红中推倒胡",
        [GameType.TYPE_HONGZHONGXUELIU] = "红中血流",
        [GameType.TYPE_HONGZHONGXUELIU_BXP] = "红中不洗牌",
    };

    public static bool IsSubGameType(int gameType) => gameType > 100000;

    public static int ConvertGameType(int subType) => IsSubGameType(subType) ? subType / 100000 : subType;

    public static bool IsHongZhongXueLiuType(int type) =>
        (GameType)type is GameType.TYPE_HONGZHONGXUELIU or GameType.TYPE_HONGZHONGXUELIU_BXP;

    public static bool IsHongZhongXueLiuType(GameType type) => IsHongZhongXueLiuType((int)type);

    public static bool IsWuXianHuType(int type) => (GameType)type is GameType.TYPE_CRAZYMJ or GameType.TYPE_CRAZYMJ_BUXIPAI;

    public static bool IsCrazyMjType(int type) => IsWuXianHuType(type) || IsHongZhongXueLiuType(type);

    public static bool IsCrazyMjType(GameType type) => IsCrazyMjType((int)type);

    /// <summary>Played for beans, not coins.</summary>
    public static bool IsBeanType(int type) => (GameType)type is GameType.TYPE_CRAZYMJ_BUXIPAI or GameType.TYPE_HONGZHONGXUELIU_BXP;

    public static bool IsBeanType(GameType type) => IsBeanType((int)type);

    public static bool HasRuleHelp(int type) => IsCrazyMjType(type) || (GameType)type is GameType.TYPE_GUOHU100 or GameType.TypeHZTuiDaoHu;

    public static bool HasRuleHelp(GameType type) => HasRuleHelp((int)type);

    /// <summary>A wild tile may be discarded.</summary>
    public static bool CanPlayGhostType(int type) =>
        (GameType)type is GameType.TypeJiHu or GameType.TypeQingYuan100 or GameType.TypeHongZhongBao;

    [CalledByPatches]
    public static bool IsCrazyFan(YakuType type) => (int)type is >= 77 and <= 116;

    public static PlayType GetPlayType(GameType gameType) =>
        gameType switch
        {
            GameType.TypeZhuoJi or GameType.TypeThreeDingGuai or GameType.TypeTwoDingGuai => PlayType.AreaGz,
            GameType.TypeXueLiuChengHe
            or GameType.TypeXueZhanDaoDi
            or GameType.TYPE_CRAZYMJ
            or GameType.TYPE_CRAZYMJ_BUXIPAI
            or GameType.TYPE_HONGZHONGXUELIU
            or GameType.TYPE_HONGZHONGXUELIU_BXP => PlayType.AreaSc,
            _ => PlayType.AreaGd,
        };

    public static string GetCategroyDes(GameType type) => gameTypeString.GetValueOrDefault(type, "");

    public static GameType GetCategoryByDes(string des) => gameTypeString.FirstOrDefault(pair => pair.Value == des).Key;

    public static string GetLevelName(int level) =>
        level switch
        {
            0 => "免费场",
            1 => "初级场",
            2 => "中级场",
            3 => "高级场",
            4 => "大师场",
            5 => "专家场",
            6 => "至尊场",
            _ => "",
        };

    /// <summary>A room's highest multiple for one win, in words; 0 is no limit. Up to five digits are written out.</summary>
    public static string WinCap(long most) =>
        most < 1 ? "不封顶"
        : most <= 99_999 ? $"{most}倍封顶"
        : $"{App.StringUtils.ConvertToChineseUnit(most, 0)}倍封顶";

    [CalledByPatches]
    public static int GetDefaultPlayerCount(GameType category) =>
        category switch
        {
            GameType.TypeTwoDingGuai => 2,
            GameType.TypeThreeDingGuai => 3,
            _ => 0,
        };

    public static int[] GetAvailableGameType() =>
        Numbers(
            GameType.TypeTwo,
            GameType.Type100,
            GameType.TYPE_GUOHU100,
            GameType.TypeHZTuiDaoHu,
            GameType.TypeTuiDaoHu,
            GameType.TypeHongZhong,
            GameType.TypeZhuoPaiTuiDaoHu,
            GameType.TypeBaiDaJiHu,
            GameType.TypeChaoShan,
            GameType.TypeHuiZhouZhuangBuHua,
            GameType.TypeHuiZhouZhuangGuiPai,
            GameType.TypeXueLiuChengHe,
            GameType.TypeXueZhanDaoDi,
            GameType.TYPE_CRAZYMJ,
            GameType.TYPE_CRAZYMJ_BUXIPAI,
            GameType.TYPE_HONGZHONGXUELIU,
            GameType.TYPE_HONGZHONGXUELIU_BXP
        );

    public static int[] GetAvailableGoldGameType() =>
        Numbers(
            GameType.Type100,
            GameType.TypeTuiDaoHu,
            GameType.TypeHongZhong,
            GameType.TypeTwo,
            GameType.TypeXueLiuChengHe,
            GameType.TypeXueZhanDaoDi,
            GameType.TypeZhuoPaiTuiDaoHu,
            GameType.TYPE_CRAZYMJ,
            GameType.TYPE_GUOHU100,
            GameType.TYPE_CRAZYMJ_BUXIPAI,
            GameType.TypeHZTuiDaoHu,
            GameType.TYPE_HONGZHONGXUELIU,
            GameType.TYPE_HONGZHONGXUELIU_BXP
        );

    static int[] Numbers(params GameType[] types) => [.. types.Select(type => (int)type)];

    public static long GetCurrencyNumByGameType(GameType type) =>
        PlayerInfoMgr.Instance.loginData is not { } data ? 0
        : IsBeanType(type) ? data.bean
        : data.userInfo.coin;

    // ---- the open table ----

    public static HomeType GetHomeType() => (HomeType)(Room?.HomeType ?? 0);

    public static bool IsAreaScMj() => Room is { } room && GetPlayType((GameType)room.Category) == PlayType.AreaSc;

    public static bool IsCrazyMj() => Room is { } room && IsCrazyMjType(room.Category);

    public static bool IsWuXianHu() => Room is { } room && IsWuXianHuType(room.Category);

    public static bool IsHongZhongXueLiu() => Room is { } room && IsHongZhongXueLiuType(room.Category);

    public static bool IsQuickMode() => Table is { homeInfo: not null, isQuickMode: true };

    public static int GetPlayerCount() => Table is { homeInfo: not null } table ? table.GetPlayerNums() : 0;

    static GameModel? Table => App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game);
    static Bean_Home_HomeInfo? Room => Table?.homeInfo;

    // ---- roll-outs: the last digit of a player's id decides ----

    public static bool IsTestMode(TestModeType mode, IReadOnlyList<int> num, bool useWhitelist = false, long uid = 0)
    {
        if (num.Count == 0)
            return false;
        if (uid < 1)
            uid = GameContext.Uid;
        if (useWhitelist && PlayerInfoMgr.Instance.loginData?.WhiteList is { } list && list.Any(entry => entry.AsLong() == uid))
            return true;
        var digit = (int)(uid % 10);
        return mode switch
        {
            TestModeType.Enums => num.Contains(digit),
            TestModeType.Range => num.Count == 2 && num[0] <= digit && digit <= num[1],
            TestModeType.Percent => digit < num[0],
            _ => false,
        };
    }

    public static bool IsHongZhongXiuliuTest() => IsTestMode(TestModeType.Percent, [Functions?.hongZhongXueliu ?? 0]);

    public static bool IsHongZhongXiuliuBXPTest() => IsTestMode(TestModeType.Percent, [Functions?.hongZhongXueliuBXP ?? 0]);

    public static bool IsCrazyTest(long uid) => IsTestMode(TestModeType.Percent, [Functions?.zuoPaiWuXianHu ?? 0], false, Math.Max(0, uid));

    /// <summary>True when the type is hidden from this player.</summary>
    public static bool IsGameTypeNotBelongToGrayScaleTest(GameType type) =>
        type == GameType.TYPE_CRAZYMJ && !IsCrazyTest(0) || !IsHongZhongXiuliuTest() && IsHongZhongXueLiuType(type);

    [CalledByPatches]
    public static bool GrayScaleTest(int gray) => gray >= GameContext.Uid % 10;

    public static bool IsAvailableGameType(GameType type)
    {
        if (!GetAvailableGameType().Contains((int)type))
            return false;
        if (type == GameType.TYPE_HONGZHONGXUELIU_BXP && !IsHongZhongXiuliuBXPTest())
            return false;
        return Functions?.gameTypes is not { } switches || !switches.TryGetValue(type, out var open) || open;
    }

    public static GameType CheckGameTypeOpen(GameType type) =>
        type switch
        {
            GameType.TypeHZTuiDaoHu when !IsAvailableGameType(type) => GameType.TypeTuiDaoHu,
            GameType.TYPE_GUOHU100 when !IsAvailableGameType(type) => GameType.Type100,
            _ => type,
        };

    [CalledByPatches]
    public static bool Is3DSceneOpen(bool onlyCheckSw = false)
    {
        var open = PlayerInfoMgr.Instance.loginData?.sw is not { } sw || GameContext.Uid % 10 < sw.newScene;
        return open && (onlyCheckSw || App.LocalStorage.GetBool(LocalStorageKey.NewScnene));
    }

    public static bool isFriendRoomOpen() => IsFriendSwitchOn(sw => sw.friendGameOpen);

    public static bool isFriendRoomHistoryOpen() => IsFriendSwitchOn(sw => sw.friendGameHistoryOpen);

    public static bool CheckOpenFriendRoom() => App.HistoryRecordManager.LastPlayHomeType == HomeType.FriendGame && openFriendRoom;

    /// <summary>Loads the rules and patterns of friend rooms, then goes on.</summary>
    public static void GetRuleConfig(Action callback) =>
        ConfigCenter.Instance.GetConfigByNameList(
            [ConfigConst.FriendRoomConfig, ConfigConst.FanConfig],
            texts =>
            {
                var (session, read) = (PlayerInfoMgr.Instance, (texts[ConfigConst.FriendRoomConfig], texts[ConfigConst.FanConfig]));
                // They seldom change, and reading them at each opening of the form would hold up a frame.
                if (session.ruleConfig == null || session.ruleConfigTexts != read)
                {
                    session.ruleConfigTexts = read;
                    session.ruleConfig = new JsonObject
                    {
                        ["ruleConfig"] = Json.Parse(read.Item1).Get("data")?.DeepClone(),
                        ["fanConfig"] = Json.Parse(read.Item2).Get("data")?.DeepClone(),
                    };
                }
                callback();
            },
            false
        );

    static Fc? Functions => PlayerInfoMgr.Instance.loginData?.fc;

    static bool IsFriendSwitchOn(Func<Sw, int> which) =>
        App.DeviceManager.GetRunningPlatform() == RunningPlatform.Ios
        || Android.GetChannel() is not (AndroidChannel.OPPO or AndroidChannel.VIVO or AndroidChannel.VIVOAD)
            && PlayerInfoMgr.Instance.loginData?.sw is { } sw
            && which(sw) == 1;
}

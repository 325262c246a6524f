using static Lumora.Client.Lobby.RuleType;

namespace Lumora.Client.Lobby;

/// <summary>The titles of room options and patterns on the form.</summary>
static class RoomLabels
{
    const int LastFan = 62;

    static readonly Dictionary<string, string> options = new()
    {
        [CancelPon] = "漏碰不碰",
        [CancelHu] = "漏胡不胡",
        [ConfirmDealer] = "定庄",
        [KongBombContract] = "杠爆承包",
        [FollowDealer] = "跟庄",
        [QuickMode] = "速度",
        [OpenGhostType] = "鬼牌",
        [HorseNum] = "马牌",
        [BirdNum] = "抓鸟",
        [DealerPoint] = "庄闲算分",
        [HigherAndHigher] = "节节高",
        [LastTileWinMultiple] = "海底捞月",
        [DrawnWithKong] = "流局算杠",
        [NoneGhostMultiple] = "无鬼加倍",
        [HasHonors] = "不带风",
        [RobKongContract] = "抢杠承包",
        [RedDragonPoint] = "红中加分",
        [CanWinByRobKong] = "可抢杠胡",
        [RobKongWinMultiple] = "抢杠胡加倍",
        [RoundNum] = "局数",
        [SevenPairsMultiple] = "七对加倍",
        [TwelveGroundContract] = "12张落地承包",
        [HighMutiContract] = "12张大牌承包",
        [WinAfterKongMultiple] = "杠上开花",
        [RoundDealer] = "轮庄",
        [SystemCountdownTime] = "托管",
        [PlayerNum] = "人数",
        [OpenChickenRule] = "捉鸡",
        [BlackBoneChicken] = "乌骨鸡",
        [WholeHouse] = "鸡牌",
        [BeanWrap] = "豆全包",
        [ChickenWrap] = "鸡全包",
        [RobKongBean] = "抢杠烧豆",
        [RobKongChicken] = "抢杠烧鸡",
        [TumoAddOne] = "自摸加一",
        [VoiceSwitch] = "语音",
        [PositionSwitch] = "防作弊",
        [RonWin] = "可以吃胡",
        [ChickenCantRonwin] = "鸡胡不能吃胡",
        [SmallWin] = "小胡",
        [TwoRoomCard] = "两房牌",
        [OwnChicken] = "本鸡",
        [HighLowChicken] = "上下鸡",
        [MaxWin] = "封 顶",
        [MaxWinFen] = "封顶",
        [ChangeCard] = "换三张",
        [CallForwarding] = "呼叫转移",
        [TumoMutiple] = "自摸",
        [PointBar] = "点杠花",
        [MenQing] = "门清X2",
        [DaiYaojiu] = "带幺九X4",
        [DuanYaojiu] = "断幺九X2",
        [JiangDui] = "将对X8",
        [SkyLand] = "天地胡X32",
        [HorseRule] = "开马",
        [ToolSwitch] = "互动",
        [ForceWin] = "必胡",
        [HorseKong] = "马跟杠",
        [OnlyGroup] = "仅限亲友圈",
        [FlowerCount] = "鬼牌",
        [ChickenWin] = "鸡胡可胡",
        [RobKongOpenHorse] = "抢杠胡开马翻倍",
        [KongAddHorse] = "杠爆加马",
        [HaveWanShaoGuan] = "带一九万",
        [AnKangRobKong] = "13幺可抢暗杠",
        [TwelveGroundGhostWin] = "12张单吊鬼",
        [SkyLandAddHorse] = "天地胡开马翻倍",
        [YaojiuWinOne] = "幺九胡1或9",
        [NoHongzhong] = "无红中加分",
        [PutHongzhong] = "打出红中加分",
        [SevenPairsWin] = "可胡七对",
        [WinAfterKongAddHorse] = "杠上开花加马",
        [BuyWin] = "买胡",
        [TenMutiCanWin] = "十倍可点炮胡",
        [TenMutiRelief] = "十倍听牌免输",
        [ShiSanYaoTingRlief] = "13幺听牌免输",
        [LastRoundCantPon] = "最后一圈不能碰",
        [MutiCanHu] = "起胡",
        [TwelveGroundMinMulti] = "12张落地承包",
        [TingAllCannotRobKong] = "飞牌不可抢杠胡",
        [FanComb] = "番型",
        [RonWinLowestScore] = "可以吃胡",
        [HigherIgnoreFirst] = "节节高不计首局",
        [horseDiFen] = "马分",
        [flowerScore] = "花分",
    };

    /// <summary>An option without a title gives its key.</summary>
    public static string OfOption(string key, GameType type) =>
        key switch
        {
            TwoRoomCard when type == GameType.TypeChaoShan => "不带万字牌",
            HigherAndHigher
                when type
                    is GameType.TypeZhuoJi
                        or GameType.TypeThreeDingGuai
                        or GameType.TypeTwoDingGuai
                        or GameType.TypePuNing
                        or GameType.TypeJieYang => "连庄",
            MenQing when type == GameType.TypeHongZhongMj => "门清加分",
            _ => options.GetValueOrDefault(key, key),
        };

    /// <summary>The form words three patterns differently from the results; an unknown one gives its number.</summary>
    public static string OfFan(int id) =>
        id switch
        {
            3 => "四鬼胡牌",
            30 => "单吊",
            32 => "自摸",
            _ when Pattern.Find(id) is { } pattern && (id <= LastFan || IsOnAForm(pattern)) => pattern.Name,
            _ => id.ToString(),
        };

    static bool IsOnAForm(Pattern pattern) => pattern.Values.Keys.Any(type => RoomLayouts.ColumnsOf((GameType)type).Fan != "");
}

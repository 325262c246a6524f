namespace Lumora.Client.Lobby;

/// <summary>The rule tips shown while matching.</summary>
public sealed class MatchTips
{
    const string NoLimit = "可以一直胡牌，直到摸完所有牌张",
        WildIsKong = "鬼牌可以打出，视为一杠",
        KongsBack = "牌局结束时，未听牌玩家，退回全部杠牌所得",
        PayMost = "对局结束后，未听牌玩家赔给听牌未胡牌玩家最大胡牌倍数的金币",
        MustLack = "血流/血战到底中，必须缺一门才能胡牌",
        Exchange = "血流/血战到底开局需要换出三张相同花色的牌",
        DragonIsWild = "红中作为赖子牌，可以替代任意点数的牌",
        Lack = "必须缺一门才可以胡",
        ToTheEnd = "可以一直胡牌，直到对局结束",
        TwoWilds = "双鬼玩法中会有8张鬼牌",
        NoCharacters = "100张玩法中没有“万”字牌";

    static readonly string[] general =
    [
        "马牌不占用牌堆",
        "买马买中赢家，和赢家赢相同的基础倍数",
        "买马买中输家，和输家输相同的基础倍数",
        "抢杠胡：只能抢其他玩家的补杠",
        "被抢杠胡要承包三倍输分",
        "杠牌可以直接赢得金币",
        "流局结算时，会退还杠牌赢得的金币",
        "鬼牌不能打出，不能吃、碰、杠",
    ];

    /// <summary>Games that use only their own tips, not the general ones.</summary>
    static readonly Dictionary<GameType, string[]> ownTips = new()
    {
        [GameType.TypeXueLiuChengHe] = [MustLack, Exchange, "血流麻将可以一直胡牌，直到摸完所有的牌"],
        [GameType.TypeXueZhanDaoDi] = [MustLack, Exchange, "血战到底中胡牌后即可离开对局"],
        [GameType.TYPE_CRAZYMJ] = [NoLimit, WildIsKong, KongsBack, PayMost],
        [GameType.TypeHZTuiDaoHu] =
        [
            "红中推倒胡没有风牌",
            "红中作为鬼牌，共有4张",
            "红中推倒胡中，可以碰、杠，不可以吃牌",
            "胡牌后，只有赢家买马",
        ],
        [GameType.TYPE_CRAZYMJ_BUXIPAI] = [NoLimit, WildIsKong, KongsBack, PayMost],
        [GameType.TYPE_HONGZHONGXUELIU] = [DragonIsWild, Lack, ToTheEnd, "单张红中不能单钓任意牌"],
        [GameType.TYPE_HONGZHONGXUELIU_BXP] = [DragonIsWild, Lack, ToTheEnd],
    };

    /// <summary>Per game, which of the general and additional tips apply. With a single loser there is nobody to be liable for.</summary>
    static readonly Dictionary<GameType, int[]> chosen = new()
    {
        [GameType.TypeTuiDaoHu] = [0, 1, 3, 4, 5, 6, 7, 8],
        [GameType.TypeHongZhong] = [0, 1, 3, 4, 5, 6, 7, 8, 9, 10],
        [GameType.TypeTwo] = [1, 3, 5, 7, 8],
        [GameType.TYPE_GUOHU100] = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10],
    };

    static readonly int[] usual = [0, 1, 2, 3, 4, 5, 6, 7, 8];

    readonly string[] drawn;

    MatchTips(IReadOnlyList<string> tips, IEnumerable<int> order)
    {
        int[] places = [.. order];
        // The last entry is never drawn, unless it is the only one.
        drawn = [.. places[..Math.Max(1, places.Length - 1)].Where(at => at < tips.Count).Select(at => tips[at])];
    }

    public static MatchTips Connecting { get; } = new(["正在努力连接服务器"], [0]);

    /// <param name="room">The room that is being entered.</param>
    /// <param name="type">The player's game.</param>
    /// <param name="older">For the older window, which supports fewer games.</param>
    public static MatchTips For(BeanHomeDetail? room, GameType type, bool older)
    {
        var category = (GameType)(room?.category ?? 0);
        if (older && GameUtils.IsWuXianHuType((int)category))
            return All([NoLimit, WildIsKong, "牌局开始时，可以选择三张任意牌与其他玩家交换", KongsBack, PayMost]);
        if (ownTips.TryGetValue(category, out var own) && !(older && category == GameType.TypeHZTuiDaoHu))
            return All(own);
        return new([.. general, .. Added(type, room is { Wild: WildRule.NextTwo })], chosen.GetValueOrDefault(category, usual));

        static MatchTips All(string[] tips) => new(tips, Enumerable.Range(0, tips.Length));
    }

    static string[] Added(GameType type, bool twoWilds) =>
        type switch
        {
            GameType.Type100 => twoWilds ? [NoCharacters, TwoWilds] : [NoCharacters],
            GameType.TypeTuiDaoHu => ["推倒胡中只有七对、豪华七对、双豪华七对为特殊番型"],
            GameType.TypeHongZhong => ["红中王中默认白板做鬼牌", "胡牌时，摸到的每个红中都有加分"],
            GameType.TypeTwo => ["二人麻将只有字牌，条牌"],
            GameType.TypeZhuoPaiTuiDaoHu => ["做牌推倒胡包含清一色、七对、碰碰胡等特殊番型"],
            GameType.TYPE_GUOHU100 =>
            [
                NoCharacters,
                "过胡后下次胡牌倍数×2，搏一搏单车变摩托！",
                "每次对局有最大过胡翻倍次数，不要贪多哟！",
                .. twoWilds ? (string[])[TwoWilds] : [],
            ],
            _ => [],
        };

    public IReadOnlyList<string> Drawn => drawn;

    public string Draw() => drawn[Stage.Current.Random.Next(drawn.Length)];
}

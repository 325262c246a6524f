/*
 * Picks the list of rule tips for a game. Wordings used by several games are constants, and eight
 * of them form the common list, which serves as the fallback and as the base that some games trim
 * or extend. The older flag changes the result for three game types only.
 */
namespace Lumora.Client.Lobby;

/// <summary>The rule tips shown while matching.</summary>
static class MatchTips
{
    public static readonly string[] Connecting = ["正在努力连接服务器"];

    const string HorsesAreExtra = "马牌不占用牌堆",
        WinningHorse = "买马买中赢家，和赢家赢相同的基础倍数",
        LosingHorse = "买马买中输家，和输家输相同的基础倍数",
        RobbedKong = "抢杠胡：只能抢其他玩家的补杠",
        RobbedPaysForAll = "被抢杠胡要承包三倍输分",
        KongsPay = "杠牌可以直接赢得金币",
        KongsReturned = "流局结算时，会退还杠牌赢得的金币",
        WildStays = "鬼牌不能打出，不能吃、碰、杠",
        NoLimit = "可以一直胡牌，直到摸完所有牌张",
        WildIsKong = "鬼牌可以打出，视为一杠",
        UnreadyReturnKongs = "牌局结束时，未听牌玩家，退回全部杠牌所得",
        DragonIsWild = "红中是鬼牌，能当任何牌",
        MustLack = "必须缺一门才可以胡";

    /// <summary>
    /// Of returns this very array for games without an arm of their own, so a caller that wrote to
    /// the result would change the tips of all of them.
    /// </summary>
    static readonly string[] common =
    [
        HorsesAreExtra,
        WinningHorse,
        LosingHorse,
        RobbedKong,
        RobbedPaysForAll,
        KongsPay,
        KongsReturned,
        WildStays,
    ];

    /// <param name="game">The game that is being entered.</param>
    /// <param name="older">For the older window, which supports fewer games.</param>
    public static string[] Of(GameType game, bool older) =>
        game switch
        {
            GameType.TypeTuiDaoHu => [.. common.Except([LosingHorse])],
            GameType.TypeHongZhong => [.. common.Except([LosingHorse]), "红中王中默认白板做鬼牌", "胡牌时，摸到的每个红中都有加分"],
            // With one loser there is nobody else to pay for.
            GameType.TypeTwo => [WinningHorse, RobbedKong, KongsPay, WildStays],
            GameType.TYPE_GUOHU100 => [.. common, "100张玩法中没有“万”字牌", "过胡后下次胡牌倍数×2，搏一搏单车变摩托！"],
            GameType.TypeXueLiuChengHe or GameType.TypeXueZhanDaoDi =>
            [
                "血流/血战到底中，必须缺一门才能胡牌",
                "血流/血战到底开局需要换出三张相同花色的牌",
            ],
            GameType.TYPE_CRAZYMJ or GameType.TYPE_CRAZYMJ_BUXIPAI when older =>
            [
                NoLimit,
                WildIsKong,
                "牌局开始时，可以选择三张任意牌与其他玩家交换",
                UnreadyReturnKongs,
            ],
            GameType.TYPE_CRAZYMJ or GameType.TYPE_CRAZYMJ_BUXIPAI => [NoLimit, WildIsKong, UnreadyReturnKongs],
            GameType.TypeHZTuiDaoHu when !older => ["红中推倒胡没有风牌", "红中作为鬼牌，共有4张", "红中推倒胡中，可以碰、杠，不可以吃牌"],
            GameType.TYPE_HONGZHONGXUELIU => [DragonIsWild, MustLack, "可以一直胡牌，直到对局结束"],
            GameType.TYPE_HONGZHONGXUELIU_BXP => [DragonIsWild, MustLack],
            _ => common,
        };
}

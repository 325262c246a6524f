/*
 * Holds the default rules of each playable game type, the base that coin and friend rooms overlay
 * with their own options. ForType asks OfType for the preset and then adds the category and the
 * pattern values, so a preset straight from OfType has neither. ForLevel starts from one finished
 * type and strips it down. The presets are shared records; with expressions copy them, so a change
 * for one type leaves the others alone. A new type needs an arm in OfType as well as its entry in
 * Playable.
 */
using Protocol;
using static Protocol.GameType;

namespace Lumora.TableServer.Rules;

public sealed partial record GameRules
{
    /// <summary>The types that can be played here.</summary>
    public static readonly IReadOnlyList<GameType> Playable =
    [
        Type100,
        TypeTuiDaoHu,
        TypeHongZhong,
        TypeTwo,
        TypeChaoShan,
        TypeBaiDaJiHu,
        TypeZhuoPaiTuiDaoHu,
        TypeXueLiuChengHe,
        TypeXueZhanDaoDi,
        TypeHuiZhouZhuangGuiPai,
        TypeHuiZhouZhuangBuHua,
        TYPE_CRAZYMJ,
        TYPE_GUOHU100,
        TypeHZTuiDaoHu,
        TYPE_CRAZYMJ_BUXIPAI,
        TYPE_HONGZHONGXUELIU,
        TYPE_HONGZHONGXUELIU_BXP,
    ];

    /// <summary>
    /// ForFriend replaces the whole horse rule, so neither this preset nor the LoserHits and
    /// FromWall variants built on it carry over to friend rooms.
    /// </summary>
    static readonly HorseRule EachSeat = new(HorseOwners.Seats, 2) { SelfDrawnOnly = true };

    /// <summary>
    /// Overlay recomputes SelfDrawn for the blood and crazy families without looking at the value
    /// set here; its defaults also come to 2, so a new default has to be set in both places.
    /// </summary>
    static readonly GameRules Blood = new()
    {
        Family = Family.Blood,
        Kinds = Tile.Suited,
        DiscardWins = DiscardWins.All,
        NoWild = 0,
        RobbedKong = 2,
        SelfDrawn = 2,
        ExposedKong = 2,
        FollowDealer = false,
        RobbedKongContract = false,
        ConcealedHand = true,
        ChangeThree = true,
        MissingSuit = true,
        AfterWin = AfterWin.Stays,
        KongsFollowTheirDiscard = true,
    };

    /// <summary>
    /// Must stay below Blood: static fields are initialised in textual order, and copying a Blood
    /// that is still null would throw. Members not named here, such as ExposedKong and AfterWin,
    /// come from Blood.
    /// </summary>
    static readonly GameRules Crazy = Blood with
    {
        Family = Family.Crazy,
        NoWild = 2,
        MaxWin = 1000,
        LoneWildWinsOnAll = false,
        KongsFollowTheirDiscard = false,
    };

    /// <summary>The default rules of a game type, as in a coin room without overrides.</summary>
    public static GameRules ForType(int category) =>
        OfType((GameType)category) with
        {
            Category = category,
            FanValues = Pattern.ValuesIn(category),
        };

    /// <summary>
    /// Throws for a type without an arm. Some arms build on another by recursion: TypeHZTuiDaoHu
    /// keeps the flat value, seven-pairs factor and discard rule of TypeTuiDaoHu and replaces its
    /// tiles, wild rule and horses.
    /// </summary>
    static GameRules OfType(GameType type) =>
        type switch
        {
            Type100 => new()
            {
                Kinds = Tile.Dots | Tile.Bamboo | Tile.Honours,
                Wild = WildRule.Next,
                Horses = EachSeat with { LoserHits = true },
            },
            TYPE_GUOHU100 => OfType(Type100) with { PassedWinLimit = 3 },
            TypeTuiDaoHu => new()
            {
                Wild = WildRule.Next,
                DiscardWins = DiscardWins.No,
                FlatValue = 2,
                SevenPairs = 2,
                Horses = EachSeat,
            },
            TypeHZTuiDaoHu => OfType(TypeTuiDaoHu) with
            {
                Kinds = Tile.Suited | Tile.Bit(Tile.Red),
                Wild = WildRule.Red,
                Horses = new(HorseOwners.Winner, 2) { SelfDrawnOnly = true },
            },
            TypeHongZhong => new()
            {
                Wild = WildRule.White,
                SetAside = Tile.Bit(Tile.Red),
                SetAsidePoint = 1,
                Horses = EachSeat,
            },
            TypeTwo => new()
            {
                Seats = 2,
                Kinds = Tile.Bamboo | Tile.Honours,
                Wild = WildRule.Next,
                Chow = true,
                DiscardWins = DiscardWins.All,
                SelfDrawn = 2,
                FollowDealer = false,
                KongsStayWhenDrawn = true,
                Horses = EachSeat with { FromWall = true },
            },
            TypeChaoShan => new(),
            TypeBaiDaJiHu => new()
            {
                Kinds = Tile.Suited | Tile.Honours | Tile.Flowers,
                Wild = WildRule.Flowers,
                Chow = true,
                DiscardWins = DiscardWins.No,
            },
            TypeZhuoPaiTuiDaoHu => new() { Wild = WildRule.Next, Horses = EachSeat with { LoserHits = true } },
            TypeXueLiuChengHe => Blood,
            TypeXueZhanDaoDi => Blood with { AfterWin = AfterWin.Leaves },
            TypeHuiZhouZhuangGuiPai => new()
            {
                Kinds = Tile.Suited | Tile.Honours | FirstFlowers(4),
                Wild = WildRule.Flowers,
                ChickenWins = false,
                FollowDealer = false,
            },
            TypeHuiZhouZhuangBuHua => new()
            {
                Kinds = Tile.Suited | Tile.Honours | Tile.Flowers,
                SetAside = Tile.Flowers,
                SetAsidePoint = 1,
            },
            TYPE_CRAZYMJ or TYPE_CRAZYMJ_BUXIPAI => Crazy with
            {
                Kinds = Tile.Bit(1) | Tile.Bit(9) | Tile.Dots | Tile.Bamboo | Tile.Honours | Tile.Flowers,
                Wild = WildRule.Flowers,
                MissingSuit = false,
                NoShuffle = type == TYPE_CRAZYMJ_BUXIPAI,
            },
            TYPE_HONGZHONGXUELIU or TYPE_HONGZHONGXUELIU_BXP => Crazy with
            {
                Kinds = Tile.Suited | Tile.Bit(Tile.Red),
                ExtraReds = 2,
                Wild = WildRule.Red,
                NoShuffle = type == TYPE_HONGZHONGXUELIU_BXP,
            },
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, "This game type is not played here."),
        };

    /// <summary>
    /// The level mode: plain tiles, no horses, chows allowed, every hand wins on a discard. A win is worth its pattern and nothing more, so
    /// that the rows of the result add up.
    /// </summary>
    public static GameRules ForLevel() =>
        ForType((int)TypeZhuoPaiTuiDaoHu) with
        {
            Wild = WildRule.None,
            Horses = new(),
            Chow = true,
            DiscardWins = DiscardWins.All,
            AfterKong = 0,
            LastTile = 0,
        };

    /// <summary>
    /// A mask of the lowest flower kinds: 4 gives (1 &lt;&lt; 4) - 1 = 15, four set bits, moved up
    /// to Tile.FirstFlower. 0 gives an empty mask, on which Overlay also turns the wild tiles off.
    /// </summary>
    static ulong FirstFlowers(int count) => ((1UL << count) - 1) << Tile.FirstFlower;
}

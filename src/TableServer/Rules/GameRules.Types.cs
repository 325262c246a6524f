using Protocol;

namespace Lumora.TableServer.Rules;

public sealed partial record GameRules
{
    /// <summary>The types that can be played here.</summary>
    public static readonly IReadOnlyList<int> Playable = [1, 2, 3, 4, 6, 9, 14, 15, 16, 18, 19, 29, 30, 31, 32, 35, 36];

    static readonly HorseRule EachSeat = new(HorseOwners.Seats, 2) { SelfDrawnOnly = true };

    static readonly GameRules Blood = new()
    {
        Category = 0,
        Family = Family.Blood,
        Kinds = Tile.Suited,
        DiscardWins = DiscardWins.All,
        NoWild = 0,
        RobbedKong = 2,
        SelfDrawn = 2,
        ExposedKong = 2,
        FollowDealer = false,
        RobbedKongContract = false,
        ChangeThree = true,
        MissingSuit = true,
        AfterWin = AfterWin.Stays,
        KongsFollowTheirDiscard = true,
    };

    static readonly GameRules Crazy = Blood with
    {
        Family = Family.Crazy,
        NoWild = 2,
        MaxWin = 1000,
        LoneWildWinsOnAll = false,
        KongsFollowTheirDiscard = false,
    };

    /// <summary>The default rules of a game type, as in a coin room without overrides.</summary>
    public static GameRules ForType(int category) => OfType(category) with { FanValues = Pattern.ValuesIn(category) };

    static GameRules OfType(int category) =>
        category switch
        {
            1 => new()
            {
                Category = 1,
                Kinds = Tile.Dots | Tile.Bamboo | Tile.Honours,
                Wild = WildRule.Next,
                Horses = EachSeat with { LoserHits = true },
            },
            30 => OfType(1) with { Category = 30, PassedWinLimit = 3 },
            2 => new()
            {
                Category = 2,
                Wild = WildRule.Next,
                DiscardWins = DiscardWins.No,
                FlatValue = 2,
                SevenPairs = 2,
                Horses = EachSeat,
            },
            31 => OfType(2) with
            {
                Category = 31,
                Kinds = Tile.Suited | Tile.Bit(Tile.Red),
                Wild = WildRule.Red,
                Horses = new(HorseOwners.Winner, 2) { SelfDrawnOnly = true },
            },
            3 => new()
            {
                Category = 3,
                Wild = WildRule.White,
                SetAside = Tile.Bit(Tile.Red),
                SetAsidePoint = 1,
                Horses = EachSeat,
            },
            4 => new()
            {
                Category = 4,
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
            6 => new() { Category = 6 },
            9 => new()
            {
                Category = 9,
                Kinds = Tile.Suited | Tile.Honours | Tile.Flowers,
                Wild = WildRule.Flowers,
                Chow = true,
                DiscardWins = DiscardWins.No,
            },
            14 => new()
            {
                Category = 14,
                Wild = WildRule.Next,
                Horses = EachSeat with { LoserHits = true },
            },
            15 => Blood with { Category = 15 },
            16 => Blood with { Category = 16, AfterWin = AfterWin.Leaves },
            18 => new()
            {
                Category = 18,
                Kinds = Tile.Suited | Tile.Honours | FirstFlowers(4),
                Wild = WildRule.Flowers,
                ChickenWins = false,
                FollowDealer = false,
            },
            19 => new()
            {
                Category = 19,
                Kinds = Tile.Suited | Tile.Honours | Tile.Flowers,
                SetAside = Tile.Flowers,
                SetAsidePoint = 1,
            },
            29 or 32 => Crazy with
            {
                Category = category,
                Kinds = Tile.Bit(1) | Tile.Bit(9) | Tile.Dots | Tile.Bamboo | Tile.Honours | Tile.Flowers,
                Wild = WildRule.Flowers,
                MissingSuit = false,
                NoShuffle = category == 32,
            },
            35 or 36 => Crazy with
            {
                Category = category,
                Kinds = Tile.Suited | Tile.Bit(Tile.Red),
                ExtraReds = 2,
                Wild = WildRule.Red,
                NoShuffle = category == 36,
            },
            _ => throw new ArgumentOutOfRangeException(nameof(category), category, "This game type is not played here."),
        };

    /// <summary>The level mode: plain tiles, no horses, chows allowed.</summary>
    public static GameRules ForLevel() => ForType(14) with { Wild = WildRule.None, Horses = new(), Chow = true };

    static ulong FirstFlowers(int count) => ((1UL << count) - 1) << Tile.FirstFlower;
}

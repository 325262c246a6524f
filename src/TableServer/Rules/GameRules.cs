using Protocol;
using static Protocol.GameType;

namespace Lumora.TableServer.Rules;

/// <summary>How a room is played: the type's own rules, overlaid by the options of the room.</summary>
public sealed partial record GameRules
{
    public int Category { get; private init; }
    public GameType Type => (GameType)Category;
    public Family Family { get; init; }
    public bool IsFriendRoom { get; init; }
    public int Seats { get; init; } = 4;

    // The wall: four of each kind, one of each flower.
    public ulong Kinds { get; init; } = Tile.Suited | Tile.Honours;
    public int ExtraReds { get; init; }
    public WildRule Wild { get; init; } = WildRule.None;

    /// <summary>Kinds that are laid aside and replaced as soon as they are drawn.</summary>
    public ulong SetAside { get; init; }

    // What may be claimed and won.
    public bool Chow { get; init; }
    public DiscardWins DiscardWins { get; init; } = DiscardWins.NotChicken;
    public bool CanRobKongs { get; init; } = true;
    public bool OrphansRobConcealedKongs { get; init; }
    public bool WaitingOnAllCannotRob { get; init; }

    /// <summary>A player who passes a win on another's tile cannot win on others' tiles until their next draw.</summary>
    public bool PassedWinBlocks { get; init; } = true;

    /// <summary>The same for a passed pong or exposed kong, on that kind.</summary>
    public bool PassedPongBlocks { get; init; }
    public bool WinCannotBePassed { get; init; }

    /// <summary>No pong while the wall holds no more tiles than there are players.</summary>
    public bool NoPongInLastTurns { get; init; }
    public bool ChickenWins { get; init; } = true;
    public int LowestWin { get; init; }
    public int LowestDiscardWin { get; init; }

    /// <summary>A pattern worth ten or more may win on a discard even where nothing else may.</summary>
    public bool TenWinsOnDiscards { get; init; }

    /// <summary>With four melds a lone wild tile wins on any tile; else only on another wild one.</summary>
    public bool LoneWildWinsOnAll { get; init; } = true;

    // What a win is worth.
    /// <summary>Pattern values by id; absent: the pattern does not exist here.</summary>
    public IReadOnlyDictionary<int, int> FanValues { get; init; } = NoFans;
    public bool FansAddUp { get; init; }

    /// <summary>The fixed value of every win, in games without named patterns; 0 when patterns decide the value.</summary>
    public int FlatValue { get; init; }

    /// <summary>Seven pairs multiply a flat win by this, doubled for each four equal tiles.</summary>
    public int SevenPairs { get; init; }
    public int NoWild { get; init; } = 2;
    public int AfterKong { get; init; } = 2;
    public int LastTile { get; init; } = 2;
    public int RobbedKong { get; init; }
    public int SelfDrawn { get; init; }
    public int SetAsidePoint { get; init; }
    public bool KeptDealPoints { get; init; }
    public bool KeptDealIgnoresFirst { get; init; }

    /// <summary>The highest value of a win; 0 for no cap.</summary>
    public int MaxWin { get; init; }

    /// <summary>How many passed wins double the next one.</summary>
    public int PassedWinLimit { get; init; }

    // Options of the blood and crazy games.
    /// <summary>A self-drawn win is worth one more.</summary>
    public bool SelfDrawnAddsOne { get; init; }

    /// <summary>Who fed the kong on whose replacement another wins pays alone.</summary>
    public bool FeederPaysKongWin { get; init; }

    /// <summary>A hand without claimed tiles counts double.</summary>
    public bool ConcealedHand { get; init; }

    /// <summary>A 1 or 9 in each set and in the pair counts fourfold.</summary>
    public bool EndsEverywhere { get; init; } = true;

    /// <summary>A hand without any 1 or 9 counts double.</summary>
    public bool NoEnds { get; init; } = true;

    /// <summary>Pongs or pairs of 2, 5 and 8 alone have patterns of their own.</summary>
    public bool Generals { get; init; } = true;

    /// <summary>A win in the first turn has a least value.</summary>
    public bool FirstTurnWins { get; init; } = true;

    /// <summary>Three tiles are passed on after the deal.</summary>
    public bool ChangeThree { get; init; }

    /// <summary>Each player names a suit that he will play without.</summary>
    public bool MissingSuit { get; init; }
    public AfterWin AfterWin { get; init; }

    /// <summary>Who discards a winning tile right after his kong hands its income on to the winners.</summary>
    public bool KongsFollowTheirDiscard { get; init; }

    /// <summary>What a player who still holds all three suits pays each of the others when the wall is empty.</summary>
    public int PigPoint { get; init; } = 16;

    /// <summary>What an open hand multiplies its wins by; below 2, no hand can be opened.</summary>
    public int OpenHand { get; init; }

    /// <summary>The tiles of the last round are dealt again in blocks, see <see cref="Wall.Reused"/>.</summary>
    public bool NoShuffle { get; init; }

    // Payments.
    public int ExposedKong { get; init; } = 3;
    public int ConcealedKong { get; init; } = 2;
    public int AddedKong { get; init; } = 1;
    public bool KongsStayWhenDrawn { get; init; }
    public bool FollowDealer { get; init; } = true;
    public bool KongBloomContract { get; init; }
    public bool RobbedKongContract { get; init; } = true;
    public bool TwelveTilesContract { get; init; }

    /// <summary>The lowest pattern value at which the player who fed the fourth meld pays for all losers (twelve-tiles liability).</summary>
    public int TwelveTilesFrom { get; init; }
    public HorseRule Horses { get; init; } = new();

    /// <summary>A player who waits on a pattern worth ten or more pays nothing for another player's win.</summary>
    public bool TenReadyPaysNothing { get; init; }
    public bool OrphansReadyPaysNothing { get; init; }

    // The match.
    public bool OwnerDealsFirst { get; init; }

    /// <summary>The deal passes to the next seat unless the dealer won or the round was drawn; else the winner deals.</summary>
    public bool DealPasses { get; init; }

    static readonly Dictionary<int, int> NoFans = [];

    /// <summary>Whether the coin rooms of this type play for beans: those of the no-shuffle games do.</summary>
    public static bool UsesBeans(GameType type) => type is TYPE_CRAZYMJ_BUXIPAI or TYPE_HONGZHONGXUELIU_BXP;

    public bool PaysInBeans => UsesBeans(Type);
    public bool HasWild => Wild != WildRule.None;
    public bool NeedsIndicator => Wild is WildRule.Next or WildRule.NextTwo;

    public int FanValue(int id) => FanValues.GetValueOrDefault(id);

    public int FanValue(YakuType pattern) => FanValue((int)pattern);
}

namespace Lumora.TableServer.Rules;

/// <summary>The horse tiles that are opened after a win.</summary>
public sealed record HorseRule(HorseOwners Owners = HorseOwners.None, int Count = 0)
{
    /// <summary>The tiles come from the rest of the wall, not from a second set.</summary>
    public bool FromWall { get; init; }

    /// <summary>A tile that falls on a loser costs its owner something too.</summary>
    public bool LoserHits { get; init; }

    /// <summary>Only a self-drawn win opens horses.</summary>
    public bool SelfDrawnOnly { get; init; }

    /// <summary>The row belongs to the dealer, whoever wins.</summary>
    public bool DealerOwns { get; init; }

    /// <summary>Points of one hit; 0: as much as the win itself.</summary>
    public int HitPoints { get; init; }

    /// <summary>The winner's kong payments grow with the hits.</summary>
    public bool KongsFollow { get; init; }

    /// <summary>A single tile whose rank is the number of hits.</summary>
    public bool Numeric { get; init; }

    /// <summary>More tiles for a win on a kong's replacement.</summary>
    public int ExtraAfterKong { get; init; }

    /// <summary>A robbed kong opens horses too, and they pay double.</summary>
    public bool RobbedKongDoubles { get; init; }

    /// <summary>A win with the dealt hand or on the first draw pays its horses double.</summary>
    public bool FirstTurnDoubles { get; init; }
}

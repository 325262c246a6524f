using Protocol;

namespace Lumora.TableServer.Rules;

/// <summary>How a meld came about; the numbers are those of the protocol.</summary>
public enum MeldKind
{
    Chow = 1,
    Pong = 2,
    ExposedKong = 3,
    ConcealedKong = 4,
    AddedKong = 5,
}

/// <summary>A meld on the table: its tiles by kind (Cid), lowest first, and the seat that fed it (the own one for a concealed kong).</summary>
public sealed record Meld(MeldKind Kind, IReadOnlyList<int> Cids, int FromSeat)
{
    public bool IsKong => Kind is MeldKind.ExposedKong or MeldKind.ConcealedKong or MeldKind.AddedKong;
    public int Cid => Cids[0];

    public static Meld Of(MeldKind kind, int lowest, int fromSeat = -1) =>
        new(
            kind,
            kind switch
            {
                MeldKind.Chow => [lowest, lowest + 1, lowest + 2],
                MeldKind.Pong => [lowest, lowest, lowest],
                _ => [lowest, lowest, lowest, lowest],
            },
            fromSeat
        );
}

/// <summary>The circumstances of a win that its value depends on.</summary>
[Flags]
public enum Luck
{
    None = 0,
    SelfDrawn = 1,

    /// <summary>Won on the replacement tile of an own kong.</summary>
    AfterKong = 2,

    /// <summary>Self-drawn on the last tile of the wall.</summary>
    LastTile = 4,
    RobbedKong = 8,

    /// <summary>Won on the discard that followed another player's kong.</summary>
    DiscardAfterKong = 16,

    /// <summary>Won on the discard after the last wall tile.</summary>
    LastDiscard = 32,

    /// <summary>The dealer wins with the dealt hand.</summary>
    Heaven = 64,

    /// <summary>Another player wins with the first draw, nothing claimed before.</summary>
    Earth = 128,

    /// <summary>The robbed kong was a concealed one, which only thirteen orphans may rob.</summary>
    RobbedConcealedKong = 256,
}

/// <summary>One player's hand as the rules see it: concealed tiles by kind without the winning tile, and melds.</summary>
/// <param name="MissingSuit">1 characters, 2 dots, 3 bamboo, 0 none.</param>
/// <param name="SetAside">Red dragons or flowers that lie aside and were replaced.</param>
public sealed record Holding(IReadOnlyList<int> Concealed, IReadOnlyList<Meld> Melds, int MissingSuit = 0, int SetAside = 0)
{
    /// <summary>Wild tiles discarded as kongs.</summary>
    public int WildKongs { get; init; }

    /// <summary>Wins passed in this round, where passing them doubles the next.</summary>
    public int PassedWins { get; init; }

    /// <summary>How often the dealer has kept the deal; 0 for everybody else.</summary>
    public int KeptDeals { get; init; }

    /// <summary>Ready since the deal, and every discard since was the drawn tile.</summary>
    public bool ReadySinceDeal { get; init; }

    /// <summary>The kinds of which all copies but one lie open on the table.</summary>
    public ulong LastCopies { get; init; }

    /// <summary>What an open hand multiplies wins by; 1 for a closed one.</summary>
    public int OpenHand { get; init; } = 1;
}

/// <summary>A scoring pattern of a win, its value and how often it counts.</summary>
public readonly record struct Fan(int Id, int Point, int Count = 1)
{
    public Fan(YakuType pattern, int point)
        : this((int)pattern, point) { }
}

/// <summary>A win's value.</summary>
/// <param name="Fans">The patterns that count, highest first.</param>
/// <param name="Factors">What else made the total, by the field names of the result record (NoGhost, SevenPair, ...).</param>
/// <param name="Total">The whole multiple, capped.</param>
public sealed record Verdict(IReadOnlyList<Fan> Fans, IReadOnlyDictionary<string, int> Factors, int Total)
{
    /// <summary>The win was limited by the room's cap.</summary>
    public bool Capped { get; init; }

    /// <summary>The pattern worth most; 0 in the types that name none.</summary>
    public int MainFan => Fans.Count > 0 ? Fans[0].Id : 0;

    public int Factor(string name) => Factors.GetValueOrDefault(name);
}

/// <summary>One tile that would complete the hand.</summary>
public readonly record struct Wait(int Cid, int Total)
{
    /// <summary>The patterns behind the value; filled in the crazy types only, whose ready-hand panel lists them.</summary>
    public IReadOnlyList<Fan> Fans { get; init; } = [];
}

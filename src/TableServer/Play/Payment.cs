using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>Money that has changed hands for one reason: a kong, a win, a followed dealer. Arrays go by seat.</summary>
sealed class Payment(Act kind, Seat subject, IReadOnlyList<Transfer> transfers)
{
    /// <summary>What it was for, as the score journal names it.</summary>
    public Act Kind { get; } = kind;

    /// <summary>Who has earned it; for a followed dealer and the reckoning at an empty wall, who pays.</summary>
    public Seat Subject { get; } = subject;

    /// <summary>In multiples of the room's base point.</summary>
    public IReadOnlyList<Transfer> Transfers { get; } = transfers;

    public Verdict? Win { get; init; }
    public Piece? Tile { get; init; }
    public TableMeld? Kong { get; init; }

    /// <summary>The line that a Sichuan result has for it.</summary>
    public SettlementLine Line { get; init; }

    /// <summary>What it did to each purse, after nobody paid more than he had.</summary>
    public long[] Change { get; set; } = [];
    public bool[] Broke { get; set; } = [];
    public bool[] Capped { get; set; } = [];

    /// <summary>The losers for whom the house paid.</summary>
    public List<Seat> Shielded { get; } = [];

    /// <summary>The money has gone back or on to somebody else.</summary>
    public bool Returned { get; set; }

    public bool IsKong => Line is SettlementLine.ExposedKong or SettlementLine.ConcealedKong or SettlementLine.AddedKong;

    public bool Concerns(Seat seat) => Transfers.Any(transfer => transfer.From == seat.Index || transfer.To == seat.Index);

    public int Points(Seat seat) =>
        Transfers.Sum(transfer =>
            transfer.To == seat.Index ? transfer.Points
            : transfer.From == seat.Index ? -transfer.Points
            : 0
        );

    /// <summary>Everybody on the other side of it from a seat, in the order of the transfers.</summary>
    public IEnumerable<int> Others(Seat seat) =>
        Transfers
            .Where(transfer => transfer.From == seat.Index || transfer.To == seat.Index)
            .Select(transfer => transfer.From == seat.Index ? transfer.To : transfer.From)
            .Distinct();
}

/// <summary>The kinds of lines in a Sichuan result.</summary>
enum SettlementLine
{
    None,
    WinOnDiscard = 1,
    SelfDrawnWin = 2,
    ExposedKong = 3,
    ConcealedKong = 4,
    NotReady = 5,
    ThreeSuits = 6,
    Refund = 7,
    AddedKong = 8,
    KongTransfer = 9,
}

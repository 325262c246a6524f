using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>One settlement between players, such as for a kong, a win or a followed dealer. Arrays are indexed by seat.</summary>
sealed class Payment(Act kind, Seat subject, IReadOnlyList<Transfer> transfers)
{
    public static Payment ForKong(Board board, Seat seat, TableMeld kong)
    {
        var (kind, line) = kong.Kind switch
        {
            MeldKind.ExposedKong => (Act.ExposedKong, SettlementLine.ExposedKong),
            MeldKind.ConcealedKong => (Act.ConcealedKong, SettlementLine.ConcealedKong),
            _ => (Act.AddedKong, SettlementLine.AddedKong),
        };
        var transfers = Payments.Kong(board.Rules, kong.Kind, seat.Index, kong.From.Index, board.InPlay);
        return new(kind, seat, transfers) { Kong = kong, Line = line };
    }

    public static Payment ForWildKong(Board board, Seat seat, Piece wild) =>
        new(Act.AddedKong, seat, Payments.WildKong(seat.Index, board.InPlay)) { Tile = wild, Line = SettlementLine.AddedKong };

    public static Payment ForFollowedDealer(Board board) =>
        new(Act.FollowDealer, board.Dealer, Payments.FollowedDealer(board.Dealer.Index, board.InPlay));

    /// <summary>For a win after which play goes on.</summary>
    public static Payment ForWin(Board board, Winning win, Seat winner, Verdict worth) =>
        new(
            win.SelfDrawn ? Act.SelfDrawnWin : Act.WinOnDiscard,
            winner,
            [.. Payments.AsTransfers(Payments.Win(board.Rules, win.ForRules(winner, worth), board.InPlay))]
        )
        {
            Win = worth,
            Tile = win.Piece,
            Line = win.SelfDrawn ? SettlementLine.SelfDrawnWin : SettlementLine.WinOnDiscard,
        };

    /// <summary>What it was for, as the score journal names it.</summary>
    public Act Kind { get; } = kind;

    /// <summary>The seat that receives the payment; for a followed dealer and the empty-wall settlement, the seat that pays.</summary>
    public Seat Subject { get; } = subject;

    /// <summary>In multiples of the room's base point.</summary>
    public IReadOnlyList<Transfer> Transfers { get; } = transfers;

    /// <summary>The coins to move where they differ from the nominal price, as when a kong that was not paid in full is refunded.</summary>
    public IReadOnlyList<CoinTransfer>? Owed { get; init; }

    public Verdict? Win { get; init; }
    public Piece? Tile { get; init; }
    public TableMeld? Kong { get; init; }

    /// <summary>The payment's line type in a Sichuan result.</summary>
    public SettlementLine Line { get; init; }

    /// <summary>The actual change of each seat's balance, after the caps.</summary>
    public long[] Change { get; set; } = [];
    public bool[] Broke { get; set; } = [];
    public bool[] Capped { get; set; } = [];

    /// <summary>The losers for whom the house paid.</summary>
    public List<Seat> Shielded { get; } = [];

    /// <summary>The payment has been refunded or passed on to another player.</summary>
    public bool Returned { get; set; }

    public bool IsKong => Line is SettlementLine.ExposedKong or SettlementLine.ConcealedKong or SettlementLine.AddedKong;

    public bool Concerns(Seat seat) => Transfers.Any(transfer => transfer.From == seat.Index || transfer.To == seat.Index);

    public int Points(Seat seat) =>
        Transfers.Sum(transfer =>
            transfer.To == seat.Index ? transfer.Points
            : transfer.From == seat.Index ? -transfer.Points
            : 0
        );

    /// <summary>The seats that pay or are paid by this seat, in transfer order.</summary>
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

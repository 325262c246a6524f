using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>One settlement between players, such as for a kong, a win or a followed dealer. Arrays are indexed by seat.</summary>
sealed class Payment(Act kind, Seat subject, IReadOnlyList<Transfer> transfers)
{
    /// <summary>The kind of a payment that the score journal leaves out, such as those at the end of a round.</summary>
    public const Act Unlisted = Act.Pass;

    public static Payment ForKong(Board board, Seat seat, TableMeld kong)
    {
        var (kind, line) = kong.Kind switch
        {
            MeldKind.ExposedKong => (Act.ExposedKong, SettlementLine.ExposedKong),
            MeldKind.ConcealedKong => (Act.ConcealedKong, SettlementLine.ConcealedKong),
            _ => (Act.AddedKong, SettlementLine.AddedKong),
        };
        var transfers = PaymentRules.Kong(board.Rules, kong.Kind, seat.Index, kong.From.Index, board.InPlay);
        return new(kind, seat, transfers) { Kong = kong, Line = line };
    }

    public static Payment ForWildKong(Board board, Seat seat, Piece wild) =>
        new(Act.AddedKong, seat, PaymentRules.WildKong(seat.Index, board.InPlay)) { Tile = wild, Line = SettlementLine.AddedKong };

    public static Payment ForFollowedDealer(Board board) =>
        new(Act.FollowDealer, board.Dealer, PaymentRules.FollowedDealer(board.Dealer.Index, board.InPlay));

    /// <summary>For a win after which play goes on.</summary>
    public static Payment ForWin(Board board, WinningTile win, Seat winner, Verdict worth) =>
        new(
            win.SelfDrawn ? Act.SelfDrawnWin : Act.WinOnDiscard,
            winner,
            [.. PaymentRules.AsTransfers(PaymentRules.Win(board.Rules, win.ForRules(winner, worth), board.InPlay))]
        )
        {
            Win = worth,
            Tile = win.Piece,
            Line = win.SelfDrawn ? SettlementLine.SelfDrawnWin : SettlementLine.WinOnDiscard,
        };

    /// <summary>What it was for, as the score journal names it; or <see cref="Unlisted"/>.</summary>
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

    /// <summary>What was really paid of each debt.</summary>
    public IReadOnlyList<CoinTransfer> Paid { get; private set; } = [];

    /// <summary>The change of each seat's balance; the house may have paid for losers.</summary>
    public long[] Change { get; private set; } = [];

    /// <summary>Who could not pay all that he owed here.</summary>
    public bool[] Broke { get; private set; } = [];

    /// <summary>Who got less than he was owed here because of what he brought.</summary>
    public bool[] Capped { get; private set; } = [];

    /// <summary>The losers for whom the house paid.</summary>
    public List<Seat> Shielded { get; } = [];

    /// <summary>The payment has been refunded or passed on to another player.</summary>
    public bool Returned { get; set; }

    public CoinTransfer[] Debts(long basePoint) => [.. Owed ?? PaymentRules.InCoins(Transfers, basePoint)];

    /// <summary>Records what a settlement has made of this payment's debts.</summary>
    /// <param name="first">The place of the first of them in the settlement.</param>
    public void Book(CoinTransfer[] debts, Settlement settlement, int first, bool housePaysForLosers)
    {
        Paid = [.. debts.Select((debt, i) => debt with { Amount = settlement.Paid[first + i] })];
        var seats = settlement.Broke.Length;
        (Change, Broke, Capped) = (new long[seats], new bool[seats], new bool[seats]);
        foreach (var (debt, paid) in debts.Zip(Paid))
        {
            Change[debt.From] -= paid.Amount;
            Change[debt.To] += paid.Amount;
            if (paid.Amount == debt.Amount)
                continue;
            Broke[debt.From] |= settlement.Broke[debt.From];
            Capped[debt.To] |= settlement.WinCapped[debt.To];
        }
        // What the house has paid for a loser goes back to the house.
        if (housePaysForLosers)
            for (var seat = 0; seat < seats; seat++)
                Change[seat] = Line == SettlementLine.Refund ? Math.Min(0, Change[seat]) : Math.Max(0, Change[seat]);
    }

    /// <summary>Cancels a payment of a drawn round; the result gives back what was really paid.</summary>
    public Payment Refund()
    {
        Returned = true;
        return new(Unlisted, Subject, []) { Line = SettlementLine.Refund, Owed = [.. Paid.Select(paid => paid.Refund)] };
    }

    public bool IsKong => Line is SettlementLine.ExposedKong or SettlementLine.ConcealedKong or SettlementLine.AddedKong;

    public bool Concerns(Seat seat) => Transfers.Any(transfer => transfer.From == seat.Index || transfer.To == seat.Index);

    public int Points(Seat seat) => Transfers.Sum(transfer => transfer.PointsFor(seat.Index));

    /// <summary>The seats that pay or are paid by this seat, in transfer order.</summary>
    public IEnumerable<int> Others(Seat seat) =>
        Transfers
            .Where(transfer => transfer.From == seat.Index || transfer.To == seat.Index)
            .Select(transfer => transfer.From == seat.Index ? transfer.To : transfer.From)
            .Distinct();
}

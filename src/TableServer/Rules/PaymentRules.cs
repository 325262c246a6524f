using Protocol;

namespace Lumora.TableServer.Rules;

/// <summary>
/// Calculates who pays what; the caller moves the money. <c>inPlay</c> lists the seats that are still in the round, including the winner.
/// </summary>
public static class PaymentRules
{
    public static List<Transfer> Kong(GameRules rules, MeldKind kind, int maker, int feeder, IReadOnlyList<int> inPlay) =>
        kind switch
        {
            MeldKind.ExposedKong => inPlay.Contains(feeder) ? [new(feeder, maker, rules.ExposedKong)] : [],
            MeldKind.ConcealedKong => FromEach(inPlay, maker, rules.ConcealedKong),
            _ => FromEach(inPlay, maker, rules.AddedKong),
        };

    /// <summary>A wild tile discarded as a kong.</summary>
    public static List<Transfer> WildKong(int maker, IReadOnlyList<int> inPlay) => FromEach(inPlay, maker, 1);

    /// <summary>Every player's first discard matched the dealer's, so the dealer pays each of them.</summary>
    public static List<Transfer> FollowedDealer(int dealer, IReadOnlyList<int> inPlay) =>
        [.. inPlay.Where(seat => seat != dealer).Select(seat => new Transfer(dealer, seat, 1))];

    static List<Transfer> FromEach(IReadOnlyList<int> inPlay, int receiver, int points) =>
        [.. inPlay.Where(seat => seat != receiver).Select(seat => new Transfer(seat, receiver, points))];

    /// <summary>Finds out whether somebody has to pay for all losers.</summary>
    /// <param name="patternValue">What the winning pattern alone is worth.</param>
    public static WinFacts WithContract(GameRules rules, WinFacts win, IReadOnlyList<Meld> melds, int patternValue)
    {
        if (rules.Family != Family.Guangdong)
            return win;
        if (win.RobbedKong)
            return rules.RobbedKongContract ? win with { Contract = Contract.RobbedKong, Contractor = win.From } : win;
        if (!win.SelfDrawn)
            return win;
        if (rules.KongBloomContract && win.Luck.HasFlag(Luck.AfterKong) && win.KongFeeder >= 0)
            return win with { Contract = Contract.KongBloom, Contractor = win.KongFeeder };

        // Only claimed melds create liability, so there is none when one of the four is a concealed kong.
        if (
            rules.TwelveTilesContract
            && rules.Seats > 2
            && patternValue >= rules.TwelveTilesFrom
            && melds.Count == 4
            && melds.All(meld => meld.Kind != MeldKind.ConcealedKong)
        )
            return win with { Contract = Contract.TwelveTiles, Contractor = melds[3].FromSeat };
        return win;
    }

    /// <summary>The shares of a win before horses. <paramref name="spared"/> seats pay nothing, and their share lapses.</summary>
    public static List<Share> Win(GameRules rules, WinFacts win, IReadOnlyList<int> inPlay, IReadOnlySet<int>? spared = null)
    {
        var shares = new List<Share>(3);
        if (
            rules.Family == Family.Blood
            && rules.FeederPaysKongWin
            && win.SelfDrawn
            && win.KongFeeder >= 0
            && inPlay.Contains(win.KongFeeder)
        )
            shares.Add(new(win.Winner, win.KongFeeder, win.KongFeeder, win.Total));
        else
            foreach (var seat in inPlay)
            {
                if (seat == win.Winner || spared?.Contains(seat) == true)
                    continue;
                if (win.SelfDrawn || win.Contractor >= 0 || seat == win.From)
                    shares.Add(new(win.Winner, seat, win.Contractor >= 0 ? win.Contractor : seat, win.Total));
            }
        return shares;
    }

    public static IEnumerable<Transfer> AsTransfers(IEnumerable<Share> shares) =>
        shares.Select(share => new Transfer(share.Payer, share.Winner, share.Points));

    /// <summary>
    /// A win on the discard after a kong takes the kong's income from its maker. Several winners split it, and the remainder goes to the
    /// first.
    /// </summary>
    public static List<Transfer> KongGoesToWinners(IReadOnlyList<Transfer> kongIncome, int maker, IReadOnlyList<int> winners)
    {
        var income = kongIncome.Where(payment => payment.To == maker).Sum(payment => payment.Points);
        var each = income / winners.Count;
        var transfers = new List<Transfer>(winners.Count);
        for (var i = 0; i < winners.Count; i++)
        {
            var points = i == 0 ? income - each * (winners.Count - 1) : each;
            if (points > 0)
                transfers.Add(new(maker, winners[i], points));
        }
        return transfers;
    }

    public static IEnumerable<CoinTransfer> InCoins(IEnumerable<Transfer> transfers, long basePoint) =>
        transfers.Select(transfer => new CoinTransfer(transfer.From, transfer.To, transfer.Points * basePoint));

    /// <summary>Splits an amount in the proportion of the transfers' points; the remainder goes to the first.</summary>
    public static List<CoinTransfer> Split(IReadOnlyList<Transfer> transfers, long amount)
    {
        var points = transfers.Sum(transfer => transfer.Points);
        var split = transfers.Select(transfer => new CoinTransfer(transfer.From, transfer.To, amount * transfer.Points / points)).ToList();
        split[0] = split[0] with { Amount = split[0].Amount + amount - split.Sum(part => part.Amount) };
        return split;
    }
}

namespace Lumora.Client.TableUi;

/// <summary>Converts a player's multiples into coins: their sum times the stake, less any deduction for a bankruptcy or a cap.</summary>
/// <param name="Multiple">The sum of the player's payment lines.</param>
/// <param name="Stake">The coins that one multiple is worth.</param>
/// <param name="Coins">What the player actually won or paid.</param>
/// <param name="Reason">Why that differs from <see cref="Due"/>; empty when it does not.</param>
public sealed record CoinBill(long Multiple, long Stake, long Coins, string Reason)
{
    public long Due => Multiple * Stake;
    public long Correction => Coins - Due;

    public static CoinBill Of(CoinRound round, CoinShare share)
    {
        var bill = new CoinBill(SumOfLines(share), round.Stake, share.Coins, "");
        return bill.Correction == 0 ? bill : bill with { Reason = Explain(round, share, paidLess: bill.Correction > 0) };
    }

    // The server's own sum follows the coins where players were broke or capped.
    static long SumOfLines(CoinShare share) =>
        share switch
        {
            { Guangdong: { } result } => result.BaseIncomeResult.Sum(line => (long)line.Multi)
                + result.OpenHorseResult.Sum(line => (long)line.Multi)
                + result.KongResult.Sum(line => (long)line.Multi)
                + result.FollowDealerMulti,
            { Sichuan: { } result } => result.ResultPointInfo.Sum(line => (long)line.FanNum),
            _ => share.FanNum,
        };

    static string Explain(CoinRound round, CoinShare share, bool paidLess)
    {
        // A payment shrinks when its payer is broke or its receiver is capped.
        var others = round.Shares.Where(other => other != share && ShortedWith(other)).ToArray();
        CoinShare[] own = [share];
        var broke = Seats((paidLess ? own : others).Where(one => one.LoseOverHoldCoin), "破产");
        var capped = Seats((paidLess ? others : own).Where(one => one.WinOverHoldCoin), "封顶");
        var shielded = paidLess && share.Sichuan?.ResultPointInfo.Any(ScmjScoreLines.IsShielded) == true ? "金钟罩" : "";
        var causes = string.Join('、', new[] { broke, capped, shielded }.Where(cause => cause.Length > 0));
        // No flag set: the house paid for a loser, everything in the sure-win room, or up to the loser's balance with a shield.
        if (causes.Length == 0)
            return paidLess ? "包赢场，免付" : "对手余额不足，少收";
        return causes + (paidLess ? "，少付" : "，少收");

        bool ShortedWith(CoinShare other) =>
            share.Sichuan?.ResultPointInfo.Any(line =>
                line.Others.Contains(other.Uid) && (line.Score64 != 0 ? line.Score64 : line.Score) != line.FanNum * round.Stake
            )
            ?? true;

        string Seats(IEnumerable<CoinShare> seats, string state) =>
            seats.Select(one => GameUtils.SeatName(one.Uid)).ToArray() switch
            {
                [] => "",
                [_, _, _] => "三家" + state,
                var words => string.Concat(words) + state,
            };
    }
}

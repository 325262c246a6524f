/*
 * Compares a result record with the incomes in the round's ledger and with its own lines, and
 * throws BrokenRule at the first difference. The public Check gathers the incomes by player and
 * passes them to a private Check for each of the two record types that is present. A normal return
 * means that every comparison made has held.
 */
using Lumora.TableServer.Play;
using Protocol;

namespace Lumora.Rounds;

/// <summary>Checks a result record against the sums that the client works out from it.</summary>
static class ResultCheck
{
    public static void Check(TrialTable table)
    {
        var (room, result) = (table.Room, table.Result ?? throw new BrokenRule("nobody was told of the result"));
        var incomes = room.Round!.Seats.ToDictionary(seat => seat.Uid, room.Round.Ledger.Income);
        // Where the house pays for losers the incomes need not cancel out, so the zero sum is
        // demanded only elsewhere.
        if (!room.HousePaysForLosers)
            Same(0, incomes.Values.Sum(), "the sum of the incomes", 0);
        if (result.BeanDeskRoundItemInfo is { } guangdong)
            Check(guangdong, incomes, room);
        if (result.BeanDeskSCMJRoundItemInfo is { } sichuan)
            Check(sichuan, incomes);
    }

    static void Check(Bean_Desk_RoundItemInfo record, Dictionary<long, long> incomes, Room room)
    {
        foreach (var item in record.ResultList)
        {
            Same(incomes[item.Uid], item.ActualCoinIncome64, "income", item.Uid);
            // Only the signs are compared for every round; the exact amounts follow below, where
            // no limit on coins has come into play.
            Same(Math.Sign(item.ActualCoinIncome64), Math.Sign(item.FanNum), "sign of the multiple", item.Uid);
            var lines =
                item.BaseIncomeResult.Sum(line => line.Multi)
                + item.OpenHorseResult.Sum(line => line.Multi)
                + item.KongResult.Sum(line => line.Multi)
                + item.FollowDealerMulti;
            // One flagged player turns the exact checks off for all, since a limited payment also
            // changes what others receive. Otherwise a multiple of 6 at a base of 100 must be 600
            // coins.
            if (!record.ResultList.Any(any => any.LoseOverHoldCoin || any.WinOverHoldCoin))
            {
                if (!room.HousePaysForLosers)
                    Same(item.FanNum, lines, "sum of the lines", item.Uid);
                Same(item.FanNum * room.BasePoint, item.ActualCoinIncome64, "income in coins", item.Uid);
            }
        }
        Same(0, record.ResultList.Sum(item => item.BaseIncomeResult.Sum(line => line.Multi)), "sum of the wins", 0);
        Same(0, record.ResultList.Sum(item => item.OpenHorseResult.Sum(line => line.Multi)), "sum of the horses", 0);
        Same(0, record.ResultList.Sum(item => item.KongResult.Sum(line => line.Multi)), "sum of the kongs", 0);
        if (!room.HousePaysForLosers)
            Same(0, record.DrawGameKongRestoreInfo.Values.Sum(), "sum of the returned kongs", 0);

        var winners = record.ResultList.Count(item => item.WinCardInfo is not null);
        // Reads as (EndType == 3) != (winners == 0), so it throws when one holds without the
        // other.
        if (record.EndType == 3 != (winners == 0))
            throw new BrokenRule($"{winners} winners in a round that ended as {record.EndType}");
        if (record.EndType == 2 && winners != 1)
            throw new BrokenRule($"{winners} players have drawn the same tile");
    }

    static void Check(Bean_Desk_SCMJ_RoundItemInfo record, Dictionary<long, long> incomes)
    {
        foreach (var item in record.ResultList)
        {
            Same(incomes[item.Uid], item.ActualCoinIncome64, "income", item.Uid);
            Same(item.ActualCoinIncome64, item.ResultPointInfo.Sum(line => line.Score64), "sum of the lines", item.Uid);
            Same(Math.Sign(item.ActualCoinIncome64), Math.Sign(item.FanNum), "sign of the multiple", item.Uid);
            // A line worth 0 coins passes with any multiple.
            foreach (var line in item.ResultPointInfo)
                if (line.Score64 != 0 && Math.Sign(line.Score64) != Math.Sign(line.FanNum))
                    throw new BrokenRule($"a line of {line.FanNum} is worth {line.Score64}");
        }
        // Each kind must cancel out by itself, or an error in one could hide behind an opposite
        // error in another.
        foreach (var kind in new[] { 5, 6, 7 })
            Same(
                0,
                record.ResultList.Sum(item => item.ResultPointInfo.Where(line => line.WinType == kind).Sum(line => line.Score64)),
                $"sum of the lines of kind {kind}",
                0
            );
    }

    /// <summary>
    /// Callers pass 0 as the uid for sums over the whole table.
    /// </summary>
    static void Same(long expected, long found, string what, long uid)
    {
        if (expected != found)
            throw new BrokenRule($"{what} of {uid} is {found}, not {expected}");
    }
}

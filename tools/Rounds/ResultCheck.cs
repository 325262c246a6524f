using Lumora.TableServer.Play;
using Protocol;

namespace Lumora.Rounds;

/// <summary>Checks a result record against the sums that the client works out from it.</summary>
static class ResultCheck
{
    public static void Check(RoundOutcome outcome, long basePoint)
    {
        if (outcome.Points.Values.Sum() != 0)
            throw new BrokenRule($"the incomes sum to {outcome.Points.Values.Sum()}");
        if (outcome.Result.BeanDeskRoundItemInfo is { } guangdong)
            Check(guangdong, outcome, basePoint);
        if (outcome.Result.BeanDeskSCMJRoundItemInfo is { } sichuan)
            Check(sichuan, outcome);
    }

    static void Check(Bean_Desk_RoundItemInfo record, RoundOutcome outcome, long basePoint)
    {
        foreach (var item in record.ResultList)
        {
            Same(outcome.Points[item.Uid], item.ActualCoinIncome, "income", item.Uid);
            Same(Math.Sign(item.ActualCoinIncome), Math.Sign(item.FanNum), "sign of the multiple", item.Uid);
            var lines =
                item.BaseIncomeResult.Sum(line => line.Multi)
                + item.OpenHorseResult.Sum(line => line.Multi)
                + item.KongResult.Sum(line => line.Multi)
                + item.FollowDealerMulti;
            if (!record.ResultList.Any(any => any.LoseOverHoldCoin || any.WinOverHoldCoin))
            {
                Same(item.FanNum, lines, "sum of the lines", item.Uid);
                Same(item.FanNum * basePoint, item.ActualCoinIncome, "income in coins", item.Uid);
            }
        }
        Same(0, record.ResultList.Sum(item => item.BaseIncomeResult.Sum(line => line.Multi)), "sum of the wins", 0);
        Same(0, record.ResultList.Sum(item => item.OpenHorseResult.Sum(line => line.Multi)), "sum of the horses", 0);
        Same(0, record.ResultList.Sum(item => item.KongResult.Sum(line => line.Multi)), "sum of the kongs", 0);
        Same(0, record.DrawGameKongRestoreInfo.Values.Sum(), "sum of the returned kongs", 0);

        var winners = record.ResultList.Count(item => item.WinCardInfo is not null);
        if (record.EndType == 3 != (winners == 0))
            throw new BrokenRule($"{winners} winners in a round that ended as {record.EndType}");
        if (record.EndType == 2 && winners != 1)
            throw new BrokenRule($"{winners} players have drawn the same tile");
    }

    static void Check(Bean_Desk_SCMJ_RoundItemInfo record, RoundOutcome outcome)
    {
        foreach (var item in record.ResultList)
        {
            Same(outcome.Points[item.Uid], item.ActualCoinIncome, "income", item.Uid);
            Same(item.ActualCoinIncome, item.ResultPointInfo.Sum(line => line.Score), "sum of the lines", item.Uid);
            Same(Math.Sign(item.ActualCoinIncome), Math.Sign(item.FanNum), "sign of the multiple", item.Uid);
            foreach (var line in item.ResultPointInfo)
                if (line.Score != 0 && Math.Sign(line.Score) != Math.Sign(line.FanNum))
                    throw new BrokenRule($"a line of {line.FanNum} is worth {line.Score}");
        }
        foreach (var kind in new[] { 5, 6, 7 })
            Same(
                0,
                record.ResultList.Sum(item => item.ResultPointInfo.Where(line => line.WinType == kind).Sum(line => line.Score)),
                $"sum of the lines of kind {kind}",
                0
            );
    }

    static void Same(long expected, long found, string what, long uid)
    {
        if (expected != found)
            throw new BrokenRule($"{what} of {uid} is {found}, not {expected}");
    }
}

/*
 * Makes up round-end messages by hand, for showing results without a server or a played round.
 * Guangdong turns a short list of seats with fan and coins into one message, while SichuanRound
 * holds a fixed table of payments and derives each player's lines and sums from it. Both lay out
 * tiles through Hand and Meld. The player ids come from SampleTable, but Hand here hides the
 * method of that name there, which takes a count.
 */
using static Lumora.Client.Samples.SampleTable;

namespace Lumora.Client.Samples;

/// <summary>Makes up how rounds ended, for the samples of results.</summary>
static class SampleResults
{
    public static Push_Desk_RoundEndInfo Guangdong(EndType how, params (long Uid, int Fan, int Coins)[] seats) =>
        Guangdong(how, 1000, seats);

    /// <summary>
    /// Give one entry per player, with an even fan that is positive for a gain and negative for a
    /// loss. Any fan other than zero needs some seat with a negative one, else First throws; an
    /// empty list throws already when the winner is sought.
    /// </summary>
    public static Push_Desk_RoundEndInfo Guangdong(EndType how, int stake, params (long Uid, int Fan, int Coins)[] seats)
    {
        var round = new Bean_Desk_RoundItemInfo { EndType = (int)how, DealerUid = Right };
        var winner = seats.MaxBy(seat => seat.Fan).Uid;
        // The minus applies before the division. A lowest fan of -8 gives 4, so the winner shows 2
        // for the hand, 4 in total and the first pattern name; -4 gives 2, 1 and the second name.
        var each = -seats.Min(seat => seat.Fan) / 2;
        foreach (var (uid, fan, coins) in seats)
        {
            // A loss smaller than fan times stake counts as cut short by what the player holds:
            // fan -8 at 1000 would cost 8000, so coins of -5000 set LoseOverHoldCoin and -8000 do
            // not. The cast keeps a large product from overflowing int.
            var result = new Bean_Desk_ResultItemInfo
            {
                Uid = uid,
                FanNum = fan,
                ActualCoinIncome = coins,
                LoseOverHoldCoin = coins < 0 && coins > (long)fan * stake,
            };
            // A positive fan alone makes no winner, since fan may also change hands when the wall
            // runs empty.
            var wins = fan > 0 && how != EndType.WallEmpty;
            if (wins)
            {
                result.WinCardInfo = new()
                {
                    Cid = 25,
                    Sid = 14,
                    Uid = how == EndType.Tumo ? uid : seats.First(seat => seat.Fan < 0).Uid,
                };
                result.BaseMultiResult = new()
                {
                    BaseMulti = each / 2,
                    TotalBaseMulti = each,
                    FanName = each > 2 ? "混一色" : "平胡",
                    NoGhost = 2,
                };
                round.HorseInfo[uid] = new();
                foreach (var (cid, hit) in ((int, int)[])[(11, 1), (26, 0), (8, 0), (33, 0)])
                    round.HorseInfo[uid].HorseList.Add(new Bean_Desk_HorseItemInfo { Cid = cid, Hit = hit });
            }
            if (fan != 0)
            {
                // Half of each sum is the win, the other half the winner's horse.
                result.BaseIncomeResult.Add(
                    new Bean_Desk_BaseIncomeInfo
                    {
                        EndType = (int)how,
                        WinnerUid = winner,
                        GunnerUid = seats.First(seat => seat.Fan < 0).Uid,
                        Multi = fan / 2,
                    }
                );
                result.OpenHorseResult.Add(
                    new Bean_Desk_HorseWinInfo
                    {
                        SourceUid = winner,
                        TargetUid = winner,
                        Cid = 11,
                        Multi = fan / 2,
                        Win = true,
                    }
                );
            }
            round.ResultList.Add(result);
            // Winners hold ten tiles, which the pong added below brings to thirteen; the 23 and 24
            // wait for the winning 25.
            round.HandCardInfoList[uid] = Hand(
                wins ? [2, 3, 4, 5, 5, 12, 13, 14, 23, 24] : [1, 4, 7, 12, 15, 18, 21, 24, 27, 31, 32, 33, 34]
            );
            if (wins)
                round.FuuroList[uid] = new() { FuuroCardInfo = { Meld(FuuroType.Pong, 35, 3) } };
        }
        return new() { BeanDeskRoundItemInfo = round, BasePoint = stake };
    }

    /// <param name="won">The kinds of tile that the local player won on; two by default.</param>
    public static Push_Desk_RoundEndInfo SichuanRound(params int[] won)
    {
        var worth = new Bean_Desk_BaseMultiInfo
        {
            FanName = "清一色",
            Tumo = 1,
            DuanYaojiu = 1,
            MenQing = 1,
            RootNum = 2,
        };
        var round = new Bean_Desk_SCMJ_RoundItemInfo { EndType = (int)EndType.Tumo, DealerUid = Own };
        // The left player can pay only half of the last one.
        (SettlementLine Line, long To, long[] From, int FanOfEach)[] payments =
        [
            (SettlementLine.ExposedKong, Own, [Top], 2),
            (SettlementLine.ConcealedKong, Own, [Right, Top, Left], 2),
            (SettlementLine.WinOnDiscard, Top, [Own], 16),
            (SettlementLine.AddedKong, Right, [Own, Top, Left], 1),
            (SettlementLine.WinOnDiscard, Own, [Right], 16),
            (SettlementLine.SelfDrawnWin, Own, [Right, Top, Left], 32),
        ];
        const int Stake = 500;
        // Each payment is seen from both ends: it gives a line to the payee and one to each payer,
        // and none to anybody else. The lines then add up to the player's totals, so an amount is
        // changed in the table above and nowhere else.
        foreach (var uid in (long[])[Own, Right, Top, Left])
        {
            var result = new Bean_Desk_SCMJ_ResultItemInfo
            {
                Uid = uid,
                LoseOverHoldCoin = uid == Left,
                ExtraCoin = uid == Own ? 800 : 0,
            };
            if (uid == Own)
                foreach (var cid in won.Length > 0 ? won : [13, 18])
                    result.WinCardInfo.Add(
                        new Bean_Card_HandCardInfo
                        {
                            Cid = cid,
                            Sid = 100 + cid,
                            Uid = Left,
                        }
                    );
            foreach (var (line, to, from, each) in payments.Where(payment => payment.To == uid || payment.From.Contains(uid)))
            {
                var fan = uid == to ? each * from.Length : -each;
                var selfDrawn = line == SettlementLine.SelfDrawnWin;
                // Left pays half of the self-drawn win, 32 * 500 / 2 = 8000, and Own goes without
                // the same 8000. Own thus gets 96 * 500 - 8000 = 40000: 16000 from Right, 16000
                // from Top and 8000 from Left. Math.Sign below makes the cut shrink a gain and a
                // loss alike.
                var unpaid = selfDrawn && uid is Own or Left ? each * Stake / 2 : 0;
                long[] others = uid == to ? from : [to];
                result.ResultPointInfo.Add(
                    new Bean_Desk_Result_Point_Info_XL
                    {
                        FanNum = fan,
                        Score = fan * Stake - Math.Sign(fan) * unpaid,
                        WinType = (int)line,
                        MutiInfo =
                            selfDrawn || line == SettlementLine.WinOnDiscard
                                ? new(worth) { Tumo = selfDrawn ? 1 : 0, TotalBaseMulti = each }
                                : null,
                        Others = { others },
                        OverOrBreak = unpaid > 0 && uid == Left ? 1 : 0,
                        OtherSOverOrBreak = { others.Select(other => unpaid > 0 && other == Left ? 1 : 0) },
                    }
                );
            }
            result.FanNum = result.ResultPointInfo.Sum(line => line.FanNum);
            result.ActualCoinIncome = result.ResultPointInfo.Sum(line => line.Score);
            round.ResultList.Add(result);
            // Seven tiles and two kongs, which count as three each, make thirteen.
            round.HandCardInfoList[uid] = Hand([11, 12, 13, 14, 15, 16, 17]);
            round.FuuroList[uid] = new() { FuuroCardInfo = { Meld(FuuroType.AnKong, 11, 4), Meld(FuuroType.MinKong, 19, 4) } };
        }
        return new() { BeanDeskSCMJRoundItemInfo = round, BasePoint = Stake };
    }

    /// <summary>
    /// Numbers the tiles from 1 in the order given. Key and Sid agree because both counts are read
    /// before the entry is added.
    /// </summary>
    public static Bean_Card_HandCardLineInfo Hand(int[] tiles)
    {
        var line = new Bean_Card_HandCardLineInfo();
        foreach (var cid in tiles)
            line.HandCardMap[line.HandCardMap.Count + 1] = new() { Cid = cid, Sid = line.HandCardMap.Count + 1 };
        return line;
    }

    /// <summary>
    /// Ids start at 50, clear of the few that Hand gives out from 1; a kong gets 50 to 53.
    /// </summary>
    public static Bean_Card_FuuroCardInfo Meld(FuuroType type, int cid, int tiles) =>
        new()
        {
            Type = (int)type,
            CardList = { Enumerable.Range(50, tiles).Select(sid => new Bean_Card_HandCardInfo { Cid = cid, Sid = sid }) },
        };
}

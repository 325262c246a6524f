using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>The score flow of the Guangdong family: each payment of the running round, and what the round brought the local player in the end.</summary>
public sealed class GdmjGameControllerCompt : BaseGameControllerCompt
{
    public override void Init(object?[] datas) => playType = PlayType.AreaGd;

    static long Own => GameContext.Uid;

    // ---- the running round ----

    public override void EncodeLS(IReadOnlyList<Bean_Desk_JournalAccountInfo>? data)
    {
        if (data == null || Model is not { } model)
            return;
        model.ClearScoreFlow();
        foreach (var entry in data)
        {
            (IsCoinMatch ? model.liushuiInfoGold : model.liushuiInfo).Add(Line(model, entry));
            model.liushuiTotalMoney += entry.Score;
        }
    }

    /// <summary>
    /// One payment. Whatever its name says, the record's list of losers begins with the player whose kong or discard it is about, and
    /// goes on with the others.
    /// </summary>
    static LiuShuiData Line(GameModel model, Bean_Desk_JournalAccountInfo entry)
    {
        var subject = entry.LoserUids.Count > 0 ? entry.LoserUids[0] : entry.SourceUid;
        var own = subject == Own;
        var kind = (ActionType)entry.AccountCountType;
        var followed = kind == ActionType.GenZhuang;
        var line = new LiuShuiData(0)
        {
            title = kind switch
            {
                ActionType.MinKong => own ? "明杠" : "被明杠",
                ActionType.AnKong => own ? "暗杠" : "被暗杠",
                ActionType.KaKong => own ? "补杠" : "被补杠",
                ActionType.GenZhuang => own ? "被跟庄" : "跟庄",
                _ => "",
            },
            beishu = $"{(own != followed ? "+" : "-")}{Number(entry.Multi)}倍",
            money = entry.Score,
            money64 = entry.Score64,
            cid = entry.HuCard,
        };
        if (!IsCoinMatch)
        {
            if (!own)
                line.fangwei = model.GetPlayerFangWei(subject);
            return line;
        }
        line.fangwei = !own
            ? model.GetPlayerFangWei(subject)
            : entry.LoserUids.Count switch
            {
                4 => "三家",
                3 => "两家",
                2 => model.GetPlayerFangWei(entry.LoserUids[1]),
                _ => "",
            };
        if (Room?.serverId == AppGuideManager.SafeRoom)
            return line;
        if (own)
            line.labels.AddRange(entry.BreakUsers.Select(broke => model.GetPlayerFangWei(broke) + "破产"));
        else if (line.money <= 0 && entry.BreakUsers.Contains(Own))
            line.labels.Add("本家破产");
        return line;
    }

    /// <summary>Coin matches write large numbers in Chinese units.</summary>
    static string Number(long number) => IsCoinMatch ? App.StringUtils.ConvertToChineseUnit(number) : number.ToString();

    // ---- the end of the round ----

    public override void GetLiushuiDuiju(Push_Desk_RoundEndInfo? roundEndInfo)
    {
        if (Model is not { } model)
            return;
        model.liushuiInfoGoldLabels.Clear();
        if (roundEndInfo == null)
            return;
        if (roundEndInfo.BeanDeskRoundItemInfo is { } round)
        {
            if (IsCoinMatch)
                foreach (var result in round.ResultList)
                {
                    var seat = model.GetPlayerFangWei(result.Uid);
                    if (result.LoseOverHoldCoin)
                        model.liushuiInfoGoldLabels.Add(seat + "破产");
                    if (result.WinOverHoldCoin)
                        model.liushuiInfoGoldLabels.Add(seat + "封顶");
                }
            if (round.ResultList.FirstOrDefault(result => result.Uid == Own) is { } own)
                EncodeLiuShui(roundEndInfo.BasePoint, round, own, round.Contractor, -1);
            if (IsCoinMatch && Refund(round, Own, 0) is { } refund)
            {
                model.liushuiInfo.Clear();
                model.liushuiInfo.Add(refund);
                model.liushuiTotalMoney = model.liushuiInfoGold.Sum(line => line.Amount) + refund.money64;
            }
        }
        model.TakeRoundPoints(roundEndInfo);
    }

    /// <summary>The line for what a drawn round gives back of kongs and of following the dealer; null for nothing.</summary>
    internal static LiuShuiData? Refund(Bean_Desk_RoundItemInfo round, long uid, int lineType)
    {
        long amount = round.DrawGameKongRestoreInfo.GetValueOrDefault(uid) + round.DrawGameFollowDealerRestoreInfo.GetValueOrDefault(uid);
        return amount == 0
            ? null
            : new(lineType)
            {
                title = "流局退回",
                money = amount,
                money64 = amount,
            };
    }

    /// <param name="basePoint">What one multiple is worth.</param>
    /// <param name="roundItem">The round.</param>
    /// <param name="result">One player's part in it.</param>
    /// <param name="contractor">Who pays for the others, above 0.</param>
    /// <param name="myUid">Whose part it is; -1 for the local player.</param>
    public void EncodeLiuShui(
        float basePoint,
        Bean_Desk_RoundItemInfo roundItem,
        Bean_Desk_ResultItemInfo result,
        long contractor,
        long myUid
    )
    {
        if (Model is not { } model)
            return;
        var lines = model.liushuiInfo;
        var category = model.homeInfo?.Category ?? 0;
        var due = new List<long>();
        lines.Clear();
        foreach (var income in result.BaseIncomeResult)
        {
            var (title, seat) = Income(model, income, category, myUid, roundItem.RobbedKong);
            Add(title, seat, income.Multi);
        }
        if (result.PiaoFenIncomResult is { } stake)
            Add("打漂", "", stake.Multi);
        AddHits(roundItem, result, contractor, category, Seat, Add);
        if (!IsCoinMatch)
        {
            foreach (var kong in result.KongResult)
            {
                var (title, seat) = Kong(kong, Seat);
                Add(title, seat, kong.Multi);
            }
            if (result.FollowDealerMulti >= 1)
                Add("跟庄", "", result.FollowDealerMulti);
        }
        else if (WasCut(roundItem))
        {
            // Kongs were paid during the round and have their own amounts; the cut of the last payment falls on these lines alone.
            var paid = result.ActualCoinIncome - model.liushuiInfoGold.Sum(line => line.Amount);
            foreach (var (line, share) in lines.Zip(FlowShares.Of(due, paid)))
                line.money = share;
        }
        model.liushuiTotalMoney = result.ActualCoinIncome;
        App.MessageCenter.Dispatch(EventConst.OnLiuShuiInfoInsertedToModelList);

        string Seat(long uid) => GameUtils.GetDirectionChn(uid, myUid);

        // The share of the income, in this order of steps: the amounts must add up as the server's own do.
        void Add(string title, string seat, int multi)
        {
            due.Add(multi * (long)basePoint);
            lines.Add(
                new(0)
                {
                    title = title,
                    fangwei = seat,
                    beishu = $"{(multi >= 0 ? "+" : "")}{Number(multi)}倍",
                    money =
                        result.FanNum != 0 && result.ActualCoinIncome != 0
                            ? (float)multi / result.FanNum * result.ActualCoinIncome
                            : multi * basePoint,
                }
            );
        }
    }

    /// <summary>
    /// True when someone paid less than the multiples say: the payer was broke, the winner was capped, or the house paid.
    /// </summary>
    static bool WasCut(Bean_Desk_RoundItemInfo round) =>
        Room?.serverId == AppGuideManager.SafeRoom || round.ResultList.Any(result => result.LoseOverHoldCoin || result.WinOverHoldCoin);

    static (string Title, string Seat) Income(GameModel model, Bean_Desk_BaseIncomeInfo income, int category, long myUid, bool robbedKong)
    {
        if (income.EndType == (int)EndType.Ron)
        {
            var gunner = GameUtils.GetDirectionChn(income.GunnerUid, myUid);
            return (gunner + GameUtils.GaveTile(robbedKong), gunner);
        }
        if (income.EndType != (int)EndType.Tumo)
            return ("", "");
        return model.GetPlayerRelativeDirection(income.WinnerUid, myUid) switch
        {
            Direction.Front => ("自摸", category == (int)GameType.TypeTwo ? "对家" : "三家"),
            Direction.Unknown => ("", ""),
            var seat => ($"被{GameUtils.SeatName(seat)}自摸", GameUtils.SeatName(seat)),
        };
    }

    /// <summary>Horses or birds: one line for each owner, counterpart and outcome.</summary>
    internal static void AddHits(
        Bean_Desk_RoundItemInfo round,
        Bean_Desk_ResultItemInfo result,
        long contractor,
        int category,
        Func<long, string> seat,
        Action<string, string, int> add
    )
    {
        var birds = GameUtils.HasBirds(category);
        foreach (
            var hits in (birds ? result.TieBirdResult : result.OpenHorseResult).GroupBy(hit => (hit.SourceUid, hit.TargetUid, hit.Win))
        )
        {
            var (owner, target, win) = hits.Key;
            var title = birds ? $"{seat(owner)}抓{GameUtils.CaughtBirds(round, owner)}鸟" : $"{seat(owner)}买中({(win ? "赢" : "输")}家)";
            if (contractor > 0 && !win)
                title += seat(contractor) + "承包";
            add(title, seat(target), hits.Sum(hit => hit.Multi));
        }
    }

    static (string Title, string Seat) Kong(Bean_Desk_KongWinInfo kong, Func<long, string> seat)
    {
        var own = kong.SourceUid == Own;
        return (FuuroType)kong.KongType switch
        {
            FuuroType.MinKong when kong.TargetUid == Own => ($"被{seat(kong.SourceUid)}明杠", seat(kong.SourceUid)),
            FuuroType.MinKong when own => ("明杠" + seat(kong.TargetUid), seat(kong.TargetUid)),
            FuuroType.AnKong => Hidden("暗杠"),
            FuuroType.KaKong => Hidden("补杠"),
            _ => ("", ""),
        };

        (string, string) Hidden(string name) => own ? (seat(Own) + name, "") : ($"被{seat(kong.SourceUid)}{name}", seat(kong.SourceUid));
    }
}

namespace Lumora.Client.TableUi;

/// <summary>Turns a stored coin round into score-flow lines, as one player saw it. This file: seats and the Guangdong family.</summary>
public sealed partial class StoredRoundFlow
{
    /// <summary>The type of a line that comes from a record; 0 is one at the table.</summary>
    public const int RecordLine = 1;

    readonly GoldHistoryRecord record;
    readonly Game_Coin_Record stored;
    readonly long own;

    public StoredRoundFlow(GoldHistoryRecord record, Game_Coin_Record stored, long own, long basePoint)
    {
        this.record = record;
        this.stored = stored;
        this.own = own;
        if (!IsSichuan)
        {
            EncodeLsGdmj();
            GetLiushuiDuijuGdmj(basePoint);
        }
        else if (!GetLiushuiDuijuScmj())
            EncodeLsScmj();
    }

    public bool IsSichuan => GameUtils.GetPlayType((GameType)record.GameKind) == PlayType.AreaSc;

    /// <summary>The wins and horses of a Guangdong round.</summary>
    public List<LiuShuiData> Results { get; } = [];

    /// <summary>Guangdong: what was paid during the round. Sichuan: every line.</summary>
    public List<LiuShuiData> Payments { get; } = [];

    /// <summary>Who went broke or reached the cap.</summary>
    public List<string> Tags { get; } = [];
    public long Total { get; private set; }

    bool ShowsBroke => record.RoomType != AppGuideManager.SafeRoom;

    /// <summary>Where the player with one door wind sits, seen by the player with another; wind 0 is an unknown player.</summary>
    public static Direction RelativeSeat(int ownWind, int wind, int players) =>
        (players, wind - ownWind) switch
        {
            _ when ownWind == 0 || wind == 0 => Direction.Unknown,
            (_, 0) => Direction.Front,
            (4, 1 or -3) or (3, 1 or -2) => Direction.Right,
            (4, -1 or 3) or (3, _) => Direction.Left,
            (4 or 2, _) => Direction.Top,
            _ => Direction.Unknown,
        };

    static string Multiple(int multi) => $"{(multi < 0 ? "" : "+")}{App.StringUtils.ConvertToChineseUnit(multi)}倍";

    int GetPlayerWind(long uid) => stored.PartnerListInfo.FirstOrDefault(player => player.Uid == uid)?.DoorWind ?? 0;

    string GetPlayerFangWei(long uid) =>
        GameUtils.SeatName(RelativeSeat(GetPlayerWind(own), GetPlayerWind(uid), stored.PartnerListInfo.Count));

    string SeatsOf(IReadOnlyList<long> others) =>
        others.Count switch
        {
            3 => "三家",
            2 => "两家",
            1 => GetPlayerFangWei(others[0]),
            _ => "",
        };

    void EncodeLsGdmj()
    {
        foreach (var entry in stored.JournalAccountInfoList)
        {
            var actor = entry.LoserUids.Count > 0 ? entry.LoserUids[0] : entry.SourceUid;
            var kind = (ActionType)entry.AccountCountType;
            // The first player named is who has the kong, or for 跟庄 the dealer, who pays.
            var gained = kind == ActionType.GenZhuang ? actor != own : actor == own;
            var name = kind switch
            {
                ActionType.MinKong => "明杠",
                ActionType.AnKong => "暗杠",
                ActionType.KaKong => "补杠",
                ActionType.GenZhuang => "跟庄",
                _ => "",
            };
            var line = new LiuShuiData(RecordLine)
            {
                title = gained || name == "" ? name : "被" + name,
                beishu = $"{(gained ? "+" : "-")}{App.StringUtils.ConvertToChineseUnit(entry.Multi)}倍",
                money = entry.Score,
                cid = entry.HuCard,
                fangwei = actor == own ? SeatsOf([.. entry.LoserUids.Skip(1)]) : GetPlayerFangWei(actor),
            };
            TagBroke(line, entry, actor);
            Payments.Add(line);
        }
    }

    void TagBroke(LiuShuiData line, Bean_Desk_JournalAccountInfo entry, long actor)
    {
        if (ShowsBroke && actor == own)
            line.labels.AddRange(entry.BreakUsers.Select(uid => GetPlayerFangWei(uid) + "破产"));
        else if (ShowsBroke && line.money <= 0 && entry.BreakUsers.Contains(own))
            line.labels.Add("本家破产");
    }

    void GetLiushuiDuijuGdmj(long basePoint)
    {
        if (stored.BeanDeskRoundItemInfo is not { } round)
            return;
        foreach (var item in round.ResultList)
        {
            if (item.LoseOverHoldCoin)
                Tags.Add(GetPlayerFangWei(item.Uid) + "破产");
            if (item.WinOverHoldCoin)
                Tags.Add(GetPlayerFangWei(item.Uid) + "封顶");
        }
        if (round.ResultList.FirstOrDefault(item => item.Uid == own) is { } result)
            EncodeLiuShuiGdmj(basePoint, round, result);
        if (Results.Count > 0)
            return;
        // A drawn round has no result of its own: it keeps the payments or returns them.
        if (GdmjGameControllerCompt.Refund(round, own, RecordLine) is { } refund)
            Results.Add(refund);
        Total = Payments.Concat(Results).Sum(line => line.Amount);
    }

    void EncodeLiuShuiGdmj(long basePoint, Bean_Desk_RoundItemInfo round, Bean_Desk_ResultItemInfo result)
    {
        var due = new List<long>();
        Total = result.ActualCoinIncome64 != 0 ? result.ActualCoinIncome64 : result.ActualCoinIncome;
        foreach (var income in result.BaseIncomeResult)
        {
            var winner = GetPlayerFangWei(income.WinnerUid);
            var gunner = GetPlayerFangWei(income.GunnerUid);
            var (title, seat) = (EndType)income.EndType switch
            {
                EndType.Ron => (gunner + GameUtils.GaveTile(round.RobbedKong), gunner),
                EndType.Tumo when income.WinnerUid == own => ("自摸", record.GameKind == (int)GameType.TypeTwo ? "对家" : "三家"),
                EndType.Tumo when winner != "" => ($"被{winner}自摸", winner),
                _ => ("", ""),
            };
            Add(title, seat, income.Multi);
        }
        if (result.PiaoFenIncomResult is { } stake)
            Add("打漂", "", stake.Multi);
        GdmjGameControllerCompt.AddHits(round, result, round.Contractor, record.GameKind, GetPlayerFangWei, Add);
        // Where a purse or the cap has limited the payments, the lines share what was paid.
        if (Tags.Count > 0 || !ShowsBroke)
            foreach (var (line, share) in Results.Zip(FlowShares.Of(due, Total - Payments.Sum(line => line.Amount))))
                line.money = share;

        void Add(string title, string seat, int multi)
        {
            due.Add(multi * basePoint);
            Results.Add(
                new(RecordLine)
                {
                    title = title,
                    fangwei = seat,
                    beishu = Multiple(multi),
                    money = result.FanNum != 0 && Total != 0 ? (float)multi / result.FanNum * Total : multi * basePoint,
                }
            );
        }
    }
}

namespace Lumora.Client.TableUi;

/// <summary>The payments of a Sichuan round in words: 自摸(三家)(清一色,1根)  +4倍.</summary>
public static class ScmjScoreLines
{
    /// <summary>What a payment has done to a player, as the server numbers it.</summary>
    const int Broke = 1,
        Capped = 2;

    /// <param name="data">What one player won and lost.</param>
    /// <param name="myUid">That player; 0 is the signed-in one, from whom all seats are named.</param>
    /// <param name="category">The game that was played.</param>
    public static List<BeanResultMap> SCMJParseExtralMulti(Bean_Desk_SCMJ_ResultItemInfo data, long myUid, int category)
    {
        if (myUid == 0)
            myUid = GameContext.Uid;
        var crazy = GameUtils.IsCrazyMjType(category);
        return
        [
            .. data.ResultPointInfo.Select(one => new BeanResultMap(
                Title(one, crazy)
                    + Others(one)
                    + ScmjPaymentText.Worth(one.MutiInfo, category, namesOpenHand: true, times: "x")
                    + (crazy ? CrazyLimits(one, myUid) : Limits(one, myUid)),
                $"{(one.FanNum < 0 ? "-" : "+")}{App.StringUtils.ConvertToChineseUnit(Math.Abs((long)one.FanNum), 0)}倍"
            )),
        ];
    }

    /// <summary>The line of the older result window: every game is worded like 血战到底, without 明牌, and multiples are not rounded.</summary>
    public static BeanResultMap Plain(Bean_Desk_Result_Point_Info_XL one, long myUid) =>
        new(
            Title(one, crazy: false)
                + Others(one)
                + ScmjPaymentText.Worth(one.MutiInfo, (int)GameType.TypeXueZhanDaoDi)
                + Limits(one, myUid),
            BaseGoldResultWindow.FanCal(one.FanNum)
        );

    /// <summary>The lines of the newer result window, split for its narrow list.</summary>
    public static List<ResultLine> Apart(Bean_Desk_SCMJ_ResultItemInfo data, long myUid, int category) =>
        [.. SCMJParseExtralMulti(data, myUid, category).Zip(data.ResultPointInfo, Split)];

    /// <summary>Splits a line into the payment and its notes: the patterns and limits, word by word.</summary>
    public static ResultLine Split(BeanResultMap line, Bean_Desk_Result_Point_Info_XL one)
    {
        // The first bracket names the other side, if there is one, and belongs to the payment.
        var firstNote = line.key.IndexOf('(', Others(one) == "" ? 0 : line.key.IndexOf(')'));
        var end = firstNote >= 0 ? firstNote : line.key.Length;
        var notes = line.key[end..].Split(['(', ')', ','], StringSplitOptions.RemoveEmptyEntries);
        if (IsShielded(one))
            notes = [.. notes, "金钟罩免付"];
        return new(line.key[..end], App.StringUtils.Exact(one.FanNum) + "倍", notes);
    }

    /// <summary>True for a win that cost its payer nothing despite having coins, because a shield absorbed it.</summary>
    public static bool IsShielded(Bean_Desk_Result_Point_Info_XL one) =>
        one is { FanNum: < 0, Score: 0, Score64: 0, OverOrBreak: not Broke, MutiInfo: not null };

    public static string Title(Bean_Desk_Result_Point_Info_XL one, bool crazy)
    {
        // A player without coins pays nothing but still counts as the payer.
        var pays = one.Score < 0 || one.Score == 0 && one.FanNum < 0;
        return ScmjPaymentText.ResultName(one.WinType, pays, crazy);
    }

    static string Others(Bean_Desk_Result_Point_Info_XL one) =>
        one.Others.Count switch
        {
            3 => "(三家)",
            2 => "(两家)",
            1 => $"({GameUtils.SeatName(one.Others[0])})",
            _ => "",
        };

    // ---- bankruptcy and caps ----

    static string Limits(Bean_Desk_Result_Point_Info_XL one, long myUid)
    {
        var known = one.Others.Count == one.OtherSOverOrBreak.Count;
        var (broke, capped) = (Seats(Broke), Seats(Capped));
        return Bracket([broke.Length > 0 ? broke + "破产" : "", capped.Length > 0 ? capped + "封顶" : ""]);

        string Seats(int state) =>
            (one.OverOrBreak == state ? GameUtils.SeatName(myUid) : "")
            + (known ? string.Concat(one.Others.Where((_, i) => one.OtherSOverOrBreak[i] == state).Select(GameUtils.SeatName)) : "");
    }

    static string CrazyLimits(Bean_Desk_Result_Point_Info_XL one, long myUid)
    {
        var capped = new List<string>();
        if (one.Score >= 0)
        {
            if (one.MaxWin || one.WinOverUsers.Contains(myUid))
                capped.Add(GameUtils.SeatName(myUid) + "封顶");
        }
        else
            capped.AddRange(
                one.Others.Where(uid => one.MaxWin || one.WinOverUsers.Contains(uid)).Select(uid => GameUtils.SeatName(uid) + "封顶")
            );
        IEnumerable<string> broke = one.BreakUids.Count == 3 ? ["三家破产"] : one.BreakUids.Select(uid => GameUtils.SeatName(uid) + "破产");
        return Bracket(broke.Concat(capped).Distinct());
    }

    static string Bracket(IEnumerable<string> notes) =>
        string.Join(',', notes.Where(note => note.Length > 0)) is { Length: > 0 } all ? $"({all})" : "";
}

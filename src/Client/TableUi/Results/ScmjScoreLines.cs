namespace Lumora.Client.TableUi;

/// <summary>The payments of a Sichuan round in words: 自摸(三家)(清一色,1根)  +4倍.</summary>
public static class ScmjScoreLines
{
    const int Refund = 7,
        Discard = 1,
        Broke = 1,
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
                    + (one.MutiInfo is { } worth ? Patterns(worth, crazy, category) : "")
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
                + (one.MutiInfo is { } worth && PlainName(worth) is { Length: > 0 } name ? Bracket([name, .. Tags(worth)]) : "")
                + Limits(one, myUid),
            BaseGoldResultWindow.FanCal(one.FanNum)
        );

    /// <summary>The lines of the newer result window, split for its narrow list.</summary>
    public static List<ResultLine> Apart(Bean_Desk_SCMJ_ResultItemInfo data, long myUid, int category) =>
        [.. SCMJParseExtralMulti(data, myUid, category).Zip(data.ResultPointInfo, Split)];

    /// <summary>Splits a line into the payment and its notes: the patterns and limits, word by word.</summary>
    public static ResultLine Split(BeanResultMap line, Bean_Desk_Result_Point_Info_XL one)
    {
        // The payment ends with the bracket that names the other side, if there is one.
        var end = one.Others.Count is >= 1 and <= 3 ? line.key.IndexOf(')') + 1 : (line.key + '(').IndexOf('(');
        var notes = line.key[end..].Split(['(', ')', ','], StringSplitOptions.RemoveEmptyEntries);
        if (IsShielded(one))
            notes = [.. notes, "金钟罩免付"];
        return new(line.key[..end], CoinBill.Signed(one.FanNum) + "倍", notes);
    }

    /// <summary>True for a win that cost its payer nothing despite having coins, because a shield absorbed it.</summary>
    public static bool IsShielded(Bean_Desk_Result_Point_Info_XL one) =>
        one is { FanNum: < 0, Score: 0, Score64: 0, OverOrBreak: not Broke, MutiInfo: not null };

    public static string Title(Bean_Desk_Result_Point_Info_XL one, bool crazy)
    {
        // A player without coins pays nothing but still counts as the payer.
        var pays = one.Score < 0 || one.Score == 0 && one.FanNum < 0;
        if (one.WinType == Discard)
            return pays ? "点炮" : "接炮胡";
        var title = App.StringUtils.WinDesByWinId(one.WinType, crazy);
        // "被" marks the payer; for a refund it marks the player who gets the coins back.
        if (pays != (one.WinType == Refund))
            title = "被" + title;
        return title == "被查听" ? "未听牌" : title;
    }

    static string Others(Bean_Desk_Result_Point_Info_XL one) =>
        one.Others.Count switch
        {
            3 => "(三家)",
            2 => "(两家)",
            1 => $"({GameUtils.SeatName(one.Others[0])})",
            _ => "",
        };

    // ---- what the hand was worth ----

    static string Patterns(Bean_Desk_BaseMultiInfo worth, bool crazy, int category)
    {
        var name = crazy
            ? string.Join(
                ',',
                worth
                    .AllFanDetail.OrderByDescending(fan => fan.Point)
                    .Select(fan => App.StringUtils.GetFanDes(fan.FanType) + Times(fan.FanCount))
            )
            : PlainName(worth);
        if (name.Length == 0)
            return "";
        IEnumerable<string> words = [name, .. crazy ? CrazyTags(worth, GameUtils.IsHongZhongXueLiuType(category)) : Tags(worth)];
        if (worth.MingPaiPoint > 1)
            words = words.Append("明牌");
        return $"({string.Join(',', words)})";
    }

    static string PlainName(Bean_Desk_BaseMultiInfo worth) =>
        worth.Earthly != 0 ? "地胡"
        : worth.Heavenly != 0 ? "天胡"
        : worth.FanName;

    static string Times(int count) => count > 1 ? $"x{count}" : "";

    static IEnumerable<string> Present(params (int Counter, string Word)[] tags) =>
        tags.Where(tag => tag.Counter != 0).Select(tag => tag.Word);

    static IEnumerable<string> Tags(Bean_Desk_BaseMultiInfo worth) =>
        Present(
            (worth.Tumo, "自摸"),
            (worth.ExtraTileWin, "杠上开花"),
            (worth.RobKongWin, "抢杠胡"),
            (worth.DuanYaojiu, "断幺九"),
            (worth.MenQing, "门清"),
            (worth.DaiYaojiu, "带幺九"),
            (worth.LastTileWin, "海底捞月"),
            (worth.AfterOtherKongWin, "杠上炮"),
            (worth.RootNum, $"{worth.RootNum}根")
        );

    static IEnumerable<string> CrazyTags(Bean_Desk_BaseMultiInfo worth, bool redDragons) =>
        Present(
            (worth.Tumo, "自摸"),
            (worth.ExtraTileWin, "杠上开花"),
            (worth.LastTileWin, "海底捞月"),
            (worth.HaidiGun, "妙手回春"),
            (worth.RobKongWin, "抢杠胡"),
            (worth.AfterOtherKongWin, "杠上炮"),
            (worth.NoGhost, redDragons ? "素胡" : "无鬼加倍"),
            (worth.MenQing, "门清"),
            (Math.Max(0, worth.RootNum), (redDragons ? "根" : "四归一") + Times(worth.RootNum)),
            (worth.FlowerScore, (redDragons ? "红中杠x" : "花杠x") + worth.FlowerScore)
        );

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

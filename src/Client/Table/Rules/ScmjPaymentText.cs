namespace Lumora.Client.Table;

/// <summary>How a payment of a Sichuan round is worded, in the score flow, in stored rounds and in results.</summary>
static class ScmjPaymentText
{
    /// <summary>A payment in the journal of a round.</summary>
    public static string JournalName(ActionType kind, bool paid, int category)
    {
        if (kind == ActionType.Ron)
            return paid ? "点炮" : "接炮胡";
        var name = kind switch
        {
            ActionType.MinKong => GameUtils.IsWuXianHuType(category) ? "明杠" : "刮风",
            ActionType.AnKong => GameUtils.IsWuXianHuType(category) ? "暗杠" : "下雨",
            ActionType.KaKong => "补杠",
            ActionType.Tumo => "自摸",
            _ => "",
        };
        return paid && name.Length > 0 ? "被" + name : name;
    }

    /// <summary>A payment in the result of a round.</summary>
    public static string ResultName(int kind, bool paid, bool crazy)
    {
        if (kind == (int)SettlementLine.WinOnDiscard)
            return paid ? "点炮" : "接炮胡";
        var name = App.StringUtils.WinDesByWinId(kind, crazy);
        // "被" marks the payer; for a refund it marks the player who gets the coins back.
        if (paid != (kind == (int)SettlementLine.Refund))
            name = "被" + name;
        return name == "被查听" ? "未听牌" : name;
    }

    /// <summary>The patterns and bonuses of a win in brackets: (清一色,自摸,1根). Empty without a named pattern.</summary>
    /// <param name="inJournal">There 血战 also names a win on the last discard.</param>
    /// <param name="times">What stands before the number of equal roots.</param>
    public static string Worth(
        Bean_Desk_BaseMultiInfo? win,
        int category,
        bool inJournal = false,
        bool namesOpenHand = false,
        string times = " x"
    )
    {
        if (win == null)
            return "";
        var crazy = GameUtils.IsCrazyMjType(category);
        var patterns =
            crazy ? CrazyPatterns(win)
            : win.Earthly > 0 ? "地胡"
            : win.Heavenly > 0 ? "天胡"
            : win.FanName;
        if (patterns.Length == 0)
            return "";
        var bonuses = crazy ? CrazyBonuses(win, category, times) : Bonuses(win, inJournal);
        List<string> words = [patterns, .. bonuses.Where(bonus => bonus.Counter > 0).Select(bonus => bonus.Name)];
        if (namesOpenHand && win.MingPaiPoint > 1)
            words.Add("明牌");
        return $"({string.Join(',', words)})";
    }

    static string CrazyPatterns(Bean_Desk_BaseMultiInfo win) =>
        string.Join(
            ',',
            win.AllFanDetail.OrderByDescending(fan => fan.Point)
                .Select(fan => App.StringUtils.GetFanDes(fan.FanType) + (fan.FanCount > 1 ? $"x{fan.FanCount}" : ""))
        );

    static (int Counter, string Name)[] CrazyBonuses(Bean_Desk_BaseMultiInfo win, int category, string times)
    {
        var dragons = GameUtils.IsHongZhongXueLiuType(category);
        return
        [
            (win.Tumo, "自摸"),
            (win.ExtraTileWin, "杠上开花"),
            (win.LastTileWin, "海底捞月"),
            (win.HaidiGun, "妙手回春"),
            (win.RobKongWin, "抢杠胡"),
            (win.AfterOtherKongWin, "杠上炮"),
            (win.NoGhost, GameUtils.NoGhostName(category)),
            (win.MenQing, "门清"),
            (win.RootNum, (dragons ? "根" : "四归一") + (win.RootNum > 1 ? times + win.RootNum : "")),
            (win.FlowerScore, (dragons ? "红中杠x" : "花杠x") + win.FlowerScore),
        ];
    }

    static (int Counter, string Name)[] Bonuses(Bean_Desk_BaseMultiInfo win, bool inJournal) =>
        [
            (win.Tumo, "自摸"),
            (win.ExtraTileWin, "杠上开花"),
            (win.RobKongWin, "抢杠胡"),
            (win.DuanYaojiu, "断幺九"),
            (win.MenQing, "门清"),
            (win.DaiYaojiu, "带幺九"),
            (win.LastTileWin, "海底捞月"),
            (inJournal ? win.HaidiGun : 0, "海底炮"),
            (win.AfterOtherKongWin, "杠上炮"),
            (win.RootNum, $"{win.RootNum}根"),
        ];
}

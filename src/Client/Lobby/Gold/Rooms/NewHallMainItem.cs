namespace Lumora.Client.Lobby;

/// <summary>One level of coin rooms: its stakes, its rules, its entry range and its online count.</summary>
public sealed class NewHallMainItem : Component
{
    public NewHallMainItemBg bg = null!;
    public SceneObject shineLight = null!;
    public ArtNumber artNumber = null!;
    public Text horseTxt = null!,
        ghostTxt = null!,
        limitTxt = null!,
        onlineTxt = null!;
    public Image tips = null!,
        tagImg = null!;

    [SetByCode]
    public BeanHomeDetail newData = null!;

    /// <summary>The room that a quick start would take.</summary>
    public void Recommend(bool recommended) => shineLight.SetActive(recommended);

    public void UpdateData(BeanHomeDetail room)
    {
        newData = room;
        bg.UpdateUI(room);
        tips.Object.SetActive(room.level == 0);
        if (room.serverId == AppGuideManager.SafeRoom)
            Statistic.BaoyingShow();
        ShowTag(room);
        ShowRules(room);
        // The two highest levels have golden digits.
        artNumber.SetFont(room.level >= 5 ? "num_0" : "num_");
        artNumber.SetText(App.StringUtils.ConvertToChineseUnit(room.basePoint));
        FitStake(artNumber);
        limitTxt.Value = App.StringUtils.ParseRangeDes(room.minEnterCoin, room.maxEnterCoin);
    }

    /// <summary>Shrinks a long stake to the width that the template gives it.</summary>
    public static void FitStake(ArtNumber stake) =>
        stake.Transform.LocalScale = new(MathF.Min(1, stake.Transform.Width / MathF.Max(1, stake.totalWidth)));

    /// <summary>An empty room shows no count.</summary>
    public void UpdateOnlineTxt(int count)
    {
        bg.online.Object.SetActive(count > 0);
        onlineTxt.Value = App.StringUtils.ConvertToChineseUnit(count);
    }

    /// <summary>Names a rule that the line of rules leaves out.</summary>
    void ShowTag(BeanHomeDetail room)
    {
        var tag =
            room.category == (int)GameType.TypeHZTuiDaoHu ? "xc_dt_bdf"
            : room.goldRule is { noShuffle: 1 } ? "xc_dt_bxp"
            : "";
        tagImg.Object.SetActive(tag != "");
        if (tag == "")
            return;
        tagImg.Sprite = tag;
        tagImg.SetNativeSize();
    }

    void ShowRules(BeanHomeDetail room)
    {
        var (first, second) = RulesOf(room);
        horseTxt.Value = first;
        ghostTxt.Value = second;
        ghostTxt.Object.SetActive(second != "");
    }

    /// <summary>What is special about a room, in one or two words.</summary>
    public static (string First, string Second) RulesOf(BeanHomeDetail room)
    {
        var rule = room.goldRule;
        var horses = $"{room.horseNum}匹马";
        var wilds = WildsOf(room);
        return (GameType)room.category switch
        {
            var type when GameUtils.IsCrazyMjType(type) => (
                rule == null ? "无限胡" : Cap(rule.maxWin),
                rule is { flowerCount: > 0 and var count } ? count + (GameUtils.IsHongZhongXueLiuType(type) ? "红中" : "张鬼牌") : ""
            ),
            GameType.TypeHZTuiDaoHu => ("赢家买马", wilds),
            GameType.TypeXueLiuChengHe or GameType.TypeXueZhanDaoDi => ("换三张", wilds),
            // Where a player may pass up more than two wins, each of them adds a horse.
            GameType.TYPE_GUOHU100 when rule is { guoHuLimit: > 2 and var more } => ($"最高{more + room.horseNum}马", wilds),
            GameType.TypeZhuanZhuan or GameType.TypeHongZhongMj => (horses, ""),
            _ => (horses, wilds),
        };

        static string Cap(long most) => most < 1 ? "不封顶" : App.StringUtils.ConvertToChineseUnit(most) + "倍封顶";
    }

    /// <summary>Which tiles are wild in a room; empty if none are.</summary>
    public static string WildsOf(BeanHomeDetail room) =>
        room.Wild switch
        {
            < WildRule.None => "",
            WildRule.White => "白板做鬼",
            WildRule.Red => "红中做鬼",
            WildRule.NextTwo => "翻双鬼",
            _ => "翻鬼",
        };

    void OnClick() => QuickStartNewMgr.Instance.StartFrom(GoldEnterType.HallMainCard, newData, orAnother: true);
}

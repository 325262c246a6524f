/*
 * Draws one coin room as a card and starts a match in it when clicked. UpdateData stores the room
 * and sets all that depends on it; UpdateOnlineTxt comes separately with the player count and
 * needs the stored room to decide the highlight.
 */
namespace Lumora.Client.Lobby;

/// <summary>One coin room in the older lobby's list: its stake, its rules, its entry range and its online count.</summary>
public sealed class HallMainItem : Component
{
    /// <summary>By level: the card, the colour of the rules, and that of the entry range and the online count.</summary>
    static readonly (string Card, string Rules, string Numbers)[] looks =
    [
        ("btn_mfc", "#580194", "#FFFFFF"),
        ("btn_cj", "#216413", "#E3F2E9"),
        ("btn_zj", "#00663F", "#E3F1F1"),
        ("btn_gj", "#1C5886", "#E5F0F5"),
        ("btn_ds", "#7B4800", "#F9EFE3"),
        ("btn_zjc", "#5E2201", "#F7E9E3"),
        ("btn_zzc", "#5E0101", "#F5E5E5"),
    ];

    public Image bg = null!;
    public ArtNumber artNumber = null!;
    public Text horseTxt = null!,
        ghostTxt = null!,
        limitTxt = null!,
        feeTxt = null!,
        onlineTxt = null!;
    public SceneObject shineLight = null!,
        tips = null!,
        online = null!,
        FanShuangGui = null!;

    /// <summary>
    /// Null until the first UpdateData; until then clicks do nothing and HallMainWindow passes no
    /// count.
    /// </summary>
    [SetByCode]
    public BeanHomeDetail? newData;

    public void UpdateData(BeanHomeDetail room)
    {
        newData = room;
        var twoWilds = room.Wild == WildRule.NextTwo;
        // The special case must precede the table: level 1 with two wilds takes btn_cjc, while
        // level 1 otherwise takes btn_cj from the table. The range test keeps the index within the
        // seven entries, and a level such as 7 gets the last choice.
        var (card, rules, numbers) =
            room.level == 1 && twoWilds ? ("btn_cjc", "#580194", "#FFFFFF")
            : room.level is >= 0 and <= 6 ? looks[room.level]
            : ("btn_cj", "#216413", "#FFFFFF");
        bg.Sprite = card;
        horseTxt.Colour = ghostTxt.Colour = Palette.Get(rules);
        limitTxt.Colour = onlineTxt.Colour = Palette.Get(numbers);
        FanShuangGui.SetActive(twoWilds);
        tips.SetActive(room.level == 0);
        if (room.serverId == AppGuideManager.SafeRoom)
            Statistic.BaoyingShow();

        // Two categories show no wild text, nor does a rule value below WildRule.None.
        var wilds = room.Wild >= WildRule.None && (GameType)room.category is not (GameType.TypeHongZhongMj or GameType.TypeZhuanZhuan);
        horseTxt.Value = (GameType)room.category is GameType.TypeXueLiuChengHe or GameType.TypeXueZhanDaoDi
            ? "换三张"
            : $"{room.horseNum}匹马";
        ghostTxt.Value = NewHallMainItem.WildsOf(room);
        ghostTxt.Object.SetActive(wilds);
        // The horse text moves left to make room for the wild text, and sits at 0 when alone.
        App.DisplayUtils.SetLocalPosX(horseTxt.Transform, wilds ? -52 : 0);
        artNumber.SetText(App.StringUtils.ConvertToChineseUnit(room.basePoint));
        NewHallMainItem.FitStake(artNumber);
        feeTxt.Value = NewHallMainItemBg.FeeWords(room);
        limitTxt.Value = App.StringUtils.ParseRangeDes(room.minEnterCoin, room.maxEnterCoin);
    }

    /// <summary>Shows the online count, and highlights the room if a quick start would enter it.</summary>
    public void UpdateOnlineTxt(int count)
    {
        online.SetActive(true);
        onlineTxt.Value = App.StringUtils.ConvertToChineseUnit(count);
        // The highlight is judged only here, so it changes with a count update, not with
        // UpdateData. With no nearest server the comparison is false and the light stays off.
        shineLight.SetActive(newData != null && PlayerInfoMgr.Instance.GetNearlyServerConfig()?.serverId == newData.serverId);
    }

    void OnClick()
    {
        if (newData != null)
            QuickStartNewMgr.Instance.StartFrom(GoldEnterType.HallMainCard, newData, orAnother: false);
    }
}

/*
 * Draws a button for each day from two sources: the activity configuration gives amounts and
 * pictures, and active_info tells which days are reached and claimed. Open asks for the
 * configuration, and OnConfig fills in the rewards and then calls ReceiveInfo for the states. A
 * claim runs from GetNewUserAward through the shared Day claim to ReceiveAward, while clickDay
 * remembers which day was pressed. Closing asks the server for the state of the week again.
 */
namespace Lumora.Client.Economy;

/// <summary>A new player's first week: one reward a day, each claimed by its own button.</summary>
public sealed class NoviceWelfareWindow : BaseWindow
{
    /// <summary>
    /// Subtracted from the expiry in ReceiveInfo to get the first date shown, since only the end is
    /// read from the answer.
    /// </summary>
    const long PeriodSeconds = 10 * DateUtils.Day;
    internal static readonly Claim<JsonNode> Day = new(UrlData.GET_NEW_USER_AWARD, HttpMsg.GET_NEW_USER_AWARD)
    {
        Reload = MahjongHttpCmd.GetNewUserAwardInfo,
    };

    const string Locked = "qd_zhd1",
        Claimable = "qd_zhd2",
        Claimed = "qd_zhd3";

    public Image[] BtnList = null!,
        HeapList = null!;
    public Text[] TextList = null!;
    public SceneObject[] AnimationList = null!,
        claimedMarks = null!;
    public Text Tip = null!;

    /// <summary>The index of the day whose claim is under way; -1 for none.</summary>
    int clickDay = -1;

    /// <summary>The server's last answer about the week, which the lobby stores.</summary>
    public static JsonObject? active_info
    {
        get => Stage.Current.Single<Last>().Info;
        set => Stage.Current.Single<Last>().Info = value;
    }

    public override void Open(object?[] data)
    {
        base.Open(data);
        // A failed claim has to free clickDay, or GetNewUserAward would ignore all further presses
        // in this window. The other callback is empty because ReceiveAward deals with the answer.
        Day.Listen(this, _ => { }, failed: () => clickDay = -1);
        ConfigCenter.Instance.GetConfigByName(ConfigConst.AppActivity, OnConfig);
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        App.PopWindowManager.CloseActivity(PopWindowType.NoviceWelfareWindow);
        MahjongHttpCmd.GetNewUserAwardInfo();
    }

    void OnConfig(string text)
    {
        if (!this.IsAlive())
            return;
        var days = SignData.ReadDays(text, "newUserloginAward");
        for (var i = 0; i < TextList.Length; i++)
        {
            // Only the first award of a day is shown. A day that is missing or has no awards gives
            // null, and with it an empty text and picture.
            var reward = days.ElementAtOrDefault(i)?.FirstOrDefault();
            TextList[i].Value = reward == null ? "" : App.StringUtils.ConvertToChineseUnit(reward.num);
            HeapList[i].Sprite = reward == null ? "" : MoneyPicture.Of((RewardType)reward.type, reward.num) ?? "";
        }
        ReceiveInfo();
    }

    public void ReceiveInfo()
    {
        if (active_info is not { } info)
            return;
        // The first number counts the days reached; the others are 1 for a claimed day.
        var res = info.Items("res");
        var reached = res.ElementAtOrDefault(0).AsInt();
        Statistic.BeginnersWelfareShown(reached);
        var end = info.Int("expire");
        Tip.Value = $"活动时间：{Date(end - PeriodSeconds)}至{Date(end)}{GameUtils.ChinaMark(end)}";
        for (var day = 1; day <= BtnList.Length; day++)
        {
            var flag = res.ElementAtOrDefault(day).AsInt();
            // With 3 days reached and the flags 1, 0, 0, 0, day 1 is drawn as claimed, days 2 and
            // 3 as claimable and day 4 as locked. A day not yet reached whose flag is neither 0
            // nor 1 keeps its present look.
            if (day <= reached && flag != 1)
                ShowDay(day - 1, Claimable);
            else if (flag is 0 or 1)
                ShowDay(day - 1, flag == 1 ? Claimed : Locked);
        }

        static string Date(long seconds) => $"{GameUtils.InChina(seconds):yyyy年M月d日}";
    }

    void ShowDay(int index, string picture)
    {
        BtnList[index].Sprite = picture;
        // More than decoration: ReceiveAward reads these animations to learn whether a claimable
        // day is left, and closes the window if not.
        AnimationList[index].SetActive(picture == Claimable);
        claimedMarks[index].SetActive(picture == Claimed);
    }

    /// <summary>One claim at a time, since the answer does not name its day. The server refuses days that are not due.</summary>
    public void GetNewUserAward(int day)
    {
        if (clickDay != -1)
            return;
        // Days count from 1 in the request and from 0 in the arrays, so day 3 is kept as index 2.
        clickDay = day - 1;
        Statistic.BeginnersWelfareClaim(day);
        Day.Handle(ReceiveAward);
        MahjongHttpCmd.GetNewUserAward(day);
    }

    void ReceiveAward(JsonNode data)
    {
        // ShowDay needs clickDay, so the reset comes after it. The reset and the payout also run
        // when the window is already gone.
        if (this.IsAlive())
            ShowDay(clickDay, Claimed);
        clickDay = -1;
        var award = data.Get("active_info").FirstItem("awards");
        // Another kind of reward ends the method here, before the payout and the automatic
        // closing.
        if (award.Int("type") != (int)RewardType.Coin)
            return;
        Payout.Coins(award.Int("num"));
        if (this.IsAlive() && !AnimationList.Any(animation => animation.ActiveSelf))
            App.WindowManager.Close(WindowConst.NoviceWelfareWindow);
    }

    sealed class Last
    {
        public JsonObject? Info;
    }
}

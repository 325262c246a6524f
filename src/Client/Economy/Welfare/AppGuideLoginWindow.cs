/*
 * Draws the weekly and daily awards with a button each, whose words follow from the award times
 * held by AppGuideManager. Open draws everything once, and OnFrame redraws the buttons as the
 * clock moves on. A click goes through Claim to the manager, which stores the new time from the
 * answer and calls UpdateButtons again.
 */
namespace Lumora.Client.Economy;

/// <summary>The weekly and the daily award of a player who came from the mini-program, side by side.</summary>
public sealed class AppGuideLoginWindow : BaseWindow
{
    const string ClaimNow = "点击领取",
        Claimed = "已领取";

    public Text DescTxt = null!,
        GoldTxt1 = null!,
        GoldTxt2 = null!,
        btnLab1 = null!,
        btnLab2 = null!;
    public Image AwardBtn1 = null!,
        AwardBtn2 = null!,
        heap1 = null!,
        heap2 = null!;

    /// <summary>
    /// The second in which the buttons were last drawn; it limits OnFrame to one redraw a second.
    /// </summary>
    long drawnSecond;

    static AppGuideData Awards => App.AppGuideManager.appGuideData;

    public override void Open(object?[] data)
    {
        base.Open(data);
        DescTxt.Value = App.AppGuideManager.GetExpiretTime();
        GoldTxt1.Value = Coins(Awards.award);
        GoldTxt2.Value = Coins(Awards.dayaward);
        heap1.Sprite = MoneyPicture.OfCoins(Awards.award);
        heap2.Sprite = MoneyPicture.OfCoins(Awards.dayaward);
        UpdateButtons();
        Statistic.MiniProgramAwardsShown();
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        App.MessageCenter.Dispatch(EventConst.UpdateHallLeft);
    }

    protected override void OnFrame()
    {
        if (drawnSecond != GameUtils.GetTimestamp() / 1000)
            UpdateButtons();
    }

    public void UpdateButtons()
    {
        drawnSecond = GameUtils.GetTimestamp() / 1000;
        // The order matters: a next time beyond the period's end also lies ahead, but must read as
        // claimed and not as a countdown. With the end at 1000 and the clock at 900, a time of
        // 1200 is claimed, 950 counts down 50 seconds and 880 can be claimed.
        var weekly =
            Awards.IsAfterPeriod(Awards.nexttime) ? Claimed
            : AppGuideData.SecondsUntil(Awards.nexttime) > 0 ? TimeLeft(Awards.nexttime) + "后领取"
            : ClaimNow;
        Draw(AwardBtn1, btnLab1, weekly);
        // The daily award shows no countdown: a time still ahead means that today's coins have
        // been taken.
        var claimedToday = AppGuideData.SecondsUntil(Awards.daytime) > 0 || Awards.IsAfterPeriod(Awards.daytime);
        Draw(AwardBtn2, btnLab2, claimedToday ? Claimed : ClaimNow);

        static void Draw(Image button, Text label, string words)
        {
            // The words decide the look as well, so callers have to pass ClaimNow itself for an
            // active button.
            var due = words == ClaimNow;
            label.Value = words;
            label.Colour = due ? Palette.Get("wood-700") : Meaning.Waiting.OnIvory();
            button.Sprite = due ? "btn_han" : "btn_app_hui";
        }
    }

    static string Coins(long amount) => App.StringUtils.ConvertToChineseUnit(amount) + "金币";

    static string TimeLeft(long time) => App.DateUtils.GetFormatBySecond(AppGuideData.SecondsUntil(time), DateStyle.LargestUnit);

    void OnWeekly() => Claim(AppGuideManager.Weekly, Awards.nexttime);

    void OnDaily() => Claim(AppGuideManager.Daily, Awards.daytime);

    static void Claim(int type, long time)
    {
        // Checked first for the same reason as in UpdateButtons. It returns before the statistic,
        // so such a click is not counted.
        if (Awards.IsAfterPeriod(time))
        {
            GameUtils.ToastTips("奖励已领取");
            return;
        }
        if (AppGuideData.IsDue(time))
            App.AppGuideManager.GetAppGuideAward(type);
        else if (time > 0)
            GameUtils.ToastTips($"请在{TimeLeft(time)}后再来领取哦~");
        Statistic.MiniProgramAward(weekly: type == AppGuideManager.Weekly);
    }

    void OnCloseBtn()
    {
        Statistic.MiniProgramClosed();
        OnClickClose();
    }
}

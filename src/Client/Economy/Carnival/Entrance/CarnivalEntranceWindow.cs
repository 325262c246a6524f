/*
 * Runs the main carnival window from the period passed to Open. CheckCurState derives the draw's
 * state from the clock and from the manager's drawEndFid; when it changes, the content is rebuilt
 * and the countdown started if it isn't running. That routine then rechecks the state, refreshes
 * the clocks and polls for an early end of the draw, until the window closes. What is displayed
 * depends on curShowState together with curSelectFid: prizes for the current period before its
 * draw is over, winners otherwise.
 */
using System.Collections;
using static Lumora.Client.Economy.CarnivalEntranceShowState;

namespace Lumora.Client.Economy;

/// <summary>The carnival's main window: the countdown, the prizes or the winners of a period, and the prize-code field.</summary>
public sealed partial class CarnivalEntranceWindow : BaseWindow
{
    const string TitleBeforeDraw = "fridaynight_title_01",
        TitleOfDraw = "fridaynight_title_14",
        TitleAfterDraw = "fridaynight_title_11";

    /// <summary>Makes a period's number of three digits as wide as one of two.</summary>
    const float ThreeDigitScale = 0.65f;

    // Ids of game texts.
    const int RulesOnIos = 5,
        Rules = 6;

    public Text startTimeTxt = null!,
        liveTimeTxt = null!,
        topTitleNum = null!;
    public CarnivalTimeCompt timeCompt = null!;
    public Image topTitleImg = null!;
    public SceneObject topTitleImg2 = null!,
        awardDetailGroup = null!,
        debugNode = null!;
    public Text[] awardDetailLabels = null!;
    public AsyncImage[] awardDetailImgs = null!;
    public CarnivalRewardListCompt rewardListCompt = null!;
    public ScrollerList numScroller = null!;
    public CombineBtn combineBtn = null!;
    public TextInput debugAddTimeInput = null!;

    /// <summary>
    /// Starts as an empty period rather than null, and is replaced in Open before anything is drawn
    /// from it.
    /// </summary>
    CarnivalInfo info = new();

    /// <summary>The period chosen in the list, whose prizes or winners are shown.</summary>
    int curSelectFid;
    /// <summary>
    /// Null when no countdown runs; StartCountDown relies on this to keep to a single routine.
    /// </summary>
    Routine? countDownCor;

    /// <summary>Seconds since the last poll for the end of the draw.</summary>
    int pastTime;

    [SetByCode]
    public CarnivalEntranceShowState curShowState;

    static CarnivalMgr Manager => CarnivalMgr.Instance;
    /// <summary>
    /// In milliseconds, the unit of the period's start and end times that it is compared with.
    /// </summary>
    static long Now => Manager.GetTimestamp(true);

    public override void Open(object?[] data)
    {
        base.Open(data);
        debugNode.SetActive(GlobalConst.IsDebug && !GlobalConst.pcDebug);
        // Without a period as first argument the window registers no listeners and starts no
        // countdown.
        if (!Args(data).Require(0, out CarnivalInfo? period))
            return;
        info = period;
        curSelectFid = period.fid;
        exchangeInfo = Args(data).Optional<CarnivalExchangeInfo>(1);
        Listen(HttpMsg.CarnivalSign, OnCarnivalSign);
        Listen(EventConst.CarnivalExchangeEnd, OnExchangeEnd);
        Listen(HttpMsg.CarnivalDrawDone, OnDrawDone);
        Listen(EventConst.ApplicationFocus, OnFocus);
        // No computed state equals None, so CheckCurState below sees a change and builds the
        // content even when the window is reopened. The period and the selection must be set by
        // then.
        curShowState = None;
        UpdateNumList();
        CheckCurState();
        // Stored before the red dot is updated, because showCarnivalIconRed reads this key.
        GameUtils.SetLocalStorage(CarnivalMgr.VisitedKey, "1");
        Manager.UpdateCarnivalRed();
        // Must follow CheckCurState, since the server is asked only in the Opening state.
        CheckPullDrawDoneInfo(true);
        CheckShowCombineBtn();
        CombineMgr.Instance.GetCombineInfo();
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        StopRoutine(countDownCor);
        // Lets StartCountDown start a new routine if the window is opened again.
        countDownCor = null;
        App.MessageCenter.Dispatch(EventConst.UpdateHallLeft);
    }

    // ---- the period's state ----

    void CheckCurState()
    {
        // Both limits belong to the draw: with drawStart 1000 and drawEnd 2000, 999 is
        // WaitForOpen, 1000 to 2000 is Opening and 2001 is End. A matching drawEndFid ends the
        // draw early, but not before drawStart.
        var state =
            Now < info.drawStart ? WaitForOpen
            : Now > info.drawEnd || Manager.drawEndFid == info.fid ? End
            : Opening;
        // This runs on each tick, so the content is rebuilt only on a real change.
        if (state == curShowState)
            return;
        curShowState = state;
        UpdateContent();
        StartCountDown();
    }

    void StartCountDown()
    {
        // This may close the window when the period is over, which is why IsClosing is checked
        // only afterwards.
        UpdateClocks();
        if (!IsClosing)
            countDownCor ??= StartRoutine(CountDown());
    }

    IEnumerator CountDown()
    {
        while (!IsClosing)
        {
            // clientRefreshHz is used as a number of seconds, not a frequency: with 5, every sixth
            // pass polls. A value below 1 turns polling off.
            if (++pastTime > info.clientRefreshHz && info.clientRefreshHz >= 1)
            {
                pastTime = 0;
                CheckPullDrawDoneInfo(false);
            }
            yield return GetWaitForSeconds(1);
            // The state comes first, so that the clocks are drawn for the new one within the same
            // tick.
            CheckCurState();
            UpdateClocks();
        }
    }

    void UpdateClocks()
    {
        if (IsClosing)
            return;
        startTimeTxt.Value = $"当前时间{Date(Now)}\u3000活动时间{Date(info.timeStart)}至{Date(info.timeEnd)}";
        UpdateTitle();
        UpdateBlock();
        // Counts down to the draw while waiting for it, and to the end of the period otherwise.
        // The value may be negative, so it is cut to 0 for display but tested as it is below.
        var left = (curShowState == WaitForOpen ? info.drawStart : info.timeEnd) - Now;
        timeCompt.Object.SetActive(curShowState != Opening);
        timeCompt.SetTime(Math.Max(0, left));
        // Only the End state closes the window; a draw still being held keeps it open even past
        // timeEnd.
        if (curShowState == End && left <= 0)
        {
            GameUtils.ToastTips("本期活动已结束");
            App.WindowManager.CloseWindow(this);
        }
    }

    void UpdateTitle()
    {
        // Period 7 shows as "07"; period 120 keeps its three digits and is scaled down.
        topTitleNum.Value = $"{info.fid:00}";
        topTitleNum.Transform.LocalScale = new(info.fid < 100 ? 1 : ThreeDigitScale);
        topTitleImg2.SetActive(curShowState == Opening);
        topTitleImg.Sprite = curShowState switch
        {
            WaitForOpen => TitleBeforeDraw,
            Opening => TitleOfDraw,
            _ => TitleAfterDraw,
        };
        topTitleImg.SetNativeSize();
    }

    static string Date(long milliseconds) => App.DateUtils.GetFormatBySecond(milliseconds, DateStyle.DateAndTime);

    /// <summary>While the draw is being held, asks whether it has ended.</summary>
    /// <param name="byOpen">The player has just opened the window, so the answer is urgent.</param>
    public void CheckPullDrawDoneInfo(bool byOpen)
    {
        if (curShowState == Opening)
            MahjongHttpCmd.CarnivalDrawDone(byOpen);
    }

    void OnDrawDone(object? body)
    {
        var answer = Json.Parse(body);
        // An answer that comes after the draw has ended is dropped, as is one with a missing code,
        // which reads as -1.
        if (curShowState != Opening || answer.Int("code", -1) != 0 || !answer.Get("data").Bool("done"))
            return;
        // Kept in the manager, so a reopened window also starts in End. CheckCurState then makes
        // the switch because the number matches info.fid.
        Manager.drawEndFid = info.fid;
        CheckCurState();
    }

    // ---- prizes or winners ----

    void UpdateContent()
    {
        liveTimeTxt.Value = $"开奖时间{Date(info.drawStart)}至{Date(info.drawEnd)}";
        if (curSelectFid == info.fid && curShowState is WaitForOpen or Opening)
            ShowPrizes();
        else
            ShowWinners(curSelectFid);
        // Needed on both paths: the bar depends on the selected period and on the state, and
        // either may have just changed.
        UpdateDownGroup();
    }

    void ShowPrizes()
    {
        awardDetailGroup.SetActive(true);
        rewardListCompt.Object.SetActive(false);
        foreach (var level in info.reward)
        {
            // Levels 1 to 3 go to slots 0 to 2. Others are skipped, and a level without an item
            // leaves its slot as it was.
            if (level is not { lv: >= 1 and <= 3, config: { } item })
                continue;
            awardDetailLabels[level.lv - 1].Value = $"{item.desc}\n{level.count}{MeasureWord(item.id)}";
            ItemPicture.ShowAtNaturalSize(awardDetailImgs[level.lv - 1], item.icon);
        }
    }

    /// <summary>Chinese counts cards, phones and other things by different words.</summary>
    static string MeasureWord(int prize) =>
        prize switch
        {
            501 or 502 or 504 => "张", // cards
            503 => "台", // the phone
            _ => "个",
        };

    void ShowWinners(int fid)
    {
        awardDetailGroup.SetActive(false);
        rewardListCompt.Object.SetActive(true);
        rewardListCompt.SetFid(fid);
    }

    void UpdateNumList()
    {
        // Newest first: period 3 gives 3, 2, 1. A number of 0 or less gives an empty list, where a
        // negative count would make Range throw.
        var periods = Enumerable.Range(1, Math.Max(0, info.fid)).Reverse();
        numScroller.SetData([.. periods.Select(num => new CarnivalNumRenderData(num, num == curSelectFid, num == info.fid))]);
    }

    public void OnSelectFid(int fid)
    {
        if (fid == curSelectFid)
            return;
        // Set before both updates, which read it to mark the row and choose the content.
        curSelectFid = fid;
        UpdateNumList();
        UpdateContent();
    }

    // ---- the corner buttons ----

    void OnRule()
    {
        Statistic.CarnivalClick(Statistic.CarnivalButton.Rules);
        var text = App.DeviceManager.GetRunningPlatform() == RunningPlatform.Ios ? RulesOnIos : Rules;
        Manager.OpenCarnivalWindow(new() { type = CarnivalWindowType.CarnivalRule, Rule = App.StringUtils.ReplaceStr(text) });
    }

    void OnList()
    {
        Manager.OpenCarnivalWindow(new() { type = CarnivalWindowType.CarnivalRewardHistory });
        Statistic.CarnivalClick(Statistic.CarnivalButton.Winners);
    }

    /// <summary>
    /// Called on opening and again by CombineMgr when the merge state has arrived, since the button
    /// depends on that answer.
    /// </summary>
    public void CheckShowCombineBtn() => combineBtn.SetVisible(CombineMgr.Instance.CheckShowCombineBtn());

    void OnCombine() => CombineMgr.Instance.OnCombine();

    /// <summary>
    /// A merge is confirmed outside the app, so its state is fetched again when the app regains
    /// focus, provided the button is showing.
    /// </summary>
    void OnFocus(object? body)
    {
        if (combineBtn.Object.ActiveSelf)
            MahjongHttpCmd.CarnivalCombine();
    }

    // ---- the developer panel ----

    void OnAddDebugTime()
    {
        if (!int.TryParse(debugAddTimeInput.Value, out var seconds))
            return;
        // A negative number moves the time back. The long factor keeps large inputs from
        // overflowing: 3,000,000 seconds are 3,000,000,000 ms.
        Manager.debugAddTime += seconds * 1000L;
        CheckCurState();
        UpdateContent();
    }

    void OnCloseDebug() => debugNode.SetActive(false);

    /// <summary>
    /// Leaves curSelectFid alone, so the next UpdateContent restores the regular view.
    /// </summary>
    void OnTestShowList() => ShowWinners(info.fid);
}

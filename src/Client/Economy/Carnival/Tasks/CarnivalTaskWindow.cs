/*
 * Draws the task ladder from CarnivalTaskMgr.taskInfo and counts down to its expiry. Open reads
 * the arguments, fills the window and starts the clock; a later CARNIVAL_GET_TASKINFO event fills
 * it again unless a gain is being animated. An animated fill starts from recentTaskInfo, the older
 * progress, and moves to the current one. The scene kept in popScene decides which button shows
 * and what pressing it does.
 */
using System.Collections;
using static Lumora.Client.Economy.CarnivalTaskIcon;

namespace Lumora.Client.Economy;

/// <summary>The task ladder with the days earned. Its arguments: whether to animate the last gain, and where it was opened.</summary>
public sealed class CarnivalTaskWindow : BaseWindow
{
    const Statistic.CarnivalPage Page = Statistic.CarnivalPage.Tasks;
    const float GainTime = 1;

    public Text getdayNum = null!,
        leftdayNum = null!,
        totaldayNum = null!,
        expire = null!;
    public ScrollerList taskList = null!;
    public Transform rootBar = null!;
    public Template bar = null!;
    public CarnivalTaskBg bg = null!;
    public SceneObject gotoObject = null!,
        continueObject = null!;

    IconScene popScene;
    /// <summary>
    /// Assigned only in Open, so it holds for the whole opening: pushes that arrive while it is
    /// true do not redraw the window.
    /// </summary>
    bool hasAnim;
    Routine? clock;

    static CarnivalTaskMgr Manager => CarnivalTaskMgr.Instance;

    public override void InitUI()
    {
        base.InitUI();
        Listen(EventConst.CARNIVAL_GET_TASKINFO, OnTaskInfo);
    }

    public override void Open(object?[] data)
    {
        base.Open(data);
        hasAnim = Args(data).Optional(0, hasAnim);
        popScene = Args(data).Optional(1, popScene);
        if (Manager.taskInfo is { } info)
            Fill(info, hasAnim ? Manager.recentTaskInfo ?? info : info);
        // The running routine is kept in clock, so opening the window again does not start a
        // second countdown beside the first.
        clock ??= StartRoutine(UpdateExpiry());
        // At the table the player is playing already.
        var canPlayOn = popScene is IconScene.大厅 or IconScene.结算页面;
        bg.InitWithInfo("title_02", canPlayOn && Manager.CheckIsOpen() && !Manager.CheckIsFinishCurTask());
        continueObject.SetActive(popScene == IconScene.结算页面);
        gotoObject.SetActive(popScene != IconScene.结算页面);
        Statistic.CarnivalTasks(Page, Statistic.CarnivalAction.Shown);
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        App.PopWindowManager.CloseActivity(PopWindowType.CarnivalTaskWindow);
        Statistic.CarnivalTasks(Page, Statistic.CarnivalAction.Closed);
    }

    /// <summary>The next task opens at midnight. A gain that is being presented is left to its animation.</summary>
    void OnTaskInfo(object? _)
    {
        if (!hasAnim && Manager.taskInfo is { } info)
            Fill(info, info);
    }

    /// <param name="start">The progress at which the bars and the day count begin.</param>
    void Fill(CarnivalTaskInfo info, CarnivalTaskInfo start)
    {
        // The earned days begin at the old value, while the days left and the total show the new
        // one at once. If the first task of a 1, 2 and 3 day ladder was just finished, the count
        // runs from 0 to 1 and the days left read 5 from the start.
        ShowDays(start.getday);
        leftdayNum.Value = $"{info.leftday}天";
        totaldayNum.Value = $"x{info.totalday}天";
        taskList.SetData(info.taskItems);
        // Fill runs again on later pushes, so the old bars must go first or the new ones would be
        // added after them.
        App.DisplayUtils.RemoveAllChild(rootBar);
        foreach (var task in start.taskItems)
        {
            var step = bar.Instantiate<Progress>(rootBar);
            step.Value = task.CheckFinish() ? 1 : 0;
            // The two snapshots hold different item objects, so the task is matched by index. When
            // the next task has not begun, curTask is the last finished one, and its bar runs from
            // its old state to full.
            if (hasAnim && task.index == info.curTask?.index)
                Animate(step.Value, 1, value => step.Value = value);
        }
        if (hasAnim)
            Animate(start.getday, info.getday, ShowDays);
    }

    /// <summary>
    /// The tween passes fractions, which the format rounds to whole days.
    /// </summary>
    void ShowDays(float days) => getdayNum.Value = $"会员 {days:0} 天";

    void Animate(float from, float to, Action<float> write) =>
        AddSequence(Stage.Tweens.Play(Tween.Value(this, () => from, write, to, GainTime)));

    IEnumerator UpdateExpiry()
    {
        while (true)
        {
            expire.Value = GetExpireStr();
            yield return GetWaitForSeconds(1);
        }
    }

    public static string GetExpireStr()
    {
        if (Manager.taskInfo is not { expiredTime: >= 1 } info)
            return "";
        // For example, 93600 seconds left give 1 day and 2 hours, and 1800 seconds reach the last
        // text, less than an hour. The expired case is tested first because a negative remainder
        // would otherwise end up in that last text too.
        var left = info.expiredTime - CarnivalTaskMgr.Now;
        var days = left / DateUtils.Day;
        var hours = left % DateUtils.Day / 3600;
        return left < 1 ? "已过期"
            : days >= 1 ? $"{HighlightedOnDark(days)}天{HighlightedOnDark(hours)}小时后过期"
            : hours >= 1 ? $"{HighlightedOnDark(hours)}小时后过期"
            : $"距离过期不足{HighlightedOnDark("1")}小时";
    }

    /// <summary>
    /// At the table, or from an unknown scene, neither branch applies and the button only closes
    /// the window.
    /// </summary>
    void OnClickBtn()
    {
        if (popScene == IconScene.大厅)
            CarnivalTaskMgr.PlayAdvertisedGame();
        else if (popScene == IconScene.结算页面)
            App.WindowManager.GetWindow<NewResultWindow>(WindowConst.NewResult)?.PlayOnForCarnivalTask();
        App.WindowManager.CloseWindow(this);
    }
}

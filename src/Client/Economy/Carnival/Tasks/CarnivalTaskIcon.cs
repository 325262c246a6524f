namespace Lumora.Client.Economy;

/// <summary>The entry to the carnival's tasks in the lobby, at the table and in the result window. It shows and hides by itself.</summary>
public sealed class CarnivalTaskIcon : Component
{
    public enum IconScene
    {
        未知场景 = -1,
        大厅 = 0,
        结算页面 = 1,
        对局内 = 2,
    }

    public IconScene scene;
    public SceneObject content = null!;

    /// <summary>The bubble above the icon in the result window.</summary>
    public SceneObject? wordUp;
    public Text? wordUpTxt;

    /// <summary>Seconds for which a caption stays.</summary>
    public int tipsDuration = 4;

    bool hasIcon = true;
    double nextCheck,
        tipsEnd;

    static CarnivalTaskMgr Manager => CarnivalTaskMgr.Instance;

    // A frame hook resumes after the view was hidden; a coroutine would have been stopped.
    protected override void OnFrame()
    {
        var now = Stage.Clock.Time;
        if (now >= tipsEnd)
            wordUp?.SetActive(false);
        if (now < nextCheck)
            return;
        nextCheck = now + 1;
        var visible =
            hasIcon
            && Manager.CheckIsOpen()
            && (scene == IconScene.大厅 || !Manager.CheckIsFinish()) // there it still leads to the membership's end
            && HallModel.Current?.IsLeftBtnActivate(EHallLeftBtnID.CarinivalTask) == true;
        if (visible == content.ActiveSelf)
            return;
        content.SetActive(visible);
        App.MessageCenter.Dispatch(EventConst.UpdateHallLeft);
    }

    public void SetHasIcon(bool has)
    {
        hasIcon = has;
        if (!has)
            content.SetActive(false);
    }

    public void ShowTips()
    {
        if (!hasIcon || GetCurrentTips() is not { Length: > 0 } caption)
            return;
        wordUp?.SetActive(true);
        wordUpTxt?.Value = caption;
        tipsEnd = Stage.Clock.Time + tipsDuration;
    }

    /// <summary>How many rounds earn the next days of membership; empty when that is not to be said here and now.</summary>
    public string GetCurrentTips()
    {
        if (scene == IconScene.大厅 || !Manager.CheckIsOpen() || Manager.taskInfo?.curTask is not { } task || task.CheckFinish())
            return "";
        var left = task.total - task.progress;
        var hasBegun = task.progress > 0;
        if (scene == IconScene.结算页面 || hasBegun && left == 1)
            return $"再打{left}局，可获得会员{task.awardNum}天";
        return scene == IconScene.对局内 && !hasBegun ? $"今日打{left}局，可获得会员{task.awardNum}天" : "";
    }

    void OnClickIcon()
    {
        Manager.ClickTaskIcon(scene);
        var page = scene switch
        {
            IconScene.大厅 => Statistic.CarnivalPage.IconInLobby,
            IconScene.对局内 => Statistic.CarnivalPage.IconAtTable,
            _ => Statistic.CarnivalPage.IconInResult,
        };
        Statistic.CarnivalTasks(page, Statistic.CarnivalAction.IconPressed);
    }
}

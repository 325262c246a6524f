namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class TimedOnlineRewardMgr : Singleton<TimedOnlineRewardMgr>
{
    public bool isOpen = true;

    public void CheckPullData(bool checkTime) => NotThereYet.Tell("TimedOnlineRewardMgr.CheckPullData");

    public void CheckAutoPop() => NotThereYet.Tell("TimedOnlineRewardMgr.CheckAutoPop");

    public bool CheckCanGetAward() => false;

    public void OpenRewardWindow() => App.WindowManager.Open(WindowConst.TimedOnlineRewardWindow);
}

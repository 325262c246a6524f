namespace Lumora.Client.Economy;

/// <summary>Notices, rewards for new versions, and which activities show now. Not built yet.</summary>
public sealed class NoticeManager : Singleton<NoticeManager>
{
    public bool checkAfterLogin;
    public int lvgrade;
    public RealNameInfo? realNameInfo;

    public void GetRealNameAward() => NotThereYet.Tell("NoticeManager.GetRealNameAward");

    public BeanVersionInfo? versionInfo;

    public void ResetData() { }

    public void UpdateHideVersionReward() => NotThereYet.Tell("NoticeManager.UpdateHideVersionReward");

    public bool IsShowActivity(ActivityVO activity) => false;

    public bool IsShowRed() => false;

    public void GetRealNameInfo() => NotThereYet.Tell("NoticeManager.GetRealNameInfo");

    public void CheckPopNotice(bool pop) => NotThereYet.Tell("NoticeManager.CheckPopNotice");

    public void OpenNoticeWindow(ActivityVO? activity) => App.WindowManager.Open(WindowConst.NoticeWindow);
}

namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class CarnivalMgr : Singleton<CarnivalMgr>
{
    public bool showCarnivalIconRed;

    public void Clear() { }

    public void PullInfo(bool force) => NotThereYet.Tell("CarnivalMgr.PullInfo");

    public bool IsCarnivalVaild() => false;

    public void OpenCarnivalEntranceWindow() => App.WindowManager.Open(WindowConst.CarnivalEntranceWindow);
}

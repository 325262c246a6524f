namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class NewSkinMgr : Singleton<NewSkinMgr>
{
    public bool CheckTips() => false;

    public void ShowNewSkinRed(bool flag) => App.ViewManager.GetView<NewHallView>(ViewConst.Hall)?.ShowNewSkinRed(flag);

    public void ShowHallTips(bool flag) => NotThereYet.Tell("NewSkinMgr.ShowHallTips");

    public void OpenWindow(object? item = null) => App.WindowManager.Open(WindowConst.SkinInfoWindow);

    public void ClearData() { }

    public void SetRoomSkin() => NotThereYet.Tell("NewSkinMgr.SetRoomSkin");

    public void ShowRoomTips(bool flag) => NotThereYet.Tell("NewSkinMgr.ShowRoomTips");
}

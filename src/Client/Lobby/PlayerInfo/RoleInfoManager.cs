namespace Lumora.Client.Lobby;

/// <summary>Not built yet.</summary>
public sealed class RoleInfoManager : Singleton<RoleInfoManager>
{
    public void OpenRoleInfo(long uid, RoleInfoScene scene) => App.WindowManager.Open(WindowConst.RoleInfoWindow, uid);

    public bool IsMyRoleInfo() => true;

    public void UpdateFriendScoreInfo(string res) => NotThereYet.Tell("RoleInfoManager.UpdateFriendScoreInfo");
}

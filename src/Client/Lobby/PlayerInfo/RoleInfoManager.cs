namespace Lumora.Client.Lobby;

/// <summary>Not built yet.</summary>
public sealed class RoleInfoManager : Singleton<RoleInfoManager>
{
    /// <summary>Whose information is shown and where it was opened from; then the same of the player to go back to.</summary>
    public long CurScoreUid,
        BackToRoleUid;
    public RoleInfoScene CurScene,
        BackToRoleScene;

    /// <summary>The shown player's coin rounds; <see cref="GoldHistoryRecord.ListFrom"/> reads them from the server's answer.</summary>
    public List<GoldHistoryRecord> CurGoldCacheData = [];

    /// <summary>The tab and the day option last chosen in the own records.</summary>
    public int myTab = 1,
        mylastChoose = 1;

    public void OpenRoleInfo(long uid, RoleInfoScene scene)
    {
        (CurScoreUid, CurScene) = (uid, scene);
        App.WindowManager.Open(WindowConst.RoleInfoWindow, uid);
    }

    public void OpenSkinInfo() => App.WindowManager.Open(WindowConst.SkinInfoWindow);

    public bool IsMyRoleInfo() => true;

    public void UpdateFriendScoreInfo(string res) => NotThereYet.Tell("RoleInfoManager.UpdateFriendScoreInfo");
}

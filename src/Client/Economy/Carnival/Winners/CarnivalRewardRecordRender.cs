/*
 * Adds an avatar to the base row, with hideUserInfo both blanking the picture and blocking the
 * click.
 */
namespace Lumora.Client.Economy;

/// <summary>A winner's row with an avatar, which opens that player's information.</summary>
public class CarnivalRewardRecordRender : CarnivalRewardHistoryRender
{
    public RoundImage avatar = null!;

    public override void DataChanged()
    {
        base.DataChanged();
        uid.Value = "ID:" + Entry.ShownUid;
        avatar.ClearPicture();
        // A winner not looked up yet also has an empty avatarUrl, so gets the same empty address.
        avatar.SetAsyncUrl(Entry.hideUserInfo ? "" : Entry.avatarUrl);
    }

    public virtual void OnClickAvatar()
    {
        if (!Entry.hideUserInfo)
            App.RoleInfoManager.OpenRoleInfo(Entry.uid, RoleInfoScene.None);
    }
}

using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Economy;

/// <summary>Lends the portrait at a seat to the blessing windows, which show it over their own ground.</summary>
public sealed partial class BlessMgr
{
    /// <summary>Temporarily moves a seat's portrait, without its badges, into a window.</summary>
    public Transform? HandleAvatarFromUIView(Transform parent, Direction seat = Direction.Front)
    {
        var avatar = Overlay?.seats.At(seat)?.Transform;
        HandleBlessAvatar(avatar, parent, showTips: false);
        return avatar;
    }

    public void RevertAvatarToUIView(Transform? avatar)
    {
        if (avatar?.Object.IsAlive() != true || Overlay?.seats.normalAvatarGroup is not { Destroyed: false } group)
            return;
        HandleBlessAvatar(avatar, group.Transform, showTips: true);
        avatar.SetAsFirst(); // below the dealer's mark
    }

    /// <summary>Moves a portrait to another parent; it keeps its place on the screen.</summary>
    public void HandleBlessAvatar(Transform? avatar, Transform parent, bool showTips)
    {
        avatar?.Find("Tips")?.Object.SetActive(showTips);
        avatar?.SetParent(parent, keepWorld: true);
    }
}

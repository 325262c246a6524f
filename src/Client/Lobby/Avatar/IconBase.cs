/*
 * Loads a portrait and passes the uid to the frame component, which finds its own picture; the
 * frame is then sized from the portrait, so 100 becomes 140.
 */
namespace Lumora.Client.Lobby;

/// <summary>A player's picture with the frame that the player wears.</summary>
public sealed class IconBase : Component
{
    const float FrameSize = 1.4f;

    string? lastUrl;

    public AsyncImage icon = null!;
    public AvatarFrame avatarFrame = null!;

    public IconData? userData { get; private set; }

    public void SetData(Bean_Desk_PartnerInfo userInfo) => SetData(new IconData(userInfo.AvtarUrl, userInfo.Uid));

    public void SetData(IconData iconData)
    {
        userData = iconData;
        // The player's own address comes from the login data, and the passed one serves while that
        // is missing.
        var own = iconData.uid != 0 && iconData.uid == GameContext.Uid ? PlayerInfoMgr.Instance.loginData?.userInfo.avatarUrl : null;
        InitIcon(own ?? iconData.avatarUrl);
        avatarFrame.SetOwnerUid(iconData.uid);
        var size = icon.Transform.Size * FrameSize;
        App.DisplayUtils.SetRectSize(avatarFrame.Object, size.X, size.Y);
    }

    public void InitIcon(string url)
    {
        // Skips reloading an unchanged picture; lastUrl starts as null, so an empty first address
        // still clears the icon.
        if (url == lastUrl)
            return;
        lastUrl = url;
        if (url.Length == 0)
            icon.ClearPicture();
        else
            icon.SetAsyncUrl(url);
    }
}

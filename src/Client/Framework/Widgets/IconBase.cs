/*
 * Shows a player's picture with a frame scaled to surround it. IconBase.SetData chooses the
 * picture's URL, loads it through InitIcon and hands the uid to AvatarFrame, which looks up the
 * frame's URL for that uid. Between OnStart and OnDestroy AvatarFrame also listens for
 * CLOTH_FRAME_CHANGE, so it redraws without another SetData.
 */
using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>Whose picture it is.</summary>
public sealed record IconData(string avatarUrl, long uid);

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
        // For the player's own uid the URL in the login data wins; the given one serves when there
        // is none. Uid 0 never counts as own.
        var own = iconData.uid != 0 && iconData.uid == GameContext.Uid ? PlayerInfoMgr.Instance.loginData?.userInfo.avatarUrl : null;
        InitIcon(own ?? iconData.avatarUrl);
        avatarFrame.SetOwnerUid(iconData.uid);
        // A picture of 100 by 100 gets a frame of 140 by 140.
        var size = icon.Transform.Size * FrameSize;
        App.DisplayUtils.SetRectSize(avatarFrame.Object, size.X, size.Y);
    }

    public void InitIcon(string url)
    {
        // Skips a URL that was already asked for. lastUrl starts as null, so even an empty first
        // URL gets through and clears the picture.
        if (url == lastUrl)
            return;
        lastUrl = url;
        if (url.Length == 0)
            icon.ClearPicture();
        else
            icon.SetAsyncUrl(url);
    }
}

/// <summary>The frame around a player's picture; it follows when the own one is changed.</summary>
public sealed class AvatarFrame : Component
{
    public AsyncImage? frame;

    public long ownerUid { get; private set; }

    public void SetOwnerUid(long uid)
    {
        ownerUid = uid;
        UpdateFrame(null);
    }

    public void UpdateFrame(object? payload)
    {
        if (frame == null)
            return;
        var url = ownerUid == 0 ? "" : UserClothMgr.Instance.GetFrameUrl(FrameOf(ownerUid));
        if (ownerUid != 0)
            Log.Debug($"UpdateFrame {url}");
        if (url.Length == 0)
        {
            frame.ClearPicture();
            // Scale zero hides the frame until a later load calls back and sets it to one.
            frame.Transform.LocalScale = Vector3.Zero;
            return;
        }
        frame.SetAsyncUrl(url, () => frame.Transform.LocalScale = Vector3.One);
    }

    protected override void OnStart() => App.MessageCenter.AddListener(EventConst.CLOTH_FRAME_CHANGE, UpdateFrame);

    protected override void OnDestroy() => App.MessageCenter.RemoveListener(EventConst.CLOTH_FRAME_CHANGE, UpdateFrame);

    static int FrameOf(long uid)
    {
        if (uid != GameContext.Uid)
            return VipMgr.Instance.GetOtherAvatarFrame(uid);
        var av = PlayerInfoMgr.Instance.loginData?.userInfo.av ?? 0;
        Log.Debug($"UpdateFrame av is {av}");
        return av;
    }
}

using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>The frame around a player's picture; it updates when the player changes frames.</summary>
public sealed class AvatarFrame : Component
{
    public AsyncImage? frame;

    Action? reveal;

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
            frame.Transform.LocalScale = Vector3.Zero;
            return;
        }
        // A scrolling list comes here for every portrait, mostly with the frame that is already shown or on its way.
        if (!frame.CheckSameUrl(url) || frame.LoadFailed)
            frame.SetAsyncUrl(url, reveal ??= () => frame.Transform.LocalScale = Vector3.One);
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

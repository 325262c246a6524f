namespace Lumora.Client.Platform;

/// <summary>Starts the invitation to the friend room that the player sits in.</summary>
public sealed class ShareMgr : Singleton<ShareMgr>
{
    const int PauseMilliseconds = 3000;

    long lastInviteTime;

    /// <summary>Asks for the room's activity id; the table controller shares the room when it arrives.</summary>
    public void StartShare()
    {
        var now = PlayerInfoMgr.Instance.GetServerTime();
        if (now - lastInviteTime < PauseMilliseconds || TableNow.Model?.homeInfo is not { } room)
            return;
        lastInviteTime = now;
        GameUtils.ToastTips("正在生成邀请信息", 3);
        MahjongHttpCmd.GeytActivityId(room.HomeId);
    }
}

namespace Lumora.Client.Net;

/// <summary>
/// Takes the server's answers about where the player sits, which <see cref="PlayerReturn"/> acts on, and resumes what the connection
/// interrupted.
/// </summary>
public sealed partial class ConnectManager
{
    PbMessage? receivedPlayerInfo;

    /// <summary>Set when start-up has finished loading; until then the player information is held.</summary>
    public bool isReadyHandlePlayerInfo;

    /// <summary>The last reload answer.</summary>
    public Res_Home_Reload? reloadInfo;
    bool isTryMingpai;

    /// <summary>True if an open-hand choice was pending when the connection broke.</summary>
    public bool CheckTryMingpai() => isTryMingpai;

    public void ResetTryMingpai() => isTryMingpai = false;

    void OnHomeReload(object? body)
    {
        if (body is not PbMessage { ResHomeReload: { HomeInfo: null or { HomeId: > 0 } } reload } message)
            return;
        reloadInfo = reload;
        isTryMingpai = reload.TryMingPai == 1;
        TableReload.Take(message);
    }

    void OnStagePlayInfo(object? body)
    {
        if (body is not PbMessage { PushStageGlobalInfo: { } info } message)
            return;
        Log.Debug("OnStagePlayInfo  11");
        receivedPlayerInfo = message;
        if (PlayerInfoMgr.Instance.loginData is { } login)
            login.IPAddress = App.StringUtils.FormatIPAddress(info.PlayerInfo?.Area ?? "");
        CheckHandlePlayerInfo();
    }

    public void CheckHandlePlayerInfo()
    {
        if (!isReadyHandlePlayerInfo || receivedPlayerInfo is not { } received)
            return;
        receivedPlayerInfo = null;
        HandlePlayerInfo(received);
        App.MessageCenter.Dispatch(EventConst.ResponseSocketPlayerInfo);
    }

    static void HandlePlayerInfo(PbMessage message)
    {
        Log.Debug("HandlePlayerInfo  11");
        App.LoginManager.UpdateLoginProgress(LoginProgressType.PlayerInfo, 100);
        GameUtils.HideNetToastTips();
        PlayerInfoMgr.Instance.isReloadStatus = false;
        PlayerReturn.Current.Go(message.PushStageGlobalInfo);
        if (message.PushStageGlobalInfo.HomeInfo == null)
            GameUtils.JoinRoomByClipboard();
        GiveLateReward();
        NotificationMgr.Instance.RequstDeviceToken(false);
        TimedOnlineRewardMgr.Instance.CheckPullData(false);
        SocketRepeatMgr.Instance.ReSend();
    }

    /// <summary>Grants the reward of a video that ended while the connection was down.</summary>
    static void GiveLateReward()
    {
        if (!App.AdManager.DoSuccess)
            return;
        Log.Debug("OnStagePlayInfo 222 断线重连，领取奖励");
        App.AdManager.GiveWaiting();
    }
}

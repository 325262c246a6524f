using System.Collections;

namespace Lumora.Client.Login;

/// <summary>Focus changes, and the operations that the host calls.</summary>
public sealed partial class MainController
{
    /// <summary>Minimum seconds without focus after which the player information is requested again.</summary>
    const float ShortAbsence = 1;

    bool hadFocus = true,
        wasPaused;
    long backGroundTime;
    Routine? playerInfoCor;

    void CheckFocus()
    {
        var focused = Stage.Host.System.Focused;
        if (focused == hadFocus || !hasInit)
            return;
        hadFocus = focused;
        if (focused)
            ComeBack();
        else
            GoAway();
    }

    void CheckPause()
    {
        if (Stage.Host.System.Paused == wasPaused)
            return;
        wasPaused = !wasPaused;
        Log.Debug($"OnApplicationPause {wasPaused}");
    }

    /// <summary>The player looks at another window. He may still see the table, so he plays on and the server is not told.</summary>
    void GoAway()
    {
        Log.Trace("进入后台");
        backGroundTime = GameUtils.GetTimestamp();
        MWStatistic.Instance.CheckSendEvent(true);
        NotificationMgr.Instance.OnFocus(false);
    }

    void ComeBack()
    {
        Log.Trace("进入前台");
        if (PlayerInfoMgr.Instance.loginData.userInfo.uid != 0)
            GameUtils.JoinRoomByClipboard();
        else
            GameUtils.WaitForJoinRoom = true;
        if (GameContext.loginSuccess)
        {
            playerInfoCor?.Stop();
            playerInfoCor = null;
            var away = (GameUtils.GetTimestamp() - backGroundTime) / 1000f;
            if (backGroundTime >= 1 && away < ShortAbsence)
                playerInfoCor = StartRoutine(OnPlayerInfo(ShortAbsence - away));
            else
                MahjongSocketCmd.PlayerInfo();
            App.MessageCenter.Dispatch(EventConst.ApplicationFocus);
        }
        MahjongHttpCmd.GiftPackage();
        NotificationMgr.Instance.OnFocus(true);
    }

    IEnumerator OnPlayerInfo(float time)
    {
        Log.Trace($"进入前台添加延迟 {time}");
        yield return Wait.Seconds(time);
        playerInfoCor = null;
        MahjongSocketCmd.PlayerInfo();
    }

    // ---- the host program ----

    public void ReceiveJava(string result) => Android.ReceiveJava(result);

    /// <summary>The game was opened through a link.</summary>
    public void OpenIosApp(string paramters)
    {
        PlatformUtils.SetLaunchLink(System.Net.WebUtility.UrlDecode(paramters));
        Log.Debug($"MainController 启动参数:{paramters}");
    }

    public void OpenWithNotification(string paramters) => Log.Debug("mainController OpenWithNotification");

    [CalledByPatches]
    public void IOSLog(string str) => Log.Debug($"IOS原生日志：{str}");

    public void SendIdfa(string str)
    {
        MahjongHttpCmd.SendIdfa(str);
        Log.Debug($"idfa is {str}");
    }

    public void HandleNativeMsg(string msg)
    {
        Log.Debug($"HandleNativeMsg {msg}");
        if (msg == "RequestAttComplete")
            App.AdManager.LoadRewardAd();
    }
}

using System.Collections;

namespace Lumora.Client.Login;

/// <summary>
/// What happens when the window is minimised, restored or gets the focus back. A game that stands beside another program is not in the
/// background, and a minimised one runs on.
/// </summary>
public sealed partial class MainController
{
    /// <summary>After a shorter absence, in seconds, the player information is requested only when this time has passed.</summary>
    const float ShortAbsence = 1;

    bool hadFocus = true,
        wasMinimised;
    long backGroundTime;
    Routine? playerInfoCor;

    void CheckWindow()
    {
        if (!hasInit)
            return;
        var system = Stage.Host.System;
        if (system.Minimised != wasMinimised)
        {
            wasMinimised = !wasMinimised;
            if (wasMinimised)
                GoAway();
            else
                ComeBack();
        }
        if (system.Focused && !hadFocus)
            ReturnFromOtherProgram();
        hadFocus = system.Focused;
    }

    /// <summary>The player may have copied an invitation there, or pasted what he shares.</summary>
    static void ReturnFromOtherProgram()
    {
        if (PlayerInfoMgr.Instance.loginData.userInfo.uid != 0)
            GameUtils.JoinRoomByClipboard();
        else
            GameUtils.WaitForJoinRoom = true;
        if (GameContext.loginSuccess)
            App.MessageCenter.Dispatch(EventConst.ApplicationFocus);
    }

    /// <summary>The server is not told: the player keeps his seat and his turn.</summary>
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
        if (GameContext.loginSuccess)
        {
            playerInfoCor?.Stop();
            playerInfoCor = null;
            var away = (GameUtils.GetTimestamp() - backGroundTime) / 1000f;
            if (backGroundTime >= 1 && away < ShortAbsence)
                playerInfoCor = StartRoutine(OnPlayerInfo(ShortAbsence - away));
            else
                MahjongSocketCmd.PlayerInfo();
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
}

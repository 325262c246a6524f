/*
 * Builds and sends the login request. login() records the attempt, gathers the fields through
 * AddPlayer and AddDevice, and then decides between the stored session and the request's own
 * credentials. Both ways send the same fields and differ only in "code", the event and the
 * address. Nothing is returned; the answer comes under the event chosen.
 */
namespace Lumora.Client.Net;

/// <summary>The login.</summary>
public static partial class MahjongHttpCmd
{
    /// <summary>A stored session must stay valid this long to be used for a login.</summary>
    const int LeastSessionSeconds = 1800;

    /// <summary>Logs in with the stored game session if the player may use it, else with the request's credentials.</summary>
    public static void login(LoginRequest request)
    {
        Statistic.LoginFlow(Statistic.LoginStep.Login);
        // Set before sending, since CarnivalCombine reads it later to leave out Weixin logins.
        App.ConnManager.LastLoginType = request.type;
        if (request.type == LoginRequestType.Guest)
        {
            Log.Debug("存储游客登录code");
            App.ConnManager.ClearSession();
            App.LocalStorage.SetString(LocalStorageKey.GuestCode, request.code);
        }
        var values = new Dictionary<string, object?>();
        AddPlayer(values, request);
        AddDevice(values);

        var player = PlayerInfoMgr.Instance;
        // After a debug login the stored session is used only if the debug id is still the same;
        // for other logins that id isn't looked at.
        var bySession = IsUserCanSessionLogin() && (!player.IsFromDebugLogin() || player.IsSameDebugID());
        // Must come after AddPlayer, which has put the request's code under the same key; the
        // session replaces it.
        if (bySession)
            values["code"] = player.GetLoginDataGameSessionFromLocalStorage();
        Log.Debug(bySession ? "MahjongHttpCmd.login sessionLogin" : "MahjongHttpCmd.login normalLogin");
        App.Http.Send(
            bySession ? HttpMsg.HttpSessionLogin : HttpMsg.HttpLogin,
            bySession ? UrlData.HttpSessionLogin : UrlData.HttpLogin,
            values,
            false,
            HttpPriority.System
        );
    }

    /// <summary>Who signs in, by which credentials, and who has invited him.</summary>
    static void AddPlayer(Dictionary<string, object?> values, LoginRequest request)
    {
        var system = Stage.Current.Host.System;
        values["tdDistinctId"] = TAUtils.GetDistinctId();
        values["loginAppChannel"] = Android.GetChannel();
        values["mobileOs"] = system.OperatingSystem;
        values["model"] = system.Model;
        // -1 means no inviter, and the key is then left out.
        if (PlatformUtils.GetInviterId() is var inviter and not -1)
            values["invited_by"] = inviter;
        if (Visits.Current.Visit is { } visit)
            (values["nickname"], values["portrait"], values["gender"]) = (visit.Nickname, visit.Portrait, visit.Gender);
        if (request.type == LoginRequestType.Doz)
            values["clientData"] = request.clientData;
        else if (request.type == LoginRequestType.Apple)
        {
            values["identifier"] = request.userId;
            values["refresh"] = request.refresh;
            values["authCode"] = request.authCode;
        }
        values["_t"] = App.LoginManager.ConvertLoginType(request);
        values["code"] = request.code;
    }

    /// <summary>
    /// The stored expiry is in seconds and the server's time in milliseconds, hence the division by
    /// 1000. At a server time of 5,000,000 the session must last until at least 5,000 + 1,800 =
    /// 6,800; 6,799 is refused. A user id or expiry of 0 is refused before the percentage test,
    /// which admits only a share of the players.
    /// </summary>
    public static bool IsUserCanSessionLogin()
    {
        var player = PlayerInfoMgr.Instance;
        var uid = player.GetLoginDataUserIdFromLocalStorage();
        var expires = player.GetLoginDataSessionExpireTimeStampFromLocalStorage();
        return uid != 0
            && expires != 0
            && GameUtils.IsTestMode(GameUtils.TestModeType.Percent, player.GetLoginDataSessionGrayScaleFromLocalStorage(), true, uid)
            && expires >= player.GetServerTime(false) / 1000 + LeastSessionSeconds;
    }

    static void AddDevice(Dictionary<string, object?> values)
    {
        var platform = App.DeviceManager.GetRunningPlatform();
        // Only iOS uses the fixed channel; the editor takes the Android one.
        values["channel"] = platform == RunningPlatform.Ios ? GlobalConst.StatisticChannelId : Android.GetStatisticChannel();
        if (Android.GetChannel() == AndroidChannel.VIVOAD)
            values["channelinfo"] = Android.SendToJava(AndroidType.GET_VIVOAD_CHANNELINFO);
        values["clientType"] = platform switch
        {
            RunningPlatform.Android => "android",
            RunningPlatform.Ios => "ios",
            _ => "editor",
        };
        values["version"] = GlobalConst.GetVerClient();
        values["deviceId"] = PlatformUtils.GetGuestId();
        values["ds"] = "1";
    }
}

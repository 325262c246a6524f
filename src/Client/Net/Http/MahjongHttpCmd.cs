namespace Lumora.Client.Net;

/// <summary>
/// Every HTTP command that the game knows. The answer comes as the event of the command's name, its text as the body;
/// a failure as <see cref="HttpMsg.HttpError"/> with that name. This file: servers, versions and the account.
/// </summary>
public static partial class MahjongHttpCmd
{
    static int Uid => GameContext.Uid;
    static bool SignedIn => GameContext.Uid != 0;

    /// <summary>Asks for the signed-in player. His id and session follow the parameters, unless these name them in a place of their own.</summary>
    static void Ask(string msg, string path, params (string Key, object? Value)[] values) => Ask(HttpPriority.Default, msg, path, values);

    static void Ask(HttpPriority priority, string msg, string path, params (string Key, object? Value)[] values) =>
        App.Http.Send(msg, path, Map(values), true, priority);

    /// <summary>For what the player has pressed and nothing on the screen would show to be refused.</summary>
    static void AskAloud(string msg, string path, params (string Key, object? Value)[] values) =>
        new Request<JsonNode>(path, msg).Ask(values);

    static void Claim(string msg, string path, params (string Key, object? Value)[] values) => new Claim<JsonNode>(path, msg).Ask(values);

    /// <summary>Sends a request that needs no signed-in player.</summary>
    static void AskAsGuest(string msg, string path, params (string Key, object? Value)[] values) =>
        App.Http.Send(msg, path, Map(values), false, HttpPriority.System);

    static Dictionary<string, object?> Map((string Key, object? Value)[] values)
    {
        var map = new Dictionary<string, object?>(values.Length);
        foreach (var (key, value) in values)
            map[key] = value;
        return map;
    }

    // ---- servers and versions ----

    public static void GetServer(string version)
    {
        AskServers(HttpMsg.HttpGetServer, version);
        Statistic.LoginFlow(Statistic.LoginStep.ServerList);
    }

    public static void ServerInfo(string version) => AskServers(HttpMsg.HttpServerInfo, version);

    public static void GetServerForReconnect(string version) => AskServers(HttpMsg.HttpServerInfoForReconnect, version);

    public static void GetServerInfoForExtend(string version) => AskServers(HttpMsg.HttpServerInfoForExtend, version);

    static void AskServers(string msg, string version) =>
        AskAsGuest(msg, UrlData.HttpServerInfo, ("clientVer", version), ("channelid", Android.GetChannel()));

    public static void GetShareBaseUrl() => AskAsGuest(HttpMsg.GetShareBaseUrl, UrlData.GetShareBaseUrl);

    public static void GetVersionInfo(string channel, string versionCode) =>
        AskAsGuest(HttpMsg.CHECKOUTUPDATE, UrlData.CHECKOUTUPDATE, ("version", versionCode), ("channelid", channel));

    public static void GetLaunchConfig() => App.Http.Send(HttpMsg.LaunchConfig, UrlData.LaunchConfig, [], false, HttpPriority.Default);

    // ---- the account ----

    public static void CheckAccount(string code, int tto) =>
        AskAsGuest(HttpMsg.HttpCheckAccount, UrlData.HttpCheckAccount, ("code", code), ("tto", tto));

    public static void AndroidCheckAccount(string code, int tto) =>
        AskAsGuest(HttpMsg.HttpCheckAccount, UrlData.AndroidHttpCheckAccount, ("code", code), ("tto", tto));

    public static void BindAccount(string identifier, int tto, int sel)
    {
        Statistic.LoginFlow(Statistic.LoginStep.BindAccount);
        // The identifier alone is enough to bind accounts: never log it.
        Log.Debug("请求绑定账号：");
        AskAsGuest(HttpMsg.HttpBindAccount, UrlData.HttpBindAccount, ("identifier", identifier), ("tto", tto), ("sel", sel));
    }

    public static void SyncAppleWeixinUserInfo(string session) =>
        Ask(HttpMsg.SyncAppleWeixinUserInfo, UrlData.SyncAppleWeixinUserInfo, ("uid", Uid), ("code", session));

    public static void WxSetUserInfo(UserInfo userinfo)
    {
        App.MessageCenter.AddOnce(HttpMsg.WXSETUSERINFO, OnSetUserInfo);
        GenderChange.Profile.Ask(
            ("uid", userinfo.uid),
            ("coin", userinfo.coin),
            ("verifyState", userinfo.verifyState),
            ("avatarUrl", userinfo.avatarUrl),
            ("nickname", userinfo.nickname),
            ("openId", userinfo.openId),
            ("avtarUrl", userinfo.avtarUrl),
            ("sex", userinfo.sex),
            ("Zuanshis", userinfo.Zuanshis),
            ("lastAddMiniTime", userinfo.lastAddMiniTime),
            ("channel", userinfo.channel),
            ("areaId", userinfo.areaId),
            ("userType", userinfo.userType),
            ("avatarBoder", userinfo.avatarBoder),
            ("lastLong", userinfo.lastLong),
            ("invitedBy", userinfo.invitedBy),
            ("gender", userinfo.gender)
        );
    }

    public static void OnSetUserInfo(object? msg)
    {
        Log.Debug($"yyyy :: OnSetUserInfo :: {msg}");
    }

    public static void GetCode(string phone, string usefor) => SmsCode.Sent.Ask(("phone", phone), ("usefor", usefor));

    /// <summary>Asks for the account's deletion; the server knows the player by the session alone.</summary>
    public static void Logout(string phone, string code) => LogoutWindow.Deletion.Ask();

    /// <summary>Takes that back, also by the session alone.</summary>
    public static void CancelDestroyAccount(string phone, string code) =>
        AskAloud(HttpMsg.CANCEL_DESTROT_ACCOUNT, UrlData.CANCEL_DESTROT_ACCOUNT);

    public static void GetRealNameInfo() => Ask(HttpMsg.REAL_NAME_INFO, UrlData.REAL_NAME_INFO, ("channelid", Android.GetChannel()));

    public static void RealNameAuth(string idcard, string name) =>
        Ask(
            HttpMsg.REAL_NAME_AUTH,
            UrlData.REAL_NAME_AUTH,
            ("uid", Uid),
            ("session", PlayerInfoMgr.Instance.loginData?.session),
            ("idcard", idcard),
            ("name", name)
        );

    public static void RealNameAward() => Claim(HttpMsg.REAL_NAME_AWARD, UrlData.REAL_NAME_AWARD, ("channelid", Android.GetChannel()));

    public static void SendIdfa(string data) => Ask(HttpMsg.SendIdfa, UrlData.SendIdfa, ("data", data), ("uid", Uid));

    public static void SendDeviceToken(string token) =>
        Ask(HttpMsg.DEVICE_TOKEN, UrlData.DEVICE_TOKEN, ("ptype", 1), ("uid", Uid), ("pushid", token));
}

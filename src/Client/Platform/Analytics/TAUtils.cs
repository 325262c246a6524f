using System.Globalization;

namespace Lumora.Client.Platform;

/// <summary>
/// Reports purchases to an analytics SDK, which starts once the player has agreed to the legal texts. No service stands behind it
/// here: a debug run logs the calls.
/// </summary>
public static class TAUtils
{
    const string DistinctId = "DistinctId";

    public static IAnalyticsSdk Sdk
    {
        get => Kept.Sdk;
        set => Kept.Sdk = value;
    }

    public static void Init()
    {
        Sdk.CalibrateTime(PlayerInfoMgr.Instance.GetServerTime());
        Sdk.Start(GET_APPID(), Settings.AnalyticsSdkAddress);
    }

    public static string GET_APPID() =>
        GlobalConst.Env != EnvName.Prod || GlobalConst.IsDebug ? Settings.AnalyticsSdkTestAppId : Settings.AnalyticsSdkAppId;

    public static void SetCommonProperties()
    {
        var login = PlayerInfoMgr.Instance.loginData;
        Sdk.Login(GameContext.Uid.ToString(CultureInfo.InvariantCulture));
        var common = new JsonObject
        {
            ["login_app_channel"] = Android.GetChannel(),
            ["is_vip"] = VipMgr.Instance.GetIsVip(),
            ["num_id"] = GameContext.Uid,
            ["client_version"] = GlobalConst.GetVerClient(),
            ["platform"] = 1,
            ["opera_system"] = Stage.Current.Host.System.OperatingSystem,
            // The days on which the player has played, and all since he registered.
            ["real_active_days"] = login.activeDayCount,
            ["active_days"] = login.regDays,
        };
        if (PlatformUtils.GetInviterId() is var inviter and not -1)
            common.Insert(1, "referrer_id", inviter);
        Sdk.SetCommonProperties(common);
        Sdk.DisableAutoTrack();
    }

    /// <summary>A random name of this installation.</summary>
    public static string GetDistinctId()
    {
        var known = App.LocalStorage.GetString(DistinctId);
        if (known.Length == 0)
            App.LocalStorage.SetString(DistinctId, known = Guid.NewGuid().ToString("N", CultureInfo.InvariantCulture));
        return known;
    }

    public static void Send(string id, JsonObject properties, bool FirstEvent, bool Flush)
    {
        Sdk.Track(id, properties, FirstEvent);
        if (Flush)
            Sdk.Flush();
    }

    /// <summary>The player has begun a purchase.</summary>
    /// <param name="recharge_id">The product.</param>
    /// <param name="recharge_value">Its price in yuan.</param>
    /// <param name="recharge_type">Not sent.</param>
    /// <param name="scene">Not sent.</param>
    public static void Recharge_click(int recharge_id, int recharge_value, int recharge_type, int scene)
    {
        var properties = new JsonObject { ["recharge_id"] = recharge_id, ["recharge_value"] = recharge_value };
        if (App.ViewManager.IsShow(ViewConst.GameUI) && PlayerInfoMgr.Instance.curServerConfigInfo is { } room)
            (properties["game_type"], properties["tier_type"]) = (room.category, room.serverId);
        (properties["payment_platform"], properties["payment_channel"]) = ("APP", Android.GetChannel());
        Send(TAEventId.recharge_click, properties, false, true);
    }

    static ClientSettings Settings => Stage.Current.Single<ClientSettings>();
    static Service Kept => Stage.Current.Single<Service>();

    sealed class Service
    {
        public IAnalyticsSdk Sdk = new LoggedAnalytics();
    }
}

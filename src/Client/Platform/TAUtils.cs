/*
 * Writes purchase events to the debug log, each with its own properties and a common set. Init
 * must come first, because Send drops whatever arrives earlier. SetCommonProperties fills the
 * common set, which is empty until then. Recharge_click builds its event and passes it to Send.
 */
using System.Globalization;

namespace Lumora.Client.Platform;

/// <summary>
/// The second event log, of purchases; it starts when the player has agreed to the legal texts. No service stands behind it here: a
/// developer's run writes its events down.
/// </summary>
public static class TAUtils
{
    const string DistinctId = "DistinctId";

    public static void Init() => Kept.Started = true;

    public static void SetCommonProperties()
    {
        var login = PlayerInfoMgr.Instance.loginData;
        // The values are read once, at this call; a later change, say of VIP status, shows only
        // after another call. The local name refers to the stored object, so the inviter added
        // below lands in it too.
        var common = Kept.Common = new()
        {
            ["login_app_channel"] = Android.GetChannel(),
            ["is_vip"] = VipMgr.Instance.GetIsVip(),
            ["num_id"] = GameContext.Uid,
            ["client_version"] = GlobalConst.GetVerClient(),
            ["platform"] = 1,
            ["opera_system"] = Stage.Current.Host.System.OperatingSystem,
            ["real_active_days"] = login.activeDayCount,
            ["active_days"] = login.regDays,
        };
        // An inviter of -1 means none, and the property is then left out.
        if (PlatformUtils.GetInviterId() is var inviter and not -1)
            common["referrer_id"] = inviter;
    }

    /// <summary>A random name of this installation.</summary>
    public static string GetDistinctId()
    {
        var known = App.LocalStorage.GetString(DistinctId);
        // An empty text means no name is stored yet; storing the new one keeps it the same on
        // later calls.
        if (known.Length == 0)
            App.LocalStorage.SetString(DistinctId, known = Guid.NewGuid().ToString("N", CultureInfo.InvariantCulture));
        return known;
    }

    public static void Send(string id, JsonObject properties, bool FirstEvent, bool Flush)
    {
        // Events sent before Init are not queued.
        if (Kept.Started)
            Log.Debug($"{id} {properties.ToJsonString()} {Kept.Common.ToJsonString()}");
    }

    public static void Recharge_click(int recharge_id, int recharge_value, int recharge_type, int scene)
    {
        var properties = new JsonObject { ["recharge_id"] = recharge_id, ["recharge_value"] = recharge_value };
        // Game and tier are added only while the game view is showing and a room is set.
        if (App.ViewManager.IsShow(ViewConst.GameUI) && PlayerInfoMgr.Instance.curServerConfigInfo is { } room)
            (properties["game_type"], properties["tier_type"]) = (room.category, room.serverId);
        (properties["payment_platform"], properties["payment_channel"]) = ("APP", Android.GetChannel());
        Send("recharge_click", properties, false, true);
    }

    static Service Kept => Stage.Current.Single<Service>();

    sealed class Service
    {
        public bool Started;
        public JsonObject Common = [];
    }
}

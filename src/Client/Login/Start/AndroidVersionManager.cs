namespace Lumora.Client.Login;

/// <summary>Asks at the start whether there is a newer version. Only the game's own channel offers it here; stores update by themselves.</summary>
public static class AndroidVersionManager
{
    /// <summary>Event: the version check has ended and the start-up may go on.</summary>
    public const string GET_VERSION_INFO = "GET_VERSION_INFO";

    /// <summary>The value of "updateType" that offers an update.</summary>
    const int HasUpdate = 1;

    /// <summary>The last offer.</summary>
    public static Offer Current => Stage.Current.Single<Offer>();

    /// <summary>An offer waits for the player's answer.</summary>
    public static bool need_update
    {
        get => Current.NeedUpdate;
        private set => Current.NeedUpdate = value;
    }

    public static void checkoutUpdate()
    {
        // Later the address is the one that the server list has named.
        if (!Current.HasSetServer)
            App.Http.initServer(App.GlobalData.httpSvr);
        Current.HasSetServer = true;
        need_update = false;
        var version = Android.SendToJava(AndroidType.GetVersionName);
        Log.Debug($"版本名称：{version}");
        App.MessageCenter.AddOnce(HttpMsg.CHECKOUTUPDATE, doUpdate);
        MahjongHttpCmd.GetVersionInfo(Android.GetChannel(), version);
    }

    public static void doUpdate(object? obj)
    {
        var data = Json.Parse(obj).Object("data");
        if (data != null)
            App.NoticeManager.versionInfo = Json.Parse<BeanVersionInfo>(data.ToJsonString());
        // A friend's game could send its guest to any page.
        if (data == null || data.Int("updateType") != HasUpdate || Visits.Current.IsGuest)
        {
            Log.Debug("没有更新信息");
            GoOn();
            return;
        }
        Current.Take(data);
        need_update =
            compareVersion(Android.SendToJava(AndroidType.GetVersionName), Current.version)
            && Android.GetChannel() == AndroidChannel.OFFICIAL;
        if (need_update)
            App.WindowManager.Open(WindowConst.AndroidUpdateWindow);
        else
            GoOn();
    }

    /// <summary>The player has answered an optional offer, so the start-up goes on.</summary>
    public static void EndOffer()
    {
        need_update = false;
        GoOn();
    }

    /// <summary>Opens an offer again that came so late that the way into the lobby closed it.</summary>
    public static void RepeatOffer()
    {
        if (need_update)
            App.WindowManager.Open(WindowConst.AndroidUpdateWindow);
    }

    /// <summary>True when the second is newer. What is no version is ignored.</summary>
    public static bool compareVersion(string? old_version, string? new_version)
    {
        if (string.IsNullOrEmpty(old_version) || string.IsNullOrEmpty(new_version))
            return false;
        if (Version.TryParse(old_version, out var installed) && Version.TryParse(new_version, out var offered))
            return offered > installed;
        Log.Warn($"The server offers \"{new_version}\", which is no version and is ignored.");
        return false;
    }

    static void GoOn() => App.MessageCenter.Dispatch(GET_VERSION_INFO);

    /// <summary>The offered update.</summary>
    public sealed class Offer
    {
        internal bool HasSetServer,
            NeedUpdate;
        public string platform = "",
            targetUrl = "",
            updateAward = "",
            updateContent = "",
            updateTitle = "",
            version = "";
        public int updateType,
            updatePoly;

        internal void Take(JsonNode data)
        {
            platform = data.Text("platform");
            targetUrl = data.Text("targetUrl");
            version = data.Text("version");
            updateAward = data.Text("updateAward");
            updateContent = data.Text("updateContent");
            updateTitle = data.Text("updateTitle");
            updateType = data.Int("updateType");
            updatePoly = data.Int("updatePoly");
        }
    }
}

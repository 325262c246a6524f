namespace Lumora.Client.Platform;

/// <summary>Sends JSON commands to the host application, as on a phone; the desktop host answers them.</summary>
public static partial class Android
{
    static IHostBridge Host => Stage.Current.Single<HostConnection>().Bridge;
    static ClientSettings Settings => Stage.Current.Single<ClientSettings>();
    static Deciphered Packages => Stage.Current.Single<Deciphered>();

    /// <summary>Package ids by channel, deciphered at their first use.</summary>
    internal static IReadOnlyDictionary<string, string> PackageIds
    {
        get
        {
            if (!Packages.inited)
                Init();
            return Packages.ids;
        }
    }

    /// <summary>Deciphers the package ids; one that is written plainly stays as it is.</summary>
    public static void Init()
    {
        Packages.ids = Settings.PackageIds.ToDictionary(id => id.Key, id => StringUtils.DecryptDES(id.Value ?? "", Settings.CipherKey));
        Packages.inited = true;
    }

    /// <summary>The store that this build comes from, by its package; empty for a package of no store.</summary>
    public static string GetChannel()
    {
        var channel = App.DeviceManager.GetRunningPlatform() switch
        {
            RunningPlatform.Android => ChannelOf(SendToJava(AndroidType.getPackageName)),
            RunningPlatform.Ios => GlobalConst.ChannelId,
            RunningPlatform.Editor or RunningPlatform.Windows => AndroidChannel.OFFICIAL,
            _ => AndroidChannel.HUAWEI,
        };
        Log.Debug($"debugLogin :: 渠道号：{channel}");
        return channel;
    }

    /// <summary>The channel that statistics count this installation to; the first one that the host names stays.</summary>
    public static string GetStatisticChannel()
    {
        const string NoChannel = "1000";
        if (App.DeviceManager.GetRunningPlatform() != RunningPlatform.Android)
            return GetChannel();
        var channel = App.LocalStorage.GetString(LocalStorageKey.LocalStatisticChannel);
        if (channel.Length == 0)
        {
            channel = SendToJava(AndroidType.GetStatisticChannel);
            if (channel is "" or NoChannel)
                channel = GetChannel();
            else
                App.LocalStorage.SetString(LocalStorageKey.LocalStatisticChannel, channel);
        }
        Log.Debug($"GetStatisticChannel {channel}");
        return channel;
    }

    public static string SendToJava(string type) => SendToJava(type, "");

    public static string SendToJava(string type, string param) => SendToJava(new JsonObject { ["type"] = type, ["param"] = param });

    public static string SendToJava(string type, JsonNode? param) =>
        SendToJava(new JsonObject { ["type"] = type, ["param"] = param?.DeepClone() ?? "" });

    /// <summary>Sends a whole message. Commands and replies hold the device's id, orders and voices: only kind and length are logged.</summary>
    public static string SendToJava(JsonObject json)
    {
        var reply = Host.Command(json.ToPlainText());
        Log.Debug($"host {json.Text("type")}: {reply.Length}");
        return reply;
    }

    public static byte[]? LoadFile(string path)
    {
        Log.Debug($"host loadFile {path}");
        return Host.LoadFile(path);
    }

    static string ChannelOf(string package) =>
        package.Length == 0 ? ""
        : package == AndroidPackageName.OFFICIAL ? AndroidChannel.OFFICIAL
        : package == AndroidPackageName.HUAWEI ? AndroidChannel.HUAWEI
        : package == AndroidPackageName.OPPO ? AndroidChannel.OPPO
        : package == AndroidPackageName.VIVO ? AndroidChannel.VIVO
        : package == AndroidPackageName.VIVOAD ? AndroidChannel.VIVOAD
        : package == AndroidPackageName.YINGYONGBAO ? AndroidChannel.YINGYONGBAO
        : "";

    sealed class Deciphered
    {
        public bool inited;
        public Dictionary<string, string> ids = [];
    }
}

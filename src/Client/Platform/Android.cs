using System.Text.Encodings.Web;
using System.Text.Json;

namespace Lumora.Client.Platform;

/// <summary>The game's only road to the program around it. To the game that is a phone's host; here the desktop answers in its place.</summary>
public static partial class Android
{
    static readonly JsonSerializerOptions plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    static IHostBridge Host => Stage.Current.Single<HostConnection>().Bridge;
    static ClientSettings Settings => Stage.Current.Single<ClientSettings>();

    /// <summary>The store that this build comes from, by its package.</summary>
    public static string GetChannel()
    {
        var package = SendToJava(AndroidType.getPackageName);
        return Settings.PackageIds.FirstOrDefault(known => known.Value == package).Key ?? "";
    }

    /// <summary>The channel that statistics count this installation to; the first one that the host names stays.</summary>
    public static string GetStatisticChannel()
    {
        const string NoChannel = "1000";
        if (App.DeviceManager.GetRunningPlatform() != RunningPlatform.Android)
            return GetChannel();
        var known = App.LocalStorage.GetString(LocalStorageKey.LocalStatisticChannel);
        if (known.Length > 0)
            return known;
        var named = SendToJava(AndroidType.GetStatisticChannel);
        if (named is "" or NoChannel)
            return GetChannel();
        App.LocalStorage.SetString(LocalStorageKey.LocalStatisticChannel, named);
        return named;
    }

    public static string SendToJava(string type) => Send(type, "");

    public static string SendToJava(string type, string param) => Send(type, param);

    public static string SendToJava(string type, JsonNode? param) => Send(type, param?.DeepClone() ?? "");

    public static byte[]? LoadFile(string path) => Host.LoadFile(path);

    /// <summary>Commands and replies hold the device's id, orders and voices: only their kind and length are written down.</summary>
    static string Send(string type, JsonNode param)
    {
        var reply = Host.Command(new JsonObject { ["type"] = type, ["param"] = param }.ToJsonString(plain));
        Log.Debug($"host {type}: {reply.Length}");
        return reply;
    }
}

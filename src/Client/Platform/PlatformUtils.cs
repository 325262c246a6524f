using System.Globalization;

namespace Lumora.Client.Platform;

/// <summary>Launch link parameters and platform-specific helpers.</summary>
public static class PlatformUtils
{
    const string Room = "roomId";

    /// <summary>The link's values; all are texts but the room. A link is outside input: what does not parse counts as absent.</summary>
    public static Dictionary<string, object> runParam
    {
        get => Kept.Values;
        set => Kept.Values = value;
    }

    /// <summary>Replaces the launch parameters with those of a link.</summary>
    public static void SetLaunchLink(string link)
    {
        runParam = ShareUtils.GetShareQuery(link);
        if (!runParam.Remove(Room, out var text))
            return;
        if (int.TryParse(text.ToString(), NumberStyles.Integer, CultureInfo.InvariantCulture, out var room))
            SetFriendRoomId(room);
    }

    public static void SetFriendRoomId(int id) => runParam[Room] = id;

    /// <summary>The friend room to join, or -1.</summary>
    public static int GetFriendRoomId() => runParam.GetValueOrDefault(Room) is int room ? room : -1;

    public static void ResetFriendRoomId()
    {
        runParam = [];
        Log.Debug("清除启动参数");
    }

    public static int GetInviterId() => (int)Number("inviteId", int.MinValue, int.MaxValue);

    public static int GetClubInviteId() => (int)Number("clubId", int.MinValue, int.MaxValue);

    [CalledByPatches]
    public static long GetInviteTime() => Number("inviteTime", long.MinValue, long.MaxValue);

    public static string GetInviterName() => Words("nickname");

    [CalledByPatches]
    public static string GetClubInviteName() => Words("clubName");

    [CalledByPatches]
    public static bool GetIsClubOwner() => bool.TryParse(Words("isClubOwner"), out var owner) && owner;

    /// <summary>The text that the game itself last copied, such as an invitation to the player's own room.</summary>
    public static string CopiedHere
    {
        get => Kept.Copied;
        set => Kept.Copied = value;
    }

    /// <summary>The id of this device. It signs a guest in, so it is a secret.</summary>
    public static string GetGuestId() =>
        App.DeviceManager.GetRunningPlatform() == RunningPlatform.Android ? Android.SendToJava(AndroidType.GetDeviceId) : "editor";

    // ---- bundle files: shipped ones are read through the host, downloaded ones by full path ----

    public static bool IsFileExits(string path) =>
        Path.IsPathRooted(path) ? File.Exists(path) : Android.SendToJava(AndroidType.check_file_exists, path) == "true";

    public static Bundle? LoadAssetBundle(string path) =>
        Path.IsPathRooted(path) ? Bundle.Open(path)
        : Android.LoadFile(path) is { } content ? Bundle.Open(content, path)
        : null;

    public static BundleOpening LoadAssetBundleAsync(string path) =>
        Path.IsPathRooted(path) ? Bundle.OpenAsync(path) : Bundle.OpenAsync(Android.LoadFile(path) ?? [], path);

    // The iPhone's native services. This build has none but the store, which tests can supply.
    [CalledByPatches]
    public static bool CheckAppleLogin() => false;

    public static string GetKeychain(string key) => "";

    public static void SetKeychain(string key, string value) { }

    public static void RequstAtt() { }

    [CalledByPatches]
    public static void ShowProgressHud(string str) { }

    [CalledByPatches]
    public static void HideProgressHud() { }

    public static void NativePurchase(string id, string param) => Stage.Current.Single<StoreConnection>().Purchase(id, param);

    public static void NativePurchaseEnd(string str) => Stage.Current.Single<StoreConnection>().Plugin?.Finish(str);

    public static void LoginOver() { }

    static string Words(string key) => runParam.GetValueOrDefault(key) as string ?? "";

    static long Number(string key, long least, long most) =>
        long.TryParse(Words(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) && value >= least && value <= most
            ? value
            : -1;

    static Launch Kept => Stage.Current.Single<Launch>();

    sealed class Launch
    {
        public Dictionary<string, object> Values = [];
        public string Copied = "";
    }
}

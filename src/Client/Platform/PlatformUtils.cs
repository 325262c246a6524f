namespace Lumora.Client.Platform;

/// <summary>What differs between a phone and a desktop: the device, bundle files and the services of an iPhone.</summary>
public static partial class PlatformUtils
{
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

    // ---- the iPhone's native services: this build has none but the store, which tests can supply ----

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

    static Session Kept => Stage.Current.Single<Session>();

    sealed class Session
    {
        public Dictionary<string, object> LaunchValues = [];
    }
}

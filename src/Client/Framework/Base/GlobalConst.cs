namespace Lumora.Client.Framework;

/// <summary>Build information and debug switches. The switches are set at run time and never stored.</summary>
public static class GlobalConst
{
    public const string VerClient = "3.3.5";
    public const string ProductName = "翠岭广东麻将";

    /// <summary>The number of levels in the level mode.</summary>
    public const int MaxLevel = 100;

    /// <summary>The screen for which the interface is laid out. Others show more of the scene at two of their edges.</summary>
    public const float DesignScreenWidth = 1280,
        DesignScreenHeight = 720;

    /// <summary>The store that an iPhone has the game from, and what analytics call it.</summary>
    public const string ChannelId = "ios",
        StatisticChannelId = "appstore";

    /// <summary>Coins for a watched video.</summary>
    public const int VideoAwardCoin = 5000;

    /// <summary>Developer mode: debug lines, the developer panels, the samplers.</summary>
    public static bool IsDebug
    {
        get => Now.IsDebug;
        set => Now.IsDebug = value;
    }

    /// <summary>Shows the login scene's debug panel.</summary>
    [CalledByPatches]
    public static bool pcDebug
    {
        get => Now.PcDebug;
        set => Now.PcDebug = value;
    }

    /// <summary>Reads the bundle list's "test" target, and downloads on every platform.</summary>
    public static bool isPCABDebugTest
    {
        get => Now.BundleTest ?? Settings.UpdateBundles;
        set => Now.BundleTest = value;
    }

    public static string Env => Settings.Environment;

    /// <summary>The version and the store channel that a developer has chosen; empty for those of the build.</summary>
    public static string testVerClient
    {
        get => Now.TestVersion;
        set => Now.TestVersion = value;
    }
    public static string testChannel
    {
        get => Now.TestChannel;
        set => Now.TestChannel = value;
    }
    public static string AppId => Settings.StoreId;
    public static string AddressKey => Settings.MapKey;

    public static string GetVerClient()
    {
        switch (App.DeviceManager.GetRunningPlatform())
        {
            case RunningPlatform.Ios:
                return VerClient;
            case RunningPlatform.Android:
                return Android.SendToJava(AndroidType.GetVersionName);
        }
        if (testVerClient.Length == 0)
            return VerClient;
        Log.Debug($"testVerClient :: GetVerClient - 3  testVerClient =  {testVerClient}");
        return testVerClient;
    }

    static Switches Now => Stage.Current.Single<Switches>();
    static ClientSettings Settings => Stage.Current.Single<ClientSettings>();

    sealed class Switches
    {
        public bool IsDebug,
            PcDebug;
        public bool? BundleTest;
        public string TestVersion = "",
            TestChannel = "";
    }
}

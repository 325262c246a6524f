using System.Diagnostics;

namespace Lumora.Client.Framework;

/// <summary>Loads asset bundles and their dependencies, caches the open ones, and returns assets by bundle and path.</summary>
public sealed partial class AssetBundleMgr : MonoSingleton<AssetBundleMgr>
{
    readonly Dictionary<string, AssetBundleInfo> abDic = [];
    readonly ObjectPool<AssetBundleInfo> assetBundlePool = new(100, info => info.Reset(), () => new());
    readonly HashSet<string> unlisted = [];
    BundleManifest? manifest;

    /// <summary>What <see cref="LogKept"/> has logged last.</summary>
    string loggedKept = "";

    /// <summary>False loads the game's own resources instead. They are found by name, in whichever folder a path puts them.</summary>
    public bool LoadFromAb = true;

    public override void Init()
    {
        base.Init();
        UpdateAssetBundleDependencies();
        UseDownloads();
    }

    // ---- locations ----

    /// <summary>Whether bundles ship with the program; true on every known platform.</summary>
    public bool UseStreamingAsset() => App.DeviceManager.GetRunningPlatform() != RunningPlatform.Unknown;

    public static string GetPlatformSubDir(RunningPlatform platform) =>
        platform switch
        {
            RunningPlatform.Editor or RunningPlatform.Windows => "/windows",
            RunningPlatform.MacOS => "/osx",
            RunningPlatform.Ios => "/ios",
            RunningPlatform.Android => "/android",
            _ => "",
        };

    /// <summary>Where downloaded bundles and their list are kept. The game's own files are never written to.</summary>
    public string GetRootPath() => Stage.Host.DataFolder + GetPlatformSubDir(App.DeviceManager.GetRunningPlatform());

    /// <summary>The folder, below the game's own files, that bundles are opened from.</summary>
    public string GetRealRootPath() => GetPlatformSubDir(App.DeviceManager.GetRunningPlatform()).TrimStart('/');

    public string GetAssetBundleManifestPath() =>
        FileOf(
            App.DeviceManager.GetRunningPlatform() switch
            {
                RunningPlatform.Ios => "iOS",
                RunningPlatform.Editor or RunningPlatform.Windows => "StandaloneWindows",
                RunningPlatform.MacOS => "StandaloneOSXUniversal",
                _ => "Android",
            }
        );

    /// <summary>A bundle's file: a downloaded one where bundles are downloaded, else the one that came with the game.</summary>
    string FileOf(string abName) => $"{(DownloadsBundles && HasDownload(abName) ? GetRootPath() : GetRealRootPath())}/{abName}";

    /// <summary>A power cut soon after a download can leave an empty file, which counts as none.</summary>
    bool HasDownload(string abName) => new FileInfo($"{GetRootPath()}/{abName}") is { Exists: true, Length: > 0 };

    public void UpdateAssetBundleDependencies()
    {
        var path = GetAssetBundleManifestPath();
        if (!PlatformUtils.IsFileExits(path))
        {
            Log.Warn($"manifest path: {path} 路径加载的ab包文件不存在");
            return;
        }
        if (PlatformUtils.LoadAssetBundle(path) is not { } bundle)
        {
            Log.Warn($"manifest path: {path} 路径加载的ab包为空");
            return;
        }
        manifest = BundleManifest.Of(bundle) ?? manifest;
    }

    IReadOnlyList<string> NeedsOf(string abName) => manifest?.NeedsOf(abName) ?? [];

    // ---- windows in bundles ----

    public bool IsABWindow(string windowName) => BundleLists.OfWindow.ContainsKey(windowName);

    public string GetABNameByWindowName(string windowName) => BundleLists.OfWindow.GetValueOrDefault(windowName, "");

    [CalledByPatches]
    public bool IsABContainTemplate(string abName) => BundleLists.OfWindow.Values.Contains(abName);

    public string GetTemplatePrePathByABName(string windowName) =>
        GetABNameByWindowName(windowName) switch
        {
            AssetBundleName.NobleTemplate => "Prefabs/Noble/",
            AssetBundleName.CarnivalTemplate => "Prefabs/Carnival/",
            AssetBundleName.OptionalPopupWindow => "Prefabs/Optional/",
            _ => "Prefabs/",
        };

    // ---- synchronous loading ----

    public bool HasLoadAb(string abName) => abDic.ContainsKey(abName);

    [CalledByPatches]
    public AssetBundleInfo? GetAssetBundleInfo(string abName) => abDic.GetValueOrDefault(abName);

    /// <summary>A <see cref="Template"/>, sprite, texture, sound or text of that file name, or none.</summary>
    /// <param name="abName">The bundle.</param>
    /// <param name="path">Only its last part counts.</param>
    /// <param name="strBack">Has no effect.</param>
    public T? LoadAsset<T>(string abName, string path, string strBack = "")
        where T : class
    {
        if (!LoadFromAb)
            return Resources.Load<T>(abName == AssetBundleName.Dragonbone ? "ResourceInAb/dragonbone/" + path : "ResourceInAb/" + path);
        if (GetAssetBundle(abName) is not { } bundle)
            return null;
        try
        {
            return bundle.Load<T>(path) ?? Unlisted<T>(abName, path);
        }
        catch (Exception e)
        {
            Log.Error($"AssetBundle LoadAsset error {e}");
            return null;
        }
    }

    /// <summary>Falls back to a built-in asset that its bundle does not list, with a warning.</summary>
    T? Unlisted<T>(string abName, string path)
        where T : class
    {
        var asset = Resources.Load<T>(path);
        if (asset != null && unlisted.Add(path))
            Log.Warn($"assets/android/{abName} does not list \"{path}\". Add it to the links there and run ./tool bundles.");
        return asset;
    }

    /// <summary>Loads the bundle and its dependencies.</summary>
    public Bundle? GetAssetBundle(string abName)
    {
        if (abDic.TryGetValue(abName, out var known))
            return known.Ab;
        foreach (var needed in NeedsOf(abName))
            LoadAssetBundle(needed);
        return LoadAssetBundle(abName);
    }

    public Bundle? LoadAssetBundle(string abName)
    {
        var watch = GlobalConst.IsDebug ? Stopwatch.StartNew() : null;
        if (abDic.TryGetValue(abName, out var known))
        {
            known.Retain();
            return known.Ab;
        }
        var path = FileOf(abName);
        if (!PlatformUtils.IsFileExits(path))
        {
            Log.Error($"AssetBundleMgr.LoadAssetBundleWithoutLoadingAsset 路径不正确: {path}");
            return null;
        }
        if (PlatformUtils.LoadAssetBundle(path) is not { } bundle)
        {
            Log.Error($"AssetBundleMgr.LoadAssetBundleWithoutLoadingAsset 路径: {path}加载AB包为空");
            return null;
        }
        Keep(bundle, abName, path).Retain();
        Log.DebugTimerElapsedTime($"Load AssetBudle: {abName}", watch);
        return bundle;
    }

    /// <summary>Records an open bundle, unless another load has recorded it meanwhile.</summary>
    AssetBundleInfo Keep(Bundle bundle, string abName, string path)
    {
        if (abDic.TryGetValue(abName, out var known))
            return known;
        var info = assetBundlePool.Pop();
        info.SetAssetBundleInfo(bundle, abName, path);
        Stage.Single<BundleWarmer>().Add(bundle);
        return abDic[abName] = info;
    }
}

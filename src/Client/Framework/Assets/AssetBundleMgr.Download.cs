namespace Lumora.Client.Framework;

/// <summary>
/// Finds the bundles that are newer on the storage server. The shipped list names all bundles; the local list records the downloaded
/// ones. Normally all bundles ship with the program and nothing is downloaded.
/// </summary>
public sealed partial class AssetBundleMgr
{
    const string ConfigName = "abConfig",
        BuiltInList = "abUpdateConfig";

    readonly Dictionary<string, ABDownloadTask> taskDic = [];
    JsonObject? configJson;
    List<JsonObject> difArr = [];
    bool isAssetBundleManifestUpdate;
    string resPath = "";
    Action? endCallback;
    int failTimes,
        downloadsInUse;

    static bool DownloadsBundles => GlobalConst.isPCABDebugTest || !Instance.UseStreamingAsset();

    /// <summary>At login: true when a download has started, whose end runs the callback.</summary>
    public bool CheckNeedUpdate(Action callback)
    {
        if (!LoadFromAb)
        {
            FinishUpdate();
            return false;
        }
        if (DownloadsBundles && GetTargetJson() is { } target)
        {
            resPath = BaseOf(target);
            difArr = CheckABData(target, checkFreq: true);
            if (difArr.Count > 0)
            {
                endCallback = callback;
                StartDownload();
                Statistic.LoginFlow(Statistic.LoginStep.Bundles);
                return true;
            }
            ReloadChangedManifest();
            ReopenChangedBundles();
        }
        UseDownloads();
        FeatureHooks.Current.RaiseBundlesUpToDate();
        return false;
    }

    [CalledByPatches]
    public void CheckDownloadAb(string[] abNames, object obj, AbEndListener? endCallback) =>
        CheckDownloadAbWithData(
            abNames,
            obj,
            new()
            {
                showToast = true,
                showWindow = true,
                endCallback = endCallback,
            }
        );

    public void CheckDownloadAbSilence(string[] abNames, object obj, AbEndListener? endCallback) =>
        CheckDownloadAbWithData(abNames, obj, new() { isSilence = true, endCallback = endCallback });

    /// <summary>Updates the named bundles, then calls back.</summary>
    public void CheckDownloadAbWithData(string[] abNames, object obj, DownloadTaskData data)
    {
        var target = UseStreamingAsset() ? null : GetTargetJson();
        var wanted = target == null ? [] : CheckABData(target, checkFreq: false).FindAll(entry => abNames.Contains(NameOf(entry)));
        if (target == null || wanted.Count == 0)
        {
            data.endCallback?.Invoke();
            return;
        }
        var task = GetDownloadTask(string.Concat(abNames.Select(name => "|" + name)) + (data.isSilence ? "||silence" : ""));
        task.AddEndListener(data.endCallback);
        task.AddProgressListener(data.progress);
        task.AddErrorListner(data.error);
        task.showToast = data.showToast;
        task.showWindow |= data.showWindow;
        task.StartDownloadWithArr(resPath.Length > 0 ? resPath : BaseOf(target), wanted);
    }

    [CalledByPatches]
    public string GetResPath() => resPath;

    public string GetConfigPath() => $"{GetRootPath()}/{ConfigName}";

    public JsonNode? GetUpdateConfigJson() => Json.Parse(Resources.Load<string>(BuiltInList));

    public JsonObject? GetTargetJson()
    {
        var platform = App.DeviceManager.GetRunningPlatform();
        if (platform is RunningPlatform.Editor or RunningPlatform.Windows && !GlobalConst.isPCABDebugTest)
            return null;
        var wanted = GlobalConst.isPCABDebugTest
            ? "test"
            : platform switch
            {
                RunningPlatform.Ios => "ios",
                RunningPlatform.Android => "android",
                _ => "",
            };
        IEnumerable<JsonNode?> targets = GetUpdateConfigJson() switch
        {
            JsonArray array => array,
            JsonObject named => named.Select(member => member.Value),
            _ => [],
        };
        return targets.OfType<JsonObject>().FirstOrDefault(target => target.Text("platform") == wanted);
    }

    /// <summary>What was downloaded so far; a list that is missing or damaged counts as empty.</summary>
    public JsonObject GetConfigJson()
    {
        if (configJson != null)
            return configJson;
        try
        {
            configJson = File.Exists(GetConfigPath()) ? Json.Parse(File.ReadAllText(GetConfigPath())) as JsonObject : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Debug($"the list of downloaded bundles cannot be read: {e.Message}");
        }
        return configJson ??= [];
    }

    /// <summary>The target's bundles whose newest local entry differs or is missing.</summary>
    public List<JsonObject> CheckABData(JsonObject target, bool checkFreq)
    {
        var known = Entries(GetConfigJson());
        var wanted = Entries(target)
            .Where(entry =>
                !(checkFreq && IsLowFreqRes(NameOf(entry)))
                && !(known.LastOrDefault(old => NameOf(old) == NameOf(entry)) is { } newest && CheckAbCrcSame(newest, entry))
            )
            .ToList();
        isAssetBundleManifestUpdate |= wanted.Count > 0;
        return wanted;
    }

    /// <summary>A bundle that is seldom needed, and so is not downloaded at login.</summary>
    public bool IsLowFreqRes(string abName) => BundleLists.Optional.Contains(abName);

    public bool CheckAbCrcSame(JsonObject a, JsonObject b) =>
        NameOf(a) == NameOf(b) && a.Long(ABJsonKey.CrcKey, -1) == b.Long(ABJsonKey.CrcKey, -1);

    public float GetAbTotalSize(IEnumerable<JsonObject> abs) => GetMB(abs.Sum(entry => (float)entry.Long(ABJsonKey.SizeKey)));

    public float GetMB(float b) => MathF.Round(b / 1024 / 1024, 2);

    public ABDownloadTask GetDownloadTask(string str)
    {
        if (taskDic.TryGetValue(str, out var known))
            return known;
        var task = new SceneObject(str, Transform).AddComponent<ABDownloadTask>();
        task.targetName = str;
        return taskDic[str] = task;
    }

    internal static string NameOf(JsonObject entry) => entry.Text(ABJsonKey.NameKey);

    static List<JsonObject> Entries(JsonObject list) => [.. list.Items(ABJsonKey.ListKey).OfType<JsonObject>()];

    /// <summary>Resolves a path without a host against the configured bundle host, or else the game server.</summary>
    static string BaseOf(JsonObject target)
    {
        var path = $"{target.Text(ABJsonKey.ResPath)}{(target.Bool(ABJsonKey.IsAutoBuild) ? "" : GlobalConst.GetVerClient())}/";
        var host = Stage.Current.Single<ClientSettings>().BundleHost;
        return path.Contains("://", StringComparison.Ordinal)
            ? path
            : $"{(host.Length > 0 ? host : App.GlobalData.httpSvr).TrimEnd('/')}/{path}";
    }

    // ---- the download at login ----

    void StartDownload()
    {
        var task = GetDownloadTask(ABDownloadTaskName.AllDifAb);
        task.AddEndListener(OnDownloadEnd);
        task.AddProgressListener(FeatureHooks.Current.RaiseBundleDownloadProgress);
        task.AddErrorListner(OnDownloadError);
        task.showToast = true;
        task.StartDownloadWithArr(resPath, difArr);
    }

    void OnDownloadEnd()
    {
        ReloadChangedManifest();
        ReopenChangedBundles();
        UseDownloads();
        FinishUpdate();
    }

    void OnDownloadError()
    {
        Log.Debug($"Ab Error {failTimes}");
        failTimes++;
        SmallPopWindow.ShowNotice(
            "您当前网络较差，请检查网络后再次尝试登录！",
            "重 试",
            () =>
            {
                failTimes = 0;
                StartDownload();
            }
        );
    }

    void FinishUpdate()
    {
        var callback = endCallback;
        endCallback = null;
        callback?.Invoke();
    }

    /// <summary>Some bundles, such as the sounds, are already open when the login downloads newer versions.</summary>
    void ReopenChangedBundles()
    {
        foreach (var (name, info) in abDic)
        {
            var path = FileOf(name);
            if ((path != info.Path || difArr.Exists(entry => NameOf(entry) == name)) && PlatformUtils.LoadAssetBundle(path) is { } bundle)
            {
                abReqDic.Remove(info.Path);
                info.SetAssetBundleInfo(bundle, name, path);
            }
        }
    }

    /// <summary>Applies the content of downloaded bundles. The local list only grows, so a new length means new downloads.</summary>
    void UseDownloads()
    {
        var downloads = DownloadsBundles ? Entries(GetConfigJson()) : [];
        if (downloads.Count == downloadsInUse)
            return;
        downloadsInUse = downloads.Count;
        var files = downloads.Select(NameOf).Distinct().Select(FileOf).Where(PlatformUtils.IsFileExits);
        BundleContent.Current.Use(files.Select(PlatformUtils.LoadAssetBundle).OfType<Bundle>());
    }

    void ReloadChangedManifest()
    {
        if (!isAssetBundleManifestUpdate)
            return;
        UpdateAssetBundleDependencies();
        isAssetBundleManifestUpdate = false;
    }
}

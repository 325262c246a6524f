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

    /// <summary>The bundles that the login has found to be out of date.</summary>
    List<JsonObject> difArr = [];

    /// <summary>Bundles have changed, and so the list of what each of them needs may have.</summary>
    bool isAssetBundleManifestUpdate;

    /// <summary>Base address of the downloads; empty before the login has looked for it.</summary>
    string resPath = "";
    static bool DownloadsBundles => GlobalConst.isPCABDebugTest || !Instance.UseStreamingAsset();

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
    /// <param name="abNames">The bundles.</param>
    /// <param name="obj">Who asks; has no effect.</param>
    /// <param name="data">Whom to tell, and what the player sees.</param>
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

    /// <summary>The target's bundles whose newest local entry differs or is missing, or whose file has gone.</summary>
    public List<JsonObject> CheckABData(JsonObject target, bool checkFreq)
    {
        var known = Entries(GetConfigJson());
        var wanted = Entries(target)
            .Where(entry =>
                !(checkFreq && IsLowFreqRes(NameOf(entry)))
                && !(
                    known.LastOrDefault(old => NameOf(old) == NameOf(entry)) is { } newest
                    && CheckAbCrcSame(newest, entry)
                    && HasDownload(NameOf(entry))
                )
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
}

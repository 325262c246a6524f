using System.Collections;

namespace Lumora.Client.Framework;

/// <summary>Downloads a batch of bundles in parallel and stores each one after verifying its MD5 digest.</summary>
public sealed class ABDownloadManager : Singleton<ABDownloadManager>
{
    readonly Dictionary<string, ABDownloadInfo> downloadMap = [];
    bool hasInit;

    /// <summary>Batches may overlap.</summary>
    int runningBatches;

    /// <summary>Base address of the running batch; before the first one, that of an old build's bundles.</summary>
    public string resPath = Stage.Current.Single<ClientSettings>().BundleHost + "/web/dev/abSource/android/3.0.0.001/";

    /// <summary>Name of the task that receives the progress.</summary>
    public string taskName = "";

    public void Init()
    {
        if (hasInit)
            return;
        hasInit = true;
        AssetBundleMgr.Instance.StartRoutine(OnDownloadPorgress());
    }

    /// <summary>Downloads all entries and returns those that failed.</summary>
    public async Task<List<JsonObject>> DownloadArrayRequest(List<JsonObject> abObjects)
    {
        Init();
        if (runningBatches++ == 0)
            downloadMap.Clear();
        var stored = await Task.WhenAll(abObjects.Select(Fetch).ToArray());
        runningBatches--;
        List<JsonObject> downloadErrorList = [.. abObjects.Where((_, i) => !stored[i])];
        if (downloadErrorList.Count == 0)
            Log.Debug("全部下载完毕");
        return downloadErrorList;
    }

    public ABDownloadInfo GetDownloadInfo(string abName) =>
        downloadMap.TryGetValue(abName, out var known) ? known : downloadMap[abName] = new() { name = abName };

    /// <summary>Fetches one bundle; <see cref="GetDownloadInfo"/> tells how it went.</summary>
    public async Task<string> DownloadABRequest(JsonObject jsonObj)
    {
        await Fetch(jsonObj);
        return AssetBundleMgr.NameOf(jsonObj);
    }

    /// <returns>Whether the bundle is stored and listed now.</returns>
    async Task<bool> Fetch(JsonObject jsonObj)
    {
        var info = CreateDownloadInfo(jsonObj);
        info.state = ABDownloadState.DOING;
        info.request = WebRequest.Get(resPath + info.name).Send();
        var answer = await info.request;
        try
        {
            if (answer.Fault == WebFault.None && Store(answer, info) && WriteConfig(jsonObj))
                info.state = ABDownloadState.SUCCESS;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Debug($"ab write error {e.Message}");
        }
        Log.Debug($"下载ab包：{info.name}");
        if (info.state == ABDownloadState.SUCCESS)
            return true;
        info.state = ABDownloadState.ERROR;
        return false;
    }

    /// <summary>Adds a verified bundle to the local list; false when the list could not be written.</summary>
    public bool WriteConfig(JsonObject target)
    {
        var bundles = AssetBundleMgr.Instance;
        var config = bundles.GetConfigJson();
        if (config.Get(ABJsonKey.ListKey) is not JsonArray list)
            config[ABJsonKey.ListKey] = list = [];
        list.Add(target.DeepClone());
        try
        {
            Directory.CreateDirectory(bundles.GetRootPath());
            File.WriteAllText(bundles.GetConfigPath(), config.ToPlainText());
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Debug($"save data error {e.Message}");
            return false;
        }
    }

    public ABDownloadInfo CreateDownloadInfo(JsonObject jsonObj)
    {
        var name = AssetBundleMgr.NameOf(jsonObj);
        return downloadMap[name] = new()
        {
            name = name,
            crc = (uint)jsonObj.Long(ABJsonKey.CrcKey),
            size = (uint)jsonObj.Long(ABJsonKey.SizeKey),
            md5 = jsonObj.Text(ABJsonKey.MD5Key),
        };
    }

    /// <summary>Stores the file, unless its digest is wrong or its name leads out of the bundle folder.</summary>
    static bool Store(WebRequest answer, ABDownloadInfo info)
    {
        if (answer.Header("Content-Length") is { } length)
            Log.Debug($"ab包大小：{length}");
        var digest = MD5Utils.CalcMD5(answer.Data);
        Log.Trace($"md5校验：abName={info.name}&rightMd5={info.md5}&localMd5={digest}");
        if (info.md5.Length > 0 && info.md5 != digest)
        {
            Statistic.ABCalcMd5Failed(info.name);
            return false;
        }
        var root = Path.GetFullPath(AssetBundleMgr.Instance.GetRootPath());
        info.localPath = Path.GetFullPath(Path.Combine(root, info.name));
        if (!info.localPath.StartsWith(root + Path.DirectorySeparatorChar, StringComparison.Ordinal))
            return false;
        Directory.CreateDirectory(Path.GetDirectoryName(info.localPath)!);
        var fresh = info.localPath + ".new";
        File.WriteAllBytes(fresh, answer.Data);
        File.Move(fresh, info.localPath, overwrite: true);
        return true;
    }

    IEnumerator OnDownloadPorgress()
    {
        for (; ; )
        {
            if (runningBatches > 0)
            {
                var bundles = AssetBundleMgr.Instance;
                float received = bundles.GetMB(downloadMap.Values.Sum(info => (float)info.downloadedBytes)),
                    total = bundles.GetMB(downloadMap.Values.Sum(info => (float)info.size));
                bundles.GetDownloadTask(taskName).OnProgress(received, total, total > 0 ? MathF.Round(received / total, 2) : 0);
            }
            yield return null;
        }
    }
}

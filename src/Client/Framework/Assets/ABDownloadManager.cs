using System.Collections;
using System.Text;

namespace Lumora.Client.Framework;

/// <summary>Downloads a batch of bundles in parallel and stores each one after verifying its MD5 digest.</summary>
public sealed class ABDownloadManager : Singleton<ABDownloadManager>
{
    /// <summary>Seconds without a byte after which the running downloads are given up.</summary>
    const float MostQuietSeconds = 10;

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

    /// <summary>
    /// Downloads all entries and returns those that are worth another try. What the server does not offer is left out, and the game uses
    /// what it has: otherwise a file that is missing there would keep the player out.
    /// </summary>
    public async Task<List<JsonObject>> DownloadArrayRequest(List<JsonObject> abObjects)
    {
        Init();
        if (runningBatches++ == 0)
            downloadMap.Clear();
        var faults = await Task.WhenAll(abObjects.Select(Fetch).ToArray());
        runningBatches--;
        List<JsonObject> downloadErrorList = [.. abObjects.Where((_, i) => faults[i] is ABDownloadFault.Network or ABDownloadFault.Disk)];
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

    async Task<ABDownloadFault> Fetch(JsonObject jsonObj)
    {
        var info = CreateDownloadInfo(jsonObj);
        info.state = ABDownloadState.DOING;
        info.request = WebRequest.Get(resPath + info.name).Send();
        var answer = await info.request;
        info.fault = answer.Fault switch
        {
            WebFault.None => Keep(answer, info, jsonObj),
            WebFault.Http => ABDownloadFault.NotOffered,
            _ => ABDownloadFault.Network,
        };
        if (info.fault == ABDownloadFault.NotOffered)
            Log.Warn($"The server does not offer the bundle {info.name} that the game's list names; the game uses what it has.");
        Log.Debug($"下载ab包：{info.name}");
        info.state = info.fault == ABDownloadFault.None ? ABDownloadState.SUCCESS : ABDownloadState.ERROR;
        return info.fault;
    }

    /// <summary>Stores and lists what has arrived.</summary>
    ABDownloadFault Keep(WebRequest answer, ABDownloadInfo info, JsonObject jsonObj)
    {
        try
        {
            if (!Store(answer, info))
                return ABDownloadFault.NotOffered;
            return WriteConfig(jsonObj) ? ABDownloadFault.None : ABDownloadFault.Disk;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Debug($"ab write error {e.Message}");
            return ABDownloadFault.Disk;
        }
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
            WholeFile.Write(bundles.GetConfigPath(), Encoding.UTF8.GetBytes(config.ToPlainText()));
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
        WholeFile.Write(info.localPath, answer.Data);
        return true;
    }

    IEnumerator OnDownloadPorgress()
    {
        var (known, heardAt) = (0L, 0f);
        for (; ; )
        {
            var (bytes, now) = (downloadMap.Values.Sum(info => (long)info.downloadedBytes), Stage.Current.Clock.Time);
            if (runningBatches == 0 || bytes != known)
                (known, heardAt) = (bytes, now);
            else if (now - heardAt > MostQuietSeconds)
                foreach (var info in downloadMap.Values.Where(info => info.state == ABDownloadState.DOING))
                    info.request?.Abort();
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

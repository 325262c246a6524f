using System.Collections;
using System.Diagnostics;

namespace Lumora.Client.Framework;

/// <summary>Asynchronous loading. Concurrent requests for one file share a single load.</summary>
public sealed partial class AssetBundleMgr
{
    /// <summary>Seconds for which a request waits for another that opens the same file.</summary>
    const float Patience = 60;

    readonly Dictionary<string, AbReqData> abReqDic = [];
    int loadingAsyncCount;

    /// <summary>Counts the scene changes: a load that began before one is no longer among <see cref="loadingAsyncCount"/>.</summary>
    int taskId;
    AbPreloader? preloader;

    public int GetLoadingAsyncCount() => loadingAsyncCount;

    /// <summary>Resets the count of loads in flight, at a scene change.</summary>
    public void ClearState()
    {
        taskId++;
        loadingAsyncCount = 0;
    }

    /// <summary>Calls back with the asset, or with null on failure. An empty path only loads the bundle.</summary>
    /// <param name="req">Gets the asset.</param>
    /// <param name="abName">The bundle.</param>
    /// <param name="path">Only its last part counts.</param>
    /// <param name="strBack">Has no effect.</param>
    public void LoadAssetAsyn<T>(Action<T?>? req, string abName, string path, string strBack = "")
        where T : class
    {
        if (!LoadFromAb)
        {
            StartRoutine(GetAssetAsync(req, abName, path));
            return;
        }
        Log.Debug($"LoadAssetAsyn  {abName}");
        CheckDownloadAbWithData(
            [abName],
            this,
            new()
            {
                showToast = true,
                showWindow = true,
                endCallback = () => StartRoutine(GetAssetBundleAsync(req, abName, path)),
                error = () => req?.Invoke(null),
            }
        );
    }

    public void PreloadWithEvent(AbPreloadEvent abEvent)
    {
        preloader ??= Object.AddComponent<AbPreloader>();
        preloader.PreloadWithEvent(abEvent);
    }

    IEnumerator GetAssetAsync<T>(Action<T?>? req, string abName, string objPath)
        where T : class
    {
        yield return null;
        Deliver(req, Resources.Load<T>("ResourcesInAb/" + objPath), abName);
    }

    public IEnumerator GetAssetBundleAsync<T>(Action<T?>? req, string abName, string objPath)
        where T : class
    {
        if (!abDic.ContainsKey(abName))
            yield return OpenWithNeeds(abName);
        if (objPath.Length == 0 || !abDic.TryGetValue(abName, out var info) || info.Ab is not { } bundle)
        {
            req?.Invoke(null);
            yield break;
        }
        var loading = bundle.LoadAsync<T>(objPath);
        yield return loading;
        Deliver(req, loading.Asset ?? Unlisted<T>(abName, objPath), abName);
    }

    /// <summary>Opens a bundle after those that it needs. When a file is missing, the bundle stays closed.</summary>
    IEnumerator OpenWithNeeds(string abName)
    {
        foreach (var needed in NeedsOf(abName))
            if (abDic.TryGetValue(needed, out var known))
                known.Retain();
            else if (Exists(needed))
                yield return OpenOrWait(needed, isNeeded: true);
            else
                yield break;
        if (Exists(abName))
            yield return OpenOrWait(abName);
    }

    bool Exists(string abName)
    {
        var path = FileOf(abName);
        Log.Debug($"LoadAssetAsyn  GetAssetBundleAsync {path}");
        if (PlatformUtils.IsFileExits(path))
            return true;
        Log.Debug($"LoadAssetAsyn  path doesn't exist {path}");
        return false;
    }

    /// <param name="abName">The bundle.</param>
    /// <param name="isNeeded">Another bundle needs it, and holds it.</param>
    IEnumerator OpenOrWait(string abName, bool isNeeded = false)
    {
        var path = FileOf(abName);
        if (abReqDic.TryGetValue(path, out var other))
        {
            var timer = 0f;
            for (; !other.isFinished && abReqDic.ContainsKey(path) && timer < Patience; timer += Stage.Clock.DeltaTime)
                yield return null;
            if (timer >= Patience)
                Log.Debug($"{(isNeeded ? "AssetBundleMgr.LoadAssetAsyn dependencies ab" : "LoadAssetAsyn")} timeout {timer}");
            yield break;
        }
        var watch = GlobalConst.IsDebug ? Stopwatch.StartNew() : null;
        var opening = PlatformUtils.LoadAssetBundleAsync(path);
        var data = abReqDic[path] = new AbReqData(opening);
        var task = taskId;
        loadingAsyncCount++;
        yield return opening;
        if (taskId == task)
            loadingAsyncCount--;
        data.isFinished = true;
        // Failed reads are not cached: the file may be complete next time.
        if (opening.Bundle is not { } bundle)
        {
            abReqDic.Remove(path);
            yield break;
        }
        var info = Keep(bundle, abName, path);
        if (isNeeded)
            info.Retain();
        Log.DebugTimerElapsedTime($"{(isNeeded ? "Load Dep" : "AsynLoad")} AssetBundle: {abName}", watch);
    }

    void Deliver<T>(Action<T?>? req, T? asset, string abName)
        where T : class
    {
        SetAbName(asset, abName);
        req?.Invoke(asset);
    }

    /// <summary>Called with every delivered asset. Does nothing by itself; a code patch may replace it.</summary>
    public bool SetAbName(object? obj, string abName) => false;
}

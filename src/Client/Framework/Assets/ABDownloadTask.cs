using System.Collections;

namespace Lumora.Client.Framework;

/// <summary>A named download of several bundles. Callers that join while it runs are all notified.</summary>
public sealed class ABDownloadTask : BaseBehaviour
{
    readonly List<AbEndListener> endListeners = [];
    readonly List<AbErrorListner> errorListeners = [];
    AbProgressListener? progressListener;
    List<JsonObject> difArr = [];
    string resPath = "";

    /// <summary>The download has failed, and <see cref="difArr"/> holds what is still missing.</summary>
    bool isError;

    /// <summary>Failures in a row.</summary>
    int failTimes;

    /// <summary>How often a failed download begins again by itself before the error is reported. The game reports the first one.</summary>
    [CalledByPatches]
    public int retryLimit;

    public string targetName = "";
    public bool showWindow,
        showToast;

    public bool IsRunning { get; private set; }

    /// <summary>The last failure was the disk's, not the line's.</summary>
    public bool CannotStore { get; private set; }

    /// <summary>Total size in megabytes.</summary>
    public float TotalBundleSize { get; private set; }

    /// <summary>Megabytes that <see cref="SaveAssetBundle"/> has fetched.</summary>
    public float DownloadedSize { get; private set; }

    public void AddProgressListener(AbProgressListener? listener) => progressListener = listener;

    public void AddEndListener(AbEndListener? listener)
    {
        if (listener != null)
            endListeners.Add(listener);
    }

    public void AddErrorListner(AbErrorListner? listner)
    {
        if (listner != null)
            errorListeners.Add(listner);
    }

    /// <summary>Starts the download; after a failure it fetches only the entries that failed.</summary>
    public void StartDownloadWithArr(string path, List<JsonObject> arr)
    {
        if (IsRunning)
            return;
        if (!isError)
            (resPath, difArr, TotalBundleSize) = (path, arr, AssetBundleMgr.Instance.GetAbTotalSize(arr));
        (isError, failTimes) = (false, 0);
        _ = StartDownload();
    }

    public void OnProgress(float downloaded, float total, float downloadProgress)
    {
        if (showWindow)
            App.WindowManager.GetWindow<DownloadAbProgressWindow>(WindowConst.DownloadAbProgressWindow)?.UpdateProgress(downloadProgress);
        progressListener?.Invoke(downloaded, total, downloadProgress);
    }

    /// <summary>Fetches one entry by itself, then goes on with the entries that remain.</summary>
    [CalledByPatches]
    public IEnumerator SaveAssetBundle(string path, JsonObject jsonObj)
    {
        var loader = ABDownloadManager.Instance;
        loader.resPath = path;
        var fetching = loader.DownloadABRequest(jsonObj);
        var info = loader.GetDownloadInfo(AssetBundleMgr.NameOf(jsonObj));
        float Received() => DownloadedSize + AssetBundleMgr.Instance.GetMB(info.downloadedBytes);
        do
        {
            yield return null;
            OnProgress(Received(), TotalBundleSize, TotalBundleSize > 0 ? Received() / TotalBundleSize : 0);
        } while (!fetching.IsCompleted);
        if (info.state != ABDownloadState.SUCCESS)
        {
            OnDownloadError();
            yield break;
        }
        (DownloadedSize, failTimes) = (Received(), 0);
        difArr.RemoveAll(entry => AssetBundleMgr.NameOf(entry) == info.name);
        if (difArr.Count > 0)
            _ = StartDownload();
        else
            OnDownloadEnd();
    }

    /// <summary>Waits a second for each failure so far, five at most, then fetches the entries that failed.</summary>
    public IEnumerator Retry()
    {
        IsRunning = true;
        yield return Wait.Seconds(Math.Min(failTimes, 5));
        _ = StartDownload();
    }

    async Task StartDownload()
    {
        Log.Debug($"Ab Start {difArr.Count}");
        IsRunning = true;
        if (showWindow)
            App.WindowManager.Open(WindowConst.DownloadAbProgressWindow);
        var loader = ABDownloadManager.Instance;
        (loader.resPath, loader.taskName) = (resPath, targetName);
        difArr = await loader.DownloadArrayRequest(difArr);
        CannotStore = difArr.Exists(entry => loader.GetDownloadInfo(AssetBundleMgr.NameOf(entry)).fault == ABDownloadFault.Disk);
        IsRunning = false;
        if (showWindow)
            App.WindowManager.Close(WindowConst.DownloadAbProgressWindow);
        if (difArr.Count > 0)
            OnDownloadError();
        else
            OnDownloadEnd();
    }

    void OnDownloadEnd()
    {
        Log.Debug("ab包下载：成功");
        var told = endListeners.ToArray();
        Forget();
        foreach (var listener in told)
            listener();
    }

    void OnDownloadError()
    {
        Log.Debug($"Ab Error {failTimes}");
        if (++failTimes <= retryLimit)
        {
            if (showToast)
                GameUtils.ToastTips("网络不佳,正在重试");
            StartRoutine(Retry());
            return;
        }
        if (showToast)
            GameUtils.ToastTips(CannotStore ? "更新无法保存" : "网络不佳,下载失败");
        isError = true;
        var told = errorListeners.ToArray();
        Forget();
        foreach (var listener in told)
            listener();
    }

    void Forget()
    {
        endListeners.Clear();
        errorListeners.Clear();
    }
}

namespace Lumora.Client.Framework;

/// <summary>Brings the bundles up to date at login, before the game uses them.</summary>
public sealed partial class AssetBundleMgr
{
    /// <summary>Continues the login.</summary>
    Action? endCallback;

    /// <summary>The login goes on after its download and comes by once more.</summary>
    bool isGoingOn;

    /// <summary>Length of the list of downloads when their content was last applied.</summary>
    int downloadsInUse;

    /// <summary>The login waits for a download that is under way, or for the player's answer about a full disk.</summary>
    public bool HoldsLogin =>
        endCallback != null && GetDownloadTask(ABDownloadTaskName.AllDifAb) is { IsRunning: true } or { CannotStore: true };

    /// <summary>At login: true when a download has started, whose end runs the callback.</summary>
    public bool CheckNeedUpdate(Action callback)
    {
        if (!LoadFromAb)
        {
            FinishUpdate(); // an earlier login may still wait for its download
            return false;
        }
        if (DownloadsBundles && GetTargetJson() is { } target)
        {
            resPath = BaseOf(target);
            difArr = isGoingOn ? [] : CheckABData(target, checkFreq: true);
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
        Log.Debug("Ab Error 0"); // the count starts anew whenever the player tries again
        if (!GetDownloadTask(ABDownloadTaskName.AllDifAb).CannotStore)
        {
            SmallPopWindow.ShowNotice("您当前网络较差，请检查网络后再次尝试登录！", "重 试", StartDownload);
            return;
        }
        // The game runs without the update, and the player may be unable to make room now.
        App.WindowManager.Open(
            WindowConst.SmallPopWindow,
            new PopData
            {
                tipsLabel = "磁盘空间不足，更新无法保存。您可以清理磁盘后重试，也可以先不更新，直接进入游戏。",
                sureLabel = "重 试",
                sureFunc = StartDownload,
                cancelLabel = "先不更新",
                cancelFunc = OnDownloadEnd,
                ClickBgClose = false,
            }
        );
    }

    void FinishUpdate()
    {
        var callback = endCallback;
        endCallback = null;
        isGoingOn = true;
        callback?.Invoke();
        isGoingOn = false;
    }

    void ReloadChangedManifest()
    {
        if (!isAssetBundleManifestUpdate)
            return;
        UpdateAssetBundleDependencies();
        isAssetBundleManifestUpdate = false;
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
}

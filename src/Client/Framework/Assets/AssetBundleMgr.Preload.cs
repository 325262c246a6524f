/*
 * Opens a fixed set of bundles one after another, reports the progress in percent and then runs
 * the callback. CheckPreloadAssetBundle picks those not yet open and starts StartPreload, which
 * waits for PreloadAssetBundle on each. Opened bundles enter the shared abDic through Keep. A
 * missing file sets isPreloadFail, after which CheckPreloadAssetBundle returns false, though the
 * current run still reaches its callback.
 */
using System.Collections;

namespace Lumora.Client.Framework;

/// <summary>Preloads bundles at login and before scene changes, without counting references.</summary>
public sealed partial class AssetBundleMgr
{
    static readonly string[] preloadAbNames = [AssetBundleName.Spine, AssetBundleName.Art3D, AssetBundleName.CommomFont];

    readonly HashSet<string> preloadingAb = [];
    Routine? preloadCor;
    bool needUpdateProgress,
        isPreloadFail;
    float startPercent,
        percentGap;

    /// <summary>False when there is nothing to open; the callback then does not run.</summary>
    public bool CheckPreloadAssetBundle(Action callback)
    {
        var wanted = GetNeedLoadABName();
        if (isPreloadFail || wanted.Count == 0)
            return false;
        StopRoutine(preloadCor);
        preloadCor = StartRoutine(StartPreload(wanted, callback));
        return true;
    }

    public List<string> GetNeedLoadABName() => [.. preloadAbNames.Where(name => !HasLoadAb(name))];

    public IEnumerator StartPreload(List<string> abs, Action callback)
    {
        Statistic.LoginFlow(Statistic.LoginStep.Preload);
        needUpdateProgress = true;
        // Each bundle gets an equal share whatever its size: of three, the last runs from about
        // 66.7 to 100.
        percentGap = 100f / abs.Count;
        for (var i = 0; i < abs.Count; i++)
        {
            // Another load may have opened it while the earlier ones were awaited.
            if (HasLoadAb(abs[i]))
                continue;
            startPercent = percentGap * i;
            yield return PreloadAssetBundle(abs[i]);
        }
        // The full bar shows for a moment.
        for (var i = 0; i < 3; i++)
            yield return Wait.EndOfFrame;
        callback();
    }

    public IEnumerator PreloadAssetBundle(string abName)
    {
        if (HasLoadAb(abName) || preloadingAb.Contains(abName))
            yield break;
        var path = FileOf(abName);
        if (!PlatformUtils.IsFileExits(path))
        {
            isPreloadFail = true;
            yield break;
        }
        preloadingAb.Add(abName);
        var opening = PlatformUtils.LoadAssetBundleAsync(path);
        // Polled instead of yielded, so that progress is raised every frame; it stays at the start
        // of the share until the file is open.
        while (!opening.Done)
        {
            if (needUpdateProgress)
                FeatureHooks.Current.RaiseBundlePreloadProgress(startPercent);
            yield return null;
        }
        if (needUpdateProgress)
            FeatureHooks.Current.RaiseBundlePreloadProgress(startPercent + percentGap);
        preloadingAb.Remove(abName);
        // A failed read is not recorded, so GetNeedLoadABName lists the bundle again.
        if (opening.Bundle is { } bundle)
            Keep(bundle, abName, path);
    }
}

namespace Lumora.Client.Framework;

/// <summary>Reference counting and unloading of bundles.</summary>
public sealed partial class AssetBundleMgr
{
    [CalledByPatches]
    public void Retain(string? abName)
    {
        if (abName == null || !abDic.TryGetValue(abName, out var info))
            return;
        info.Retain();
        Log.Debug($"{abName} 增加引用，引用计数={info.GetRefCount()}");
    }

    /// <summary>Releases a bundle and its dependencies.</summary>
    public void Release(string? abName)
    {
        if (abName == null)
            return;
        foreach (var needed in NeedsOf(abName))
            ReleaseOne(needed);
        ReleaseOne(abName);
    }

    /// <summary>Releases a bundle but not its dependencies, whichever of its assets the path names.</summary>
    public void UnLoadAsset(string abName, string path = "")
    {
        if (LoadFromAb)
            abDic.GetValueOrDefault(abName)?.Release();
    }

    public bool CheckUnloadAb(string abName, bool isChangeScene) =>
        abDic.TryGetValue(abName, out var info) && info.CheckUnload(isChangeScene);

    public bool UnloadAb(string abName, bool isChangeScene)
    {
        if (!CheckUnloadAb(abName, isChangeScene))
            return false;
        Log.Debug($"{abName} is unload");
        var info = abDic[abName];
        abReqDic.Remove(info.Path);
        info.Unload();
        abDic.Remove(abName);
        assetBundlePool.Push(info);
        return true;
    }

    /// <summary>Unloads every counted bundle on a scene change; otherwise those that have been unused long enough.</summary>
    public void BundleGC(bool isChangeScene)
    {
        Log.Debug("资源引用计数：开始gc");
        printAllAbInfo();
        // No LINQ: this runs every ten seconds, even when idle, and must not allocate.
        string[] going = [];
        foreach (var name in abDic.Keys)
            if (CheckUnloadAb(name, isChangeScene))
                going = [.. going, name];
        foreach (var name in going)
            UnloadAb(name, isChangeScene);
        if (isChangeScene)
            LogKept();
        if (going.Length > 0)
            Log.Trace($"资源引用计数：删除ab数量：{going.Length},删除ab：{string.Join(',', going)};");
    }

    /// <summary>Logs the bundles that stay, unless they are those of the last time.</summary>
    void LogKept()
    {
        var kept = string.Join(", ", abDic.Select(entry => $"[{entry.Key}, {entry.Value}]"));
        if (kept == loggedKept)
            return;
        loggedKept = kept;
        Log.Trace($"切换场景后未被卸载的AB资源有: {kept}");
    }

    public void printAllAbInfo()
    {
        foreach (var info in abDic.Values)
            if (BundleLists.Counted.Contains(info.Name))
                Log.Debug($"{info.GetAbInfo()}");
    }

    void ReleaseOne(string abName)
    {
        if (!abDic.TryGetValue(abName, out var info))
            return;
        info.Release();
        Log.Debug($"{abName} 减少引用，引用计数={info.GetRefCount()}");
    }
}

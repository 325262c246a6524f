namespace Lumora.Client.Framework;

/// <summary>A loaded bundle. Only some are reference-counted; the others stay loaded.</summary>
public sealed class AssetBundleInfo
{
    /// <summary>Milliseconds that a bundle stays loaded after its last release.</summary>
    const long liveTime = 10000;

    int refCount;
    bool useRefCount;
    long freeTs;

    public Bundle? Ab { get; private set; }
    public string Name { get; private set; } = "";
    public string Path { get; private set; } = "";

    public void SetAssetBundleInfo(Bundle ab, string name, string path)
    {
        (Ab, Name, Path) = (ab, name, path);
        if (BundleLists.Counted.Contains(name))
            useRefCount = true;
    }

    public void Reset()
    {
        (Ab, Name, Path, refCount, useRefCount, freeTs) = (null, "", "", 0, false, 0);
    }

    public int GetRefCount() => refCount;

    public void Retain()
    {
        if (!useRefCount)
            return;
        refCount++;
        freeTs = 0;
    }

    public void Release()
    {
        if (!useRefCount)
            return;
        if (refCount <= 1)
            freeTs = GameUtils.GetTimestamp();
        refCount = Math.Max(0, refCount - 1);
    }

    /// <summary>Whether it may be unloaded: any counted bundle on a scene change, otherwise one that has been unused long enough.</summary>
    public bool CheckUnload(bool isChangeScene) =>
        useRefCount && (isChangeScene || refCount == 0 && freeTs > 0 && GameUtils.GetTimestamp() - freeTs > liveTime);

    public void Unload() => Ab?.Unload();

    public string GetAbInfo() => $"资源引用计数：ab名称：{Name},路径：{Path},引用计数：{refCount}";

    public override string ToString() => GetAbInfo();
}

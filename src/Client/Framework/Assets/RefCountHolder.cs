namespace Lumora.Client.Framework;

/// <summary>Releases a bundle when its object is destroyed.</summary>
public sealed class RefCountHolder : Component
{
    public string abName = "";

    AssetBundleMgr? bundles;

    // Cached now, so that the release at shutdown does not create a new manager.
    protected override void OnCreate() => bundles = AssetBundleMgr.Instance;

    protected override void OnDestroy()
    {
        if (bundles.IsAlive())
            bundles!.Release(abName);
    }
}

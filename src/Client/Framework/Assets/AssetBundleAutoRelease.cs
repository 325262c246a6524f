using System.Collections;

namespace Lumora.Client.Framework;

/// <summary>Unloads unused bundles every ten seconds while it exists.</summary>
public sealed class AssetBundleAutoRelease : Component
{
    protected override void OnCreate() => StartRoutine(Run());

    static IEnumerator Run()
    {
        var pause = Wait.Seconds(10);
        while (true)
        {
            yield return pause;
            AssetBundleMgr.Instance.BundleGC(false);
        }
    }
}

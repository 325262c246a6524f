using System.Collections;

namespace Lumora.Client.Framework;

/// <summary>Loads what a scene shows first, before it opens.</summary>
public sealed partial class SceneController
{
    IEnumerator Preload(string sceneName)
    {
        var bundles = AssetBundleMgr.Instance;
        if (sceneName == SceneName.NewHallScene)
        {
            yield return bundles.PreloadAssetBundle(AssetBundleName.HallSpine);
        }
        else if (sceneName == SceneName.GameScene3D)
        {
            yield return bundles.PreloadAssetBundle(AssetBundleName.Spine);
            yield return bundles.PreloadAssetBundle(AssetBundleName.Art3D);
        }
        // Reading the templates takes about as long as building from them, so each gets a frame of its own.
        foreach (var template in sceneName == SceneName.NewHallScene ? (string[])[sceneName, "NewHallView"] : [sceneName])
        {
            Templates.Get(template);
            yield return null;
        }
    }
}

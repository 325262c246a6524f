using System.Collections;

namespace Lumora.Client.Framework;

/// <summary>Shortcuts to the lobby and the table, and the assets that each scene preloads.</summary>
public sealed partial class SceneController
{
    public void EnterHall(bool isLogin = false)
    {
        Statistic.EnterHall(isLogin ? 0 : 1);
        RunScene(SceneConst.Hall);
    }

    public void EnterGame()
    {
        if (curSceneKey != SceneConst.Game)
            RunScene(SceneConst.Game);
    }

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

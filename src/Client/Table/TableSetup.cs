/*
 * Ties the table's assets and music to scene changes through the hooks that Register fills. As a
 * scene loads, the theme is checked and, on the way to the hall after a finished round, bundles
 * are collected; unloading clears the card pool. The preload type is registered as a method, so
 * the game type is read when the hook is called.
 */
namespace Lumora.Client.Table;

/// <summary>Loads and frees the table's assets as scenes change, and starts its music.</summary>
sealed class TableSetup : IFeatureSetup
{
    public void Register(FeatureHooks hooks)
    {
        hooks.PrepareScene.Add(SceneConst.Game, TableAssets.Prepare);
        hooks.KeepsSceneChange = (scene, change) => scene == SceneConst.Hall && UnreadResult.Instance.Keeps(change);
        hooks.SceneLoading += OnSceneLoading;
        hooks.SceneUnloading += () => CardManager.Instance.ClearPool();
        hooks.SceneLoaded += OnSceneLoaded;
        hooks.TablePreloadType = PreloadType;
    }

    static void OnSceneLoading(string sceneName)
    {
        ThemeManager.Instance.CheckNowTheme();
        // Without a game model the status is null, which never equals RoundEnd, so nothing is
        // collected.
        if (
            sceneName == SceneName.NewHallScene
            && App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)?.roundStatus == ERoundStatus.RoundEnd
        )
        {
            Log.DebugWarning("SceneController call AssetBundleMgr.Instance.BundleGC");
            AssetBundleMgr.Instance.BundleGC(true);
        }
    }

    static void OnSceneLoaded(string sceneName)
    {
        if (sceneName == SceneName.GameScene3D)
            App.AudioManager.PlayGameBgm("", isMatch: false);
    }

    static AbPreloaderType PreloadType()
    {
        var game = PlayerInfoMgr.Instance.GetGameType();
        // The crazy types are tested first and so win over the area; whatever matches neither gets
        // the Gdmj scene.
        return GameUtils.IsCrazyMjType(game) ? AbPreloaderType.LoadCrazymjScene
            : GameUtils.GetPlayType(game) == PlayType.AreaSc ? AbPreloaderType.LoadScmjScene
            : AbPreloaderType.LoadGdmjScene;
    }
}

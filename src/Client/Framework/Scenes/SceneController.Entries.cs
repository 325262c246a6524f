using System.Collections;

namespace Lumora.Client.Framework;

/// <summary>The ways into the scenes, and what each needs before it opens.</summary>
public sealed partial class SceneController
{
    const string NoNetwork = "当前网络不佳,无法开始游戏";

    public void EnterHall(bool isLogin)
    {
        Statistic.EnterHall(isLogin ? 0 : 1);
        RunScene(SceneConst.Hall);
    }

    public void EnterGoldRoom(int serverId)
    {
        if (curSceneKey == SceneConst.Game && !needForceChangeScene)
        {
            StartRoutine(StartMatch(serverId));
            return;
        }
        App.MessageCenter.Dispatch(EventConst.ChangeSceneClear);
        RunSceneWithAciton(
            SceneConst.Game,
            () =>
            {
                App.MessageCenter.Dispatch(EventConst.ChangeSceneClear);
                StartRoutine(StartMatch(serverId));
            }
        );
    }

    public IEnumerator StartMatch(int serverId)
    {
        GameMatchController.OpenMatchWindow();
        yield return null;
        MahjongSocketCmd.StartMatch(serverId);
    }

    public void EnterLevel(int level)
    {
        Log.Debug("EnterLevel  ---------");
        if (!GameUtils.GetHasNetwork())
        {
            GameUtils.ToastTips(NoNetwork);
            return;
        }
        LevelManager.Instance.SetCurLevel(level);
        if (curSceneKey == SceneConst.Game)
        {
            MahjongSocketCmd.ReqStartLevel(level);
            return;
        }
        RunSceneWithAciton(
            SceneConst.Game,
            () =>
            {
                if (GameUtils.GetHasNetwork())
                {
                    MahjongSocketCmd.ReqStartLevel(level);
                    return;
                }
                EnterHall(false);
                GameUtils.ToastTips(NoNetwork);
            }
        );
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
            if (App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)?.roundStatus == ERoundStatus.RoundEnd)
            {
                Log.DebugWarning("SceneController call AssetBundleMgr.Instance.BundleGC");
                bundles.BundleGC(true);
            }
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

    static void PlaySceneMusic(string sceneName)
    {
        if (sceneName == SceneName.GameScene3D)
            App.AudioManager.PlayGameBgm("", false);
        else
            App.AudioManager.PlayMusic(
                PlayerInfoMgr.Instance.loginData?.fc?.newHallBgm > 0 ? AudioPath.HallBgmNew : AudioPath.HallBgm,
                false
            );
    }
}

/*
 * Starts a coin match or a level from wherever the player is. If the table scene is already
 * current, the request goes out at once; otherwise the scene loads first and its callback sends
 * the request. Coin rooms pass through the StartMatch coroutine, while levels check the network
 * first.
 */
using System.Collections;

namespace Lumora.Client.Table;

/// <summary>Opens the table scene and asks the server for a coin room or a level.</summary>
public static class TableEntries
{
    const string NoNetwork = "当前网络不佳,无法开始游戏";

    public static void EnterGoldRoom(this SceneController scenes, int serverId)
    {
        // needForceChangeScene sends even a player at the table through the full scene load.
        if (scenes.GetCurSceneKey() == SceneConst.Game && !scenes.needForceChangeScene)
        {
            scenes.StartRoutine(scenes.StartMatch(serverId));
            return;
        }
        App.MessageCenter.Dispatch(EventConst.ChangeSceneClear);
        scenes.RunSceneWithAciton(
            SceneConst.Game,
            () =>
            {
                App.MessageCenter.Dispatch(EventConst.ChangeSceneClear);
                scenes.StartRoutine(scenes.StartMatch(serverId));
            }
        );
    }

    public static IEnumerator StartMatch(this SceneController scenes, int serverId)
    {
        GameMatchController.OpenMatchWindow();
        // Waits a frame, so the search window is open before the request goes out.
        yield return null;
        MahjongSocketCmd.StartMatch(serverId);
    }

    public static void EnterLevel(this SceneController scenes, int level)
    {
        Log.Debug("EnterLevel  ---------");
        if (!GameUtils.GetHasNetwork())
        {
            GameUtils.ToastTips(NoNetwork);
            return;
        }
        App.LevelManager.SetCurLevel(level);
        PlayerInfoMgr.Instance.ClearGameType();
        if (scenes.GetCurSceneKey() == SceneConst.Game)
        {
            MahjongSocketCmd.ReqStartLevel(level);
            return;
        }
        scenes.RunSceneWithAciton(
            SceneConst.Game,
            () =>
            {
                // The connection may have dropped while the scene loaded; the player then returns
                // to the hall instead of staying at a table without a level.
                if (GameUtils.GetHasNetwork())
                {
                    MahjongSocketCmd.ReqStartLevel(level);
                    return;
                }
                scenes.EnterHall();
                GameUtils.ToastTips(NoNetwork);
            }
        );
    }
}

/*
 * Entering the lobby forgets the last room and its seats, asks for server info, then settles
 * whether a refused join or the records window gets the player's attention. The window opens
 * through a routine one frame later, and a new entry stops a routine still waiting.
 */
using System.Collections;

namespace Lumora.Client.Lobby;

/// <summary>The lobby's scene. On entry it reports a failed room join, reopens the records window, or follows a copied invitation.</summary>
public sealed class HallScene : BaseScene
{
    Routine? openRecordCor;

    public override SceneConst GetSceneKey() => SceneConst.Hall;

    public override void OnEnter(object?[] data)
    {
        base.OnEnter(data);
        GameUtils.SetTempData(GameUtils.LastRoom, null);
        GameUtils.SetTempData(GameUtils.LastSeats, null);
        MahjongHttpCmd.ServerInfo(App.GlobalData.VerClient);
        openRecordCor?.Stop();
        var showsRecords = data is [_, true] || GameUtils.GetTempData(GameUtils.ShowHistory) is true;
        GameUtils.SetTempData(GameUtils.ShowHistory, false);
        // TellRefusedJoin stands first so that it runs on every entry, even when no records are
        // wanted.
        if (!GameUtils.TellRefusedJoin() && showsRecords)
            openRecordCor = StartRoutine(OnOpenRecord());
        HallController.Current?.FollowOnlineNums();
        GameUtils.JoinRoomByClipboard();
        _ = Visits.Current.EnterLobby();
    }

    IEnumerator OnOpenRecord()
    {
        yield return null;
        openRecordCor = null;
        Statistic.HistoryRecordBtnClick();
        App.WindowManager.Open(WindowConst.HistoryRecord, false);
    }
}

/*
 * Decides where the player goes when the server confirms an exit, a kick or a quit. Another
 * player's departure only updates the open table, while the local player's own is handed to
 * UnreadResult as a callback that leads to the hall or to another table. ChangeSceneClear empties
 * the action and message queues between tables.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Handles the exit, quit and kick answers.</summary>
public sealed partial class GameController
{
    static bool AtTheTable => App.SceneController.GetCurSceneKey() == SceneConst.Game;

    void OnHomeExit(object? body)
    {
        if (body is not PbMessage { ResStageHomeExit: { } exit })
            return;
        // Without a valid room on either side there is nothing to compare, so the player goes to
        // the hall whoever the answer names.
        if (Model.homeInfo is not { HomeId: > 0 } room || exit.HomeId < 1)
            UnreadResult.Instance.Leave(LeaveForHall);
        else if (exit.PlayerInfo is not { } player)
            return;
        else if (player.Uid != GameContext.Uid)
        {
            if (exit.HomeId != room.HomeId || !AtTheTable)
                return;
            var seat = TableSeats.SeatOf(player.Uid);
            // Waiting voice messages know only their seat, not the uid, so they are matched by
            // seat. One that is already playing has left the list and runs to its end.
            VoiceList.RemoveAll(said => said.dir == seat);
            // An exit answer may come without room info; the known room then stays.
            Model.homeInfo = exit.HomeInfo ?? room;
            Overlay?.UpdateUI();
        }
        else
            UnreadResult.Instance.Leave(() => LeaveRoom(room, player, exit.IsKick));
    }

    void LeaveRoom(Bean_Home_HomeInfo room, Bean_Stage_PlayerInfo player, bool kicked)
    {
        if (player.Status == (int)PlayerStatus.PlayerStatusExit)
        {
            // The room plays on without the player, who may come back.
            if (room.Category == (int)GameType.TYPE_GUOHU100)
                Model.guoHuCountMap?.Clear();
            // Read before EnterHall, so that it tells whether the search was on when the answer
            // came.
            var searched = GameMatchController.IsSearching;
            App.SceneController.EnterHall();
            if (searched) // his tiles were dealt before he could see them
                GameUtils.ToastTips("您离开的对局还在进行", 3);
            return;
        }
        room.HomeType = (int)HomeType.None;
        // A kicked player leaves through the popup's confirm callback, so the message can be read
        // first; otherwise the hall opens at once.
        if (kicked)
            GameUtils.ShowSmallPopTips(PopUpType.NORMAL, "您已被房主踢出房间，试试加入其他房间吧！", sureCallBack: LeaveForHall);
        else
            LeaveForHall();
    }

    void LeaveForHall()
    {
        Model.ResetPartnerListInfo(null);
        App.SceneController.EnterHall();
    }

    void OnHomeQuit(object? body)
    {
        if (body is not PbMessage { ResStageHomeQuit: { } quit })
            return;
        // Tested first, so a change of table goes ahead even when no room is known.
        if (quit.ChangeDesk)
            UnreadResult.Instance.Leave(GoToOtherTable);
        else if (Model.homeInfo is not { HomeId: not 0 } room || quit.HomeId == 0)
            UnreadResult.Instance.Leave(() =>
            {
                Model.ResetPartnerListInfo(null);
                Session.EnterHall();
            });
        else if (quit.PlayerInfo?.Uid == GameContext.Uid)
            UnreadResult.Instance.Leave(() => Session.EnterHall());
        else if (quit.HomeId == room.HomeId && quit.PlayerInfo != null && AtTheTable)
            Overlay?.UpdateUI();
    }

    void GoToOtherTable()
    {
        if (View is { } table)
        {
            // NextRound reads this flag: while it is set, it sends 0 in place of the table id and
            // then clears it.
            Model.IsClickChangeDesk = true;
            table.dashBoard?.ResetDashboard();
        }
        // A table change already pending in EarlyFinish takes precedence over a new quick start.
        if (EarlyFinish.IsChangeDesk)
            EarlyFinish.NextRoundByCallBack();
        else
            QuickStartNewMgr.Instance.StartFrom(GoldEnterType.Hall, new CategoryInfo());
    }

    /// <summary>Drops the old table's locks and queued messages before a new one loads.</summary>
    void ChangeSceneClear(object? body)
    {
        App.PartnerActionManager.Clear();
        App.SocketMessageHandler.Clear();
        View?.StopAllHand();
    }
}

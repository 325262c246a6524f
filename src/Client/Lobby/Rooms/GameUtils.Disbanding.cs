/*
 * Handles the server's message that a room has been disbanded. OnDisassembleRoom first settles the
 * reasons that need only a notice or a return to the lobby. The others pass through the table
 * model, then lead to the final result if the message carries one, or by home type to
 * LeaveFriendRoom or MatchAgain. Both of these call DropRoom before they move the player on.
 */
using System.Collections;

namespace Lumora.Client.Helpers;

/// <summary>Leaving a room that the server has disbanded.</summary>
public static partial class GameUtils
{
    public static void OnDisassembleRoom(PbMessage data)
    {
        var push = data.PushHomeDisbanded;
        // Stands before the switch, so that the reasons which return early are noted too.
        if (push != null)
            Visits.Current.NoteClosed(push.HomeId);
        if (data.PushStagePlayerInfoChange != null)
            App.MessageCenter.Dispatch(SocketMsg.SocketPushPlayerInfoChange, data);
        // Without a push the value is null and matches no case; the absence marks and the vote
        // window are still cleared below before the method returns.
        switch ((DisbandReason?)push?.Type)
        {
            case DisbandReason.Silent:
                ToHall();
                return;
            case DisbandReason.ServerRestart:
                // Only a live table is left. In the lobby or during a replay the restart changes
                // nothing for the player.
                if (App.SceneController.GetCurSceneKey() == SceneConst.Game && GetHomeType() != HomeType.REPLAY)
                {
                    ToHall();
                    ToastTips("房间所在的服务器已重启，对局无法继续", 3);
                }
                return;
            case DisbandReason.ByClubOwner:
                ShowSmallPopTips(PopUpType.NORMAL, "圈主已强制解散该房间！", sureCallBack: ToHall);
                return;
        }
        App.ViewManager.GetView<GameUIView>(ViewConst.GameUI)?.seatBadges.HideAbsence();
        App.WindowManager.Close(WindowConst.DisbandVote);
        if (push == null)
            return;
        if (Table is { } model)
        {
            // A mismatch is only logged; handling goes on.
            if (model.isExitStatus && model.exitRoomId != push.HomeId)
                Log.Debug($"解散的房间id和退出的房间id不一致 model.exitRoomId = {model.exitRoomId}, Disbanded.homeId = {push.HomeId}");
            // When this is true, the round status stays as it is and no result or notice is shown.
            if (model.LeftMatch.TakeEnd(data))
            {
                JoinRoomByClipboard(); // an invitation has waited for this
                return;
            }
            if (data.PushDeskCoinUpdate != null)
                return; // he has read it already: a new connection repeats it
            model.roundStatus = ERoundStatus.RoundEnd;
        }
        if (push.FinalInfo is { ItemList.Count: > 0 } final)
        {
            // LeaveFriendRoom reads this mark, so a later message without a summary leaves the
            // result open.
            Table?.roundInfo?.RoundStatus = (int)RoundStatus.Final;
            App.ViewManager.GetView<GameUIView>(ViewConst.GameUI)?.roundEnd.HideStartBtn(); // no round follows
            // The text is built when the callback runs, so it uses the table of that moment. The
            // result opens only after the player confirms.
            UnreadResult.Instance.Tell(() =>
                ShowSmallPopTips(
                    PopUpType.NORMAL,
                    DisbandText(push),
                    sureCallBack: () =>
                    {
                        UnreadResult.Report(push.HomeId);
                        App.ControllerManager.ApplyFunc(ControllerConst.Result, ResultConst.OpenFinalResult, final);
                    }
                )
            );
            return;
        }
        switch (GetHomeType())
        {
            case HomeType.FriendGame:
                LeaveFriendRoom(push);
                break;
            case HomeType.GoldGame:
                MatchAgain();
                break;
        }
    }

    static void ToHall() => App.SceneController.EnterHall();

    /// <summary>
    /// The absent player is named only if his id is not 0 and he is still in the partner list;
    /// otherwise the last arm's general text is used.
    /// </summary>
    static string DisbandText(Push_Home_Disbanded push) =>
        (DisbandReason)push.Type switch
        {
            DisbandReason.AfterAbsence
                when push.TriggerUid != 0 && Table?.partnerList?.FirstOrDefault(p => p.Uid == push.TriggerUid) is { } late =>
                $"由于玩家 {Text.Literal(late.Nickname)} 离线时间过长，房间自动解散",
            DisbandReason.ByVote => "所有玩家已同意解散房间",
            _ => "房间已解散",
        };

    static void LeaveFriendRoom(Push_Home_Disbanded push)
    {
        if (Table is not { homeInfo: { } room } model)
            return;
        // Any status but Uninit takes this branch, which acts only at a table whose round is not
        // marked Final.
        if (room.Status != (int)HomeStatus.Uninit)
        {
            // No summary will follow, so nothing else would take the player off the table. A finished match keeps its result open.
            if (App.SceneController.GetCurSceneKey() != SceneConst.Game || model.roundInfo is { RoundStatus: (int)RoundStatus.Final })
                return;
            DropRoom(model);
            ToHall();
            ToastTips("房间已解散");
            return;
        }
        DropRoom(model);
        // When this returns true, neither the lobby nor the toast follows.
        if (QuickStartNewMgr.Instance.CheckEnterGold())
            return;
        ToHall();
        ToastTips(push.TriggerUid == GameContext.Uid ? "解散房间成功" : "房主已解散房间", 0.5f);
    }

    static void MatchAgain()
    {
        // Only a player in the ready list is matched again; for others nothing happens here. The
        // list is read before DropRoom changes the model.
        if (Table is not { } model || !model.readyList.Contains(GameContext.Uid))
            return;
        ToastTips("牌桌已解散，自动重新匹配");
        DropRoom(model);
        App.SceneController.StartRoutine(Next());

        // In a later frame, when all others have seen that the room is gone.
        static IEnumerator Next()
        {
            yield return null;
            // Read after the wait, so no match starts if the server entry has gone by then.
            if (PlayerInfoMgr.Instance.curServerConfigInfo is { } server)
                StartGoldMatch(server.serverId);
        }
    }

    /// <summary>
    /// The model itself stays, without its room. A repeated LeaveFriendRoom then returns at once,
    /// since homeInfo is null.
    /// </summary>
    static void DropRoom(GameModel model)
    {
        model.homeInfo = null;
        model.ResetPartnerListInfo(null);
    }
}

/*
 * Turns the socket answers about friend rooms into table state. A create or join answer replaces
 * the room in the model and clears the old round. A new room, or one whose table is not on screen,
 * then has its rules parsed and is entered afresh, while a join to the table already open only
 * redraws it. A ready answer swaps the room info and leaves the round as it is.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Handles the answers to creating, joining and getting ready in a friend room. It listens in every scene.</summary>
public sealed class FriendRoomController : BaseController
{
    protected override void OnCreate()
    {
        base.OnCreate();
        Listen(SocketMsg.SocketCreateFriendRoom, CreateFriendRoom);
        Listen(SocketMsg.SocketJoinFriendRoom, JoinFriendRoom);
        Listen(SocketMsg.SocketReadyFriendRoom, ReadyFriendRoom);
    }

    void CreateFriendRoom(object? body)
    {
        // The mask goes before the checks, so it is also lifted when the answer holds no usable
        // room.
        GameUtils.HideRequstMask();
        if (body is not PbMessage { ResStageHomeCreate: { HomeInfo: { HomeId: > 0 } room } answer } || Model is not { } model)
            return;
        TakeRoom(model, room);
        GameUtils.SetEnterGameFunc(() => GameUtils.CheckShowCreateRoomTips(answer.CreateReason));
        CreateServerConfig(room);
        PlayerInfoMgr.Instance.EnterFriendRoom();
    }

    void JoinFriendRoom(object? body)
    {
        GameUtils.HideRequstMask();
        if (body is PbMessage { ResStageHomeJoin.HomeInfo: { HomeId: > 0 } room })
            JoinFriendRoomWithHomeInfo(room);
    }

    /// <summary>
    /// Enters the room, or refreshes the open table when another player has joined. Who comes from another table gets a new scene, where
    /// nothing of his search, result or replay is left.
    /// </summary>
    public void JoinFriendRoomWithHomeInfo(Bean_Home_HomeInfo homeInfo)
    {
        if (Model is not { } model)
            return;
        // Must be read before TakeRoom overwrites it, since the seat check and the room comparison
        // below need the old room.
        var before = model.homeInfo;
        // True without an earlier room, or when the own uid is in the new seat map but was not in
        // the old one. If another player joins while the local one sits, both maps hold the own
        // uid and this is false.
        var myJoin = before == null || IsSeated(homeInfo) && !IsSeated(before);
        TakeRoom(model, homeInfo);
        // Without an earlier room the left side is null and differs from any id, so a first join
        // enters here.
        if (
            before?.HomeId != homeInfo.HomeId
            || App.SceneController.GetCurSceneKey() != SceneConst.Game
            || App.SceneController.GetCurSceneName() != SceneController.GetSceneName(SceneConst.Game)
        )
        {
            CreateServerConfig(homeInfo);
            PlayerInfoMgr.Instance.EnterFriendRoom();
            return;
        }
        // Only a room still in Uninit has its views laid out for waiting; in any other status the
        // overlay is just refreshed.
        if (homeInfo.Status == (int)HomeStatus.Uninit)
        {
            App.ControllerManager.GetController<GameController>(ControllerConst.Game)?.EnterFriendRoom(myJoin);
            View?.UpdateBaseScore();
        }
        else
            Overlay?.UpdateUI();
        RefreshMap();
    }

    void ReadyFriendRoom(object? body)
    {
        if (body is not PbMessage { ResStageHomeReady.HomeInfo: { } room } || Model is not { } model)
            return;
        model.homeInfo = room;
        Overlay?.UpdateUI();
    }

    static bool IsSeated(Bean_Home_HomeInfo room) => room.JoinUidMap.Values.Contains(GameContext.Uid);

    static void TakeRoom(GameModel model, Bean_Home_HomeInfo room)
    {
        // Partners, round data and status go together with the room change, so that nothing of the
        // last round is read against the new room.
        model.ResetPartnerListInfo(null);
        (model.roundInfo, model.duijuInfo) = (null, null);
        model.roundStatus = ERoundStatus.Idle;
        model.homeInfo = room;
    }

    /// <summary>Parses the room's rules into the current room configuration.</summary>
    public static BeanHomeDetail? CreateServerConfig(Bean_Home_HomeInfo homeInfo)
    {
        if (Json.Parse<BeanHomeDetail>(homeInfo.HomeConfig) is not { } rules)
        {
            Log.Warn("The room's rules cannot be read; those of the last room stay.");
            return null;
        }
        return PlayerInfoMgr.Instance.curServerConfigInfo = rules;
    }
}

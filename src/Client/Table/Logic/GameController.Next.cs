using System.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// After a round: the next round, another table, or the same room again. Each step first requests the server's status, so that
/// maintenance or a new notice can interrupt it.
/// </summary>
public sealed partial class GameController
{
    enum Next
    {
        None,
        Round,
        FriendRoomAgain,
        OtherTable,
        LeaveAndStart,
    }

    /// <summary>Seconds that the search for another table waits, so that two messages start only one.</summary>
    const float SearchDelay = 0.25f;

    const string BrokenRoom = "房间信息有误，开始重载";

    Next nextAction = Next.None;

    /// <summary>The round after which the player has asked for <see cref="nextAction"/>.</summary>
    (int Battle, int Round) lastRound;

    Routine? changeDeskCor;
    int friendReplayRoomId;

    static PlayerInfoMgr Session => PlayerInfoMgr.Instance;

    (int Battle, int Round) ThisRound => (Model.roundInfo?.BattleId ?? 0, Model.roundInfo?.RoundId ?? 0);

    /// <summary>The current room, if it is open and fits the player's balance.</summary>
    static BeanHomeDetail? EnterableRoom => Room is { } room && Session.IsCanEnter(room) == HallEnterResult.Success ? room : null;

    int TableId => Model.deskInfo?.HomeId ?? 0;

    object? AskServerFirst(Next then)
    {
        GameUtils.GetServerInfo();
        (nextAction, lastRound) = (then, ThisRound);
        return null;
    }

    object? OnNextRound(object?[] datas) => AskServerFirst(Next.Round);

    object? OnChangeDesk(object?[] datas) => AskServerFirst(Next.OtherTable);

    object? OnNextRoundBeforEnd(object?[] datas) => AskServerFirst(Next.LeaveAndStart);

    object? OnFriendRoomReplay(object?[] datas)
    {
        if (Visits.Current.IsGuest && !App.Socket.IsConnected())
        {
            GameUtils.ToastTips("联系不上好友的电脑，不能再来一轮");
            return null;
        }
        friendReplayRoomId = datas is [int room, ..] ? room : 0;
        return AskServerFirst(Next.FriendRoomAgain);
    }

    /// <summary>The next match at the same room level: 1 with the same players, 0 with others.</summary>
    object? UpgradeRound(object?[] datas) =>
        datas switch
        {
            [1, ..] => OnNextRound([]),
            [0, ..] => OnChangeDesk([]),
            _ => null,
        };

    void OnServerInfo(object? body)
    {
        if (Json.Parse(body) is JsonObject answer && GameUtils.CheckHttpResData(answer))
        {
            if (GameUtils.CheckShowMaintanence(answer))
                return;
            if (SvrBoardWindow.Show(answer.Get("data").Get("board")))
                return;
        }
        GoonNextAction();
    }

    void GoonNextAction()
    {
        var step = nextAction;
        nextAction = Next.None;
        // An earlier press, whose answer was lost with the connection, may have begun the next round by now.
        if (lastRound != ThisRound)
            return;
        switch (step)
        {
            case Next.Round:
                NextRound();
                break;
            case Next.FriendRoomAgain:
                FriendRoomReplay();
                break;
            case Next.OtherTable:
                ChangeDesk();
                break;
            case Next.LeaveAndStart:
                NextRoundBeforEnd();
                break;
        }
    }

    // ---- coin matches ----

    void NextRound()
    {
        // Coins have come for a player who is out of the round, while the others still play on.
        if (
            Model is { roundInfo.RoundStatus: (int)RoundStatus.Playing, IsClickChangeDesk: false }
            && Overlay is { earlyFinish.NextRoundBtn.ActiveSelf: true }
        )
        {
            EarlyFinish.LeaveForNextRound();
            return;
        }
        if (EnterableRoom is not { } room)
        {
            ChangeDesk();
            return;
        }
        if (TableId <= 0)
        {
            ReloadBrokenRoom();
            return;
        }
        var table = Model.IsClickChangeDesk ? 0 : TableId;
        Model.IsClickChangeDesk = false;
        MahjongSocketCmd.SettleConfirm(table, room.serverId);
    }

    static void ReloadBrokenRoom()
    {
        GameUtils.ToastTips(BrokenRoom);
        GameUtils.OnDataError();
    }

    void ChangeDesk()
    {
        if (TableId > 0)
            MahjongSocketCmd.ChangeDesk(TableId);
        else if (EnterableRoom is { } room)
            Session.EnterGame(room);
    }

    void NextRoundBeforEnd()
    {
        if (TableId != 0)
        {
            App.SceneController.needForceChangeScene = true;
            GameUtils.HomeQuit(true);
        }
        else if (EnterableRoom is { } room)
            Session.EnterGame(room);
        else
            HomeConfigAndStart();
    }

    /// <summary>Picks a room from the latest room list: the last one, the quick start's, or the nearest.</summary>
    void HomeConfigAndStart()
    {
        if (Room is not { } last)
        {
            Log.Warn("No coin room is known to go on from.");
            return;
        }
        ConfigCenter.Instance.GetHomeConfigByCategory(
            ConfigConst.HomeConfig,
            new CategoryInfo(last),
            rooms =>
            {
                Session.SetHomeConfig(QuickStartNewMgr.CutHomeConfig(rooms));
                var wanted = QuickStartNewMgr.Instance is { gameType: > 0, serverId: > 0 } quick ? quick.serverId : 0;
                var room = EnterableRoom ?? (wanted > 0 ? Session.GetServerConfig(wanted) : null);
                if (room == null || Session.IsCanEnter(room) != HallEnterResult.Success)
                    EnterNearlyHome();
                else
                {
                    NoteLevelChange(last, room);
                    Start(room);
                }
            }
        );
    }

    void EnterNearlyHome()
    {
        if (MoveToNearestRoom() is { } room)
        {
            View?.Clear(false);
            Start(room);
        }
        else if (App.AlmsMgr.ShowAlmsView(false))
            App.AlmsMgr.SetAlmsCloseFunc(EnterNearlyHome);
        else
            GameUtils.ToastTips("未找到符合条件的房间，请退出本局游戏！");
    }

    /// <summary>Makes the room that fits the player's balance the current one; null when none fits.</summary>
    static BeanHomeDetail? MoveToNearestRoom()
    {
        var last = Room;
        var room = Session.GetNearlyServerConfig();
        if (room != null)
            NoteLevelChange(last, room);
        return room;
    }

    /// <summary>Lets the next search show the promotion, if the new level is one.</summary>
    static void NoteLevelChange(BeanHomeDetail? last, BeanHomeDetail next)
    {
        if (last?.level != next.level)
            QuickStartNewMgr.Instance.SetNowUpgradeServer(next);
    }

    static void Start(BeanHomeDetail room)
    {
        Session.curServerConfigInfo = room;
        GameUtils.StartGoldMatch(room.serverId);
    }

    void OnChangeDeskMsg(object? body)
    {
        changeDeskCor?.Stop();
        changeDeskCor = StartRoutine(FindTable());

        IEnumerator FindTable()
        {
            yield return GetWaitForSeconds(SearchDelay);
            HomeConfigAndStart();
        }
    }

    // ---- friend rooms ----

    object? OnNextFriendRound(object?[] datas)
    {
        if (TableId > 0)
            MahjongSocketCmd.SettleConfirm(TableId, Room?.serverId ?? 0);
        else
            ReloadBrokenRoom();
        return null;
    }

    void FriendRoomReplay()
    {
        Close(WindowConst.FinalResult, WindowConst.ScmjFinalResult);
        MahjongSocketCmd.FriendRoomReplay(friendReplayRoomId, Room is { positionSwitch: true });
    }

    object? CloseDisbandVoteView(object?[] datas)
    {
        Close(WindowConst.DisbandVote);
        return null;
    }

    object? ClearResultData(object?[] datas)
    {
        GameUtils.SetLocalStorage("goldWinningStreak", "0");
        GameUtils.SetLocalStorage("goldLosingStreak", "0");
        return null;
    }
}

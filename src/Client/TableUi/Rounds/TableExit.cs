using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The menu's way out of the table. It asks first if a robot would take the seat, or the room would be disbanded.</summary>
static class TableExit
{
    /// <param name="early">Knows whether the player's part in a coin match is over.</param>
    public static void Leave(EarlyFinish early)
    {
        if (Model?.homeInfo is not { } room)
            App.SceneController.EnterHall();
        else if (IsCoinMatch)
            LeaveMatch(early);
        else
            LeaveRoom(room);
    }

    static void LeaveMatch(EarlyFinish early)
    {
        if (Model?.roundInfo is { RoundStatus: (int)RoundStatus.Balance or (int)RoundStatus.Final })
        {
            GameUtils.ExitRoom();
            return;
        }
        if (early.IsShown)
            GameUtils.HomeQuit(false); // gives the seat back; the steps below leave the room
        if (App.ControllerManager.GetController<GameController>(ControllerConst.Game) is not { } logic)
            return;
        if (!logic.GetCanOperate())
        {
            GameUtils.ToastTips("正在开局，开始出牌后才能退出");
            return;
        }
        if (early.HasXueZhanHu)
        {
            early.HasXueZhanHu = false;
            GameUtils.ExitRoom();
        }
        else
            Ask("游戏已经开始，退出后将由\n笨笨的机器人代打，确定退出吗？", GameUtils.ExitRoom);
    }

    static void LeaveRoom(Bean_Home_HomeInfo room)
    {
        if (room.Status == (int)HomeStatus.Uninit)
        {
            if (GameUtils.GetIsHomeOwner())
                Ask("确定解散房间吗？", Disband);
            else
                GameUtils.ExitRoom();
        }
        else if (Model?.roundInfo is { RoundStatus: (int)RoundStatus.Final })
            App.SceneController.EnterHall();
        else
            Ask("是否申请解散房间？", Disband);
    }

    /// <summary>The room may be another one by the time the question is answered.</summary>
    static void Disband() => MahjongSocketCmd.ReqDisassemble(Model?.homeInfo?.HomeId ?? 0);

    static void Ask(string question, TipsFunc leave) =>
        GameUtils.ShowSmallPop(PopUpType.NORMAL, question, sureCallBack: leave, cancelCallBack: () => { });
}

using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Leaving the table: the exit dialogs, and quitting or moving on while the others still play.</summary>
public partial class GameUIView
{
    const float EarlyHeight = -200,
        EarlyAside = 198;

    public SceneObject leaveBtnGroup = null!,
        QuitBtn = null!,
        NextRoundBtn = null!;

    /// <summary>The local player's part in the match is over, so leaving needs no confirmation.</summary>
    [SetByCode]
    public bool HasXueZhanHu;

    /// <summary>The player asked for another table, and waits for the server to free the seat.</summary>
    public static bool IsChangeDesk
    {
        get => Stage.Current.Single<Asked>().ForDesk;
        set => Stage.Current.Single<Asked>().ForDesk = value;
    }

    sealed class Asked
    {
        public bool ForDesk;
    }

    // ---- exit ----

    public void OnExit()
    {
        if (Model?.homeInfo is not { } room)
            App.SceneController.EnterHall(false);
        else if (IsCoinMatch)
            LeaveMatch();
        else
            LeaveRoom(room);
    }

    void LeaveMatch()
    {
        if (Model?.roundInfo is { RoundStatus: (int)RoundStatus.Balance or (int)RoundStatus.Final })
        {
            GameUtils.ExitRoom();
            return;
        }
        if (QuitBtn.ActiveSelf || NextRoundBtn.ActiveSelf)
            GameUtils.HomeQuit(false);
        if (App.ControllerManager.GetController<GameController>(ControllerConst.Game) is not { } logic)
            return;
        if (!logic.GetCanOperate())
        {
            GameUtils.ToastTips("正在开局，开始出牌后才能退出");
            return;
        }
        if (HasXueZhanHu)
        {
            HasXueZhanHu = false;
            GameUtils.ExitRoom();
        }
        else
            GameUtils.ShowSmallPop(
                PopUpType.NORMAL,
                "游戏已经开始，退出后将由\n笨笨的机器人代打？",
                sureCallBack: GameUtils.ExitRoom,
                cancelCallBack: () => { }
            );
    }

    static void LeaveRoom(Bean_Home_HomeInfo room)
    {
        if (room.Status == (int)HomeStatus.Uninit)
        {
            if (GameUtils.GetIsHomeOwner())
                GameUtils.ShowSmallPop(PopUpType.NORMAL, "确定解散房间吗？", sureCallBack: Disband, cancelCallBack: () => { });
            else
                GameUtils.ExitRoom();
        }
        else if (Model?.roundInfo is { RoundStatus: (int)RoundStatus.Final })
            App.SceneController.EnterHall(false);
        else
            GameUtils.ShowSmallPop(PopUpType.NORMAL, "是否申请解散房间？", sureCallBack: Disband, cancelCallBack: () => { });

        // The room may be another one by the time the question is answered.
        static void Disband() => MahjongSocketCmd.ReqDisassemble(Model?.homeInfo?.HomeId ?? 0);
    }

    // ---- after the last result ----

    public void ShowLeaveBtn()
    {
        leaveBtnGroup.SetActive(true);
        HideStartBtn();
    }

    public void HideLeaveBtn() => leaveBtnGroup.SetActive(false);

    void OnLeave()
    {
        TouchItem();
        HideLeaveBtn();
        if (Model is { } table)
        {
            table.ClearScoreFlow();
            table.duijuInfo = null;
        }
        var last = GameUtils.GetTempData("homeInfo") as Bean_Home_HomeInfo;
        PlayerInfoMgr.Instance.EnterHall(true, last?.HomeType == (int)HomeType.FriendGame);
    }

    // ---- the others still play ----

    /// <param name="type">How the local player's part has ended.</param>
    public void ShowQuitBtnBeforGameEnd(EndType type)
    {
        // A seat's flag may still be animating when the round ends.
        if (!IsCoinMatch || Model?.roundInfo is { RoundStatus: not (int)RoundStatus.Playing })
            return;
        var category = Model?.homeInfo?.Category ?? 0;
        var blood = category is (int)GameType.TypeXueZhanDaoDi or (int)GameType.TypeXueLiuChengHe;
        switch (type)
        {
            case EndType.Ron or EndType.Tumo:
                QuitBtn.SetActive(false);
                ShowNextRound(0);
                if (blood)
                    HasXueZhanHu = true;
                break;
            case EndType.Broken:
                QuitBtn.SetActive(true);
                ShowNextRound(EarlyAside);
                if (blood || GameUtils.IsCrazyMjType(category))
                    HasXueZhanHu = true;
                break;
        }
        App.WindowManager.Close(WindowConst.CardRecordWindow);
        App.WindowManager.Close(WindowConst.CardRecordBuyWindow);
    }

    void ShowNextRound(float x)
    {
        NextRoundBtn.SetActive(true);
        NextRoundBtn.Transform.LocalPosition = new Vector3(x, EarlyHeight, 0);
    }

    public void HideQuitBtnBeforGameEnd()
    {
        QuitBtn.SetActive(false);
        NextRoundBtn.SetActive(false);
    }

    void OnQuit() => GameUtils.HomeQuit(false);

    /// <summary>Whoever cannot afford another match is offered coins first, and keeps his seat if he declines them.</summary>
    void OnNextRound()
    {
        if (Room is { } room && !CanGoOn(room))
            NextMatch(GoldEnterType.NextRound, 0);
        else
            LeaveForNextRound();
    }

    /// <summary>The blood battle goes on in any of its rooms, the other games in the same one.</summary>
    static bool CanGoOn(BeanHomeDetail room) =>
        room.category == (int)GameType.TypeXueZhanDaoDi
            ? PlayerInfoMgr.Instance.GetCanPlayServerConfig() != null
            : PlayerInfoMgr.Instance.IsCanEnter(room) == HallEnterResult.Success;

    public void LeaveForNextRound()
    {
        if (Room is { category: not (int)GameType.TypeXueZhanDaoDi })
            IsChangeDesk = true;
        PlayerInfoMgr.Instance.IsChangeDeskClickAndNoMatchStartYet = true;
        App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.NextRoundBeforEnd);
    }

    /// <summary>Continues once the server has released the seat.</summary>
    public void NextRoundByCallBack()
    {
        IsChangeDesk = false;
        CloseSichuanResult();
        NextMatch(GoldEnterType.NextRound, 0);
    }
}

using System.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The next-round and change-table buttons shown after a round, and the countdown to the next one.</summary>
public partial class GameUIView
{
    const float BesideEachOther = 150;
    const string StartGame = "开始游戏";

    public SceneObject startBtnGroup = null!,
        changeDeskBtnGroup = null!;
    public Text labNextRemain = null!;

    readonly PressGuard startPress = new();
    int time;
    Routine? timer;

    /// <param name="time">Seconds until the next round starts by itself; below 1 it waits for the player.</param>
    public void ShowStartBtn(int time)
    {
        if (IsFriendRoom && Model?.roundInfo is not { RoundStatus: (int)RoundStatus.Balance })
            return;
        startBtnGroup.SetActive(true);
        if (time < 1)
        {
            StopStartTimer();
            SetNextRemainText("");
        }
        else
        {
            this.time = time;
            SetNextRemainText($"({time})");
            timer ??= StartRoutine(CountToStart());
        }
        FitStartBtn();
    }

    IEnumerator CountToStart()
    {
        while (true)
        {
            yield return GetWaitForSeconds(1);
            if (time < 1)
                break;
            SetNextRemainText($"({--time})");
        }
        timer = null;
        SetNextRemainText("");
    }

    void StopStartTimer()
    {
        timer?.Stop();
        timer = null;
    }

    void SetNextRemainText(string rest) => labNextRemain.Value = StartGame + rest;

    public void HideStartBtn()
    {
        startBtnGroup.SetActive(false);
        FitStartBtn();
    }

    /// <summary>The same step, under the name that the entry into a friend room or a replay uses.</summary>
    public void HideStarBtn() => HideStartBtn();

    /// <summary>Side by side, or alone in the middle.</summary>
    void FitStartBtn()
    {
        var both = startBtnGroup.ActiveSelf && changeDeskBtnGroup.ActiveSelf;
        if (startBtnGroup.ActiveSelf)
            App.DisplayUtils.SetLocalPosX(startBtnGroup.Transform, both ? BesideEachOther : 0);
        if (changeDeskBtnGroup.ActiveSelf)
            App.DisplayUtils.SetLocalPosX(changeDeskBtnGroup.Transform, both ? -BesideEachOther : 0);
    }

    void OnStartBtn()
    {
        TouchItem();
        if (!WaitsForCoins(StartByCallBack))
            GoOn();
    }

    void StartByCallBack(object? ignored)
    {
        StopWaitingForCoins();
        GoOn();
    }

    /// <summary>Coins that come after the next round has begun must not ask for another.</summary>
    void StopWaitingForCoins()
    {
        App.MessageCenter.RemoveListener(EventConst.BuyGoldCallBack, StartByCallBack);
        App.MessageCenter.RemoveListener(EventConst.BuyGoldCallBack, ChangeDeskByCallback);
    }

    void GoOn()
    {
        if (!startPress.Accept())
            return;
        if (Model?.homeInfo is null)
            GameUtils.OnDataError();
        else if (IsFriendRoom)
            App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.FriendNextRound);
        else if (IsCoinMatch)
        {
            CloseSichuanResult();
            if (Room is { } room)
                Statistic.GoldAgain(room.category.ToString(), room.serverId.ToString());
            NextMatch(GoldEnterType.NextRound, 1);
        }
    }

    public void ShowChangeDesk()
    {
        if (!IsCoinMatch)
            return;
        changeDeskBtnGroup.SetActive(true);
        FitStartBtn();
        NextRoundBtn.SetActive(false);
    }

    public void HideChangeDeskBtn()
    {
        changeDeskBtnGroup.SetActive(false);
        FitStartBtn();
    }

    void OnChangeDesk()
    {
        TouchItem();
        CloseSichuanResult();
        if (!WaitsForCoins(ChangeDeskByCallback))
            NextMatch(GoldEnterType.ChangeDesk, 0);
    }

    void ChangeDeskByCallback(object? ignored)
    {
        StopWaitingForCoins();
        NextMatch(GoldEnterType.ChangeDesk, 0);
    }

    /// <summary>Offers a top-up first; the action continues once it is paid.</summary>
    bool WaitsForCoins(MessageDelegate then)
    {
        if (!App.FirePowerMgr.CheckShowSupplyCoinWindow(true))
            return false;
        StopWaitingForCoins();
        Listen(EventConst.BuyGoldCallBack, then);
        return true;
    }

    void CloseSichuanResult()
    {
        App.WindowManager.Close(WindowConst.ScmjRoundChaJiao);
        ClearScmj();
    }

    /// <summary>
    /// Starts the next match at the same room level; a player whose balance is out of range is offered another room, or coins.
    /// </summary>
    /// <param name="enter">What for.</param>
    /// <param name="sameTable">1 with the same players, 0 with others.</param>
    /// <param name="newQuickStart">False for the older windows, whose way to another room is the older one.</param>
    public static void NextMatch(GoldEnterType enter, int sameTable, bool newQuickStart = true)
    {
        if (Room is not { } room)
            return;
        if (PlayerInfoMgr.Instance.IsCanEnter(room) == HallEnterResult.Success)
        {
            App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.UpgradeRound, sameTable);
            return;
        }
        QuickStartNewMgr.Instance.reset(false);
        QuickStartNewMgr.Instance.enterType = enter;
        if (newQuickStart)
            QuickStartNewMgr.Instance.NewGameQuickStartHandler(new CategoryInfo(room), room.serverId);
        else
            QuickStartNewMgr.Instance.GameQuickStartHandler(new CategoryInfo(room), room.serverId);
    }
}

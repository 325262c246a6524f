using System.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The buttons after a round: start the next one, with its countdown; change the table; leave after the last result.</summary>
public sealed class RoundEndButtons : OverlayElement
{
    const float BesideEachOther = 150;

    public SceneObject startBtnGroup = null!,
        changeDeskBtnGroup = null!,
        leaveBtnGroup = null!;
    public Text labNextRemain = null!;

    readonly PressGuard startPress = new();

    /// <summary>Counts the seconds until the next round starts by itself.</summary>
    Routine? timer;

    /// <summary>What a press goes on with once the coins that it lacks have come.</summary>
    Action? afterCoins;

    public bool IsShown => startBtnGroup.ActiveSelf || changeDeskBtnGroup.ActiveSelf || leaveBtnGroup.ActiveSelf;

    public override void Open() => Listen(EventConst.BuyGoldCallBack, OnCoins);

    public override void Reset()
    {
        afterCoins = null;
        foreach (var group in (SceneObject[])[startBtnGroup, changeDeskBtnGroup, leaveBtnGroup])
            group.SetActive(false);
    }

    // ---- start the next round ----

    /// <param name="time">Seconds until the next round starts by itself; below 1 it waits for the player.</param>
    public void ShowStartBtn(int time)
    {
        if (IsFriendRoom && Model?.roundInfo is not { RoundStatus: (int)RoundStatus.Balance })
            return;
        startBtnGroup.SetActive(true);
        App.ControllerManager.GetController<GameController>(ControllerConst.Game)?.OnCheckUnready();
        timer?.Stop();
        timer = StartRoutine(CountToStart(time));
        FitStartBtn();
    }

    IEnumerator CountToStart(int time)
    {
        yield return Countdown.Run(time, left => SetNextRemainText($"({left})"), last: 0);
        SetNextRemainText("");
    }

    void SetNextRemainText(string rest) => labNextRemain.Value = "继续游戏" + rest;

    public void HideStartBtn()
    {
        startBtnGroup.SetActive(false);
        FitStartBtn();
    }

    void OnStartBtn()
    {
        GameUIView.TouchItem();
        if (!WaitsForCoins(StartNextRound))
            StartNextRound();
    }

    void StartNextRound()
    {
        if (!startPress.Accept())
            return;
        if (Model?.homeInfo is null)
            GameUtils.OnDataError();
        else if (IsFriendRoom)
            App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.FriendNextRound);
        else if (IsCoinMatch)
        {
            NextMatch.CloseSichuanResult();
            if (Room is { } room)
                Statistic.NextMatch(room);
            NextMatch.Start(GoldEnterType.NextRound, sameTable: true);
        }
    }

    // ---- change the table ----

    public void ShowChangeDesk()
    {
        if (!IsCoinMatch)
            return;
        changeDeskBtnGroup.SetActive(true);
        FitStartBtn();
        Overlay.earlyFinish.NextRoundBtn.SetActive(false);
    }

    public void HideChangeDeskBtn()
    {
        changeDeskBtnGroup.SetActive(false);
        FitStartBtn();
    }

    void OnChangeDesk()
    {
        GameUIView.TouchItem();
        NextMatch.CloseSichuanResult();
        if (!WaitsForCoins(ChangeDesk))
            ChangeDesk();
    }

    static void ChangeDesk() => NextMatch.Start(GoldEnterType.ChangeDesk, sameTable: false);

    /// <summary>Puts the start and change-table buttons side by side, or one alone in the middle.</summary>
    void FitStartBtn()
    {
        var both = startBtnGroup.ActiveSelf && changeDeskBtnGroup.ActiveSelf;
        if (startBtnGroup.ActiveSelf)
            App.DisplayUtils.SetLocalPosX(startBtnGroup.Transform, both ? BesideEachOther : 0);
        if (changeDeskBtnGroup.ActiveSelf)
            App.DisplayUtils.SetLocalPosX(changeDeskBtnGroup.Transform, both ? -BesideEachOther : 0);
    }

    // ---- a player who is short of coins ----

    /// <summary>Offers a top-up first; the action continues once it is paid.</summary>
    bool WaitsForCoins(Action then)
    {
        if (!App.FirePowerMgr.CheckShowSupplyCoinWindow(true))
            return false;
        afterCoins = then;
        return true;
    }

    void OnCoins(object? ignored)
    {
        var then = afterCoins;
        afterCoins = null;
        then?.Invoke();
    }

    // ---- leave after the last result ----

    public void ShowLeaveBtn()
    {
        leaveBtnGroup.SetActive(true);
        HideStartBtn();
    }

    public void HideLeaveBtn() => leaveBtnGroup.SetActive(false);

    void OnLeave()
    {
        GameUIView.TouchItem();
        HideLeaveBtn();
        var hasPlayed = Model?.duijuInfo is { Count: > 0 };
        if (Model is { } table)
        {
            table.ClearScoreFlow();
            table.duijuInfo = null;
        }
        var last = GameUtils.GetTempData(GameUtils.LastRoom) as Bean_Home_HomeInfo;
        PlayerInfoMgr.Instance.EnterHall(showHistory: hasPlayed && last?.HomeType == (int)HomeType.FriendGame);
    }
}

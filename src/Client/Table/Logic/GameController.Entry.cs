using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Prepares the views for a waiting friend room or a replay.</summary>
public sealed partial class GameController
{
    /// <param name="myJoin">The local player has just sat down.</param>
    public void EnterFriendRoom(bool myJoin)
    {
        MatchTask.IsCanShowPop = false;
        LeaveResults();
        View?.Clear(false);
        App.ViewManager.Open(ViewConst.GameUI, myJoin);
        if (Overlay is { } overlay)
        {
            overlay.roundEnd.HideStartBtn();
            overlay.roundEnd.HideChangeDeskBtn();
            overlay.SetVisible(true);
            overlay.wallCount.Hide();
            overlay.location.CheckGPS();
        }
        View?.ShowGameTip();
        View?.dashBoard?.ResetDashboard();
    }

    public void EnterReplayRoom()
    {
        MatchTask.IsCanShowPop = false;
        App.ViewManager.Open(ViewConst.GameUI);
        if (Overlay is { } overlay)
        {
            overlay.roundEnd.HideStartBtn();
            overlay.roundEnd.HideChangeDeskBtn();
            overlay.SetVisible(true);
            overlay.wallCount.Hide();
            overlay.rightupGroup.Hide();
            overlay.readyHandButton.Ting?.SetActive(false);
            overlay.UpdateUI();
        }
        View?.HideGameTip();
        InnerReplayDesk(isFirstFrame: true, isStop: false);
        App.WindowManager.Open(WindowConst.Record);
    }

    /// <summary>Draws the table from the model that the replay has filled.</summary>
    /// <param name="isFirstFrame">Also shows the tiles that were laid aside.</param>
    /// <param name="isStop">The replay stands still, so these are not announced.</param>
    public void InnerReplayDesk(bool isFirstFrame, bool isStop)
    {
        if (View is not { } table || Model is not { wallInfo: { } wall, roundInfo: { } round })
            return;
        table.Clear(false);
        table.InitCardWall(wall.OriginCardNum, round.DealerUid, hasAction: false);
        table.UpdateCardWall(wall.OriginCardNum, wall.RemainCardNum, wall.KongCount, isShowGhost: false, hasAction: false);
        table.dashBoard?.UpdateWindInfo();
        table.InnerInitFuuro(); // the own hand stands beside them
        table.ResetHandCard(Model.handCardMap, isShuffled: false, isAni: false);
        table.InitCardRiver();
        table.HideTingMark();
        if (isFirstFrame)
            Overlay?.OnShowHongzhong(!isStop);
    }
}

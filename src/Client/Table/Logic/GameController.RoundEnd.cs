using System.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Round end: play stops at once; the hands and the result follow at the end of the frame.</summary>
public sealed partial class GameController
{
    void OnRoundEnd(object? body)
    {
        if (body is not PbMessage { PushDeskRoundEndInfo: { } end } message)
            return;
        // A level's result comes again with the next connection, in case the first was lost.
        if (end.BeanDeskLevelResultInfo != null && PlayerInfoMgr.Instance.isInResult)
            return;
        EndIntroduction();
        GameResult = 0;
        canOprate = false;
        Model.readyList = [];
        Model.handCardTingInfo = null;
        // The news that the room is closed overtakes the end of its last round.
        if (Model.roundInfo is { RoundStatus: not (int)RoundStatus.Final } round)
            round.RoundStatus = (int)(end.IsFinal ? RoundStatus.Final : RoundStatus.Balance);
        Model.roundStatus = ERoundStatus.RoundEnd;
        PlayerInfoMgr.Instance.isInResult = true;
        RateManager.Instance.CheckResult(message);
        if (View?.GetCompt() != null)
            StartRoutine(Delay_ShowGameEnd(message));
        StartRoutine(Delay_ClearGameEnd());
        if (Overlay is { } overlay)
        {
            overlay.extendMatch.HideExtendRoundBtn();
            overlay.extendMatch.HideExtendRoundCd();
            overlay.extendMatch.HideExtendRoundPop();
            overlay.earlyFinish.Hide();
        }
        Close(WindowConst.ExtendRoundApply);
        App.MessageCenter.Dispatch(EventConst.ClearJinZhongZhao);
    }

    IEnumerator Delay_ShowGameEnd(PbMessage msg)
    {
        yield return GetWaitForEndOfFrame();
        HideKaKongCard(msg);
        View?.GetCompt()?.ShowGameEnd(msg);
    }

    IEnumerator Delay_ClearGameEnd()
    {
        yield return GetWaitForEndOfFrame();
        ClearGameEnd();
    }

    /// <summary>A win that robbed an added kong took its fourth tile away.</summary>
    public void HideKaKongCard(PbMessage msg)
    {
        var robbed =
            msg.PushDeskRoundEndInfo?.BeanDeskRoundItemInfo is { RobbedKong: true } round
                ? round.ResultList.FirstOrDefault(result => result.WinCardInfo != null)?.WinCardInfo
            : msg.PushDeskHuInfo is { RobbedKong: true } win ? win.Card
            : null;
        if (robbed != null)
            View?.HideKaKongCard(Model.GetPlayerRelativeDirection(robbed.Uid), robbed.Cid);
    }

    /// <summary>Clears the countdown, panels and badges of the running turn.</summary>
    public void ClearGameEnd()
    {
        Model.ResetPartnerTrust();
        if (View is { } table)
        {
            table.dashBoard?.StopCountdown();
            table.dashBoard?.OnlyShowWind();
            table.HideActionSelectPanel();
            table.HideCardsSelectPanel();
            table.HideTingMark();
            table.HideCardsTingPanel();
            table.ActionPanel?.HideAllBtns();
        }
        if (Overlay is { } overlay)
        {
            overlay.autoPlay.Show(false);
            overlay.turnLight.Hide();
            overlay.readyHandButton.tingScene = "ClearGameEnd";
            overlay.readyHandButton.UpdateTingTipsBtn(end: true, showEffect: true);
            overlay.seatBadges.HideAbsence();
            overlay.openHands.Show([]);
            TellOwnHand(isOpen: false);
        }
        Model.MingPaiDirList.Clear();
        ClearTingPanel();
    }

    /// <summary>Shows who has confirmed the next round; called when the round's result opens, or the start button that takes its place.</summary>
    public void OnCheckUnready()
    {
        Model.isShowUnready = true;
        Overlay?.seatBadges.ShowPartnersReady(Model.readyList);
        Overlay?.seatBadges.Refresh(); // the others wait for whoever is offline
    }
}

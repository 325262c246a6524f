using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Pushes that do not move the turn: ready-hand data, the ready list, auto-play and profiles.</summary>
public sealed partial class GameController
{
    /// <summary>The update type of a record that refreshes the open panel of waiting tiles; any other closes it.</summary>
    const int ShowPanel = 2;

    void OnTingList(object? body)
    {
        if (body is not PbMessage { PushDeskHandCardTingInfo.BeanDeskHandCardTingInfo: { } ting })
            return;
        using var time = new RunTime("OnTingList");
        Model.handCardTingInfo = ting;
        // IsLastTing describes the hand after its discard; otherwise the record lists the waits of each possible discard.
        if (!ting.IsLastTing)
            View?.ShowTingMark();
        if (Overlay is { } overlay)
        {
            if (ting.IsLastTing)
                overlay.readyHandButton.lastTingInfo = ting;
            overlay.readyHandButton.tingScene = ting.IsLastTing ? "OnTingList-A" : "OnTingList-B";
            overlay.readyHandButton.UpdateTingTipsBtn(end: false, showEffect: true);
        }
        if (View is not { } table)
            return;
        if (ting.UpdateType == ShowPanel)
            table.UpdateCardsTingPanel(cid: 0, isByTips: true);
        else
            table.HideCardsTingPanel();
        table.UpdateHandCardTingFire();
    }

    void OnPlayerReady(object? body)
    {
        if (body is not PbMessage { PushDeskRoundCloseSettle: { } push })
            return;
        Model.readyList = [.. push.UidList];
        var ready = Model.readyList.Contains(GameContext.Uid);
        // Robots are ready while the win is still celebrated; the marks wait until its result has opened.
        if (ready || Model.isShowUnready)
            Overlay?.seatBadges.ShowPartnersReady(Model.readyList);
        if (!ready)
            return;
        AskResults(ResultConst.MyRoundOk);
        Overlay?.OkToclear();
        Overlay?.roundEnd.ShowChangeDesk();
        // With everybody ready the next round begins at once, and the button would only flash up.
        if (Model.readyList.Count == Model.GetPlayerNums())
            Overlay?.roundEnd.HideChangeDeskBtn();
        View?.ClearAway();
    }

    void OnUpdateMyInfo(object? body)
    {
        if (body is not PbMessage { PushDeskPlayerInfo.PartnerInfo: { } seat })
            return;
        if (seat.Uid == GameContext.Uid && Model.roundStatus != ERoundStatus.RoundEnd)
            Overlay?.autoPlay.Show(seat.IsTrust);
        Model.UpdatePartnerInfo(seat);
        Overlay?.seatBadges.ShowAutoPlay(seat.Uid);
    }

    object? ReqAutoPlay(object?[] datas)
    {
        if (Model.deskInfo is { } desk)
            MahjongSocketCmd.SetAutoPlay(desk.HomeId, datas is [true]);
        else
            GameUtils.OnDataError();
        return null;
    }

    void OnPlayerInfoChange(object? body)
    {
        if (body is not PbMessage { PushStagePlayerInfoChange: { PlayerInfo: { } player } push })
            return;
        Model.UpdatePlayerinfoChange(push);
        if (push.CoinChanged && player.Uid == GameContext.Uid && PlayerInfoMgr.Instance.loginData is { } login)
            login.wallet.SetFromPush(push);
        if (!IsFriendRoom)
            App.MessageCenter.Dispatch(EventConst.CLOTH_FRAME_CHANGE);
        else if (Overlay is { } overlay)
        {
            if (Model.GetPlayerNums() > 0)
                overlay.seats.ShowPartners();
            else
                foreach (var seat in GameUtils.GetDirectionArray())
                    overlay.seats.ShowGuest(seat);
        }
    }

    void OnNetDelay(object? body)
    {
        if (body is long delay)
            Overlay?.rightupGroup.UpdateNetStatus(delay);
    }
}

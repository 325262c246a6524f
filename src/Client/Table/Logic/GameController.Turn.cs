/*
 * Applies the server's pushes on turns, draws, discards and offers to the shared Model and shows
 * them on View and Overlay, either of which may be null. The handlers are registered in
 * atTheTable; each matches the push field it needs and ignores a body without it. The public Inner
 * methods take the unwrapped data, so GameScene can reopen a pending prompt after a reload by the
 * same path as a live push. The discard and action prompts record themselves in Model.roundStatus,
 * which another seat's turn sets back to Idle.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>The turns: who acts, draws, discards, and what the local player is offered.</summary>
public sealed partial class GameController
{
    // ---- whose turn it is ----

    void OnLicenceChange(object? body)
    {
        if (body is not PbMessage { PushDeskDoingInfo: { DoingPartner: { } holder } turn })
            return;
        // Set ahead of the win check, so a round whose first push here is a right to win also
        // counts as begun.
        canOprate = true;
        if ((ActionType)turn.LicenceType is ActionType.Ron or ActionType.Tumo)
            return; // a right to win moves no turn
        var seat = Model.GetPlayerRelativeDirection(holder.Uid);
        MarkTurn(seat, turn.CountdownTime);
        // Another seat's turn ends whatever was offered to the local player. On the player's own
        // turn the status and open panels stay as they are.
        if (seat != Direction.Front && View is { } table)
        {
            Model.roundStatus = ERoundStatus.Idle;
            table.HideActionSelectPanel();
            table.HideCardsSelectPanel();
        }
        ShowFanBubble();
    }

    static void MarkTurn(Direction seat, Bean_Desk_CountdownTimeInfo? time)
    {
        View?.dashBoard?.UpdateLicenceOwner(seat);
        // The clock gets a thousandth of the pushed value: 15000 starts it at 15, and a push
        // without a time starts it at 0.
        View?.dashBoard?.StartCountdown((time?.TotalCountdownTime ?? 0) / 1000);
    }

    /// <summary>Asks for the pattern hint bubble of the unlimited-win types.</summary>
    void ShowFanBubble()
    {
        switch ((GameType)(Model.homeInfo?.Category ?? 0))
        {
            // The flag is raised only when the overlay is there to show the bubble, so a turn
            // arriving earlier does not use up the one showing.
            case GameType.TYPE_CRAZYMJ when !GameUtils.checkCzmjFanBubble && Overlay != null:
                GameUtils.checkCzmjFanBubble = true;
                Overlay.rules.UpdateCzmjFanBubble();
                break;
            case GameType.TYPE_CRAZYMJ_BUXIPAI:
                Overlay?.rules.UpdateCzmjBXPFanBubble();
                break;
        }
    }

    void OnPutdownReady(object? body)
    {
        if (body is PbMessage { PushDeskPutdownReady: { } prompt })
            InnerPutDownReady(prompt);
    }

    /// <summary>Shows the discard prompt of any seat.</summary>
    public void InnerPutDownReady(Push_Desk_Putdown_Ready info)
    {
        // Without a view nothing changes, not even roundStatus, unlike the action prompts below,
        // which set it regardless.
        if (View is not { } table)
            return;
        var seat = Model.GetPlayerRelativeDirection(info.Uid);
        MarkTurn(seat, info.CountdownTime);
        Model.roundStatus = ERoundStatus.ReadyPutdown;
        table.HideActionSelectPanel();
        table.HideCardsSelectPanel();
        // ReadyPutdown is set for any seat's prompt, but only the local player's hand gets its
        // right-hand tile set apart.
        if (seat != Direction.Front)
            return;
        table.SeparateRightHandCardForPutdown();
    }

    // ---- draws and discards ----

    void OnSelfPickup(object? body)
    {
        if (body is not PbMessage { PushDeskNewPickupCardInfo: { } draw })
            return;
        // Must come before Drawn: IsFromFarEnd compares the push with the wall the model knew
        // before this draw. With 1 kong known and 2 in the push the tile comes from the far end;
        // with equal counts, or no known wall, it does not.
        View?.DoPickup(draw, Direction.Front, IsFromFarEnd(draw.WallInfo), checkCardCount: true);
        Drawn(GameContext.Uid, draw.BeanCardHandCardInfo, draw.WallInfo);
    }

    void OnOtherPickup(object? body)
    {
        if (body is not PbMessage { PushDeskNewPickupCardOthersInfo: { } draw })
            return;
        using var time = new RunTime("OnOtherPickup");
        View?.DoPickup(draw, Model.GetPlayerRelativeDirection(draw.OnwerUid), IsFromFarEnd(draw.WallInfo), checkCardCount: true);
        // The tile is passed as null, so the model learns only who drew and how the wall stands.
        Drawn(draw.OnwerUid, null, draw.WallInfo);
    }

    /// <summary>The replacement draw after a kong comes from the far end of the wall.</summary>
    bool IsFromFarEnd(Bean_Desk_Wallnfo? wall) => Model.wallInfo is { } known && wall != null && known.KongCount < wall.KongCount;

    void Drawn(long uid, Bean_Card_HandCardInfo? tile, Bean_Desk_Wallnfo? wall)
    {
        // A push without wall data leaves the shown count alone, yet the draw still reaches the
        // model.
        if (wall != null)
            Overlay?.wallCount.Show(wall.RemainCardNum);
        Model.TakeDraw(uid, tile, wall);
    }

    void onPutDown(object? body)
    {
        if (body is not PbMessage { PushDeskNewPutdownCardInfo: { BeanCardRiverCardInfo: { } tile } discard })
            return;
        using var time = new RunTime("OnPutDown");
        // With no round in the model the discard is dropped whole, before the view, model or
        // overlay is touched.
        if (Model.roundInfo is not { } round)
        {
            GameUtils.OnDataError();
            return;
        }
        canShowDealerTip = false;
        View?.DoPutDown(discard, isQuick: false);
        Model.TakeDiscard(tile);
        if (Overlay is not { } overlay)
            return;
        var seat = Model.GetPlayerRelativeDirection(tile.Uid);
        overlay.laidAside.Add(seat, tile.Cid, discard.BeanCardHandCardLineInfo);
        // Under auto play the player's own discard may arrive while an offer is still on screen,
        // so the panel is closed here.
        if (seat == Direction.Front && overlay.autoPlay.IsOn)
            View?.HideActionSelectPanel();
    }

    // ---- what the local player may do ----

    void OnPickupAction(object? body)
    {
        if (body is PbMessage { PushDeskActionPickupInfo: { } offer })
            InnerActionPickup(offer.CountdownTime?.TotalCountdownTime ?? 0, offer);
    }

    /// <summary>Offers the actions on the player's own draw. Only in a coin match may the player decline by discarding.</summary>
    public void InnerActionPickup(float countdownTime, Push_Desk_ActionPickupInfo info)
    {
        View?.dashBoard?.StartCountdown(countdownTime / 1000);
        View?.ShowActionSelectPanel(info);
        // Outside a coin match this is the same status that a claim on a discard sets.
        Model.roundStatus = IsCoinMatch ? ERoundStatus.PickUpWaitActionConfirm : ERoundStatus.WaitActionConfirm;
    }

    void OnPutdownAction(object? body)
    {
        if (body is PbMessage { PushDeskActionPollingInfo: { } offer })
            InnerActonPolling(offer.CountdownTimeInfo?.TotalCountdownTime ?? 0, offer);
    }

    /// <summary>Claims on another's discard.</summary>
    public void InnerActonPolling(float counttime, Push_Desk_ActionPollingInfo info)
    {
        View?.dashBoard?.StartCountdown(counttime / 1000);
        View?.ShowActionSelectPanel(info);
        Model.roundStatus = ERoundStatus.WaitActionConfirm;
    }

    void OnSelectCardInfo(object? body)
    {
        // The target tile is converted to the river type, which a reload passes straight from the
        // model.
        if (body is PbMessage { PushDeskDoingSelectCardListInfo: { } choice })
            InnerSelectCardInfo(
                choice.CountdownTime?.TotalCountdownTime ?? 0,
                choice.SelectCardList,
                GameUtils.ChangeToHandRiverInfo(choice.TargetCard)
            );
    }

    /// <summary>Asks which group of tiles an action should use.</summary>
    public void InnerSelectCardInfo(float countdownTime, IReadOnlyList<Bean_Desk_SelectCardInfo> info, Bean_Card_RiverCardInfo? targetCard)
    {
        View?.dashBoard?.StartCountdown(countdownTime / 1000);
        // An empty list still restarts the clock but opens no panel. roundStatus is not set here;
        // the reload sets WaitSelectCard itself after calling.
        if (info.Count > 0)
            View?.ShowCardsSelectPanel(info, targetCard);
    }

    void OnHuScore(object? body)
    {
        if (body is PbMessage { PushDeskHuMultiInfo: { } win })
            Model.huScore = win.Multi;
    }

    /// <summary>A player let a win pass, for a higher one later.</summary>
    void OnGuoHu(object? body)
    {
        // The pushed count replaces the player's entry: 2 after 1 leaves 2, not 3.
        if (body is not PbMessage { PushDeskGuoHu: { } pass })
            return;
        (Model.guoHuCountMap ??= [])[pass.Uid] = pass.Count;
        var seat = Model.GetPlayerRelativeDirection(pass.Uid);
        if (pass.Uid == GameContext.Uid)
        {
            Overlay?.passedWins.HideCount();
            Overlay?.passedWins.Show(pass.Count);
        }
        // The count above is kept for the local uid, while the effect and music go by the seat at
        // the front.
        if (seat != Direction.Front)
            return;
        if (View?.gameAniView is { } effects)
        {
            effects.Object.SetActive(true);
            effects.PlayGuoHuSpine(pass.Count);
        }
        App.AudioManager.PlayGameBgm(AudioPath.GameBgmHu, isMatch: false);
    }
}

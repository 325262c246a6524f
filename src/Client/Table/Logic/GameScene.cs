using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// The table's scene. A fresh table only opens its view, and the server's pushes build it. After a reload the whole table is built
/// from the model: when the scene starts, or in place.
/// </summary>
public class GameScene : BaseScene
{
    const string Over = "房间已经结束，请退出房间";

    public override SceneConst GetSceneKey() => SceneConst.Game;

    static GameController? Logic => App.ControllerManager.GetController<GameController>(ControllerConst.Game);

    protected override void OnStart()
    {
        Overlay?.SetVisible(false);
        if (PlayerInfoMgr.Instance.isReloadStatus)
            ReLoad();
        else
            App.ViewManager.Open(ViewConst.Game);
        base.OnStart();
    }

    /// <summary>Rebuilds the table according to the room's status.</summary>
    public void ReLoad()
    {
        PlayerInfoMgr.Instance.isReloadStatus = false;
        if (Model?.homeInfo is { Status: (int)HomeStatus.PlayerReady } && IsCoinMatch && GameMatchController.IsSearching)
            return; // the search goes on, and what the player presses there counts
        GameMatchController.CloseMatchWindow();
        View?.matchController?.Clear();
        if (Model is not { homeInfo: { } room } model)
            return;
        if (model.reload is { } state)
            Countdowns.TakeOffWait(state); // the scene took time to load
        // The refresh below shows them again if that vote is still open.
        Close(WindowConst.ExtendRoundApply);
        Overlay?.extendMatch.HideExtendRoundCd();
        Show(room, model);
        if (model.deskInfo?.DisbandApplyInfo is { } vote)
            App.WindowManager.Open(WindowConst.DisbandVote, vote);
        else
            Close(WindowConst.DisbandVote);
        RefreshMap();
    }

    void Show(Bean_Home_HomeInfo room, GameModel model)
    {
        var diceLie = model.roundStatus == ERoundStatus.Dice;
        model.roundStatus = ERoundStatus.Idle;
        switch ((HomeStatus)room.Status)
        {
            case HomeStatus.Uninit:
                App.ViewManager.Open(ViewConst.Game);
                View?.UpdateGameType();
                App.ViewManager.Open(ViewConst.GameUI);
                Overlay?.UpdateUI();
                ClearTingPanel();
                break;
            case HomeStatus.PlayerReady or HomeStatus.DataLoaded:
                model.roundStatus = ERoundStatus.Preplay;
                OpenEmpty();
                Overlay?.location.HideGPS();
                if (diceLie && model.diceInfo is { } dice)
                    RebuildWall(model, dice);
                AskResults(ResultConst.MyRoundOk, false); // the next round has begun while he was away
                PlayerInfoMgr.Instance.isInResult = false;
                break;
            case HomeStatus.Doing:
                App.ViewManager.Open(ViewConst.GameUI);
                Overlay?.autoPlay.Show(false);
                Overlay?.location.HideGPS();
                View?.LayHorses(quietly: true);
                UpdateView(model);
                View?.TryOpenActionMingpai();
                break;
            case HomeStatus.Done:
                GameUtils.ToastTips(Over);
                OpenEmpty();
                App.SceneController.RunSceneNext(SceneConst.Hall); // this scene may still be on its way in
                break;
            default:
                ClearTingPanel();
                break;
        }
    }

    /// <summary>The wall stands from the throw of the dice on, but the server's state has it only after the deal.</summary>
    static void RebuildWall(GameModel model, Push_Desk_DiceInfo dice)
    {
        model.roundStatus = ERoundStatus.Dice;
        View?.InitCardWall(dice.OriginCardNum, dice.DealerUid, hasAction: false);
        Overlay?.wallCount.Show(dice.OriginCardNum);
        Overlay?.dealer.Show();
    }

    static void OpenEmpty()
    {
        App.ViewManager.Open(ViewConst.Game);
        View?.Clear(false);
        App.ViewManager.Open(ViewConst.GameUI);
        Overlay?.Reset(false);
        Overlay?.UpdateUI();
        ClearTingPanel();
    }

    // ---- a running or just-ended round ----

    void UpdateView(GameModel model)
    {
        var before = View?.GetIFrontHandView();
        var (raised, selected) = (before?.UpCard?.GetCardInfo()?.Sid, before?.SelectCard?.GetCardInfo()?.Sid);
        CardManager.Instance.HideCards();
        App.ViewManager.Open(ViewConst.Game);
        App.ViewManager.Open(ViewConst.GameUI);
        Overlay?.SetVisible(true);
        View?.HideGameTip();
        View?.Clear(true);
        if (model.wallInfo is { } wall && model.roundInfo is { } round)
            View?.InitCardWall(wall.OriginCardNum, round.DealerUid, hasAction: false);
        RunAfterInitCardWall(model);
        if (model.roundInfo is not { RoundStatus: (int)RoundStatus.Playing } || View?.GetIFrontHandView() is not { } hand)
            return;
        // What the player has raised stays raised, and the next tap on it still discards it.
        if (raised != null && hand.GetCardObj(raised.Value) is { } card)
            hand.SetUpCard(card);
        if (selected != null)
            hand.SetSelectCard(hand.GetCardObj(selected.Value));
    }

    void RunAfterInitCardWall(GameModel model)
    {
        var wildTiles = model.homeInfo is { } room && !GameUtils.IsCrazyMjType(room.Category) ? model.wallInfo?.GhostList : null;
        View?.InnerInitFuuro(); // the own hand stands beside them
        Logic?.GameStartUpdateView(isNormaling: false, isShuffled: false, isAni: false);
        View?.InnerShowPoint(model.riverInfo?.LastRiverCardInfo);
        Overlay?.UpdateUI();
        Overlay?.dealer.Show();
        if (wildTiles != null)
            Overlay?.wildTiles.DisplayGhostCard(wildTiles);
        View?.OnUpdateView();
        UpdateCardAndSeclect(model);
        // The results and prompts may have cleared these.
        Overlay?.dealer.Show();
        if (wildTiles != null && model.roundInfo is { } round && !round.RoundOkList.Contains(GameContext.Uid))
            Overlay?.wildTiles.DisplayGhostCard(wildTiles);
        UpdateLicence(model);
        PlayerInfoMgr.Instance.isInResult = false;
    }

    /// <summary>Reopens the pending result or prompt.</summary>
    void UpdateCardAndSeclect(GameModel model)
    {
        model.isShowUnready = false;
        if (model.roundInfo is { RoundStatus: (int)RoundStatus.Balance } ended)
            ShowRoundEnd(model, ended);
        else if (model.roundInfo is { RoundStatus: (int)RoundStatus.Playing })
            ShowRound(model);
        View?.ShowTingMark();
        View?.UpdateHandCardTingFire();
        if (Overlay is { } overlay)
        {
            overlay.readyHandButton.lastTingInfo = model.lastTingInfo;
            overlay.readyHandButton.tingScene = "UpdateCardAndSeclect";
            overlay.readyHandButton.UpdateTingTipsBtn(end: false, showEffect: false);
        }
        Logic?.GetCompt()?.OnHomeReload(null);
    }

    // ---- between two rounds ----

    static void ShowRoundEnd(GameModel model, Bean_Desk_RoundInfo round)
    {
        model.isShowUnready = true;
        if (round.RoundOkList.Contains(GameContext.Uid))
        {
            Overlay?.Reset(false);
            model.readyList = [.. round.RoundOkList];
            Overlay?.seatBadges.ShowPartnersReady(model.readyList);
            View?.Clear(false);
            Logic?.GetLiushuiDuiju(model.roundEndInfo);
            AskResults(ResultConst.MyRoundOk);
            return;
        }
        Close(WindowConst.GameLiuShui, WindowConst.GameLiuShuiOld, WindowConst.GameLiuShuiOld2);
        if (!Stage.Current.Host.System.Minimised)
            UnreadResult.Report(model.homeInfo?.HomeId ?? 0);
        var end = new PbMessage { PushDeskRoundEndInfo = model.roundEndInfo };
        if (IsCoinMatch && IsDrawn(model.roundEndInfo))
        {
            // No result window opens, so the overlay has to offer the next round.
            Logic?.ClearGameEnd();
            Overlay?.seats.ShowBalances();
            Overlay?.roundEnd.ShowStartBtn(0);
            Overlay?.roundEnd.ShowChangeDesk();
        }
        else
            OpenResult(model, end);
        if (IsCoinMatch)
        {
            Overlay?.seatBadges.ShowPartnersReady(round.RoundOkList);
            // The horses' window brings them to the table itself.
            if (model.roundEndInfo is { } ended && !App.WindowManager.IsShow(WindowConst.Kaima))
                View?.showKaimaInfo(ended, delay: 0);
        }
        Logic?.HideKaKongCard(end);
        View?.GetCompt()?.ShowAllHandCardForReconnet(end);
    }

    /// <summary>Whether nobody won. An empty wall in Sichuan does not count, since its rounds go on after wins.</summary>
    static bool IsDrawn(Push_Desk_RoundEndInfo? end) =>
        (end?.BeanDeskRoundItemInfo?.EndType ?? end?.BeanDeskGZMJRoundItemInfo?.EndType) == (int)EndType.WallEmpty;

    static void OpenResult(GameModel model, PbMessage end)
    {
        var area = GameUtils.GetPlayType(PlayerInfoMgr.Instance.GetGameType());
        if (area == PlayType.AreaGz)
            return; // The Guizhou games have no result windows.
        var sichuan = area == PlayType.AreaSc;
        if (IsCoinMatch)
            AskResults(sichuan ? ScmjResultConst.OpenResult : ResultConst.OpenResult, end, true);
        else if (IsFriendRoom)
            AskResults(sichuan ? ScmjResultConst.OpenRoundResult : ResultConst.OpenRoundResult, end, true);
        Logic?.GetLiushuiDuiju(model.roundEndInfo);
    }

    // ---- in the middle of a round ----

    static void ShowRound(GameModel model)
    {
        AskResults(ResultConst.MyRoundOk, false);
        if (Logic is not { } logic)
            return;
        if (model.journalAccountInfoList is { } journal)
            logic.EncodeLiushui(journal);
        if (model.licenceInfo is not { LicenceOwner: { } owner } licence)
            return;
        logic.ResumeTurns();
        if (licence.HuMulti != 0)
            model.huScore = licence.HuMulti;
        var offered = licence.ActionInfo;
        if (owner.LicenceStatus == (int)LicenceStatus.Polling)
        {
            // The claims are the local player's own, whoever's turn it is.
            if (offered?.ActionMap is { Count: > 0 } claims)
                logic.InnerActonPolling(offered.CountdownTime, new() { ActionMap = { claims }, RiverCardInfo = offered.RiverCardInfo });
        }
        else if (owner.LicenceStatus == (int)LicenceStatus.Doing && owner.PartnerInfo?.Uid == GameContext.Uid)
            switch ((ActionStatus)owner.ActionStatus)
            {
                case ActionStatus.PutdownReady:
                    logic.InnerPutDownReady(
                        new()
                        {
                            Uid = GameContext.Uid,
                            CountdownTime = new() { TotalCountdownTime = owner.CountdownTime },
                        }
                    );
                    model.roundStatus = ERoundStatus.ReadyPutdown;
                    break;
                case ActionStatus.PickupActWait when offered != null:
                    logic.InnerActionPickup(offered.CountdownTime, new() { ActionMap = { offered.ActionMap } });
                    break;
                case ActionStatus.SelectReady:
                    logic.InnerSelectCardInfo(owner.CountdownTime, licence.CanSelectCardList, model.lastRiverCardInfo);
                    model.roundStatus = ERoundStatus.WaitSelectCard;
                    break;
            }
    }

    /// <summary>Whose turn it is. Only among friends does the clock start now, elsewhere with the next push.</summary>
    static void UpdateLicence(GameModel model)
    {
        if (View?.dashBoard is not { } dashBoard)
            return;
        if (model.licenceInfo is not { LicenceOwner: { } owner } licence)
        {
            // The clock of a round that ended meanwhile would run on into the next one. While a suit is chosen it counts the time for that.
            if (model.deskInfo is not { ShortCardInfo: not null })
                dashBoard.OnlyShowWind();
            return;
        }
        var (uid, time) = owner.PartnerInfo is { } partner
            ? (partner.Uid, owner.CountdownTime)
            : (model.lastRiverCardInfo?.Uid ?? 0, licence.ActionInfo?.CountdownTime ?? 0);
        var seat = model.GetPlayerRelativeDirection(uid);
        if (seat == Direction.Unknown)
            return;
        dashBoard.UpdateLicenceOwner(seat);
        if (IsFriendRoom)
            dashBoard.StartCountdown(time / 1000);
    }
}

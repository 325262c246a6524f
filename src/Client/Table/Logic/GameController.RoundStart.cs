using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Round start: matching, room ready, seats, dice and deal.</summary>
public sealed partial class GameController
{
    /// <summary>"You are the dealer" may show, until the first discard.</summary>
    public bool canShowDealerTip;

    void OnMatchStart(object? body)
    {
        if (body is not PbMessage { ResHomeMatch: { } match })
            return;
        ResetLiushui();
        Model.readyList = [];
        Model.roundStatus = ERoundStatus.Match;
        View?.Clear(false);
        if (GameMatchController.IsNewMatch())
            View?.StartMatch();
        GameMatchController.OpenMatchWindow(match);
        if (Overlay is { } overlay)
        {
            overlay.SetVisible(false);
            overlay.seatBadges.ReadyIconVisible(false);
            overlay.roundEnd.HideStartBtn();
            overlay.roundEnd.HideChangeDeskBtn();
            overlay.readyHandButton.Ting?.SetActive(false);
        }
        View?.UpdateBaseScore();
        View?.dashBoard?.ResetDashboard();
        View?.ShowGameTip();
        LeaveResults();
    }

    void OnReqGoldMatch(object? body) => GameMatchController.OpenMatchWindow();

    /// <summary>Resets the result flags of the previous round.</summary>
    static void LeaveResults()
    {
        PlayerInfoMgr.Instance.isInResult = false;
        CaiShenJiangLinMgr.Instance.IsChangingScene = false;
    }

    void OnGameReadyGo(object? body)
    {
        if (body is not PbMessage { PushStageHomeGo.HomeInfo: { } room })
            return;
        ResetLiushui();
        GameContext.homeid = room.HomeId;
        if (!GameMatchController.IsNewMatch() || IsFriendRoom)
            Close(WindowConst.MatchWindow, WindowConst.NewMatchWindow);
        PlayerInfoMgr.Instance.SetGameType((GameType)room.Category, false);
        Model.homeInfo = room;
        (Model.roundInfo, Model.deskInfo) = (null, null);
        Model.roundStatus = ERoundStatus.Preplay;
        (Model.isShowUnready, Model.IsClickChangeDesk, Model.IsVoting) = (false, false, false);
        if (IsFriendRoom)
        {
            foreach (var player in room.JoinPlayerMap.Values)
                player.Status = (int)PlayerStatus.PlayerStatusPlaying;
            Overlay?.rules.ShowRuleGuideEffect(time: 0, isIgnore: true); // 0: for its usual few seconds
        }
        LeaveResults();
        PlayerInfoMgr.Instance.IsChangeDeskClickAndNoMatchStartYet = false;
        View?.HideGameTip();
    }

    // ---- the seats ----

    void OnGamePrePlay(object? body)
    {
        if (body is not PbMessage { PushHomeHomePrePlay: { } push })
            return;
        MatchTask.IsCanShowPop = false;
        QuickStartNewMgr.Instance.enterType = GoldEnterType.None; // coins that are claimed from now on ask for no other table
        Model.ShowTingEffected = false;
        ResetLiushui();
        Model.ResetPartnerListInfo(push.PartnerListInfo);
        Model.roundStatus = ERoundStatus.Preplay;
        View?.ClearAway();
        View?.dashBoard?.ResetDashboard(); // the last round's winds, and its clock if the player was offline as it ended
        View?.InitCardRiverPos();
        // One leads over to the table, the other may ask whether to end the friends' match.
        App.WindowManager.CloseOthers(IsFriendRoom ? WindowConst.SmallPopWindow : WindowConst.NewMatchWindow);
        PresentStart(push.PartnerListInfo);
        if (Overlay != null)
            InvokeLater(OfferLocationCheck, LocationCheckDelay);
        LeaveResults();
        Model.RememberGame(PlayerInfoMgr.Instance.GetGameType());
    }

    /// <summary>Opens the start window, after the match effect if the new matching presentation is on.</summary>
    void PresentStart(IReadOnlyList<Bean_Desk_PartnerInfo> seats)
    {
        if (!GameMatchController.IsNewMatch() || IsFriendRoom)
            Start();
        else if (App.WindowManager.GetWindow<NewMatchWindow>(WindowConst.NewMatchWindow) is { } match)
            match.ShowMatchEffect(seats, EndSearch);
        else
            EndSearch();

        void EndSearch()
        {
            if (View is { matchController.isEndPos: false } table)
            {
                OnGamePrePlayInner();
                table.ShowStartEffect(() =>
                {
                    App.WindowManager.Open(WindowConst.GameStartWindow);
                    Overlay?.FadeIn();
                });
            }
            else
                Start();
        }

        void Start()
        {
            OnGamePrePlayInner();
            App.WindowManager.Open(WindowConst.GameStartWindow);
        }
    }

    /// <summary>Prepares the overlay for a new round. The start window shows it.</summary>
    public void OnGamePrePlayInner()
    {
        App.ViewManager.Open(ViewConst.GameUI);
        if (Overlay is { } overlay)
        {
            overlay.Reset(false);
            overlay.wallCount.Hide();
            overlay.SetVisible(false);
            overlay.seatBadges.HideOffline();
            overlay.UpdateUI();
            overlay.location.HideGPS();
        }
        ClearTingPanel();
    }

    /// <summary>The location check is sold by the match: whoever has no card left is told so.</summary>
    static void OfferLocationCheck()
    {
        var session = PlayerInfoMgr.Instance;
        var paidFor = VipMgr.Instance.GetIsVip() || session.GetServerTime(false) / 1000 < (session.loginData?.cardInfo.endTime ?? 0);
        if (paidFor)
            Overlay?.locationTest.PopGpsTest();
        else
            ProtectMgr.Instance.GetRoundCardNum(cards =>
            {
                // The last card may have been spent on this very match.
                if (cards >= 1 || ProtectMgr.IsCardInUse)
                    return;
                Overlay?.locationTest.PopGpsTest();
                Overlay?.location.ShowGPSUseTip(false);
            });
    }

    // ---- dice and deal ----

    void OnDiceInfo(object? body)
    {
        if (body is not PbMessage { PushDeskDiceInfo: { } dice })
            return;
        MahjongSocketCmd.ReqPlayerPowerInfo();
        Model.readyList = [];
        Model.isShowUnready = false;
        ResetLiushui();
        canShowDealerTip = true;
        Model.ResetDiceInfo(dice);
        if (View is not { } table)
            return;
        table.ClearAway();
        var roundBefore = Model.roundInfo;
        CardManager.Instance.LoadCardPrefab(() => BuildWall(dice, dealt: Model.roundInfo != roundBefore));
    }

    /// <summary>Runs when the tile template has loaded. Skips an outdated round, and skips the animation if the deal came first.</summary>
    void BuildWall(Push_Desk_DiceInfo dice, bool dealt)
    {
        if (Model.diceInfo != dice || View is not { } table)
            return;
        if (dealt)
        {
            table.InitCardWall(dice.OriginCardNum, dice.DealerUid, hasAction: false);
            GameStartUpdateView(isNormaling: false, isShuffled: false, isAni: false);
            return;
        }
        table.InitCardWall(dice.OriginCardNum, dice.DealerUid, hasAction: true);
        Overlay?.Reset(true);
        Overlay?.wallCount.Show(dice.OriginCardNum);
        table.dashBoard?.OnDice(dice);
        Model.roundStatus = ERoundStatus.Dice;
        LeaveResults();
        ClearTingPanel();
    }

    void OnGameStart(object? body)
    {
        if (body is not PbMessage { ResHomeHomePlay: { } deal })
            return;
        MatchTask.IsCanShowPop = false;
        Model.ResetGameInfo(deal);
        if (Model.homeInfo?.Category == (int)GameType.TYPE_CRAZYMJ_BUXIPAI)
            Overlay?.rules.czmjBXPFanBtn.SetActive(true);
        Model.roundStatus = ERoundStatus.HomePlay;
        RememberRoom();
        if (Model.diceInfo is not { OriginCardNum: > 0 })
            BuildMissedWall();
        GameUtils.showFrontHandGhost = !WaitsForWildTiles();
        ResetLiushui();
        GameStartUpdateView(isNormaling: true, isShuffled: true, isAni: true);
        App.MessageCenter.Dispatch(EventConst.UpdateOpenJiPaiQi, false);
        if (Overlay is { } overlay)
        {
            overlay.roundCountGroup.Refresh();
            overlay.rules.ShowYakuBubbleAniIfNeed();
            overlay.carnival.ShowTips();
            NewSkinMgr.Instance.ShowRoomTips(true);
            PlayOwnBlessing(deal.TmpEmotionInfo);
        }
        LeaveResults();
        QuickStartNewMgr.Instance.reset(false);
        if (Room is { } server)
            QuickStartNewMgr.LastServer = server.serverId;
        App.AlmsMgr.PrepareReliefInfo();
        App.AudioManager.PlayGameBgm("", isMatch: false);
        ClearTingPanel();
    }

    /// <summary>Builds the wall when the dice push was missed during a reconnect.</summary>
    void BuildMissedWall()
    {
        if (Model is not { wallInfo: { } wall, roundInfo: { } round })
            return;
        Model.ResetDiceInfo(
            new()
            {
                DiceInfo = wall.DiceInfo,
                DealerUid = round.DealerUid,
                OriginCardNum = wall.OriginCardNum,
            }
        );
        View?.InitCardWall(wall.OriginCardNum, round.DealerUid, hasAction: false);
        Overlay?.dealer.Show();
    }

    static void RememberRoom()
    {
        var kind = GameUtils.GetHomeType();
        var records = App.HistoryRecordManager;
        records.LastHomeType = kind;
        records.PlayedForCoins = kind == HomeType.GoldGame;
        if (kind is HomeType.GoldGame or HomeType.FriendGame)
            records.LastPlayHomeType = kind;
    }

    /// <summary>In most games the hand marks its wild tiles only after they have been turned up.</summary>
    bool WaitsForWildTiles() =>
        Model is { homeInfo: { } room, wallInfo.GhostList.Count: > 0 }
        && room.Category is not ((int)GameType.TypeBaiDaJiHu or (int)GameType.TypeHuiZhouZhuangGuiPai)
        && !GameUtils.IsCrazyMjType(room.Category);

    /// <summary>Replays the local player's active blessing over their avatar.</summary>
    internal static void PlayOwnBlessing(IReadOnlyList<Bean_Desk_TmpEmotion> blessings)
    {
        if (blessings is [var first, ..] && first.Uid == GameContext.Uid)
            BlessMgr.Instance.PlayBless(BlessMgr.Instance.GetBlessData(first.ItemId), 1);
    }

    /// <summary>Draws the dealt table from the model.</summary>
    /// <param name="isNormaling">The wall shows the wild tiles.</param>
    /// <param name="isShuffled">The hands come shuffled, as from a deal.</param>
    /// <param name="isAni">Play the animations.</param>
    public void GameStartUpdateView(bool isNormaling, bool isShuffled, bool isAni)
    {
        if (View is { } table)
        {
            table.dashBoard?.UpdateWindInfo();
            table.ResetHandCard(Model.handCardMap, isShuffled, isAni);
            table.InitCardRiver();
            table.UpdateBaseScore();
            if (Model.wallInfo is { } wall)
                table.UpdateCardWall(wall.OriginCardNum, wall.RemainCardNum, wall.KongCount, isNormaling, isAni);
        }
        // In games with no phase between the deal and the first discard.
        if (
            Model.homeInfo is { } room
            && (GameUtils.GetPlayType((GameType)room.Category) == PlayType.AreaGz || GameUtils.IsWuXianHuType(room.Category))
        )
            ApplyFunc(GameConst.ShowDealerTip);
        if (Overlay is not { } overlay)
            return;
        EarlyFinish.IsChangeDesk = false;
        overlay.OnShowHongzhong(isShuffled);
    }

    // ---- tips ----

    /// <summary>A dealer who can win or declare a kong is not told to discard.</summary>
    object? ShowDealerTip(object?[] datas)
    {
        if (canShowDealerTip && Model.roundInfo?.DealerUid == GameContext.Uid)
            Overlay?.notices.Say(
                NoticeRank.Action,
                "您是庄家，请优先出牌",
                () => canShowDealerTip && View?.ActionPanel is not { IsOffering: true }
            );
        return null;
    }

    /// <summary>A win with the dealt hand cuts short what still introduces the round.</summary>
    internal void EndIntroduction()
    {
        canShowDealerTip = false;
        Close(WindowConst.ShowGhost);
    }

    object? ShowGhostTip(object?[] datas)
    {
        Overlay?.notices.Say(NoticeRank.Action, "鬼牌不能打出，不能吃、碰、杠");
        return null;
    }
}

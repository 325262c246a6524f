using Google.Protobuf;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>The action panel, the hand masks that go with it, and melds.</summary>
public partial class GameView
{
    const float KongTime = 1;

    // ---- offers ----

    /// <summary>Opens the action panel and greys out the hand tiles that take no part in the offer.</summary>
    public virtual void ShowActionSelectPanel(IMessage msg)
    {
        HideBestChoose();
        cardSelectView?.Object.SetActive(false); // the tiles for an answer that the player has taken back
        OpenActionSelectView(msg, GetIFrontHandView()?.SortNow() ?? 0); // dealt tiles would slide along under the buttons
        if (IsWinOffered)
            HideTingMark();
        switch (msg)
        {
            case Push_Desk_ActionPickupInfo draw
                when draw.ActionMap.ContainsKey((int)ActionType.KaKong) || draw.ActionMap.ContainsKey((int)ActionType.AnKong):
                GetFrontHandViewAbility()?.ShowShortCardMask();
                break;
            case Push_Desk_ActionPollingInfo { RiverCardInfo: { } discard } claim
                when claim.ActionMap.ContainsKey((int)ActionType.Pon) || claim.ActionMap.ContainsKey((int)ActionType.MinKong):
                SetHandCardMask(true, [discard.Cid]);
                break;
        }
    }

    /// <summary>The action panel that this player gets: the newer or the classic one.</summary>
    public BaseActionSelectView? ActionPanel =>
        actionSelectViewOld != null && ActionSelectViewOld.IsChosen ? actionSelectViewOld : actionSelectView;

    /// <summary>The arrows over the hand would stick out from under the buttons of a win, and advise against it.</summary>
    bool IsWinOffered => ActionPanel is { IsOffering: true } panel && panel.HasHu();

    void OpenActionSelectView(params object?[] datas) => OpenPanel(ActionPanel, datas);

    static void OpenPanel(BaseActionSelectView? panel, params object?[] datas)
    {
        if (panel == null)
            return;
        panel.Object.SetActive(true);
        panel.Open(datas);
    }

    /// <summary>Closes the action panel, unless the open-hand button is still on offer after the player's draw.</summary>
    public virtual void CloseActionSelectView()
    {
        if (!(GameUtils.IsShowMingPai() && IsFrontPickup) && !App.ConnManager.CheckTryMingpai())
            actionSelectView?.Close([]);
        actionSelectViewOld?.Close([]);
    }

    public virtual void CheckCloseActionPanel()
    {
        if (ActionPanel?.HasHu() == false)
            HideActionSelectPanel();
    }

    public virtual void HideActionSelectPanel()
    {
        CloseActionSelectView();
        SetHandCardMask(false);
        compt?.HideActionSelectPanel();
    }

    public virtual void TryOpenActionMingpai()
    {
        if (dashBoard?.curLicense == Direction.Front && (GameUtils.IsShowMingPai() || App.ConnManager.CheckTryMingpai()))
            OpenPanel(actionSelectView, BaseActionSelectView.OpenHand);
    }

    public virtual void ShowCardsSelectPanel(IReadOnlyList<Bean_Desk_SelectCardInfo> info, Bean_Card_RiverCardInfo? targetCard)
    {
        if (cardSelectView is { } choice)
        {
            choice.Object.SetActive(true);
            choice.ShowActionCards(info, targetCard);
        }
        if (info.Count > 1)
            OpenActionSelectView(BaseActionSelectView.CancelOnly);
    }

    public virtual void HideCardsSelectPanel()
    {
        cardSelectView?.Object.SetActive(false);
        SetHandCardMask(false);
        compt?.HideActionSelectPanel();
    }

    public virtual void SetHandCardMask(bool flag) => SetHandCardMask(flag, []);

    public virtual void SetHandCardMask(bool flag, int[] exceptIds) => GetFrontHandViewAbility()?.ShowCardMask(flag, exceptIds);

    /// <summary>Lets the player touch the local hand, or not; a raised or dragged tile goes back.</summary>
    public virtual void SetCanPlayHandCard(bool canPlay)
    {
        if (GetIFrontHandView() is not { } hand)
            return;
        hand.SetCanPlayCard(canPlay);
        if (canPlay)
            return;
        hand.HideDragCard();
        hand.SetUpCard(null);
    }

    public void ShowClockView(int num)
    {
        if (clockView is not { } clock)
            return;
        clock.Object.SetActive(true);
        clock.ShowClock(num);
    }

    public void HideClockView()
    {
        if (clockView is not { } clock)
            return;
        clock.HideClock();
        clock.Object.SetActive(false);
    }

    // ---- melds ----

    /// <summary>Clears a seat's melds, or those of all seats for <see cref="Direction.Unknown"/>.</summary>
    public void ClearFuuro(Direction dir)
    {
        foreach (var (seat, melds) in fuuroViewMap)
            if (dir == Direction.Unknown || dir == seat)
                melds.Clear();
    }

    public virtual void InnerInitFuuro()
    {
        if (Model is not { } model)
            return;
        foreach (var (uid, own) in model.fuuroInfo)
        {
            var seat = model.GetPlayerRelativeDirection(uid);
            if (seat == Direction.Unknown)
                continue;
            ClearFuuro(seat);
            foreach (var meld in own)
                NewFuuro(seat, meld, isNeedAction: false, isNeedRemove: false, Direction.Unknown);
        }
    }

    /// <param name="direction">Whose.</param>
    /// <param name="fuuro">The meld.</param>
    /// <param name="isNeedAction">Animate and announce it as a new meld.</param>
    /// <param name="isNeedRemove">Its tiles are still in the hand.</param>
    /// <param name="lastDirection">Whose discard it claims, where that is not the last one's.</param>
    public virtual void NewFuuro(
        Direction direction,
        Bean_Card_FuuroCardInfo fuuro,
        bool isNeedAction,
        bool isNeedRemove,
        Direction lastDirection
    )
    {
        using var sample = PerformanceUtils.StartSampler("GameView_NewFuuro");
        if (!fuuroViewMap.TryGetValue(direction, out var melds))
            return;
        // Read before the meld is shown, which sorts a chow's tiles.
        var claimed = GameUtils.GetHomeType() == HomeType.REPLAY ? fuuro.CardList.FirstOrDefault()?.Sid ?? 0 : fuuro.PutdownSid;
        melds.NewFuuro(fuuro, isNeedAction);
        handCardViewMap.GetValueOrDefault(direction)?.DeletFurroCard(fuuro);
        var type = (FuuroType)fuuro.Type;
        if (isNeedAction && ActionOf(type) is { } action)
        {
            PlayActionTip(direction, action, delayTime: 0, scale: 1);
            if (type is FuuroType.Chii or FuuroType.Pong or FuuroType.MinKong)
                RemoveFromCardRiver(lastDirection != Direction.Unknown ? lastDirection : this.lastDirection, [claimed]);
            if (type is FuuroType.MinKong or FuuroType.AnKong && !IsFriendRoom && !GameUtils.IsAreaScMj())
                App.SocketMessageHandler.LockByTime(KongTime);
        }
        if (isNeedRemove)
            RemoveFuuroFromHandCard(direction, fuuro);
    }

    static ActionType? ActionOf(FuuroType type) =>
        type switch
        {
            FuuroType.Chii => ActionType.Chii,
            FuuroType.Pong => ActionType.Pon,
            FuuroType.MinKong => ActionType.MinKong,
            FuuroType.AnKong => ActionType.AnKong,
            FuuroType.KaKong => ActionType.KaKong,
            _ => null,
        };

    void RemoveFuuroFromHandCard(Direction direction, Bean_Card_FuuroCardInfo fuuro)
    {
        if (!handCardViewMap.TryGetValue(direction, out var hand))
            return;
        var replay = GameUtils.GetHomeType() == HomeType.REPLAY;
        var type = (FuuroType)fuuro.Type;
        if (!replay && direction != Direction.Front)
            for (var i = 0; i < TilesFromHand(type); i++)
                hand.DoPutdown(BaseHandView.AnyTaken, 0, 0);
        else
            foreach (var tile in fuuro.CardList.Where(tile => tile.Uid == fuuro.Uid).ToArray())
                if (!replay || type == FuuroType.Chii && tile.Sid > 0)
                    hand.DoPutdown(tile.Sid, 0, 0);
                else // a recorded pong or kong names one tile for all of its kind
                    hand.DoPutdownByCid(tile.Cid, type == FuuroType.Chii ? 1 : TilesFromHand(type));
        hand.OrderHandCard();
    }

    /// <summary>How many tiles a meld takes out of the hand.</summary>
    public static int TilesFromHand(FuuroType type) =>
        type switch
        {
            FuuroType.Chii or FuuroType.Pong => 2,
            FuuroType.MinKong => 3,
            FuuroType.AnKong => 4,
            FuuroType.KaKong => 1,
            _ => 0,
        };

    public virtual void HideKaKongCard(Direction direction, int cid) => fuuroViewMap.GetValueOrDefault(direction)?.HideKaKongCard(cid);

    public virtual void PlayKaKongAction(Direction flag, ActionType type) => ShowEffects()?.PlayKaKongAction(flag, type);
}

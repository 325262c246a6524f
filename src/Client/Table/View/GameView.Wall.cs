using System.Numerics;
using Google.Protobuf;
using Google.Protobuf.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>The wall, the deal and the draws. The server decides every draw; the wall here only mirrors its counts.</summary>
public partial class GameView
{
    const float RevealDelay = 1.5f;

    /// <summary>When off, no wall is laid out or drawn from.</summary>
    public bool needCardWall = true;

    /// <summary>The stacks that still stand: the next draw takes from the first, the one after a kong from the last.</summary>
    readonly LinkedList<SceneObject> wallKeys = [];

    /// <summary>The sides, counted from the one where the wall is broken, in the order in which they get the stacks that are left over.</summary>
    static readonly int[] longerSides = [0, 2, 3];

    /// <summary>How many stacks one side of a wall of so many tiles has.</summary>
    static int Stacks(int tiles, int side)
    {
        var (each, left) = Math.DivRem(tiles / 2, 4);
        return each + (longerSides.AsSpan(0, left).Contains(side) ? 1 : 0);
    }

    public virtual void InitCardWall(int totalCardCnt, long dealerUid, bool hasAction)
    {
        using var sample = PerformanceUtils.StartSampler("GameView_InitCardWall");
        if (!needCardWall)
            return;
        var dealer = Model?.GetPlayerRelativeDirection(dealerUid) ?? Direction.Unknown;
        if (dealer == Direction.Unknown)
        {
            GameUtils.OnDataError();
            return;
        }
        var dice = Model!.diceInfo?.DiceInfo ?? new();
        var (first, second) = (Math.Clamp(dice.Point1, 0, 6), Math.Clamp(dice.Point2, 0, 6));
        // The wall is broken at the side that the dice count to, from the dealer on.
        var side = ((int)dealer + first + second + 2) % 4;
        var allCardWall = new List<SceneObject>();
        for (var i = 0; i < 4; i++)
        {
            if (!cardWallViewMap.TryGetValue((Direction)((side - i + 4) % 4 + 1), out var wall))
                continue;
            wall.SetAvailablePairCnt(Stacks(totalCardCnt, i));
            allCardWall.AddRange(wall.realIndexMap);
        }
        wallKeys.Clear();
        var skipped = Math.Min(first, second);
        for (var i = 0; i < allCardWall.Count; i++)
            wallKeys.AddLast(allCardWall[(skipped + i) % allCardWall.Count]);
        foreach (var wall in cardWallViewMap.Values)
            wall.Reset();
        if (hasAction)
            ShowWallAction();
    }

    /// <summary>Removes the tiles already drawn from a freshly built wall.</summary>
    public virtual void UpdateCardWall(int totalCardCnt, int remainCardCnt, int kongCnt, bool isShowGhost, bool hasAction)
    {
        using var sample = PerformanceUtils.StartSampler("GameView_UpdateCardWall");
        var picked = hasAction ? new List<SceneObject>() : null;
        var missing = false;
        for (var i = totalCardCnt - remainCardCnt - kongCnt; i > 0; i--)
            missing |= PickupFromWall(false, picked);
        for (var i = kongCnt; i > 0; i--)
            missing |= PickupFromWall(true, null);
        if (RevealsWildTiles(isShowGhost))
            playGhostConfirmEffect();
        ShowWallCount(remainCardCnt);
        ShowPickAction(picked);
        if (missing)
            GameUtils.OnDataError();
        App.MessageCenter.Dispatch(EventConst.UpdateCardRecordView);
    }

    /// <summary>Tells how many tiles are left, on the dashboard and beside the player.</summary>
    public void ShowWallCount(int left)
    {
        dashBoard?.ShowWallCount(left);
        Overlay?.wallCount.Show(left);
    }

    /// <summary>Where the tile lay that has been drawn last.</summary>
    internal Matrix4x4? DrawnFrom { get; private set; }

    Matrix4x4? NextInWall(bool isKong)
    {
        if ((isKong ? wallKeys.Last : wallKeys.First)?.Value.Transform is not { } stack)
            return null;
        var upper = stack.Find(BaseCardWall.Upper);
        return (upper is { Object.ActiveSelf: true } ? upper : stack.Find(BaseCardWall.Lower))?.World;
    }

    /// <summary>Takes a tile: the upper one of a stack, then the lower one. True when there was none.</summary>
    bool PickupFromWall(bool isKong, List<SceneObject>? list)
    {
        if (!needCardWall)
            return false;
        if ((isKong ? wallKeys.Last : wallKeys.First) is not { } end)
            return true;
        var stack = end.Value;
        if (stack.Transform.Find(BaseCardWall.Upper) is { Object.ActiveSelf: true } upper)
        {
            upper.Object.SetActive(false);
            list?.Add(upper.Object);
            return false;
        }
        stack.SetActive(false);
        list?.Add(stack);
        wallKeys.Remove(end);
        return false;
    }

    static bool RevealsWildTiles(bool isNormal) =>
        Model is { homeInfo: { } room, wallInfo: { } wall }
        && room.Category switch
        {
            (int)GameType.TypeBaiDaJiHu or (int)GameType.TypeHuiZhouZhuangGuiPai => false,
            (int)GameType.TypeHZTuiDaoHu => true,
            var type when GameUtils.IsHongZhongXueLiuType(type) => false,
            var type when GameUtils.IsCrazyMjType(type) => wall.GhostList is [< TileKind.FirstFlower, ..],
            _ => isNormal,
        };

    /// <summary>Reveals the wild tiles. The indicator tile, which lies in a river, stays hidden until then.</summary>
    void playGhostConfirmEffect()
    {
        if (Model?.wallInfo is not { GhostList.Count: > 0 } wall)
        {
            LayHorses();
            return;
        }
        var indicator = ((Direction[])[Direction.Top, Direction.Front, Direction.Left, Direction.Right])
            .Select(seat => cardRiverViewMap.GetValueOrDefault(seat)?.GetLastCard())
            .LastOrDefault(card => card != null);
        indicator?.Object.SetActive(false);
        AfterDelay(
            RevealDelay,
            () =>
            {
                App.AudioManager.PlaySound(AudioPath.Magiccard);
                if (indicator is { IsGone: false })
                    TurnUp(indicator);
                if (Model?.homeInfo?.Category != (int)GameType.TypeHZTuiDaoHu)
                {
                    App.WindowManager.Open(WindowConst.ShowGhost);
                    return;
                }
                GameUtils.showFrontHandGhost = true;
                Overlay?.wildTiles.DisplayGhostCard(wall.GhostList);
                Overlay?.wallCount.Show(wall.RemainCardNum);
                App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.ShowDealerTip);
                UpdateFrontHandCardGhost();
            }
        );
    }

    protected virtual void ShowWallAction() { }

    protected virtual void ShowPickAction(List<SceneObject>? actionList) { }

    /// <summary>Shows the tile that decides which ones are wild.</summary>
    protected virtual void TurnUp(BaseRiverItem indicator) => indicator.Object.SetActive(true);

    // ---- hands ----

    /// <summary>Shows what each player holds. Only the local hand can come shuffled.</summary>
    public virtual void ResetHandCard(MapField<long, Bean_Card_HandCardLineInfo>? handCardMap, bool isShuffled, bool isAni)
    {
        using var sample = PerformanceUtils.StartSampler("GameView_ResetHandCard");
        if (handCardMap == null || Model is not { } model)
            return;
        foreach (var (uid, hand) in handCardMap)
        {
            var seat = model.GetPlayerRelativeDirection(uid);
            if (!handCardViewMap.TryGetValue(seat, out var view))
                continue;
            if (seat == Direction.Front)
                ResetFrontHandCard(hand.HandCardMap, isShuffled, isAni);
            else if (GameUtils.GetHomeType() == HomeType.REPLAY)
                view.ShowOpenCards(hand.HandCardMap, null, isAni);
            else
                view.ResetHandCard(model.handCardNumInfo?.GetValueOrDefault(uid) ?? 0, isAni);
        }
    }

    public virtual void ResetFrontHandCard(MapField<int, Bean_Card_HandCardInfo> handCards, bool isShuffled, bool isAni) =>
        GetIFrontHandView()?.RandomHandCard(handCards, isShuffled, isAni);

    /// <summary>The local player drew last.</summary>
    bool IsFrontPickup;

    /// <param name="data">The own draw with its tile, or another's without: the two kinds of push.</param>
    /// <param name="direction">Who draws.</param>
    /// <param name="isKong">From the far end of the wall.</param>
    /// <param name="checkCardCount">Whether a hand that now holds a wrong number of tiles asks for the whole state.</param>
    public virtual void DoPickup(IMessage data, Direction direction, bool isKong, bool checkCardCount)
    {
        using var sample = PerformanceUtils.StartSampler("GameView_DoPickup");
        IsFrontPickup = direction == Direction.Front;
        DrawnFrom = NextInWall(isKong);
        if (IsFrontPickup)
        {
            if (data is Push_Desk_NewPickupCardInfo own)
                GetIFrontHandView()?.DoPickup(own);
            TryOpenActionMingpai();
        }
        else if (data is Push_Desk_NewPickupCardInfo recorded)
            handCardViewMap.GetValueOrDefault(direction)?.DoPickupReplay(recorded);
        else
            handCardViewMap.GetValueOrDefault(direction)?.DoPickup(data as Push_Desk_NewPickupCardOthersInfo);
        if (checkCardCount)
            CheckCounts(direction);
        PickupFromWall(isKong, null);
        var wall = (data as Push_Desk_NewPickupCardInfo)?.WallInfo ?? (data as Push_Desk_NewPickupCardOthersInfo)?.WallInfo;
        if (wall != null)
            dashBoard?.ShowWallCount(wall.RemainCardNum);
        if (IsFrontPickup)
            App.AudioManager.PlaySound(AudioPath.Graspcard);
    }

    /// <summary>
    /// The drawer must hold 3n + 2 tiles, everyone else 3n + 1. Empty hands are skipped, and so are open ones, which do not show
    /// the tiles drawn after a win.
    /// </summary>
    void CheckCounts(Direction drawer)
    {
        if (GameUtils.IsShowMingPai())
            return;
        foreach (var (seat, hand) in handCardViewMap)
        {
            var (count, target) = (hand.GetCardCount(), seat == drawer ? 2 : 1);
            if (count == 0 || count % 3 == target || Model?.MingPaiDirList.Contains(seat) == true)
                continue;
            Log.Warn($"handCardCount is wrong cardCount is {count}targetCount is {target}");
            GameUtils.OnDataError();
        }
    }

    public virtual void SeparateRightHandCardForPutdown()
    {
        GetIFrontHandView()?.SperateRightCard();
        ShowTingMark();
    }

    /// <summary>After the wild tiles have been turned up.</summary>
    public void UpdateFrontHandCardGhost() => GetIFrontHandView()?.UpdateHandCardGhost();
}

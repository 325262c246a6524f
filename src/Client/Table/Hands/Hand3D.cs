using System.Numerics;
using Lumora.Engine.World;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// One animated arm and the tiles it holds. Each action returns its duration and keeps the arm busy that long. It also delays the
/// next message about its seat; some actions delay all messages.
/// </summary>
public sealed class Hand3D : BaseBehaviour
{
    /// <summary>How long an arm takes to withdraw after its action, in seconds.</summary>
    const float WithdrawTime = 0.1f;

    /// <summary>How long the table rests after a discard and after the dice have been thrown, in seconds.</summary>
    const float RestTime = 0.2f;

    /// <summary>How long a seat's discard takes when its caller does not say, in seconds.</summary>
    const float UsualDiscardTime = 0.9f;

    /// <summary>Makes up for the scale of what an <see cref="Arm"/> holds, which is 2.54.</summary>
    const float HeldScale = 0.3937f;

    /// <summary>How many of the discards are played by the second clip.</summary>
    const float ShareOfSecondClip = 0.2f;

    /// <summary>How far from the table's middle the arm stands that presses the dashboard.</summary>
    const float DiceDistance = 0.19f;

    static readonly Vector3 faceDown = new(90, 0, 0);

    /// <summary>Offset from a tile of the local hand to the origin of the arm that brings it.</summary>
    static readonly Vector3 pickDelta = new(0, -0.0444f, 0);

    Arm arm = null!;
    SceneObject cardRoot = null!;
    HandController controller = null!;
    BaseCard3D? card;
    BaseFuuroItem3D? fuuro;
    bool isWaiting;

    /// <summary>The single tile that the arm holds or held last.</summary>
    internal BaseCard3D? Held => card;

    /// <summary>The y rotation of a seat's arms and standing tiles.</summary>
    public static float Facing(Direction direction) =>
        direction switch
        {
            Direction.Front => 180,
            Direction.Right => 90,
            Direction.Left => 270,
            _ => 0,
        };

    /// <summary>The y rotation of what its player sees lying straight: the walls, the melds and the horses.</summary>
    public static float Lying(Direction direction) =>
        direction switch
        {
            Direction.Right => 270,
            Direction.Top => 180,
            Direction.Left => 90,
            _ => 0,
        };

    internal void Init(HandController owner, bool man)
    {
        controller = owner;
        cardRoot = new SceneObject("cardRoot", Transform);
        arm = Object.AddComponent<Arm>();
        (arm.Man, arm.ItemRoot) = (man, cardRoot.Transform);
    }

    /// <summary>Offset from a tile's position to the origin of the arm that places it.</summary>
    public static Vector3 GetHandDelta() => new(0, -0.03297492f, 0);

    /// <summary>The layer that arms are drawn on.</summary>
    public static int GetHandTag() => LayerTag.Card;

    public void SetLayer(int layer) => App.DisplayUtils.SetLayerRecusively(Object, layer);

    public bool GetIsWaiting() => isWaiting;

    public void StopAction()
    {
        arm.Stop();
        ClearSequences();
        isWaiting = false;
        Object.SetActive(false);
    }

    /// <summary>Marks the arm busy for that time, plus the time it takes to withdraw.</summary>
    public void LockByTime(float time, Direction direction)
    {
        isWaiting = true;
        After(
            time + WithdrawTime,
            () =>
            {
                Object.SetActive(false);
                isWaiting = false;
            }
        );
        controller.SetWaitTime(direction, time + WithdrawTime);
    }

    // ---- actions ----

    /// <summary>Lays a discard at its place in the river.</summary>
    internal MahjongResult PlayMahJong(Bean_Card_RiverCardInfo data, Vector3 worldPos, Direction direction, PlaceInHand? stood)
    {
        var visible = Appear(direction);
        var held = GetCard();
        // The far river lies upright for the local player, not for its owner.
        held.Transform.LocalRotation = direction == Direction.Top ? faceDown with { Y = 180 } : faceDown;
        held.SetCardInfo(data);
        if (GameUtils.IsCrazyMj() && TileKind.IsFlower(data.Cid))
            held.HideGhostFlag();
        var name =
            visible && !GameUtils.IsAreaScMj() && !IsFriendRoom && Stage.Current.Random.NextSingle() < ShareOfSecondClip
                ? HandAnimationNames.PlayMah2
                : HandAnimationNames.PlayMah;
        if (!visible)
            held.Object.SetActive(false);
        var length = Act(name, direction, worldPos + GetHandDelta());
        controller.TimeUntilLaid = length;
        if (visible)
            Take(held, stood);
        var wait = Trace("PlayMahJong", name, length + RestTime);
        LockByTime(wait, direction);
        if (!IsFriendRoom)
            App.SocketMessageHandler.LockByTime(RestTime);
        return new(wait, name);
    }

    /// <summary>Makes the held tile ready for the next action, since the discard may have hidden it.</summary>
    public void PlayMahjongCallback() => GetCard();

    /// <summary>Lays a meld down, beside its place at first, and pushes it there.</summary>
    internal float AddFuuro(Direction direction, Bean_Card_FuuroCardInfo info, Vector3 worldPos, MeldOrigin origin)
    {
        using var sample = PerformanceUtils.StartSampler("Hand3D_AddFuuro");
        // How far beside its place the meld is laid down, and for how many seconds it rests there.
        const float beside = 0.05f,
            rest = 0.02f;
        Appear(direction);
        var group = GetFuuroItem();
        group.SetFuuroInfo(info);
        // The arm holds a meld this many tile thicknesses above the place where it comes to lie.
        var above = info.Type is (int)FuuroType.Chii or (int)FuuroType.Pong ? 0.5f : 1.5f;
        group.MoveCardWithDelta(new(0, -above, 0));
        var target = worldPos + GetHandDelta() + new Vector3(0, above * CardManager.GetCardSize(true).Z, 0);
        var length = Act(HandAnimationNames.Comb, direction, target + GameUtils.GetDirctionDelta(direction, -beside, 0));
        var (down, home) = (Arm.Moment(HandAnimationNames.Comb, "down"), Arm.Moment(HandAnimationNames.Comb, "home"));
        AddSequence(group.Gather(origin, down));
        AddSequence(Stage.Tweens.Sequence().AppendInterval(down + rest).Append(Tween.MoveLocal(Transform, target, home - down - rest)));
        LockByTime(length, direction);
        if (direction != Direction.Front && !IsFriendRoom)
            App.SocketMessageHandler.LockByTime(length);
        return Trace("AddFuuro", HandAnimationNames.Comb, length);
    }

    /// <summary>Lays the fourth tile on a pong.</summary>
    internal float AddKaKongAction(Direction direction, Bean_Card_FuuroCardInfo info, Vector3 worldPos, PlaceInHand? stood) =>
        Trace(
            "AddKaKongAction",
            HandAnimationNames.BuGang2,
            LayOne(direction, held => held.SetCardInfo(info.CardList.FirstOrDefault()), worldPos, 1, stood)
        );

    /// <summary>Lays a won tile into its row.</summary>
    /// <param name="direction">Whose.</param>
    /// <param name="info">The tile.</param>
    /// <param name="place">Its place.</param>
    /// <param name="scale">Its size there.</param>
    /// <param name="brings">The arm holds the tile; otherwise it receives it there.</param>
    public float AddHuCardAction(Direction direction, Bean_Card_RiverCardInfo info, Vector3 place, float scale, bool brings)
    {
        var length = LayOne(direction, held => held.SetCardInfo(info), place, scale / CardManager.GetCardScale(), null);
        if (!brings)
            HideItems();
        return Trace("AddHuCardAction", HandAnimationNames.BuGang2, length);
    }

    float LayOne(Direction direction, Action<BaseCard3D> face, Vector3 worldPos, float scale, PlaceInHand? stood)
    {
        Appear(direction);
        var held = GetCard();
        held.Transform.LocalRotation = faceDown;
        held.Transform.LocalScale *= scale;
        face(held);
        var length = Act(HandAnimationNames.BuGang2, direction, worldPos + GetHandDelta());
        Take(held, stood);
        LockByTime(length, direction);
        return length;
    }

    /// <summary>Presses a standing hand flat.</summary>
    /// <param name="direction">Whose.</param>
    /// <param name="worldPos">The tile it presses.</param>
    /// <param name="isFlip">As a left arm.</param>
    /// <param name="delayTime">Before it comes.</param>
    public float ShowOpenCard(Direction direction, Vector3 worldPos, bool isFlip, float delayTime)
    {
        HideItems();
        Transform.LocalScale = new(isFlip ? -1 : 1, 1, 1);
        After(
            delayTime,
            () =>
            {
                Appear(direction);
                Act(HandAnimationNames.Tanpai, direction, worldPos with { Y = 0 });
            }
        );
        var wait = Trace("ShowOpenCard", HandAnimationNames.Tanpai, Arm.Length(HandAnimationNames.Tanpai) + delayTime);
        LockByTime(wait, direction);
        return wait;
    }

    /// <summary>Presses the dashboard to throw the dice.</summary>
    public float ShowDice(Direction direction)
    {
        HideItems();
        Appear(direction);
        Transform.LocalPosition = GameUtils.GetDirctionDelta(direction, 0, DiceDistance);
        arm.Play(HandAnimationNames.Saizi);
        var wait = Trace("ShowDice", HandAnimationNames.Saizi, Arm.Length(HandAnimationNames.Saizi) + RestTime);
        LockByTime(wait, direction);
        return wait;
    }

    /// <summary>Animates the local player's draw, in front of the hand.</summary>
    /// <param name="data">The drawn tile.</param>
    /// <param name="hand">The hand that it joins.</param>
    /// <param name="pickUpCard">The tile in the hand; it shows when the arm lets go.</param>
    /// <param name="stood">Where the player sees it in the wall.</param>
    internal float ShowPickAction(Bean_Card_HandCardInfo data, Transform hand, BaseCard3D pickUpCard, PlaceInHand? stood)
    {
        var wait = controller.GetWaitTime(Direction.Front);
        Log.Debug($"CheckPengganghu handWaitTime {wait}");
        var length = Arm.Length(HandAnimationNames.Pick);
        Object.SetActive(false);
        pickUpCard.Object.SetActive(false);
        var action = Stage
            .Tweens.Sequence()
            .AppendInterval(wait)
            .AppendCallback(() =>
            {
                var held = GetCard();
                held.Transform.LocalRotation = faceDown;
                held.SetCardInfo(data);
                Transform.SetParent(hand.Parent);
                Transform.LocalRotation = pickUpCard.Transform.LocalRotation;
                Transform.LocalScale = hand.LocalScale / CardManager.GetCardScale();
                Transform.LocalPosition = (pickUpCard.Transform.LocalPosition + pickDelta) * hand.LocalScale.X + hand.LocalPosition;
                SetLayer(pickUpCard.Object.Layer);
                Object.SetActive(true);
                CheckHandVisible();
                arm.Play(HandAnimationNames.Pick);
                Take(held, stood);
            });
        action
            .AppendInterval(length)
            .Set(() =>
            {
                if (pickUpCard is { Parked: false })
                    pickUpCard.Object.SetActive(true);
                HideItems();
            });
        AddSequence(action);
        LockByTime(length + wait, Direction.Front);
        return Trace("ShowPickAction", HandAnimationNames.Pick, length + wait);
    }

    /// <summary>Carries another seat's drawn tile to its place in the row.</summary>
    /// <param name="direction">Whose.</param>
    /// <param name="startPos">Where the tile stands.</param>
    /// <param name="endPos">Where it goes.</param>
    /// <param name="pickUpCard">The tile.</param>
    /// <param name="delayTime">Until the discard is done; 0 for the usual time.</param>
    /// <param name="waitMoveTime">When the others begin to make room.</param>
    /// <param name="cardMoveTime">How long they take.</param>
    public float ShowOtherPlayInsert(
        Direction direction,
        Vector3 startPos,
        Vector3 endPos,
        BaseCard3D pickUpCard,
        float delayTime,
        out float waitMoveTime,
        out float cardMoveTime
    )
    {
        var length = Arm.Length(HandAnimationNames.LiPai);
        var (take, drop) = (Arm.Moment(HandAnimationNames.LiPai, "take"), Arm.Moment(HandAnimationNames.LiPai, "drop"));
        // Between them it lifts the tile, carries it over the others and lowers it. These make room as it comes down.
        var (lift, carry) = (0.22f * length, 0.22f * length);
        var (roomBegins, roomTakes) = (0.52f * length, 0.1f * length);
        if (delayTime == 0)
            delayTime = UsualDiscardTime;
        else
            Log.Debug($"handdely ShowOtherPlayInsert delayTime is {delayTime}");
        Object.SetActive(false);
        pickUpCard.Object.SetActive(true);
        var home = startPos with { Y = 0 };
        AddSequence(
            Stage
                .Tweens.Sequence()
                .AppendInterval(delayTime)
                .AppendCallback(() =>
                {
                    Appear(direction);
                    HideItems();
                    Act(HandAnimationNames.LiPai, direction, home);
                })
                .AppendInterval(take)
                .AppendCallback(() =>
                {
                    pickUpCard.Object.SetActive(false);
                    GetCard().Transform.LocalRotation = faceDown;
                })
                .AppendInterval(lift)
                .Append(Tween.MoveLocal(Transform, endPos with { Y = 0 }, carry))
                .AppendInterval(drop - take - lift - carry)
                .Set(() =>
                {
                    HideItems();
                    if (pickUpCard.Parked)
                        return;
                    pickUpCard.Object.SetActive(true);
                    pickUpCard.Transform.LocalPosition = endPos;
                })
        );
        (waitMoveTime, cardMoveTime) = (delayTime + roomBegins, roomTakes);
        LockByTime(delayTime + length, direction);
        return Trace("ShowOtherPlayInsert", HandAnimationNames.LiPai, delayTime + length);
    }

    // ---- helpers ----

    /// <summary>Shows the arm at the seat; false when arms are switched off.</summary>
    bool Appear(Direction direction)
    {
        Object.SetActive(true);
        ChangeDir(direction);
        return CheckHandVisible();
    }

    public void ChangeDir(Direction direction) => Transform.LocalRotation = new(0, Facing(direction), 0);

    /// <summary>Applies the player's setting: with arms switched off, only what they hold is seen.</summary>
    public bool CheckHandVisible() => arm.Visible = App.LocalStorage.GetBool(LocalStorageKey.HandOn);

    /// <summary>Plays a clip at a place; the seat's next message waits for it.</summary>
    float Act(string name, Direction direction, Vector3 place)
    {
        Transform.LocalPosition = place;
        arm.Play(name);
        var length = Arm.Length(name);
        App.PartnerActionManager.LockByTime(direction, length);
        return length;
    }

    /// <summary>Logs an action's timing and returns its wait.</summary>
    static float Trace(string action, string clip, float wait)
    {
        Log.Debug($"节奏：Hand3D.{action}()  actionName = {clip} actionTime = {Arm.Length(clip)} waitTime = {wait}");
        return wait;
    }

    void After(float seconds, Action then) => AddSequence(Stage.Tweens.Sequence().AppendInterval(seconds).AppendCallback(then));

    void HideItems()
    {
        card?.Object.SetActive(false);
        fuuro?.Object.SetActive(false);
    }

    /// <summary>Lets the tile come into the hand from where it stood, while the arm reaches over.</summary>
    void Take(BaseCard3D held, PlaceInHand? stood)
    {
        const float reach = 0.16f;
        if (stood is { } place)
            AddSequence(Stage.Tweens.Play(place.Bring(held, reach)).AppendCallback(() => held.Held = true));
    }

    BaseCard3D GetCard()
    {
        HideItems();
        if (card == null)
        {
            card = CardManager.Instance.BuildCard3d(false);
            card.Held = true;
            card.Transform.SetParent(cardRoot.Transform);
        }
        card.Clear();
        card.Transform.LocalScale = new(CardManager.GetCardScale() * HeldScale);
        card.Transform.LocalPosition = Vector3.Zero;
        card.SetLayer(Object.Layer);
        card.Object.SetActive(true);
        return card;
    }

    BaseFuuroItem3D GetFuuroItem()
    {
        HideItems();
        if (fuuro == null)
        {
            fuuro = new SceneObject("Fuuro", cardRoot.Transform).AddComponent<BaseFuuroItem3D>();
            fuuro.Transform.LocalRotation = new(0, 0, 180);
            fuuro.Transform.LocalScale = new(HeldScale);
        }
        fuuro.Object.SetActive(true);
        fuuro.SetLayer(Object.Layer);
        return fuuro;
    }
}

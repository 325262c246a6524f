using System.Numerics;
using Lumora.Engine.World;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Discard animations, and the marker on the last discard.</summary>
public sealed partial class GameView3D
{
    /// <summary>Running arm and flight animations.</summary>
    readonly List<Sequence> handActionSeq = [];

    /// <summary>For each seat, the running animation of the arm that lays a discard down.</summary>
    readonly Dictionary<Direction, Sequence> laying = [];

    SceneObject point = null!;
    EffectModel chuPaiEffect = null!;
    BaseRiverItem3D? marked;

    void BuildMarks()
    {
        point = Make<MarkerModel>("Point").Object;
        point.SetActive(false);
        chuPaiEffect = Make<EffectModel>("ChuPaiEffect");
        chuPaiEffect.Object.SetActive(false);
        SetChuPaiEffect();
    }

    public void SetChuPaiEffect() => chuPaiEffect.Clip = App.AdornManager.ChuPaiEffect;

    /// <summary>The last discard gets a golden edge and the marker above it.</summary>
    protected override void ShowPoint(BaseRiverItem item)
    {
        if (marked != null && marked != item)
            marked.Card.Edge = 0;
        marked = (BaseRiverItem3D)item;
        marked.Card.Edge = 1;
        point.Transform.LocalPosition = item.Object.Transform.Position;
        point.SetActive(true);
    }

    public override void ClearPoint()
    {
        base.ClearPoint();
        if (marked != null)
            marked.Card.Edge = 0;
        marked = null;
        point.SetActive(false);
        chuPaiEffect.Object.SetActive(false);
    }

    // ---- from the hand to the river ----

    protected override float moveToRiver(
        Bean_Card_RiverCardInfo data,
        BaseRiverItem newRiverCard,
        Direction direction,
        bool isQuick,
        Action callback,
        out int outIndex
    )
    {
        outIndex = -1;
        var item = (BaseRiverItem3D)newRiverCard;
        if (!isQuick)
            return App.LocalStorage.GetBool(LocalStorageKey.HandOn)
                ? ByArm(data, item, direction, callback, out outIndex)
                : ByFlight(data, item, direction, callback, out outIndex);
        callback();
        return 0;
    }

    float ByArm(Bean_Card_RiverCardInfo data, BaseRiverItem3D item, Direction direction, Action callback, out int outIndex)
    {
        const float soundDelay = 0.5f;
        // In a quick room the last arm may still lie over the table.
        laying.GetValueOrDefault(direction)?.Complete();
        var place = item.Object.Transform.Position;
        var tiles = (BaseHandView3D)handCardViewMap[direction];
        outIndex = direction == Direction.Front ? -1 : tiles.ChooseDiscard();
        var hand = handController.GetHand(direction);
        var (wait, clip) = hand.PlayMahJong(data, place, direction, tiles.PlaceOf(data.Sid, outIndex));
        item.Coming = hand.Held;
        var aside = clip == HandAnimationNames.PlayMah2;
        var ground = place with { Y = 0 };
        if (aside)
            ground += BesidePlace(direction);
        // The second clip pushes the tile to its place after laying it down, and the marker waits for that.
        var (effectDelay, markerDelay) = aside ? (0.18f, 0.7f) : (0.2f, 0.4f);
        Track(
            Stage
                .Tweens.Sequence()
                .AppendInterval(effectDelay)
                .AppendCallback(() => Land(ground))
                .AppendInterval(markerDelay)
                .AppendCallback(() => Mark(item))
        );
        Track(Stage.Tweens.Sequence().AppendInterval(soundDelay).AppendCallback(() => App.AudioManager.PlaySound(AudioPath.Chupai)));
        Track(
            laying[direction] = Stage
                .Tweens.Sequence()
                .AppendInterval(wait)
                .Set(() =>
                {
                    item.Coming = null;
                    hand.StopAction();
                    hand.PlayMahjongCallback();
                    callback();
                })
        );
        return wait;
    }

    /// <summary>The arm's second clip lays the tile down this far from its place, and then pushes it there.</summary>
    static Vector3 BesidePlace(Direction direction) =>
        new(
            direction is Direction.Front or Direction.Right ? 0.09605f : -0.09605f,
            0,
            direction is Direction.Front or Direction.Left ? -0.07952f : 0.07952f
        );

    /// <summary>Restarts the discard effect. Its clip begins with a pause for the arm, which <paramref name="since"/> can skip.</summary>
    void Land(Vector3 place, float since = 0)
    {
        chuPaiEffect.Object.SetActive(false);
        chuPaiEffect.Transform.LocalPosition = place;
        chuPaiEffect.Object.SetActive(true);
        chuPaiEffect.Time = since;
    }

    float ByFlight(Bean_Card_RiverCardInfo data, BaseRiverItem3D item, Direction direction, Action callback, out int outIndex)
    {
        // For how long the hand waits before it closes the gap, and the pause at the beginning of the effect's clip.
        const float wait = 0.5f,
            pause = 0.28f;
        var tiles = (BaseHandView3D)handCardViewMap[direction];
        outIndex = direction == Direction.Front ? -1 : tiles.ChooseDiscard();
        if (tiles.PlaceOf(data.Sid, outIndex) is not { } stood)
        {
            callback();
            return 0;
        }
        var target = item.Object.Transform;
        var card = item.Coming = CardManager.Instance.BuildCard3d(true);
        card.Transform.SetParent(target.Parent);
        (card.Transform.LocalPosition, card.Transform.LocalRotation) = (target.LocalPosition, target.LocalRotation);
        card.SetCardInfo(data);
        card.SetLayer(LayerTag.Card);
        // Seconds in the air, and how much longer another seat's tile takes.
        var (flight, lift) =
            GameUtils.IsQuickMode() ? (0.08f, 0.02f)
            : IsFriendRoom ? (0.1f, 0.05f)
            : (0.3f, 0.2f);
        var way = Stage.Tweens.Play(stood.Bring(card, direction == Direction.Front ? flight : lift + flight));
        Track(
            way.Set(() =>
                {
                    item.Coming = null;
                    CardManager.Instance.RecycleCard3D(card);
                    callback();
                })
                .AppendCallback(() =>
                {
                    Land(target.Position with { Y = 0 }, since: pause);
                    App.AudioManager.PlaySound(AudioPath.Chupai);
                })
        );
        if (!IsFriendRoom)
            App.SocketMessageHandler.LockByTime(wait);
        return wait;
    }

    void Track(Sequence action)
    {
        handActionSeq.RemoveAll(static ended => !ended.IsActive);
        handActionSeq.Add(action);
        AddSequence(action); // ends with the table
    }

    void ClearDiscards()
    {
        foreach (var action in handActionSeq)
            action.Complete();
        handActionSeq.Clear();
        handController.StopAllHand();
    }
}

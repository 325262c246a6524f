using System.Numerics;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// The tiles that a seat has won with, in games that play on. They lie open in the seat's corner in two layers; later wins
/// replace the tiles of the upper layer and a tag counts them, since a higher pile would hide melds and leave the screen.
/// </summary>
public sealed partial class BaseHuPaiView3D : BaseHandView, IWonTileRow
{
    /// <summary>Delay of the win sound, so that it meets the flash of the effect.</summary>
    const float SoundFrom = 0.5f;
    const float Scale = 1.2f,
        FallHeight = 0.5f,
        FallTime = 0.25f,
        TravelTime = 0.4f;

    static readonly Vector3 overTheTiles = new(0, 0.16f, 0);

    readonly List<BaseCard3D> cardList = [];

    /// <summary>Copies of won tiles that are still in the air.</summary>
    readonly List<BaseCard3D> fallingCards = [];

    CountTag? countTag;

    /// <summary>Number of won tiles that were replaced by later ones.</summary>
    int replaced;

    public int HuPaiNum => cardList.Count + replaced;

    int PerLayer => direction == Direction.Left ? 3 : 4;

    /// <summary>The place of the next won tile.</summary>
    int NextSlot => HuPaiNum < PerLayer ? HuPaiNum : PerLayer + HuPaiNum % PerLayer;

    /// <param name="info">The tile.</param>
    /// <param name="isAni">Animate it as a new win.</param>
    public void NewOpenCards(Bean_Card_RiverCardInfo info, bool isAni)
    {
        var tile = CardManager.Instance.BuildCard3d(true);
        var slot = NextSlot;
        Put(tile, info, GetCardPos(slot));
        if (slot < cardList.Count)
            Replace(slot, tile);
        else
            cardList.Add(tile);
        if (!isAni || App.ViewManager.GetView<GameView3D>(ViewConst.Game) is not { } table)
            return;
        var place = tile.Transform.Position;
        tile.Object.SetActive(false);
        var way = Bring(table, info, tile);
        if (way != null)
            AddSequence(way);
        if (App.LocalStorage.GetBool(LocalStorageKey.HandOn))
            Later(table.handController.GetHand(direction).AddHuCardAction(direction, info, place, Scale, way == null), () => Reveal(tile));
        else if (way == null)
            Drop(tile, info);
        table.AddHuEffect(place, x: 0, y: 0, isScreenPos: true);
        Later(SoundFrom, () => App.AudioManager.PlaySound(AudioPath.SCMJ_GANFENG));
    }

    /// <summary>Lets the tile come from where the player sees it: the river or the winner's hand. Null if it is in neither.</summary>
    Sequence? Bring(GameView3D table, Bean_Card_RiverCardInfo info, BaseCard3D tile)
    {
        if (GameUtils.ChangeToHandCardInfo(info) is { } won && table.InRiver(won) is { } lay)
            return Stage.Tweens.Play(TileTravel.From(tile, lay, TravelTime, overTheTiles));
        return info.Uid != 0 && Model?.GetPlayerRelativeDirection(info.Uid) == direction
            ? (table.handCardViewMap[direction] as BaseHandView3D)?.GiveWon(info.Sid, tile, TravelTime, overTheTiles)
            : null;
    }

    public override void Clear()
    {
        ClearSequences();
        (replaced, countTag) = (0, null);
        foreach (var tile in cardList.Concat(fallingCards))
            CardManager.Instance.RecycleCard3D(tile);
        cardList.Clear();
        fallingCards.Clear();
        base.Clear();
    }

    void Replace(int slot, BaseCard3D tile)
    {
        replaced++;
        CardManager.Instance.RecycleCard3D(cardList[slot]);
        cardList[slot] = tile;
        // The unlimited games count wins at the player's picture.
        if (GameUtils.IsCrazyMj())
            return;
        countTag ??= new SceneObject("count", Transform) { Layer = LayerTag.Card }.AddComponent<CountTag>();
        countTag.Show(HuPaiNum, Vector3.Lerp(GetCardPos(0), GetCardPos(direction == Direction.Right ? 0 : PerLayer - 1), 0.5f));
    }

    void Put(BaseCard3D tile, Bean_Card_RiverCardInfo info, Vector3 place)
    {
        tile.Transform.SetParent(GetOpenCardRoot());
        tile.SetCardInfo(info);
        tile.Transform.LocalPosition = place;
        tile.Transform.LocalRotation = GetOpenCardRotation();
        tile.Transform.LocalScale = new(Scale);
        tile.SetLayer(LayerTag.Card);
    }

    void Drop(BaseCard3D tile, Bean_Card_RiverCardInfo info)
    {
        var falling = CardManager.Instance.BuildCard3d(false);
        fallingCards.Add(falling);
        falling.Held = true;
        var place = tile.Transform.LocalPosition;
        Put(falling, info, place + new Vector3(0, FallHeight, 0));
        AddSequence(
            Stage
                .Tweens.Play(Tween.MoveLocal(falling.Transform, place, FallTime).With(Eases.InQuad))
                .Set(() =>
                {
                    fallingCards.Remove(falling);
                    CardManager.Instance.RecycleCard3D(falling);
                    Reveal(tile);
                })
        );
    }

    /// <summary>Shows the won tile, unless a later win has replaced it meanwhile.</summary>
    void Reveal(BaseCard3D tile)
    {
        if (cardList.Contains(tile))
            tile.Object.SetActive(true);
    }

    void Later(float seconds, Action then) => AddSequence(Stage.Tweens.Sequence().AppendInterval(seconds).AppendCallback(then));

    public Transform GetOpenCardRoot() => Transform;

    /// <summary>Where the row begins, on the cloth.</summary>
    public Vector3 GetRootPos() =>
        direction switch
        {
            Direction.Right => new(0.955f, 0, 0.765f),
            Direction.Top => new(-0.76f, 0, 0.77f),
            Direction.Left => new(-0.755f, 0, -0.77f),
            _ => new(0.76f, 0, -0.78f),
        };

    /// <summary>A fraction of the index is dropped.</summary>
    public Vector3 GetCardPos(float index)
    {
        var size = CardManager.GetCardSize(false) * Scale;
        var (layer, place) = Math.DivRem((int)index, PerLayer);
        Vector3 step = direction switch
        {
            Direction.Front => new(size.X, 0, 0),
            Direction.Right => new(0, 0, size.X),
            Direction.Top => new(-size.X, 0, 0),
            Direction.Left => new(-size.Y, 0, 0),
            _ => default,
        };
        return (GetRootPos() + place * step) with { Y = CardManager.GetCardSize(true).Z * (layer + 0.5f) };
    }

    public Vector3 GetCardRotation() => new(0, Hand3D.Facing(direction), 0);

    public Vector3 GetOpenCardRotation() => GetCardRotation() with { X = -90 };
}

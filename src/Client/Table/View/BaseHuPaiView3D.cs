using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>
/// The tiles that a seat has won with, in games that play on. They lie open in the seat's corner in two layers; later wins
/// replace the tiles of the upper layer and a tag counts them, since a higher pile would hide melds and leave the screen.
/// </summary>
public sealed class BaseHuPaiView3D : BaseBehaviour, IWonTileRow
{
    /// <summary>The stroke of the sound falls with the light on the tile.</summary>
    const float SoundFrom = 0.5f;
    const float Scale = 1.2f,
        FallHeight = 0.5f,
        FallTime = 0.25f;

    readonly List<BaseCard3D> cardList = [];

    /// <summary>Copies of won tiles that are still in the air.</summary>
    readonly List<BaseCard3D> fallingCards = [];

    public Direction direction;

    CountTag? countTag;

    public int HuPaiNum { get; private set; }

    int PerLayer => direction == Direction.Left ? 3 : 4;

    /// <summary>The place of the newest tile.</summary>
    int Slot => HuPaiNum <= PerLayer ? HuPaiNum - 1 : PerLayer + (HuPaiNum - 1) % PerLayer;

    /// <param name="info">The tile.</param>
    /// <param name="isAni">It is won now, before everyone's eyes.</param>
    public void NewOpenCards(Bean_Card_RiverCardInfo info, bool isAni)
    {
        var tile = CardManager.Instance.BuildCard3d(true);
        HuPaiNum++;
        Put(tile, info);
        if (Slot < cardList.Count)
            Replace(tile);
        else
            cardList.Add(tile);
        if (!isAni || App.ViewManager.GetView<GameView3D>(ViewConst.Game) is not { } table)
            return;
        tile.Object.SetActive(false);
        if (App.LocalStorage.GetBool(LocalStorageKey.HandOn))
            Later(table.handController.GetHand(direction).AddHuCardAction(direction, info, tile, Scale), () => Reveal(tile));
        else
            Drop(tile, info);
        table.AddHuEffect(tile.Transform.Position, 2, 67, true);
        Later(SoundFrom, () => App.AudioManager.PlaySound(AudioPath.SCMJ_GANFENG));
    }

    public void Clear()
    {
        ClearSequences();
        HuPaiNum = 0;
        countTag?.Object.SetActive(false);
        foreach (var tile in cardList.Concat(fallingCards))
            CardManager.Instance.RecycleCard3D(tile);
        cardList.Clear();
        fallingCards.Clear();
    }

    void Replace(BaseCard3D tile)
    {
        CardManager.Instance.RecycleCard3D(cardList[Slot]);
        cardList[Slot] = tile;
        // The unlimited games count wins at the player's picture.
        if (GameUtils.IsCrazyMj())
            return;
        countTag ??= new SceneObject("count", Transform) { Layer = LayerTag.Card }.AddComponent<CountTag>();
        countTag.Object.SetActive(true);
        countTag.Show(HuPaiNum, Vector3.Lerp(GetCardPos(0), GetCardPos(direction == Direction.Right ? 0 : PerLayer - 1), 0.5f));
    }

    void Put(BaseCard3D tile, Bean_Card_RiverCardInfo info)
    {
        tile.Transform.SetParent(Transform);
        tile.SetCardInfo(info);
        tile.Transform.LocalPosition = GetCardPos(Slot);
        tile.Transform.LocalRotation = new(-90, Hand3D.Facing(direction), 0);
        tile.Transform.LocalScale = new(Scale);
        tile.SetLayer(LayerTag.Card);
    }

    void Drop(BaseCard3D tile, Bean_Card_RiverCardInfo info)
    {
        var falling = CardManager.Instance.BuildCard3d(false);
        fallingCards.Add(falling);
        Put(falling, info);
        var place = tile.Transform.LocalPosition;
        falling.Transform.LocalPosition = place + new Vector3(0, FallHeight, 0);
        AddSequence(
            Stage
                .Tweens.Play(Tween.MoveLocal(falling.Transform, place, FallTime).With(Eases.InQuad))
                .AppendCallback(() =>
                {
                    fallingCards.Remove(falling);
                    CardManager.Instance.RecycleCard3D(falling);
                    Reveal(tile);
                })
        );
    }

    /// <summary>Not if a later win has taken its place meanwhile.</summary>
    void Reveal(BaseCard3D tile)
    {
        if (cardList.Contains(tile))
            tile.Object.SetActive(true);
    }

    void Later(float seconds, Action then) => AddSequence(Stage.Tweens.Sequence().AppendInterval(seconds).AppendCallback(then));

    Vector3 GetCardPos(int index)
    {
        var size = CardManager.GetCardSize(false) * Scale;
        var (layer, place) = Math.DivRem(index, PerLayer);
        var (x, z) = direction switch
        {
            Direction.Right => (0.955f, 0.765f + place * size.X),
            Direction.Top => (-0.76f - place * size.X, 0.77f),
            Direction.Left => (-0.755f - place * size.Y, -0.77f),
            _ => (0.76f + place * size.X, -0.78f),
        };
        return new(x, CardManager.GetCardSize(true).Z * (layer + 0.5f), z);
    }
}

using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>
/// A seat's horse tiles, in the corner at its right hand, clear of the walls. Two of them lie on their faces until the round is over.
/// </summary>
public sealed class KaimaHorseGroup3D : BaseBehaviour, IHorseGroup
{
    const float Corner = 0.77f,
        Scale = 1.2f,
        RiseTime = 0.4f;
    const int Few = 2;

    readonly List<BaseCard3D> cards = [];
    readonly List<KaimaCard3D> turned = [];

    Direction direction;
    KiamaCard? faceDown;
    IReadOnlyList<KaimaCardInfo> horses = [];

    /// <summary>Show a glow on a hit or a loss.</summary>
    public bool showParticle = true;

    public IReadOnlyList<BaseCard3D> Tiles => cards;

    /// <summary>Width of a tile of the group.</summary>
    public static float TileWidth => CardManager.GetCardSize(false).X * Scale;

    /// <summary>Distance between tiles in a window, where all horses lie in one centred row; 0 on the table.</summary>
    float rowPitch;

    bool InWindow => rowPitch > 0;

    /// <summary>Lays tiles face down in one row, for a window that shows them large.</summary>
    public void LayRow(int count, float pitch)
    {
        Clear();
        rowPitch = pitch;
        for (var i = 0; i < count; i++)
            Add(GetPlace(i, count));
    }

    public void Sit(Direction seat)
    {
        direction = seat;
        // On the right, keep them clear of the opposite seat's portrait.
        var outward = seat switch
        {
            Direction.Front => 0.78f,
            Direction.Right => 1.06f,
            Direction.Top => 0.8f,
            _ => 0.815f,
        };
        Transform.LocalPosition = GameUtils.GetDirctionDelta(seat, Corner, outward) with
        {
            Y = CardManager.GetCardSize(false).Z * Scale / 2,
        };
        Transform.LocalRotation = new(0, Hand3D.Lying(seat), 0);
        Lay();
    }

    /// <summary>Lifts two tiles through the cloth in each seat's corner, except at the empty seats of a two-player game.</summary>
    protected override void OnEnable()
    {
        if (direction is Direction.Left or Direction.Right && TableNow.Model?.homeInfo?.Category == (int)GameType.TypeTwo)
            Clear();
        Rise();
    }

    void Rise()
    {
        const float depth = 1.1f; // in tile thicknesses, to be hidden at first
        foreach (var card in cards)
        {
            var place = card.Transform.LocalPosition;
            card.Transform.LocalPosition -= new Vector3(0, depth * Scale * CardManager.GetCardSize(false).Z, 0);
            AddSequence(Stage.Tweens.Play(Tween.MoveLocal(card.Transform, place, RiseTime).With(Eases.OutSine)));
        }
    }

    /// <summary>Lays two tiles face down.</summary>
    public void Lay()
    {
        Clear();
        faceDown = new SceneObject("faceDown", Transform).AddComponent<KiamaCard>();
        for (var i = 0; i < Few; i++)
            faceDown.CardList.Add(Add(GetPlace(i, Few)));
    }

    public void SetData(IReadOnlyList<KaimaCardInfo> horses)
    {
        this.horses = horses;
        Refresh();
    }

    public void LayOpen(IReadOnlyList<KaimaCardInfo> horses)
    {
        SetData(horses);
        foreach (var horse in turned)
            horse.ClearSequences();
        Rise();
    }

    /// <summary>Lays out the horses of the last <see cref="SetData"/> and turns them over.</summary>
    public void Refresh()
    {
        Clear();
        // One game shows all of them, the others the first two.
        var all = InWindow || TableNow.Model?.homeInfo?.Category == (int)GameType.TYPE_GUOHU100;
        var count = all ? horses.Count : Math.Min(Few, horses.Count);
        for (var i = 0; i < count; i++)
        {
            var horse = new SceneObject("horse", Transform).AddComponent<KaimaCard3D>();
            horse.card = Add(GetPlace(i, count));
            // After the usual two come those for the wins that the seat let pass.
            horse.SetData(horses[i], showParticle, InWindow ? 0 : i + 1 - Few);
            turned.Add(horse);
        }
    }

    public void Clear()
    {
        ClearSequences();
        foreach (var horse in turned)
            horse.Clear();
        turned.Clear();
        faceDown?.CardList.Clear();
        foreach (var card in cards)
            CardManager.Instance.RecycleCard3D(card);
        cards.Clear();
        App.DisplayUtils.RemoveAllChild(Transform);
    }

    /// <summary>A tile's position along the table's edge. The short side corners hold rows of two; tags need a little more room.</summary>
    Vector3 GetPlace(int i, int count)
    {
        if (InWindow)
            return new((i - (count - 1) / 2f) * rowPitch, 0, 0);
        var (step, row) = count > Few ? (0.1f, 0.15f) : (0.0875f, 0.1145f);
        return direction is Direction.Left or Direction.Right ? new(i / 2 * step, 0, -(i % 2) * row) : new(i * step, 0, 0);
    }

    BaseCard3D Add(Vector3 place)
    {
        var card = CardManager.Instance.BuildCard3d(false);
        // A model chooses its camera when it is switched on.
        card.Object.SetActive(false);
        card.Transform.SetParent(Transform);
        card.Object.SetActive(true);
        card.Transform.LocalPosition = place;
        card.Transform.LocalRotation = new(90, 0, 0);
        card.Transform.LocalScale = new(Scale);
        card.SetLayer(InWindow ? LayerTag.Hand : LayerTag.Card);
        cards.Add(card);
        return card;
    }
}

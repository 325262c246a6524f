using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>
/// A small 2D overlay attached to a 3D tile. One point of its pictures is a thousandth of a unit in the tile's local space.
/// </summary>
public abstract class TileMark : Component
{
    protected override void OnCreate() => Object.AddComponent<Canvas>().InWorld = true;

    /// <summary>Positions the mark on the tile it was just attached to.</summary>
    public abstract void Place();

    /// <summary>A tile's face points along z, so the mark is turned around to be readable.</summary>
    protected void Place(Vector3 at, Vector3 turn, float scale) =>
        (Transform.LocalPosition, Transform.LocalRotation, Transform.LocalScale) = (at, turn, new(scale));
}

/// <summary>The corner mark of a wild tile, or of one that must be discarded first.</summary>
public sealed class GhostTag : TileMark
{
    Image corner = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        corner = new SceneObject("corner", Transform).AddComponent<Image>();
    }

    public override void Place() => Show(false);

    /// <param name="isMissing">As the larger corner of a tile that must go; else that of a wild one.</param>
    public void Show(bool isMissing)
    {
        corner.Sprite =
            isMissing ? "CardLeftUpCorner_02"
            : TableNow.Model?.homeInfo is { } room && GameUtils.IsHongZhongXueLiuType(room.Category) ? "CardLeftUpCorner_03"
            : "CardLeftUpCorner_01";
        corner.SetNativeSize();
        var (size, scale) = (CardManager.GetCardSize(false), isMissing ? 0.00068f : 0.00058f);
        const float inset = 0.004f;
        Place(
            new(
                size.X / 2 - inset - corner.Transform.Width / 2 * scale,
                size.Y / 2 - inset - corner.Transform.Height / 2 * scale,
                size.Z / 2
            ),
            new(0, 180, 0),
            scale
        );
    }
}

/// <summary>The arrow over a discard that leaves a ready hand.</summary>
public sealed class TingArrow : TileMark
{
    Image picture = null!;

    public BestChoose Kind { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        picture = new SceneObject("arrow", Transform).AddComponent<Image>();
    }

    public override void Place() => SetTingArrowKind(BestChoose.NORMAL);

    internal static string PictureOf(BestChoose type) =>
        type switch
        {
            BestChoose.NORMAL_DISABLED => "pic_hting",
            BestChoose.TING => "bg_hting",
            BestChoose.TING_DISABLED => "bg_ting",
            _ => "pic_ting",
        };

    /// <summary>The mark of the best discard, which stands higher than the plain arrow.</summary>
    internal static bool IsAdvice(BestChoose type) => type is BestChoose.TING or BestChoose.TING_DISABLED;

    public void SetTingArrowKind(BestChoose type)
    {
        Kind = type;
        picture.Sprite = PictureOf(type);
        picture.SetNativeSize();
        Place(new(0, IsAdvice(type) ? 0.07f : 0.06f, 0), new(14, 180, 0), 0.00075f);
    }
}

/// <summary>A word on a red plate.</summary>
public abstract class TilePlate : TileMark
{
    protected Text Label { get; private set; } = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        var plate = new SceneObject("plate", Transform).AddComponent<Image>();
        (plate.Colour, plate.Radius, plate.Transform.SizeDelta) = (Palette.Get("cinnabar-700"), 8, new(84, 26));
        Label = new SceneObject("label", Transform).AddComponent<Text>();
        (Label.Style, Label.FontSize, Label.Colour, Label.Wrap, Label.Transform.SizeDelta) = (
            "label",
            18,
            Palette.Get("ivory-50"),
            false,
            new(84, 26)
        );
    }
}

/// <summary>Names the pattern that a discard leads to.</summary>
public sealed class TingFan : TilePlate
{
    const int Longest = 4;

    public override void Place() => PlaceAbove(null);

    /// <summary>Keeps clear of the tile's arrow, whose height depends on its kind.</summary>
    public void PlaceAbove(TingArrow? arrow) =>
        Place(new(0, arrow != null && TingArrow.IsAdvice(arrow.Kind) ? 0.107f : 0.085f, 0), new(14, 180, 0), 0.00075f);

    public void SetTingFanData(int fan)
    {
        var name = App.StringUtils.GetFanDes(fan);
        Label.Value = name.Length > Longest ? name[..Longest] : name;
    }
}

/// <summary>Tag below a horse earned by passing a win, with its number.</summary>
public sealed class HorseTag : TilePlate
{
    const float Scale = 0.00098f;

    public override void Place()
    {
        var size = CardManager.GetCardSize(false);
        Place(new(0, -size.Y / 2 - 14 * Scale, size.Z / 2), new(0, 180, 0), Scale);
    }

    public void SetNumber(int number) => Label.Value = $"过胡{number}";
}

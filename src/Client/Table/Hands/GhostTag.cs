namespace Lumora.Client.Table;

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

namespace Lumora.Client.Table;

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

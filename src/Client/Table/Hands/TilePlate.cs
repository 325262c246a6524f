/*
 * Builds a plate and an equally large text label as children when created; subclasses supply the
 * wording and the position.
 */
namespace Lumora.Client.Table;

/// <summary>A word on a red plate.</summary>
public abstract class TilePlate : TileMark
{
    /// <summary>
    /// Null until OnCreate has run, so write its text only afterwards.
    /// </summary>
    protected Text Label { get; private set; } = null!;

    protected override void OnCreate()
    {
        // Adds the in-world canvas under which both children are built.
        base.OnCreate();
        var plate = new SceneObject("plate", Transform).AddComponent<Image>();
        plate.Colour = Palette.Get("cinnabar-700");
        plate.Radius = 8;
        plate.Transform.SizeDelta = new(84, 26);
        Label = new SceneObject("label", Transform).AddComponent<Text>();
        Label.Style = "label";
        Label.FontSize = 18;
        Label.Colour = Palette.Get("ivory-50");
        Label.Wrap = false;
        Label.Transform.SizeDelta = plate.Transform.SizeDelta;
    }
}

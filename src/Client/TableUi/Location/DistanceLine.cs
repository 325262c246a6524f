namespace Lumora.Client.TableUi;

/// <summary>The line between two seats on a location map, with its distance label.</summary>
public sealed class DistanceLine : Component
{
    public Image line = null!,
        labelBg = null!;
    public Text label = null!;

    public void Draw(string lineSprite, string labelSprite, string text, Colour colour)
    {
        line.Sprite = lineSprite;
        labelBg.Sprite = labelSprite;
        label.Value = text;
        label.Colour = colour;
    }
}

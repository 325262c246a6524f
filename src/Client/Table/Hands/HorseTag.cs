namespace Lumora.Client.Table;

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

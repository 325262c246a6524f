namespace Lumora.Client.TableUi;

/// <summary>A row of example tiles on a rule page.</summary>
public sealed class RuleCardGroup : Component
{
    const int LongRow = 17;
    const float FirstX = 28,
        TileStep = 52,
        GapStep = 10;

    public Template tileTemplate = null!;

    /// <summary>Reads tile kinds like "11,0,12". One piece that is no number makes the row empty.</summary>
    public static int[] Parse(string cardsList)
    {
        var pieces = cardsList.Split(',');
        return pieces.All(piece => int.TryParse(piece, out _)) ? [.. pieces.Select(int.Parse)] : [];
    }

    public void Clear() => App.DisplayUtils.RemoveAllChild(Transform);

    /// <param name="cards">Tile kinds; 0 is a gap.</param>
    public void ShowContent(IReadOnlyList<int> cards)
    {
        Clear();
        if (cards.Count > LongRow)
            Transform.LocalScale = new(0.9f, 0.9f, 1);
        var x = FirstX;
        foreach (var cid in cards)
        {
            if (cid != 0)
            {
                var tile = tileTemplate.Instantiate<FrontHandCard>(Transform);
                tile.SetCardInfo(new() { Cid = cid });
                tile.HideGhostFlag();
                tile.SetIsTingCard(true);
                tile.Transform.AnchoredPosition = new(x, 0);
            }
            x += cid == 0 ? GapStep : TileStep;
        }
    }
}

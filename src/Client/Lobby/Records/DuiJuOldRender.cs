namespace Lumora.Client.Lobby;

/// <summary>A round's row in the older layout of the score flow. A column whose value is negative has no player and is left out.</summary>
public sealed class DuiJuOldRender : Component
{
    const int RowWidth = 540,
        FirstColumn = 85;

    public Text round = null!;

    /// <summary>From position 1.</summary>
    public Text[] Points = null!;

    [CalledByPatches]
    public void DataChanged(JsonNode data)
    {
        round.Value = data.Text("round");
        var width = data.Int("playerNum") is > 0 and var players ? RowWidth / players : 0;
        for (int seat = 1, shown = 0; seat <= 4; seat++)
        {
            var (column, points) = (Points[seat], data.Int($"point{seat}"));
            column.Object.SetActive(points >= 0);
            if (points < 0)
                continue;
            column.Value = $"+{points}";
            column.Transform.Width = width;
            App.DisplayUtils.SetLocalPosX(column.Transform, width * shown++ + FirstColumn);
        }
    }
}

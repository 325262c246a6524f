namespace Lumora.Client.Lobby;

/// <summary>One row of a won level's breakdown: name, multiple and points.</summary>
public sealed class LevelResultWinLabel : Component
{
    public Image? bg;
    public Text[] labels = [];

    public void SetData(int index, IReadOnlyList<string> strings)
    {
        bg?.Enabled = index % 2 == 1;
        foreach (var (label, text) in labels.Zip(strings))
            label.Value = text;
    }
}

namespace Lumora.Client.Table;

/// <summary>The desk skins. Each comes with its room.</summary>
public enum MahjongDeskType
{
    Default,
    Hehua,
}

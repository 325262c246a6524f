namespace Lumora.Client.Table;

/// <summary>The tile skins.</summary>
public enum MahjongCardType
{
    Default,
    Hehua,
    Crown,
    Heart,
    Ytjl,
}

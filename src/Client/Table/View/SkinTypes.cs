/*
 * Skin choices for the table, numbered from zero in each enum, so an unset field reads as Default.
 */
namespace Lumora.Client.Table;

public enum MahjongCardType
{
    Default,
    Hehua,
    Crown,
    Heart,
    Ytjl,
}

public enum MahjongDeskType
{
    Default,
    Hehua,
}

public enum MahjongCardMaterialType
{
    Default,
    ChangeColor,
    MaskColor,
    NoShadow,
}

public enum ChuPaiEffectType
{
    Default,
    Hehua,
}

public enum HuPaiEffectType
{
    Default,
    Hehua,
}

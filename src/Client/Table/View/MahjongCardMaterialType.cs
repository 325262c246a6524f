namespace Lumora.Client.Table;

/// <summary>The tints of a tile: plain, highlighted or greyed.</summary>
public enum MahjongCardMaterialType
{
    Default,
    ChangeColor,
    MaskColor,
    NoShadow,
}

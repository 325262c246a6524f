/*
 * Gives each kind of item a fixed fallback id through one switch over constants.
 */
namespace Lumora.Client.Economy;

/// <summary>The items that a player wears until something else is chosen.</summary>
public static class ClothDefaultId
{
    public const int Suit = 0,
        Frame = 100000,
        Desk = 300000,
        Bubble = 400000,
        CardBack = 901000,
        OutEffect = 1001000,
        HuEffect = 1101000;

    /// <summary>
    /// Kinds without a case, such as Emoji, Voice and Hudong, give 0 just as Suit does, while
    /// CardBack gives 901000.
    /// </summary>
    public static int GetDefaultId(ClothType type) =>
        type switch
        {
            ClothType.Frame => Frame,
            ClothType.Desk => Desk,
            ClothType.Bubble => Bubble,
            ClothType.CardBack => CardBack,
            ClothType.CardEffect => OutEffect,
            ClothType.CardHuEffect => HuEffect,
            _ => Suit,
        };
}

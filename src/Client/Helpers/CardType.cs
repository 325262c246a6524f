namespace Lumora.Client.Helpers;

/// <summary>The suit in the records of tiles.</summary>
public enum CardType
{
    CARD_TYPE_MAN = 1,
    CARD_TYPE_PIN = 2,
    CARD_TYPE_SOU = 3,
    CARD_TYPE_WIND = 4,
    CARD_TYPE_DRAGON = 5,
}

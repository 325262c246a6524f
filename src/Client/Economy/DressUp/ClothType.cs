namespace Lumora.Client.Economy;

/// <summary>The kind of a dress-up item.</summary>
public enum ClothType
{
    None = 0,
    Frame = 1,
    Emoji = 2,
    Desk = 3,
    Bubble = 4,
    Voice = 5,
    Suit = 6,

    /// <summary>An emote that is thrown at another player.</summary>
    Hudong = 7,
    CardBack = 9,

    /// <summary>The discard effect.</summary>
    CardEffect = 10,

    /// <summary>The win effect.</summary>
    CardHuEffect = 11,
}

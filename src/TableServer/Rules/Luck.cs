namespace Lumora.TableServer.Rules;

/// <summary>The circumstances of a win that its value depends on.</summary>
[Flags]
public enum Luck
{
    None = 0,
    SelfDrawn = 1,

    /// <summary>Won on the replacement tile of an own kong.</summary>
    AfterKong = 2,

    /// <summary>Self-drawn on the last tile of the wall.</summary>
    LastTile = 4,
    RobbedKong = 8,

    /// <summary>Won on the discard that followed another player's kong.</summary>
    DiscardAfterKong = 16,

    /// <summary>Won on the discard after the last wall tile.</summary>
    LastDiscard = 32,

    /// <summary>The dealer wins with the dealt hand.</summary>
    Heaven = 64,

    /// <summary>Another player wins with the first draw, nothing claimed before.</summary>
    Earth = 128,

    /// <summary>The robbed kong was a concealed one, which only thirteen orphans may rob.</summary>
    RobbedConcealedKong = 256,
}

namespace Lumora.Client.Helpers;

/// <summary>What a colour tells the player.</summary>
public enum Meaning
{
    /// <summary>Neither good nor bad, such as an amount of zero.</summary>
    Neutral,
    Gain,
    Loss,

    /// <summary>Finished or claimed: nothing is left to do.</summary>
    Done,

    /// <summary>Not yet possible, or not yet done.</summary>
    Waiting,

    /// <summary>Something is wrong, or about to be lost.</summary>
    Warning,

    /// <summary>What matters in a sentence: a sum, a name, a date.</summary>
    Highlight,

    /// <summary>The chosen one of several options.</summary>
    Chosen,
}

namespace Lumora.TableServer.Play;

/// <summary>What a round is at.</summary>
enum Stage
{
    Gathering,
    Dice,

    /// <summary>The players look at their tiles before the next step; nobody has anything to do.</summary>
    Dealt,
    ThreeTiles,
    MissingSuit,
    Turns,
    Claims,
    Over,
}

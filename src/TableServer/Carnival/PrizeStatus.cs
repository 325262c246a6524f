namespace Lumora.TableServer.Carnival;

/// <summary>How far a prize is on its way to its winner; the values are the protocol's.</summary>
enum PrizeStatus
{
    Drawn = 1,

    /// <summary>The winner has checked his code, and may claim it.</summary>
    Checked = 2,
    Claimed = 4,
    Expired = 5,
}

namespace Lumora.Engine.World;

/// <summary>What the middle of the table shows. Seats count from the player to the right: Front 0, Right 1, Top 2, Left 3.</summary>
/// <param name="Winds">One character for each seat, starting with Front.</param>
/// <param name="Turn">The seat whose field is lit; -1 for none.</param>
/// <param name="Countdown">Seconds left; null hides the countdown.</param>
/// <param name="Wall">Tiles left in the wall; null hides the count.</param>
/// <param name="EmptySeats">A bit mask of the empty seats, whose winds are dimmed.</param>
public readonly record struct DashboardLook(string Winds, int Turn = -1, int? Countdown = null, int? Wall = null, int EmptySeats = 0);

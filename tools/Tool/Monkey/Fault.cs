namespace Lumora.Tool.Monkey;

/// <summary>Something that must never happen to a player.</summary>
/// <param name="Key">The same for every fault with this cause, whatever the seed.</param>
sealed record Fault(string Key, string Details = "")
{
    /// <summary>The keys of faults that only a search for a way on can show; see <see cref="WayFinder"/>.</summary>
    public const string DeadEnd = "dead end: ",
        FrozenTable = "frozen table: ";

    public static Fault Of(Exception e) =>
        new($"exception: {e.GetType().Name} {e.StackTrace?.Split('\n').FirstOrDefault(IsOurs)?.Trim().Split(" in ")[0]}", e.ToString());

    /// <summary>Whether a line of a stack trace is the game's own.</summary>
    public static bool IsOurs(string line) => line.Contains($" at {nameof(Lumora)}.");
}

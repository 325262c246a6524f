namespace Lumora.TableServer.Rules;

/// <summary>Says whether a hand wins and what it is worth. One instance for each round, since the wild tiles change with it.</summary>
public interface IJudge
{
    /// <summary>
    /// The best reading of the hand with <paramref name="winning"/>, or null when it does not win or the room does not allow this way of
    /// winning (say, on a discard).
    /// </summary>
    Verdict? Judge(Holding hand, int winning, Luck luck);

    /// <summary>All tiles that complete a hand of 3n + 1 tiles, each with its value before situational bonuses.</summary>
    IReadOnlyList<Wait> Waits(Holding hand);

    /// <summary>For a hand of 3n + 2 tiles: each discard that leaves it ready, with its waits. Quick enough for every draw.</summary>
    IReadOnlyDictionary<int, IReadOnlyList<Wait>> ReadyDiscards(Holding hand);
}

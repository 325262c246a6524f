namespace Lumora.TableServer.Rules;

/// <summary>How a meld came about; the numbers are those of the protocol.</summary>
public enum MeldKind { Chow = 1, Pong = 2, ExposedKong = 3, ConcealedKong = 4, AddedKong = 5 }

/// <summary>A meld on the table: its tiles by kind (Cid), lowest first.</summary>
public sealed record Meld(MeldKind Kind, IReadOnlyList<int> Cids, int FromSeat);

/// <summary>The circumstances of a win that its value depends on.</summary>
[Flags]
public enum Luck
{
    None = 0, SelfDrawn = 1, AfterKong = 2, LastTile = 4, RobbedKong = 8, DiscardAfterKong = 16, LastDiscard = 32,
    Heaven = 64, Earth = 128, ReadySinceDeal = 256,
}

/// <summary>One player's hand as the rules see it: concealed tiles by kind without the winning tile, and melds.</summary>
public sealed record Holding(IReadOnlyList<int> Concealed, IReadOnlyList<Meld> Melds, int MissingSuit = 0, int SetAside = 0);

/// <summary>A win's value: the patterns that count, the factors by their names in the result record, and the total multiple.</summary>
public sealed record Verdict(IReadOnlyList<int> Fans, IReadOnlyDictionary<string, int> Factors, int Total);

/// <summary>One tile that would complete the hand.</summary>
public readonly record struct Wait(int Cid, int Total);

/// <summary>Says whether a hand wins and what it is worth, for every game type. One instance per room's rules.</summary>
public interface IJudge
{
    /// <summary>The best reading of the hand with <paramref name="winning"/>, or none when it does not win.</summary>
    Verdict? Judge(Holding hand, int winning, Luck luck);

    /// <summary>All tiles that complete a hand of 3n + 1 tiles, with what each would be worth.</summary>
    IReadOnlyList<Wait> Waits(Holding hand);

    /// <summary>For a hand of 3n + 2 tiles: each discard that leaves it ready, with its waits. Quick enough for every draw.</summary>
    IReadOnlyDictionary<int, IReadOnlyList<Wait>> ReadyDiscards(Holding hand);
}

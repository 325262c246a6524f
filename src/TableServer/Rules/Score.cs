using Protocol;

namespace Lumora.TableServer.Rules;

/// <summary>A win's value while it is being calculated. Reused, since a ready-hand analysis needs hundreds of values.</summary>
sealed class Score
{
    readonly List<KeyValuePair<string, int>> factors = new(16);

    /// <summary>Only the total is asked for, so a reading that reaches the room's cap ends the search.</summary>
    public bool StopsAtCap { get; set; }

    /// <summary>Whether waits include their patterns, for the ready-hand panel.</summary>
    public bool ListsFans { get; init; }

    public List<Fan> Fans { get; } = new(16);
    public long Total { get; private set; }
    public bool Capped { get; private set; }

    public void Start(long value)
    {
        Fans.Clear();
        factors.Clear();
        Total = value;
        Capped = false;
    }

    /// <summary>Notes a value under its name without changing the total.</summary>
    public void Note(string name, int value) => factors.Add(new(name, value));

    /// <summary>Multiplies the total; a factor of 0 means that the room does not use it.</summary>
    public void Times(string name, int factor)
    {
        if (factor == 0)
            return;
        Note(name, factor);
        Total *= factor;
    }

    public void Multiply(long factor) => Total *= factor;

    public void Plus(int points) => Total += points;

    public void AtLeast(long value) => Total = Math.Max(Total, value);

    public void Cap(int highest)
    {
        if (highest <= 0 || Total < highest)
            return;
        Total = highest;
        Capped = true;
    }

    int Whole => (int)Math.Min(Total, int.MaxValue);

    public Wait ToWait(int cid) => ListsFans ? new(cid, Whole) { Fans = SortedFans() } : new(cid, Whole);

    Fan[] SortedFans()
    {
        Fans.Sort((a, b) => a.Point != b.Point ? b.Point.CompareTo(a.Point) : b.Id.CompareTo(a.Id));
        return [.. Fans];
    }

    public Verdict ToVerdict()
    {
        var named = new Dictionary<string, int>(factors.Count + 1);
        foreach (var (name, value) in factors)
            named[name] = value;
        named[nameof(Bean_Desk_BaseMultiInfo.TotalBaseMulti)] = Whole;
        return new(SortedFans(), named, Whole) { Capped = Capped };
    }
}

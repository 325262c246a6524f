using System.Text.RegularExpressions;

namespace Lumora.Tool.Twins;

/// <summary>Things that differ in the same games, and so most likely have one cause.</summary>
sealed class Difference
{
    readonly HashSet<float> moments = [];
    readonly Dictionary<string, string> things = [];

    /// <summary>The same for this difference in every script and at every moment.</summary>
    public string Key => things.Keys.Select(Shape).MinBy(name => (name.Length, name))!;

    /// <summary>When the disturbances came, in seconds after "disturb".</summary>
    public IReadOnlyList<float> Moments => [.. moments.Order()];

    public IReadOnlyDictionary<string, string> Things => things;

    /// <param name="seen">What differed at each moment, by object.</param>
    public static List<Difference> Sort(IReadOnlyDictionary<float, Dictionary<string, string>> seen)
    {
        var found = new List<Difference>();
        foreach (
            var thing in seen.SelectMany(at => at.Value.Select(thing => (at.Key, Name: thing.Key, What: thing.Value)))
                .GroupBy(thing => thing.Name)
                .OrderByDescending(thing => thing.Count())
        )
        {
            var when = thing.Select(each => each.Key).ToHashSet();
            var same = found.Find(each => each.moments.Intersect(when).Count() * 2 > each.moments.Union(when).Count());
            if (same == null)
                found.Add(same = new());
            same.moments.UnionWith(when);
            same.things.Add(thing.Key, thing.First().What);
        }
        return found;
    }

    /// <summary>Without numbers; and whichever click was lost, the cause is mostly the same.</summary>
    static string Shape(string name) => Regex.Replace(Regex.Replace(name, @"\d+", "#"), ".*(the click did nothing).*", "$1");
}

using Lumora.Engine;
using Lumora.Engine.Ui;

namespace Lumora.Tool.Twins;

/// <summary>What all clients show, looked at several times: only what stands still meanwhile can be compared.</summary>
sealed class Appearance
{
    /// <summary>
    /// Objects that follow something else than the game: the delay of the network, the lobby's background, which follows the pointer, and what
    /// shows for some seconds after the player has sat down.
    /// </summary>
    static readonly HashSet<string> changing =
    [
        "netTxt",
        "netStatusImg",
        "NewHallBg",
        "runHintWindow",
        "roundGuideImage",
        "matchTask",
        "blessIcon",
        "newskinTips",
    ];

    /// <summary>What was seen each time, by the path of the object. Objects of one path are told apart by their looks alone.</summary>
    readonly List<Dictionary<string, List<Look>>> times = [];

    public void LookAgain() => times.Add([]);

    /// <summary>Adds all that the current game shows.</summary>
    public void Add(string client)
    {
        foreach (var root in Stage.Current.Roots)
            Walk(root, 1);

        void Walk(SceneObject o, float alpha)
        {
            if (!o.Active || changing.Contains(o.Name))
                return;
            alpha *= o.GetComponent<CanvasGroup>()?.Alpha ?? 1;
            foreach (var part in o.Components)
                if (part.Running && Look.Of(part, alpha) is { } look)
                    Add($"{client}: {o.Transform.Path}", look);
            for (var i = 0; i < o.Transform.ChildCount; i++)
                Walk(o.Transform.Child(i).Object, alpha);
        }
    }

    /// <summary>Adds something that the game does not show.</summary>
    public void Add(string name, string what) => Add(name, new Look(what, [], 0));

    void Add(string name, Look look)
    {
        if (!times[^1].TryGetValue(name, out var looks))
            times[^1][name] = looks = [];
        looks.Add(look);
    }

    /// <summary>What stands in one of them and not in the other, by object.</summary>
    public Dictionary<string, string> DifferencesTo(Appearance other)
    {
        var found = new Dictionary<string, string>();
        foreach (var name in times.Concat(other.times).SelectMany(time => time.Keys).Distinct())
            // What changes all the time, such as a countdown, can still be compared by its place.
            if (
                (
                    Difference(name, other, static (one, two) => one.What == two.What && one.SharesPlaceWith(two))
                    ?? Difference(name, other, static (one, two) => one.SharesPlaceWith(two))
                ) is
                { } difference
            )
                found[name] = difference;
        return found;
    }

    string? Difference(string name, Appearance other, Func<Look, Look, bool> same)
    {
        var missing = Standing(name, same).FindAll(look => !other.HasShown(name, look, same));
        var added = other.Standing(name, same).FindAll(look => !HasShown(name, look, same));
        return (missing, added) switch
        {
            ([], []) => null,
            ([], _) => $"{First(added)}, should not be there",
            (_, []) => $"{First(missing)}, is missing",
            _ => $"{First(added)}, should be {missing[0]}",
        };

        static string First(List<Look> looks) => looks is [var only] ? $"{only}" : $"{looks.Count} objects, such as {looks[0]}";
    }

    /// <summary>What was there each time.</summary>
    List<Look> Standing(string name, Func<Look, Look, bool> same) =>
        times[0].GetValueOrDefault(name, []).FindAll(look => times.TrueForAll(time => Shows(time, name, look, same)));

    bool HasShown(string name, Look look, Func<Look, Look, bool> same) => times.Exists(time => Shows(time, name, look, same));

    static bool Shows(Dictionary<string, List<Look>> time, string name, Look look, Func<Look, Look, bool> same) =>
        time.TryGetValue(name, out var looks) && looks.Exists(other => same(look, other));
}

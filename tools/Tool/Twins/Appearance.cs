using System.Numerics;
using Lumora.Engine;
using Lumora.Engine.Ui;
using Lumora.Engine.World;

namespace Lumora.Tool.Twins;

/// <summary>What the clients show, object by object, seen at several moments. Only what then stands still can be compared.</summary>
sealed class Appearance
{
    /// <summary>In units of the screen, and of the table, whose tiles are 0.07 wide.</summary>
    const float SameOnScreen = 10,
        SameOnTable = .004f;

    /// <summary>What is more transparent cannot be seen.</summary>
    const float Invisible = .03f;

    /// <summary>
    /// What follows something else than the game: the delay of the network, the lobby's background, which follows the pointer, and what shows
    /// for some seconds after the player has sat down.
    /// </summary>
    static readonly HashSet<string> Changing =
    [
        "netTxt",
        "netStatusImg",
        "NewHallBg",
        "runHintWindow",
        "roundGuideImage",
        "matchTask",
        "blessIcon",
    ];

    /// <summary>By path. Objects of one name are not told apart: only their places and looks count.</summary>
    readonly Dictionary<string, List<Look>> things = [];
    int moments;

    /// <param name="Words">Text, picture, colour and the like.</param>
    /// <param name="Corners">Where it begins and ends.</param>
    sealed record Look(int Moment, string Words, Vector3[] Corners, float Tolerance)
    {
        public bool SharesPlace(Look other)
        {
            if (Corners.Length != other.Corners.Length)
                return false;
            for (var i = 0; i < Corners.Length; i++)
                if (Vector3.DistanceSquared(Corners[i], other.Corners[i]) > Tolerance * Tolerance)
                    return false;
            return true;
        }

        public bool Equals(Look other, bool alsoWords) => (!alsoWords || Words == other.Words) && SharesPlace(other);

        public override string ToString() =>
            Corners.Length == 0
                ? Words
                : FormattableString.Invariant($"{Words} at {Corners[0].X:0.##},{Corners[0].Y:0.##},{Corners[0].Z:0.##}");
    }

    public void NextMoment() => moments++;

    public void Add(string name, string words) => Add(name, new Look(moments, words, [], 0));

    /// <summary>Adds all that the current game shows.</summary>
    public void Add(string client)
    {
        foreach (var root in Stage.Current.Roots)
            Walk(root, 1);

        void Walk(SceneObject o, float alpha)
        {
            if (!o.Active || Changing.Contains(o.Name))
                return;
            alpha *= o.GetComponent<CanvasGroup>()?.Alpha ?? 1;
            foreach (var part in o.Components)
                if (part.Running && Describe(part, alpha, moments) is { } look)
                    Add($"{client}: {o.Transform.Path}", look);
            for (var i = 0; i < o.Transform.ChildCount; i++)
                Walk(o.Transform.Child(i).Object, alpha);
        }
    }

    void Add(string name, Look look)
    {
        if (!things.TryGetValue(name, out var looks))
            things[name] = looks = [];
        looks.Add(look);
    }

    /// <summary>What stands in one of them and not in the other, by object.</summary>
    public Dictionary<string, string> DifferencesTo(Appearance other)
    {
        var found = new Dictionary<string, string>();
        foreach (var name in things.Keys.Union(other.things.Keys))
        {
            var (mine, others) = (things.GetValueOrDefault(name, []), other.things.GetValueOrDefault(name, []));
            foreach (var alsoWords in new[] { true, false })
            {
                var missing = Standing(mine, moments, alsoWords)
                    .FindAll(look => !others.Exists(another => look.Equals(another, alsoWords)));
                var added = Standing(others, other.moments, alsoWords)
                    .FindAll(look => !mine.Exists(another => look.Equals(another, alsoWords)));
                if (missing.Count + added.Count == 0)
                    continue;
                found[name] =
                    missing.Count == 0 ? $"{Several(added)}{added[0]}, should not be there"
                    : added.Count == 0 ? $"{Several(missing)}{missing[0]}, is missing"
                    : $"{Several(added)}{added[0]}, should be {missing[0]}";
                break;
            }
        }
        return found;

        static string Several(List<Look> looks) => looks.Count == 1 ? "" : $"{looks.Count} objects, such as ";
    }

    /// <summary>What was there at all moments.</summary>
    static List<Look> Standing(List<Look> looks, int moments, bool alsoWords)
    {
        if (looks.Count < moments)
            return [];
        return looks
            .TakeWhile(look => look.Moment == 1)
            .Where(look =>
            {
                var moment = 1;
                foreach (var later in looks)
                    if (later.Moment == moment + 1 && look.Equals(later, alsoWords))
                        moment++;
                return moment == moments;
            })
            .ToList();
    }

    static bool IsOutside(Vector3 from, Vector3 to, Vector2 edge) =>
        Math.Min(from.X, to.X) > edge.X
        || Math.Max(from.X, to.X) < -edge.X
        || Math.Min(from.Y, to.Y) > edge.Y
        || Math.Max(from.Y, to.Y) < -edge.Y;

    static Look? Describe(Component part, float alpha, int moment)
    {
        var t = part.Transform;
        switch (part)
        {
            case Graphic graphic:
                alpha *= graphic.Alpha;
                var (from, to) = (t.ToWorld(new(t.Corner, 0)), t.ToWorld(new(t.Corner + t.Size, 0)));
                var inWorld = t.Object.GetComponentInParents<Canvas>() is { InWorld: true };
                if (alpha < Invisible && !graphic.TakesPresses || from == to || !inWorld && IsOutside(from, to, graphic.World.Size / 2))
                    return null;
                var content = graphic switch
                {
                    Text text => text.Plain,
                    Image image => FormattableString.Invariant($"{image.Sprite} {image.Texture?.Width} {image.Amount:0.0}"),
                    Figure figure => $"{figure.Source} {figure.Skin} {figure.Clip}",
                    _ => graphic.GetType().Name,
                };
                if (graphic is Text && content == "")
                    return null;
                content =
                    alpha < Invisible
                        ? "unseen"
                        : FormattableString.Invariant(
                            $"{content.Trim()} {graphic.Colour with { A = 1 }} {alpha:0.0}{(graphic.Grey ? " grey" : "")}"
                        );
                return new(moment, content, [from, to], inWorld ? SameOnTable : SameOnScreen);
            case Button button:
                return new(moment, button.Interactable ? "can be pressed" : "cannot be pressed", [], 0);
            case WorldModel model:
                var words = model switch
                {
                    TileModel tile => FormattableString.Invariant($"tile {tile.Card} {tile.Tint} {tile.Edge:0.0}"),
                    DashboardModel board => board.Look.ToString(),
                    EffectModel { Over: true } => null,
                    EffectModel effect => effect.Clip,
                    Arm arm => arm.Visible ? "an arm" : null,
                    _ => model.GetType().Name,
                };
                return words == null
                    ? null
                    : new(
                        moment,
                        words,
                        [
                            t.Position,
                            t.Position + t.DirectionToWorld(Vector3.UnitX) * .1f,
                            t.Position + t.DirectionToWorld(Vector3.UnitY) * .1f,
                        ],
                        SameOnTable
                    );
            default:
                return null;
        }
    }
}

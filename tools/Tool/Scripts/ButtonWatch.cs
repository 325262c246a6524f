using System.Numerics;
using Lumora.Client.Framework;
using Lumora.Engine;
using Lumora.Engine.Ui;

namespace Lumora.Tool.Scripts;

/// <summary>Records the buttons of the lobby, the table and some windows: which exist, which could be clicked, which were pressed.</summary>
sealed class ButtonWatch(IReadOnlyCollection<string> windows)
{
    public SortedSet<string> Existing { get; } = new(StringComparer.Ordinal);
    public HashSet<string> Clickable { get; } = [];
    public HashSet<string> Pressed { get; } = [];

    /// <summary>Every button on the stage, hidden ones included.</summary>
    public static IEnumerable<Button> All => Stage.Current.Roots.SelectMany(root => root.GetComponentsInChildren<Button>(true));

    /// <summary>Adds the watched buttons that are on the stage now.</summary>
    public void Look()
    {
        if (App.SceneController.GetCurSceneKey() is not (SceneConst.Hall or SceneConst.Game))
            return;
        foreach (var button in All)
        {
            if (WindowOf(button) is { } window && !windows.Contains(window.Name))
                continue;
            var name = NameOf(button);
            Existing.Add(name);
            if (!Clickable.Contains(name) && FreePoint(button) != null)
                Clickable.Add(name);
        }
    }

    /// <summary>Its path, from its window or from the ground layer of its scene. Siblings of one name are numbered: "Row", "Row#2".</summary>
    public static string NameOf(Button button)
    {
        var (window, names) = (WindowOf(button), new Stack<string>());
        for (var at = button.Transform; at != null; at = at.Parent)
        {
            if (at.Object == window || at.Parent is not { } parent || parent.Object.Name == "Ground")
            {
                names.Push(at.Object.Name);
                break;
            }
            var number = 1;
            for (var i = 0; parent.Child(i) != at; i++)
                if (parent.Child(i).Object.Name == at.Object.Name)
                    number++;
            names.Push(number == 1 ? at.Object.Name : $"{at.Object.Name}#{number}");
        }
        return string.Join('/', names);
    }

    /// <summary>A point on the screen where a click reaches the button; null while it is hidden, disabled or covered.</summary>
    public static Vector2? FreePoint(Button button) =>
        button.IsAlive() && button.Object.Active && button.Interactable
            ? FreePoint(button.Transform, point => Above(Stage.Current.Single<FlatWorld>().HitTest(point)) == button)
            : null;

    /// <summary>The first of some points on it, beginning with its middle, that lies on the screen and that a press reaches.</summary>
    public static Vector2? FreePoint(Transform rect, Func<Vector2, bool> isReached)
    {
        foreach (var part in (ReadOnlySpan<Vector2>)[new(.5f, .5f), new(.1f, .5f), new(.9f, .5f), new(.5f, .1f), new(.5f, .9f)])
        {
            var place = rect.ToWorld(new(rect.Corner + rect.Size * part, 0));
            var point = new Vector2(place.X, place.Y);
            if (Stage.Current.Single<FlatWorld>().IsOnScreen(point) && isReached(point))
                return point;
        }
        return null;
    }

    /// <summary>A point as the steps of a script write it: counted from the upper left corner.</summary>
    public static string Coordinates(Vector2 point)
    {
        var corner = Stage.Current.Single<FlatWorld>().Size / 2;
        return FormattableString.Invariant($"{point.X + corner.X},{corner.Y - point.Y}");
    }

    /// <summary>The button that the object is, or is a part of.</summary>
    public static Button? Above(SceneObject? part)
    {
        for (var at = part?.Transform; at != null; at = at.Parent)
            if (at.Object.GetComponent<Button>() is { } button)
                return button;
        return null;
    }

    static SceneObject? WindowOf(Button button)
    {
        for (var at = button.Transform; at != null; at = at.Parent)
            if (at.Object.GetComponent<BaseWindow>() != null)
                return at.Object;
        return null;
    }
}

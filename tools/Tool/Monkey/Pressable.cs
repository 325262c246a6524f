using System.Numerics;
using System.Text.RegularExpressions;
using Lumora.Client.Framework;
using Lumora.Engine;
using Lumora.Engine.Testing;
using Lumora.Engine.Ui;
using Lumora.Tool.Scripts;

namespace Lumora.Tool.Monkey;

/// <summary>Something on the screen that a press reaches.</summary>
/// <param name="Address">What a step calls it: its name where that is unique, else its place.</param>
/// <param name="Path">Its place in the tree from its window on, without numbers; the same in each run.</param>
sealed record Pressable(SceneObject Object, string Address, string Path, string Caption)
{
    /// <summary>Everything that can be pressed in the current game, the topmost last.</summary>
    public static List<Pressable> All(Driver driver)
    {
        var found = new List<Pressable>();
        foreach (var responder in Stage.Current.FindComponents<Responder>())
            if (responder is Button { Interactable: true } or TextInput or EventTrigger && FreePoint(responder) is { } point)
                found.Add(
                    new(
                        responder.Object,
                        NameFor(driver, responder, point) ?? ButtonWatch.Coordinates(Vector2.Round(point)),
                        PathOf(responder.Object),
                        (responder as Button)?.Caption ?? ""
                    )
                );
        return found;
    }

    static Vector2? FreePoint(Responder responder)
    {
        var world = Stage.Current.Single<FlatWorld>();
        return ButtonWatch.FreePoint(responder.Transform, point => Above(world.HitTest(point)) == responder.Object);
    }

    /// <summary>The object that takes a press on this part.</summary>
    static SceneObject? Above(SceneObject? part)
    {
        var at = part?.Transform;
        while (at != null && at.Object.GetComponent<Responder>() == null)
            at = at.Parent;
        return at?.Object;
    }

    /// <summary>The shortest name by which a step finds exactly this object; null when there is none, or when its middle is covered.</summary>
    static string? NameFor(Driver driver, Responder responder, Vector2 point)
    {
        var middle = responder.Transform.ToWorld(new(responder.Transform.Corner + responder.Transform.Size / 2, 0));
        if (point != new Vector2(middle.X, middle.Y))
            return null;
        var (o, window) = (responder.Object, PathOf(responder.Object).Split('/')[0]);
        var caption = (responder as Button)?.Words?.Plain ?? "";
        string[] names = [o.Name, $"{window}/{o.Name}", caption, $"{window}/{caption}", $"{o.Transform.Parent?.Object.Name}/{o.Name}"];
        return names.FirstOrDefault(name => name != "" && !name.EndsWith('/') && !name.Contains('\n') && Finds(name));

        bool Finds(string name) =>
            driver.Find(name) is { } found && (found == o || found.Transform.Parent == o.Transform && found.GetComponent<Text>() != null);
    }

    public static string PathOf(SceneObject o)
    {
        var names = new Stack<string>();
        for (var at = o.Transform; at != null; at = at.Parent)
        {
            names.Push(Regex.Replace(at.Object.Name, @"\d+", "#"));
            if (at.Object.GetComponent<BaseWindow>() != null || at.Parent?.Object.Name == "Ground")
                break;
        }
        return string.Join('/', names);
    }
}

using System.Diagnostics;
using System.Numerics;
using Lumora.Client.Framework;
using Lumora.Engine;
using Lumora.Engine.Ui;

namespace Lumora.EndToEnd.Tests;

/// <summary>
/// One click of the display's real pointer on an object of the running program. It runs inside that program, a step in each frame, and
/// the game stands still while the pointer is pressed. So the press meets what was looked at, however slow the machine is.
/// </summary>
/// <param name="closesPopUps">What lies over the object is closed first.</param>
sealed class PointerClick(Stage stage, string window, string name, bool closesPopUps)
{
    /// <summary>The questions that ask for a click, followed by the window's number and the object's name.</summary>
    public const string Alone = "click",
        UnderPopUps = "click-through";

    public const string Done = "clicked";

    /// <summary>In seconds of the game, which goes on more slowly than the clock when the machine is busy.</summary>
    const float StillFor = .3f,
        CoveredFor = 1,
        Patience = 5;

    /// <summary>The display may deliver a press seconds late. One that the game ignores never comes, so that the click is tried again.</summary>
    const float LongestDelivery = 40;

    readonly float began = stage.Clock.Time;
    SceneObject? aimedAt;
    Vector2 place;

    /// <summary>Since when the pointer was pressed, or since when what it is aimed at stands still.</summary>
    float since;
    bool isPressed,
        isWanted;

    FlatWorld World => stage.Single<FlatWorld>();

    /// <summary>"clicked" once the game has taken the click, "" when the object is not there or cannot be reached, and null while it goes on.</summary>
    public string? Step()
    {
        if (isPressed)
        {
            // An answer of the server may have put something between them in this very frame.
            if (stage.Host.Input.PrimaryDown)
                isWanted &= !aimedAt.IsAlive() || !aimedAt!.Active || Hits(aimedAt, World.PointerPosition);
            if (!stage.Host.Input.PrimaryUp)
                return stage.Clock.Time - since > LongestDelivery ? "" : null;
            isPressed = false;
            if (isWanted)
                return Done;
        }
        var (target, at) = Aim();
        if (target == null && !StartupHook.Find(stage, name).Any() || stage.Clock.Time - began > Patience)
            return "";
        if (target != aimedAt || Vector2.Distance(at, place) > 1)
            since = stage.Clock.Time;
        (aimedAt, place) = (target, at);
        isWanted = target != null && StartupHook.Find(stage, name).Contains(target);
        if (target == null || stage.Clock.Time - since < (isWanted ? StillFor : CoveredFor))
            return null;
        if (!stage.Host.System.Focused || Vector2.Distance(World.PointerPosition, at) > 2 / World.Scale)
            // A virtual display has no window manager that would give a clicked window the focus.
            Xdotool($"windowfocus {window} mousemove --window {window} {Pixel(at)}");
        else if (Hits(target, World.PointerPosition) && !World.IgnoresPress(World.PointerPosition))
        {
            Xdotool("mousedown 1 mouseup 1");
            (isPressed, since) = (true, stage.Clock.Time);
        }
        return null;
    }

    /// <summary>Another stage follows, as the click itself may have brought about, such as one that leads to another server.</summary>
    public string StageEnded() => isPressed && isWanted ? Done : "";

    /// <summary>The object, or the button that closes what lies over it, and its middle.</summary>
    (SceneObject?, Vector2) Aim()
    {
        var found = StartupHook.Find(stage, name).Select(each => (Object: each, At: each.Transform.Middle())).ToList();
        if (found.Find(each => Hits(each.Object, each.At)) is { Object: not null } free)
            return free;
        if (closesPopUps)
            foreach (var (_, at) in found)
                if (
                    WindowOf(World.HitTest(at)) is { } cover
                    && StartupHook.Find(stage, "closeBtn").LastOrDefault(each => each.IsWithin(cover)) is { } way
                )
                    return Hits(way, way.Transform.Middle()) ? (way, way.Transform.Middle()) : default;
        return default;
    }

    /// <summary>Whether a press there hits the object, a part of it, or the button whose caption it is.</summary>
    bool Hits(SceneObject target, Vector2 at) =>
        World.IsOnScreen(at)
        && World.HitTest(at) is { } hit
        && (hit.IsWithin(target) || target.GetComponent<Text>() != null && target.IsWithin(hit));

    static SceneObject? WindowOf(SceneObject? part)
    {
        for (var at = part?.Transform; at != null; at = at.Parent)
            if (at.Object.GetComponent<BaseWindow>() != null)
                return at.Object;
        return null;
    }

    /// <summary>Counted from the window's upper left corner.</summary>
    string Pixel(Vector2 at)
    {
        var pixel = World.ToPixels(at);
        return $"{(int)pixel.X} {stage.Host.Screen.Height - (int)pixel.Y}";
    }

    static void Xdotool(string command)
    {
        if (OperatingSystem.IsWindows())
        {
            Console.WriteLine(RunningProgram.PointerMark + command); // under Wine, which cannot start it
            return;
        }
        using var tool = Process.Start("xdotool", command);
        tool.WaitForExit();
    }
}

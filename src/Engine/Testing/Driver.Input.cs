using System.Numerics;
using Lumora.Engine.Platform;
using Lumora.Engine.Ui;

namespace Lumora.Engine.Testing;

/// <summary>The steps that simulate pointer and keyboard input.</summary>
public sealed partial class Driver
{
    void Press(string where)
    {
        Vector2 at;
        if (TryPoint(where, out var point))
            at = new(point.X - World.Size.X / 2, World.Size.Y / 2 - point.Y);
        else
        {
            at = Reach(Get(where));
            // Who has seen what he clicks on does not click it as the second half of a double click.
            Until(() => !World.IgnoresPress(at), ReadingTime);
        }
        game.Input.MoveTo(World.ToPixels(at));
        game.Input.Press();
        Flush();
    }

    /// <summary>Where a press hits the target. It may still be sliding in; what stays covered or outside the screen fails the step.</summary>
    Vector2 Reach(SceneObject target)
    {
        var at = target.Transform.Middle();
        if (Until(() => Hits(target, at = target.Transform.Middle()), SettlingTime))
            return at;
        if (!World.IsOnScreen(at))
            throw new StepException("it lies outside the screen");
        throw new StepException(World.HitTest(at) is { } other ? $"\"{other.Transform.Path}\" lies on top" : "nothing there takes a press");
    }

    /// <summary>Whether a press hits the target, one of its descendants, or the button whose caption it is.</summary>
    bool Hits(SceneObject target, Vector2 at) =>
        World.IsOnScreen(at)
        && World.HitTest(at) is { } hit
        && (hit.IsWithin(target) || target.GetComponent<Text>() != null && target.IsWithin(hit));

    void Release()
    {
        game.Input.Release();
        Flush();
        game.Frame(FrameTime);
    }

    void Drag(string rest)
    {
        var (name, way) = CutLast(rest);
        if (!TryPoint(way, out var by))
            throw new StepException("write the way as DX,DY");
        Press(name);
        Move(by);
        Release();
    }

    void Move(string way) => Move(TryPoint(way, out var by) ? by : throw new StepException("write the way as DX,DY"));

    void Move(Vector2 by)
    {
        const int steps = 8; // a hand does not jump either
        var from = game.Input.Pointer;
        for (var i = 1; i <= steps; i++)
            game.Input.MoveTo(from + new Vector2(by.X, -by.Y) * World.Scale * i / steps);
        Flush();
    }

    void Type(string rest)
    {
        var (name, text) = Cut(rest);
        Press(name);
        Release();
        game.Input.Strike(Platform.Key.SelectAll);
        game.Input.Type(text);
        Flush();
        game.Frame(FrameTime);
    }

    void Key(string name)
    {
        if (!Enum.TryParse<Key>(name, ignoreCase: true, out var key))
            throw new StepException($"keys are {string.Join(", ", Enum.GetNames<Key>())}");
        game.Input.Strike(key);
        game.Input.Hold(key, true);
        game.Input.Hold(key, false);
        Flush();
    }

    void Flush()
    {
        do game.Frame(FrameTime);
        while (!game.Input.Idle);
    }
}

using System.Numerics;
using Lumora.Engine.Platform;
using Lumora.Engine.Ui;

namespace Lumora.Engine.Tests;

/// <summary>A stage with one canvas and simulated input. An error in the log fails the test.</summary>
public sealed class UiScreen : IDisposable
{
    public static readonly string Assets = FindAssets();

    readonly LogList log = new();

    public UiScreen()
    {
        Host = new(Assets, "", log);
        Stage = TestStage.Create(Host);
        World = Stage.Single<FlatWorld>();
        var canvas = new SceneObject("Canvas");
        canvas.AddComponent<Canvas>();
        Root = canvas.Transform;
    }

    public HeadlessHost Host { get; }
    public Stage Stage { get; }
    public FlatWorld World { get; }
    public Transform Root { get; }

    /// <summary>Adds a widget with its upper left corner at a position in design units.</summary>
    public T Add<T>(float x, float y, float width = 0, float height = 0, Transform? parent = null, string name = "")
        where T : Component, new()
    {
        var made = new SceneObject(name == "" ? typeof(T).Name : name, parent ?? Root).AddComponent<T>();
        Place(made.Transform, x, y, width, height);
        return made;
    }

    public static void Place(Transform t, float x, float y, float width, float height)
    {
        (t.AnchorMin, t.AnchorMax, t.Pivot, t.SizeDelta) = (new(0, 1), new(0, 1), new(0, 1), new(width, height));
        t.AnchoredPosition = new(x, -y);
    }

    public void Frames(int count = 1, float seconds = 1 / 60f)
    {
        for (var i = 0; i < count; i++)
        {
            Stage.Frame(seconds);
            Stage.EndFrame();
        }
    }

    /// <summary>Runs frames until everything that was queued has happened.</summary>
    public void Play()
    {
        while (!Host.Input.Idle)
            Frames();
        Frames();
    }

    /// <summary>Clicks on what has been seen, which is never the second half of a double click on something else.</summary>
    public void Click(Component target)
    {
        while (World.IgnoresPress(target.Transform.Middle()))
            Frames();
        Click(target.Transform.Middle());
    }

    public void Click(Vector2 plane)
    {
        Host.Input.MoveTo(World.ToPixels(plane));
        Host.Input.Press();
        Host.Input.Release();
        Play();
    }

    public void Drag(Vector2 from, Vector2 way, int steps = 10)
    {
        Host.Input.MoveTo(World.ToPixels(from));
        Host.Input.Press();
        for (var i = 1; i <= steps; i++)
            Host.Input.MoveTo(World.ToPixels(from + way * i / steps));
        Host.Input.Release();
        Play();
    }

    public IEnumerable<string> TakeErrors()
    {
        var errors = log.Errors.ToList();
        log.Lines.Clear();
        return errors;
    }

    public void Dispose()
    {
        Stage.Dispose();
        Assert.Empty(log.Errors);
    }

    static string FindAssets()
    {
        var at = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(at, "Lumora.slnx")))
            at = Path.GetDirectoryName(at) ?? throw new DirectoryNotFoundException("Lumora.slnx");
        return Path.Combine(at, "assets");
    }
}

using System.Numerics;

namespace Lumora.Client.Tests;

/// <summary>
/// The game on a machine without a window: a stage, one canvas with its layers, and a hand that clicks things by name.
/// Frames run when a test says so. An error in the log that was not announced with <see cref="Expect"/> fails the test.
/// <code>using var game = new Game(); GameUtils.ToastTips("好"); game.Advance(0.1f); Assert.Equal("好", game.Text("ToastWindow/tipsText"));</code>
/// </summary>
public class Game : IDisposable
{
    public const float FrameTime = 1 / 60f;

    public static readonly string Assets = Path.Combine(FindRoot(), "assets");

    readonly LogList log = new();
    readonly List<string> expected = [];

    /// <param name="data">A data folder to go on with; without one the game starts as new, in a folder of its own.</param>
    public Game(string? data = null)
    {
        Data = data ?? Directory.CreateTempSubdirectory("lumora-game").FullName;
        ownsData = data == null;
        Host = new(Assets, Data, log);
        Stage = new(Host);
        Interface = Stage.Single<FlatWorld>();
        BuildCanvas();
        _ = App.MainController;     // drives the timers
        Frame();
    }

    readonly bool ownsData;

    public string Data { get; }
    public HeadlessHost Host { get; }
    public Stage Stage { get; }
    public FlatWorld Interface { get; }

    // ---- the log ----

    public IEnumerable<string> Lines => log.Lines.Select(line => line.Text);
    public IEnumerable<string> Warnings => log.Lines.Where(line => line.Level == LogLevel.Warning).Select(line => line.Text);

    /// <summary>Announces an error that holds this text; it must come.</summary>
    public void Expect(string error) => expected.Add(error);

    // ---- time ----

    /// <summary>What moves with the game's clock: it runs before each frame.</summary>
    protected event Action<float>? Passing;

    public void Frame(float seconds = FrameTime)
    {
        Passing?.Invoke(seconds);
        Stage.Frame(seconds);
        Stage.EndFrame();
    }

    /// <summary>Runs frames for so many seconds of the game's clock, and of the wall clock with it.</summary>
    public void Advance(float seconds)
    {
        for (var left = seconds; left > 1e-4f; left -= FrameTime)
        {
            var step = MathF.Min(left, FrameTime);
            Host.System.Now += TimeSpan.FromSeconds(step);
            Frame(step);
        }
    }

    /// <summary>Runs frames until it is so; fails after some seconds of game time.</summary>
    public void Until(Func<bool> reached, string what = "the awaited state", float seconds = 10)
    {
        for (var spent = 0f; !reached(); spent += FrameTime)
        {
            Assert.True(spent < seconds, $"{what} did not come within {seconds} s");
            if (Stage.Single<Web>().Pending > 0) Thread.Yield();
            Advance(FrameTime);
        }
    }

    // ---- what stands on the stage ----

    /// <summary>An active object by name, or by names with "/" between them, each somewhere below the one before.</summary>
    public SceneObject? Find(string path)
    {
        IEnumerable<SceneObject> found = Stage.Roots;
        var first = true;
        foreach (var name in path.Split('/'))
        {
            found = [.. found.SelectMany(o => Below(o, first)).Where(o => o.Name == name)];
            first = false;
        }
        return found.FirstOrDefault();
    }

    public SceneObject Get(string path) => Find(path) ?? throw new Xunit.Sdk.XunitException($"nothing active is called \"{path}\"\n{Tree()}");

    public T Get<T>(string path) where T : class =>
        Get(path).GetComponent<T>() ?? throw new Xunit.Sdk.XunitException($"\"{path}\" is no {typeof(T).Name}");

    public string Text(string path) => Get<Text>(path).Value;

    /// <summary>The names of what hangs in a layer of the canvas, lowest first.</summary>
    public string[] Layer(string name)
    {
        var layer = Stage.Find("UICanvas")!.Transform.Find(name)!;
        return [.. Enumerable.Range(0, layer.ChildCount).Select(i => layer.Child(i).Object.Name)];
    }

    // ---- the player's hand ----

    /// <summary>Clicks the middle of an object; what covers it fails the test.</summary>
    public void Click(string path)
    {
        var target = Get(path);
        var middle = Middle(target);
        var hit = Interface.HitTest(middle);
        Assert.True(hit != null && (hit == target || IsBelow(hit, target)), $"\"{path}\" cannot be pressed: {(hit == null ? "nothing" : hit.Transform.Path)} lies there");
        Click(middle);
    }

    /// <summary>Clicks a point of the interface; the middle of the screen is 0, 0.</summary>
    public void Click(Vector2 place)
    {
        Host.Input.MoveTo(Interface.ToPixels(place));
        Host.Input.Press();
        Host.Input.Release();
        while (!Host.Input.Idle) Advance(FrameTime);
        Advance(FrameTime);
    }

    public void Press(string path)
    {
        Host.Input.MoveTo(Interface.ToPixels(Middle(Get(path))));
        Host.Input.Press();
        while (!Host.Input.Idle) Advance(FrameTime);
    }

    public void Release()
    {
        Host.Input.Release();
        while (!Host.Input.Idle) Advance(FrameTime);
    }

    /// <summary>Where an object's middle lies on the interface.</summary>
    public static Vector2 Middle(SceneObject o)
    {
        var corner = o.Transform.Corner + o.Transform.Size / 2;
        var at = o.Transform.ToWorld(new(corner, 0));
        return new(at.X, at.Y);
    }

    /// <summary>A picture of the screen, to look at while a test is written.</summary>
    public void Save(string file, int width = 1280, int height = 720) => File.WriteAllBytes(file, Snapshot.Png(Stage, width, height, Colour.Parse("jade-700")));

    public string Tree() => string.Join("\n", Stage.Roots.Select(root => TreeDump.Of(root).ToJsonString()));

    public virtual void Dispose()
    {
        GC.SuppressFinalize(this);
        Stage.Dispose();
        if (ownsData) Directory.Delete(Data, recursive: true);
        var errors = log.Errors.ToList();
        foreach (var wanted in expected)
        {
            var found = errors.FindIndex(error => error.Contains(wanted));
            Assert.True(found >= 0, $"the announced error did not come: {wanted}");
            errors.RemoveAt(found);
        }
        Assert.True(errors.Count == 0, $"errors in the log:\n{string.Join('\n', errors)}");
    }

    static void BuildCanvas() => Templates.Instantiate("parts/ui-canvas");

    static IEnumerable<SceneObject> Below(SceneObject o, bool itself)
    {
        if (!o.Active) yield break;
        if (itself) yield return o;
        for (var i = 0; i < o.Transform.ChildCount; i++)
            foreach (var below in Below(o.Transform.Child(i).Object, true)) yield return below;
    }

    static bool IsBelow(SceneObject o, SceneObject above)
    {
        for (var t = o.Transform.Parent; t != null; t = t.Parent)
            if (t.Object == above) return true;
        return false;
    }

    static string FindRoot()
    {
        var at = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(at, "Lumora.slnx"))) at = Path.GetDirectoryName(at)!;
        return at;
    }
}

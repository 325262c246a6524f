using System.Numerics;
using Lumora.Engine.Testing;
using Lumora.Engine.Tests;

namespace Lumora.Client.Tests;

/// <summary>
/// The game without a window: a stage with the window canvas, and simulated input that clicks objects by name. Frames run only when
/// the test says so. A logged error that was not announced with <see cref="Expect"/> fails the test. <code>using var game = new
/// Game(); GameUtils.ToastTips("好"); game.Advance(0.1f); Assert.Equal("好", game.Text("ToastWindow/tipsText"));</code> Names refer to
/// active objects; "A/B" is a B anywhere below an A.
/// </summary>
public class Game : DrivenGame
{
    public static readonly string Assets = Path.Combine(FindRoot(), "assets");

    readonly List<string> expected = [];
    readonly List<string> tolerated = [];
    readonly Driver hand;

    /// <param name="data">A data folder to go on with; without one the game starts as new.</param>
    /// <param name="assets">Another folder of assets, for what the game does when files are missing.</param>
    /// <param name="begin">What begins the game; as a rule the canvas of windows and the timers alone.</param>
    public Game(string? data = null, string? assets = null, Action? begin = null)
        : base(assets ?? Assets, _ => (begin ?? GameStart.BeginEmpty)(), data)
    {
        hand = new(this);
        TestStage.DisposeLeftover();
        Start();
    }

    public override float FrameTime => 1 / 60f;

    /// <summary>A test may ask what shows while something loads. What it awaits, it awaits by <see cref="Until"/>.</summary>
    protected override bool FinishesLoading => false;

    public HeadlessHost Host => (HeadlessHost)Stage.Host;

    // ---- the log ----

    /// <summary>Why a wait has failed. The first error in the log is often the cause, and a test that fails as it is built shows no log.</summary>
    protected string TooLate(string what, float seconds) =>
        $"{what} did not come within {seconds} s{(Log.Errors.FirstOrDefault() is { } error ? $"; in the log: {error}" : "")}";

    public IEnumerable<string> Lines => Log.Lines.Select(line => line.Text);
    public IEnumerable<string> Warnings => Log.Lines.Where(line => line.Level == LogLevel.Warning).Select(line => line.Text);

    /// <summary>Requires an error containing this text to be logged.</summary>
    public void Expect(string error) => expected.Add(error);

    /// <summary>Allows any number of errors containing this text. Prefer <see cref="Expect"/>.</summary>
    public void Tolerate(string error) => tolerated.Add(error);

    // ---- time ----

    /// <summary>Runs before each frame, for anything that advances with the game's clock.</summary>
    protected event Action<float>? Passing;

    public void Frame() => Frame(FrameTime);

    protected override void Step(float seconds)
    {
        Passing?.Invoke(seconds);
        base.Step(seconds);
    }

    /// <summary>Runs frames for so many seconds of the game's clock, and of the wall clock with it.</summary>
    public void Advance(float seconds)
    {
        for (var left = seconds; left > 1e-4f; left -= FrameTime)
            Frame(MathF.Min(left, FrameTime));
    }

    /// <summary>
    /// Runs frames until the condition holds. The clock is paused while a download or a picture decode is pending, and before the wait
    /// fails, in case a busy machine has left other work undone.
    /// </summary>
    public void Until(Func<bool> reached, string what = "the awaited state", float seconds = 10)
    {
        int loads = 10_000,
            others = 2_000;
        for (var spent = 0f; !reached(); )
        {
            if (Stage.Single<Web>().Pending > 0 && loads-- > 0 || spent >= seconds && others-- > 0)
            {
#pragma warning disable RS0030 // A test waits for real work beside the game.
                Thread.Sleep(1);
#pragma warning restore RS0030
                Frame(0);
                continue;
            }
            Assert.True(spent < seconds, TooLate(what, seconds));
            Advance(FrameTime);
            spent += FrameTime;
        }
    }

    // ---- finding objects ----

    public SceneObject? Find(string path) => hand.Find(path);

    public SceneObject Get(string path) =>
        Find(path) ?? throw new Xunit.Sdk.XunitException($"nothing active is called \"{path}\"\n{TreeDump.Of(Stage).ToJsonString()}");

    public T Get<T>(string path)
        where T : class => Get(path).GetComponent<T>() ?? throw new Xunit.Sdk.XunitException($"\"{path}\" is no {typeof(T).Name}");

    public string Text(string path) => Get<Text>(path).Value;

    /// <summary>The names of the objects in a canvas layer, lowest first.</summary>
    public string[] Layer(string name)
    {
        var layer = Stage.FindTag("UICanvas")!.Transform.Find(name)!;
        return [.. Enumerable.Range(0, layer.ChildCount).Select(i => layer.Child(i).Object.Name)];
    }

    // ---- input ----

    /// <summary>Clicks an object, or a place counted from the upper left corner ("640,10"). Fails if something covers the object.</summary>
    public void Click(string target) => hand.Run($"click {target}");

    /// <summary>Clicks a point of the interface, counted from its middle, y upwards.</summary>
    public void Click(Vector2 place)
    {
        var corner = Stage.Single<FlatWorld>().Size / 2;
        Click(FormattableString.Invariant($"{place.X + corner.X},{corner.Y - place.Y}"));
    }

    /// <summary>Plays the steps of a script; <see cref="Driver.Steps"/> lists them.</summary>
    public void Play(string script) => hand.Run(script);

    /// <summary>A picture of the screen, to look at while a test is written.</summary>
    public void Save(string file) => File.WriteAllBytes(file, Picture());

    public override void Dispose()
    {
        base.Dispose();
        var errors = Log.Errors.ToList();
        foreach (var wanted in expected)
        {
            var found = errors.FindIndex(error => error.Contains(wanted));
            Assert.True(found >= 0, $"the announced error did not come: {wanted}");
            errors.RemoveAt(found);
        }
        errors.RemoveAll(error => tolerated.Exists(error.Contains));
        Assert.True(errors.Count == 0, $"errors in the log:\n{string.Join('\n', errors)}");
    }

    static string FindRoot()
    {
        var at = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(at, "Lumora.slnx")))
            at = Path.GetDirectoryName(at)!;
        return at;
    }
}

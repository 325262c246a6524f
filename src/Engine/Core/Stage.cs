using System.Collections.Concurrent;
using Lumora.Engine.Platform;

namespace Lumora.Engine;

/// <summary>
/// One running game: the scene tree, the clock and the frame loop. All of it runs on the thread that created the stage,
/// and awaits resume there. Each test creates its own stage and steps it by hand.
/// </summary>
public sealed class Stage : IDisposable
{
    [ThreadStatic]
    static Stage? current;

    /// <summary>The seconds by which one frame moves the game on at most. What it comes later still counts as a standstill.</summary>
    const float LongestStep = .25f;

    readonly List<SceneObject> roots = [];
    readonly List<SceneObject> ending = [];
    readonly ConcurrentQueue<Action> posted = new();
    readonly Dictionary<Type, object> singletons = [];
    readonly SynchronizationContext? outerContext;
    readonly SynchronizationContext ownContext;
    int objectCount;

    public Stage(Host host)
    {
        if (current != null)
            throw new InvalidOperationException("This thread already plays another stage; dispose it first");
        current = this;
        outerContext = SynchronizationContext.Current;
        ownContext = new MainThread(this);
        SynchronizationContext.SetSynchronizationContext(ownContext);
        Host = host;
        Clock.WallClock = () => host.System.Now;
        Log = new Log(host.Log, Clock);
        Routines = new Routines(this);
        Tweens = new Tweens(this);
        Scenes = new Scenes(this);
    }

    /// <summary>The stage of this thread.</summary>
    public static Stage Current =>
        current ?? throw new InvalidOperationException("No stage on this thread: game code runs on the main thread only");

    public static bool Exists => current != null;

    /// <summary>
    /// Runs the work with another stage as the current one, or with null so that a new stage can be created. This lets two games share
    /// one thread.
    /// </summary>
    internal static void RunOn(Stage? stage, Action work)
    {
        if (stage == current)
        {
            work();
            return;
        }
        var (outer, context) = (current, SynchronizationContext.Current);
        current = stage;
        SynchronizationContext.SetSynchronizationContext(stage?.ownContext);
        try
        {
            work();
        }
        finally
        {
            current = outer;
            SynchronizationContext.SetSynchronizationContext(context);
        }
    }

    public Host Host { get; }
    public Clock Clock { get; } = new();
    public Log Log { get; }
    public Routines Routines { get; }
    public Tweens Tweens { get; }
    public Scenes Scenes { get; }
    internal Steps Steps { get; } = new();

    /// <summary>Chance in what is shown. A driven game sets its seed, so that a script always plays the same.</summary>
    public Random Random { get; set; } = new();

    /// <summary>Objects without a parent, oldest first.</summary>
    public IReadOnlyList<SceneObject> Roots => roots;

    public int ObjectCount => objectCount;

    /// <summary>Incremented by every change that may be visible; the screen is redrawn only when it differs.</summary>
    public int Version { get; private set; }

    public void MarkChanged() => Version++;

    /// <summary>Runs on the main thread at the start of the next frame; callable from any thread.</summary>
    public void Post(Action work) => posted.Enqueue(work);

    /// <summary>Raised after input is read and before the start hooks; delivers UI events and platform callbacks.</summary>
    public event Action? InputStep;

    /// <summary>Raised after the late-frame hooks, when all positions are final; runs the UI layout.</summary>
    public event Action? LayoutStep;

    /// <summary>
    /// Runs one frame so long after the previous one. After a standstill (a dragged window, a busy machine) animations resume where they were;
    /// countdowns learn of the rest.
    /// </summary>
    public void FrameAfter(float seconds) => Frame(MathF.Min(seconds, LongestStep), MathF.Max(0, seconds - LongestStep));

    /// <summary>Runs one frame up to the drawing. Call <see cref="EndFrame"/> after drawing.</summary>
    /// <param name="seconds">By which everything moves on.</param>
    /// <param name="stalled">Seconds before them in which the game stood still.</param>
    public void Frame(float seconds, float stalled = 0)
    {
        // A test runner installs its own context between frames, and would wait for any work that the stage leaves unfinished.
        SynchronizationContext.SetSynchronizationContext(ownContext);
        Clock.Advance(seconds, stalled);
        Host.Input.Poll();
        RunPosted();
        Guard(InputStep);
        Steps.RunStarts();
        Steps.RunFrames();
        Routines.Step();
        Tweens.Step(Clock.DeltaTime);
        Steps.RunLateFrames();
        Scenes.Step();
        Guard(LayoutStep);
    }

    public void EndFrame()
    {
        Routines.StepEndOfFrame();
        for (var i = 0; i < ending.Count; i++)
            ending[i].End();
        ending.Clear();
    }

    /// <summary>The first active object of that name, in the order of the tree.</summary>
    public SceneObject? Find(string nameOrPath)
    {
        var cut = nameOrPath.IndexOf('/');
        if (cut < 0)
            return First(o => o.Name == nameOrPath);
        var (top, below) = (nameOrPath[..cut], nameOrPath[(cut + 1)..]);
        // Of several objects with the first name, the one counts below which the rest of the path leads to something.
        return First(o => o.Name == top && o.Transform.Find(below) is { Object.Active: true })?.Transform.Find(below)!.Object;
    }

    public SceneObject? FindTag(string tag) => First(o => o.Tag == tag);

    /// <summary>All components of that kind on active objects.</summary>
    public List<T> FindComponents<T>(bool inactive = false)
        where T : class
    {
        var found = new List<T>();
        foreach (var root in roots)
            found.AddRange(root.GetComponentsInChildren<T>(inactive));
        return found;
    }

    /// <summary>This stage's singleton of a service. It is disposed with the stage, so tests never share state.</summary>
    public T Single<T>()
        where T : class, new()
    {
        if (singletons.TryGetValue(typeof(T), out var known))
            return (T)known;
        var made = new T();
        singletons[typeof(T)] = made;
        return made;
    }

    /// <summary>Destroys every object and runs its hooks, as when the program exits.</summary>
    public void Dispose()
    {
        while (roots.Count > 0)
            roots[^1].DestroyNow();
        foreach (var single in singletons.Values.OfType<IDisposable>().ToArray())
            single.Dispose();
        Host.Dispose();
        current = null;
        SynchronizationContext.SetSynchronizationContext(outerContext);
    }

    internal void Track(SceneObject made)
    {
        roots.Add(made);
        objectCount++;
    }

    internal void Forget(SceneObject ended)
    {
        if (ended.Transform.Parent == null)
            Rooted(ended, false);
        objectCount--;
    }

    /// <summary>An object has got its first parent, or lost its parent.</summary>
    internal void Rooted(SceneObject o, bool isRoot)
    {
        if (isRoot)
            roots.Add(o);
        else
            roots.RemoveAt(roots.LastIndexOf(o)); // from the end: most are new, and get their parent at once
    }

    internal void EndLater(SceneObject destroyed) => ending.Add(destroyed);

    internal bool HasPosted => !posted.IsEmpty;

    internal void RunPosted()
    {
        // Run only the work that was queued before this call; work posted meanwhile waits for the next frame.
        for (var count = posted.Count; count > 0 && posted.TryDequeue(out var work); count--)
            Guard(work);
    }

    void Guard(Action? work)
    {
        try
        {
            work?.Invoke();
        }
        catch (Exception e)
        {
            Log.Error(e.ToString());
        }
    }

    SceneObject? First(Func<SceneObject, bool> fits)
    {
        foreach (var root in roots)
            if (First(root, fits) is { } found)
                return found;
        return null;
    }

    static SceneObject? First(SceneObject from, Func<SceneObject, bool> fits)
    {
        if (!from.Active)
            return null;
        if (fits(from))
            return from;
        for (var i = 0; i < from.Transform.ChildCount; i++)
            if (First(from.Transform.Child(i).Object, fits) is { } found)
                return found;
        return null;
    }

    /// <summary>Resumes awaits on the stage's thread.</summary>
    sealed class MainThread(Stage stage) : SynchronizationContext
    {
        public override void Post(SendOrPostCallback work, object? state) => stage.Post(() => work(state));

        public override void Send(SendOrPostCallback work, object? state)
        {
            if (current == stage)
                work(state);
            else
                throw new NotSupportedException("Nothing may wait for the main thread; post to it instead");
        }

        public override SynchronizationContext CreateCopy() => this;
    }
}

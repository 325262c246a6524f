using Lumora.Engine.Platform;
using Lumora.Engine.Ui;

namespace Lumora.Engine.Testing;

/// <summary>
/// A game whose input and clock are controlled by a script. It runs headless; subclasses override what differs on other hosts.
/// </summary>
public class DrivenGame : IDisposable
{
    /// <summary>Sleeps of one millisecond. Only an answer that never comes takes so many.</summary>
    const int LongestLoad = 60_000;

    readonly string assetsFolder,
        dataFolder;
    readonly Action<Stage> begin;
    readonly bool ownsData;

    /// <param name="begin">Starts the game on a fresh stage.</param>
    /// <param name="data">The player's data folder; null starts with a new, temporary one.</param>
    public DrivenGame(string assetsFolder, Action<Stage> begin, string? data = null)
    {
        this.assetsFolder = assetsFolder;
        this.begin = begin;
        ownsData = data == null;
        dataFolder = data ?? Directory.CreateTempSubdirectory("lumora-drive").FullName;
        Stage = null!;
    }

    public Stage Stage { get; private set; }
    public LogList Log { get; } = new();
    public HeadlessInput Input => (HeadlessInput)Stage.Host.Input;

    /// <summary>Seconds of the game's clock that have passed, restarts included.</summary>
    public double Played { get; private set; }

    /// <summary>The duration of one frame, in seconds.</summary>
    public virtual float FrameTime => 1 / 30f;

    /// <summary>
    /// Downloads and decoding take real time, while a game on a simulated clock plays seconds in none. So they end between two frames;
    /// else a script would see more or less of them, by the machine and by what else it does.
    /// </summary>
    protected virtual bool FinishesLoading => true;

    public void Start()
    {
        var now = Stage?.Host.System.Now;
        Stage = new Stage(MakeHost(assetsFolder, dataFolder));
        if (now is { } later)
            ((HeadlessSystem)Stage.Host.System).Now = later;
        Stage.Random = new(1);
        begin(Stage);
        Frame(0);
    }

    /// <summary>Quits the game normally and starts it again with the stored data.</summary>
    public void Restart()
    {
        Stage.Dispose();
        Start();
    }

    /// <summary>
    /// Runs the work with this game's stage as the thread's current one, so that a second game can start, run and end beside another.
    /// </summary>
    public void AsCurrent(Action work) => Stage.RunOn(Stage, work);

    public void Frame(float seconds)
    {
        Played += seconds;
        Step(seconds);
    }

    /// <summary>Advances the host's clock and runs one frame.</summary>
    protected virtual void Step(float seconds)
    {
        ((HeadlessSystem)Stage.Host.System).Now += TimeSpan.FromSeconds(seconds);
        Stage.FrameAfter(seconds);
        Stage.EndFrame();
        FinishLoading();
    }

    /// <summary>Called after each frame.</summary>
    protected void FinishLoading()
    {
        var web = Stage.Single<Web>();
        if (!FinishesLoading || web.Pending == 0)
            return;
        for (var rests = 0; web.Pending > 0 || Stage.HasPosted; rests++)
        {
            if (rests == LongestLoad)
                throw new TimeoutException($"{web.Pending} requests or pictures are loading without an end.");
            if (!Stage.HasPosted)
                LetOthersWork();
            Stage.RunPosted();
        }
    }

    /// <summary>Sleeps for a millisecond: web answers and image decoding take real time, while simulated frames take almost none.</summary>
    internal static void LetOthersWork()
    {
#pragma warning disable RS0030 // A test tool: no real frame is delayed.
        Thread.Sleep(1);
#pragma warning restore RS0030
    }

    /// <summary>Gives the screen another size, in pixels.</summary>
    public virtual void Resize(int width, int height)
    {
        var screen = (HeadlessScreen)Stage.Host.Screen;
        (screen.Width, screen.Height) = (width, height);
    }

    public virtual byte[] Picture() => Snapshot.Png(Stage, Stage.Host.Screen.Width, Stage.Host.Screen.Height, Colour.Black);

    /// <summary>Sends a test command (a "lever") to this game's server.</summary>
    public virtual void PullLever(string json) => throw new NotSupportedException("This game has no server of its own.");

    public void Focus(bool gained) => ((HeadlessSystem)Stage.Host.System).Focused = gained;

    /// <summary>A minimised window has no focus either.</summary>
    public void Minimise(bool minimised)
    {
        ((HeadlessSystem)Stage.Host.System).Minimised = minimised;
        Focus(!minimised);
    }

    public virtual void Dispose()
    {
        GC.SuppressFinalize(this);
        Stage?.Dispose();
        try
        {
            if (ownsData)
                Directory.Delete(dataFolder, recursive: true);
        }
        catch (IOException) { } // a worker may still be writing there; the OS cleans its temporary folder
    }

    protected virtual Host MakeHost(string assets, string data) => new HeadlessHost(assets, data, Log);
}

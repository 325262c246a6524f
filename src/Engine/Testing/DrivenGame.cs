using Lumora.Engine.Platform;
using Lumora.Engine.Ui;

namespace Lumora.Engine.Testing;

/// <summary>
/// A game that a script plays: its hand is the pointer's, its clock the script's. This one has no window; another machine
/// overrides what differs.
/// </summary>
public class DrivenGame : IDisposable
{
    readonly string assetsFolder,
        dataFolder;
    readonly Action<Stage> begin;
    readonly bool ownsData;

    /// <param name="begin">Starts the game on a fresh stage.</param>
    /// <param name="data">The player's folder; without one the game starts as new.</param>
    public DrivenGame(string assetsFolder, Action<Stage> begin, string? data = null)
    {
        (this.assetsFolder, this.begin, ownsData) = (assetsFolder, begin, data == null);
        dataFolder = data ?? Directory.CreateTempSubdirectory("lumora-drive").FullName;
        Stage = null!;
    }

    public Stage Stage { get; private set; }
    public LogList Log { get; } = new();
    public HeadlessInput Input => (HeadlessInput)Stage.Host.Input;

    /// <summary>Seconds of the game's clock that have passed, restarts included.</summary>
    public double Played { get; private set; }

    /// <summary>Seconds of a frame.</summary>
    public virtual float FrameTime => 1 / 30f;

    public void Start()
    {
        var now = Stage?.Host.System.Now;
        Stage = new Stage(MakeHost(assetsFolder, dataFolder));
        if (now is { } later)
            ((HeadlessSystem)Stage.Host.System).Now = later;
        begin(Stage);
        Frame(0);
    }

    /// <summary>Ends the program as a player does and starts it again, with what was stored.</summary>
    public void Restart()
    {
        Stage.Dispose();
        Start();
    }

    /// <summary>Runs the work on this game's stage while another game is the thread's current one. A second game starts and ends in it, too.</summary>
    public void AsCurrent(Action work) => Stage.RunOn(Stage, work);

    public void Frame(float seconds)
    {
        Played += seconds;
        Step(seconds);
    }

    /// <summary>Moves the machine's clock and everything on it.</summary>
    protected virtual void Step(float seconds)
    {
        ((HeadlessSystem)Stage.Host.System).Now += TimeSpan.FromSeconds(seconds);
        Stage.Frame(seconds);
        Stage.EndFrame();
    }

    /// <summary>Gives the screen another size, in pixels.</summary>
    public virtual void Resize(int width, int height)
    {
        var screen = (HeadlessScreen)Stage.Host.Screen;
        (screen.Width, screen.Height) = (width, height);
    }

    public virtual byte[] Picture() => Snapshot.Png(Stage, Stage.Host.Screen.Width, Stage.Host.Screen.Height, Colour.Black);

    /// <summary>Pulls a lever of the server that this game plays on.</summary>
    public virtual void PullLever(string json) => throw new NotSupportedException("This game has no server of its own.");

    public void Focus(bool gained) => ((HeadlessSystem)Stage.Host.System).Focused = gained;

    public virtual void Dispose()
    {
        GC.SuppressFinalize(this);
        Stage?.Dispose();
        try
        {
            if (ownsData)
                Directory.Delete(dataFolder, recursive: true);
        }
        catch (IOException) { } // a worker still writes a picture there; the machine empties its own folder for such things
    }

    protected virtual Host MakeHost(string assets, string data) => new HeadlessHost(assets, data, Log);
}

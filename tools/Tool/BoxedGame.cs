using System.Text.Json.Nodes;
using Lumora.Client;
using Lumora.Desktop;
using Lumora.Desktop.Machine;
using Lumora.Engine;
using Lumora.Engine.Platform;
using Lumora.Engine.Testing;
using Lumora.TableServer;
using Lumora.TableServer.Accounts;

namespace Lumora.Tool;

/// <summary>The real game with its server in the same process, on one clock that a script moves; with or without a window.</summary>
sealed class BoxedGame : DrivenGame
{
    readonly ManualLoop loop;
    readonly GameServer server;
    readonly GameWindow? window;
    readonly DesktopMachine? machine;
    TableCamera? camera;
    (int Width, int Height) cameraSize;
    float owed;

    BoxedGame(GameServer server, ManualLoop loop, GameWindow? window)
        : base(Game.Assets, stage => Begin(stage, server))
    {
        (this.server, this.loop, this.window) = (server, loop, window);
        if (window != null)
            machine = new("drive");
    }

    /// <param name="inWindow">In a real window.</param>
    /// <param name="size">The window's.</param>
    public static BoxedGame Open(bool inWindow, (int, int)? size = null)
    {
        var loop = new ManualLoop(new HeadlessSystem().Now.ToUnixTimeMilliseconds());
        var server = GameServer
            .Start(
                new()
                {
                    Listen = false,
                    Debug = true,
                    Loop = loop,
                    Chance = new(1),
                    Log = Console.Error.WriteLine,
                }
            )
            .GetAwaiter()
            .GetResult();
        var game = new BoxedGame(server, loop, inWindow ? new("Lumora · script", size) : null);
        game.Start();
        return game;
    }

    public GameWindow? Window => window;
    public AccountStore Accounts => server.Accounts;

    /// <summary>Without a window the pictures show the solid world all the same, and the game still runs as fast as it can.</summary>
    public bool ShowsTable { get; set; }

    /// <summary>Hears the game while no window runs.</summary>
    public Listener? Listener { get; set; }

    /// <summary>Notes what the window's frames take; the server's share stays out.</summary>
    public FrameMeter? Meter { get; set; }

    /// <summary>In a window it plays at the pace of life.</summary>
    public override float FrameTime => window == null ? base.FrameTime : 1f / ((WindowScreen)machine!.Screen).FrameRate;

    /// <summary>Runs after each frame, with its length.</summary>
    public event Action<float>? Passed;

    protected override void Step(float seconds)
    {
        owed += seconds * 1000;
        loop.Advance((int)owed);
        owed -= (int)owed;
        if (window == null)
        {
            base.Step(seconds);
            Listener?.Look();
        }
        else
        {
            ((HeadlessSystem)Stage.Host.System).Now += TimeSpan.FromSeconds(seconds);
            if (Meter == null)
                window.Step(Stage, seconds);
            else
                Meter.Measure(() => window.Step(Stage, seconds));
        }
        Passed?.Invoke(seconds);
    }

    public override byte[] Picture()
    {
        if (window == null && !ShowsTable)
            return base.Picture();
        using var picture = window?.Photograph(Stage) ?? Camera().Take(Stage);
        using var data = picture.Encode(SkiaSharp.SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    TableCamera Camera()
    {
        var size = (Stage.Host.Screen.Width, Stage.Host.Screen.Height);
        if (camera != null && size == cameraSize)
            return camera;
        camera?.Dispose();
        cameraSize = size;
        return camera = new(size.Width, size.Height);
    }

    public override void Resize(int width, int height)
    {
        if (window == null)
            base.Resize(width, height);
        else
            GameWindow.Resize(width, height);
    }

    public override void PullLever(string json) =>
        server.TestControls!.Pull(JsonNode.Parse(json) as JsonObject ?? throw new ArgumentException("write a JSON object"));

    public override void Dispose()
    {
        base.Dispose();
        server.DisposeAsync().AsTask().GetAwaiter().GetResult();
        machine?.Dispose();
        window?.Dispose();
        camera?.Dispose();
    }

    protected override Host MakeHost(string assets, string data) =>
        machine == null ? base.MakeHost(assets, data) : new BorrowedMachine(machine, Log, data, new HeadlessInput(), new HeadlessSystem());

    static void Begin(Stage stage, GameServer server)
    {
        stage.Single<Web>().Server = new ServerInBox(server);
        _ = new Desktop.Host.DesktopHost();
        GameStart.Begin(server.BaseAddress.ToString());
    }
}

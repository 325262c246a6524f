using System.Net;
using System.Text.Json.Nodes;
using Lumora.Client;
using Lumora.Client.Framework;
using Lumora.Client.Login;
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
    readonly bool flat;
    readonly GameWindow? window;
    readonly DesktopMachine? machine;

    /// <summary>All clients of the server; the first one owns it.</summary>
    readonly List<BoxedGame> clients;
    TableCamera? camera;
    (int Width, int Height) cameraSize;
    float owed,
        undrawn,
        withheld;

    BoxedGame(GameServer server, ManualLoop loop, SlowLine line, GameWindow? window, List<BoxedGame> clients, bool flat)
        : base(Game.Assets, stage => Begin(stage, server, line, flat))
    {
        (this.server, this.loop, this.window, this.clients) = (server, loop, window, clients);
        Line = line;
        this.flat = flat;
        clients.Add(this);
        if (window != null)
            machine = new("drive");
    }

    /// <param name="inWindow">In a real window.</param>
    /// <param name="size">The window's.</param>
    /// <param name="flat">Rounds are played on the flat table.</param>
    /// <param name="chance">The random source of the tables, which may look at the server's clock; by default one with a seed.</param>
    /// <param name="line">The delay and jitter of the line to the server, in milliseconds.</param>
    public static BoxedGame Open(
        bool inWindow,
        (int, int)? size = null,
        bool flat = false,
        Func<ServerLoop, Random>? chance = null,
        (int, int) line = default
    )
    {
        var loop = new ManualLoop(new HeadlessSystem().Now.ToUnixTimeMilliseconds());
        var errors = new List<string>();
        var networks = new List<LocalNetwork> { NetworkAt("192.168.1.5") };
        var server = GameServer
            .Start(
                new()
                {
                    Listen = false,
                    Debug = true,
                    Loop = loop,
                    Chance = chance?.Invoke(loop) ?? new(1),
                    Networks = () => [.. networks],
                    Log = line =>
                    {
                        Console.WriteLine(line);
                        if (line.StartsWith(ServerOptions.ErrorPrefix, StringComparison.Ordinal))
                            errors.Add(line);
                    },
                }
            )
            .GetAwaiter()
            .GetResult();
        var game = new BoxedGame(server, loop, new(server, loop) { Speed = line }, inWindow ? new("Lumora · script", size) : null, [], flat)
        {
            ServerErrors = errors,
            Networks = networks,
        };
        game.Start();
        return game;
    }

    /// <summary>Starts another client on the same server, as a new player and without a window.</summary>
    public BoxedGame AddClient()
    {
        var now = Stage.Host.System.Now;
        var added = new BoxedGame(server, loop, new(server, loop) { Speed = Line.Speed }, null, clients, flat)
        {
            ShowsTable = ShowsTable && window == null,
        };
        added.AsCurrent(() =>
        {
            added.Start();
            ((HeadlessSystem)added.Stage.Host.System).Now = now;
        });
        added.Resize(Stage.Host.Screen.Width, Stage.Host.Screen.Height);
        return added;
    }

    /// <summary>What lies between this client and the server.</summary>
    public SlowLine Line { get; }

    /// <summary>The networks that the owner's computer is in, as it believes.</summary>
    public List<LocalNetwork> Networks { get; private init; } = [];

    public static LocalNetwork NetworkAt(string address) => new(IPAddress.Parse(address), IPAddress.Parse("255.255.255.0"));

    /// <summary>The errors in the server's log.</summary>
    public IReadOnlyList<string> ServerErrors { get; private init; } = [];

    public GameWindow? Window => window;
    public AccountStore Accounts => server.Accounts;
    public RoundHistory History => (RoundHistory)server.History;

    /// <summary>Whether a running round can still change the player's balance.</summary>
    public bool IsAtStake(long uid) => RoomWithStake(uid) != 0;

    public int RoomWithStake(long uid) => server.TestControls!.RoomWithStake(uid);

    /// <summary>What the server knows of the table at which the player sits, if he can know it too.</summary>
    public TableServer.Play.Board? BoardSeenBy(long uid) => server.TestControls!.Hears(uid) ? server.TestControls.BoardOf(uid) : null;

    /// <summary>Renders the 3D world in screenshots even without a window, while the game still runs at full speed.</summary>
    public bool ShowsTable { get; set; }

    /// <summary>Reports sounds and effects when there is no window.</summary>
    public Listener? Listener { get; set; }

    /// <summary>Measures the client's frame times, excluding the server's share.</summary>
    public FrameMeter? Meter { get; set; }

    /// <summary>Seconds of the game between two pictures of the window. Above zero the game runs as fast as it can.</summary>
    public float DrawEvery { get; set; }

    /// <summary>Seconds; above the usual length the client is slow, while the server and the other clients go on.</summary>
    public float ShortestFrame { get; set; }

    /// <summary>In a window the game runs in real time, unless <see cref="DrawEvery"/> is set.</summary>
    public override float FrameTime => IsSimulated ? base.FrameTime : 1f / ((WindowScreen)machine!.Screen).FrameRate;

    protected override bool FinishesLoading => IsSimulated;

    bool IsSimulated => window == null || DrawEvery > 0;

    /// <summary>Another client runs a step, and moves the clock for this one.</summary>
    public bool IsFollowing { get; private set; }

    /// <summary>Runs after each frame, with its length.</summary>
    public event Action<float>? Passed;

    protected override void Step(float seconds)
    {
        if (!IsFollowing)
            AdvanceOthers(seconds);
        if ((withheld += seconds) >= ShortestFrame)
        {
            var length = withheld;
            withheld = 0;
            if (Meter == null)
                StepClient(length);
            else
                Meter.Measure(() => StepClient(length));
        }
        Passed?.Invoke(seconds);
    }

    void StepClient(float seconds)
    {
        if (window == null || (undrawn += seconds) < DrawEvery)
        {
            base.Step(seconds);
            Listener?.Look();
            return;
        }
        undrawn = 0;
        if (DrawEvery > 0)
            window.AwaitTable(Stage);
        ((HeadlessSystem)Stage.Host.System).Now += TimeSpan.FromSeconds(seconds);
        window.Step(Stage, seconds);
        FinishLoading();
    }

    /// <summary>The client that runs a step moves the clock for the server and for all other clients.</summary>
    void AdvanceOthers(float seconds)
    {
        owed += seconds * 1000;
        loop.Advance((int)owed);
        owed -= (int)owed;
        foreach (var other in clients)
            if (other != this)
                other.Follow(seconds);
    }

    void Follow(float seconds)
    {
        IsFollowing = true;
        AsCurrent(() => Frame(seconds));
        IsFollowing = false;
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
        // A process has one graphics context.
        if (clients[0] != this)
            return clients[0].Camera();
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

    public override void PullLever(string json)
    {
        var command = JsonNode.Parse(json) as JsonObject ?? throw new ArgumentException("write a JSON object");
        // The server's own default is whoever signed in last, which may be another client.
        if (GameContext.Uid != 0)
            command["uid"] ??= GameContext.Uid;
        server.TestControls!.Pull(command);
    }

    public override void Dispose()
    {
        base.Dispose();
        if (clients[0] != this)
            return;
        foreach (var other in clients.Skip(1))
            other.AsCurrent(other.Dispose);
        server.DisposeAsync().AsTask().GetAwaiter().GetResult();
        machine?.Dispose();
        window?.Dispose();
        camera?.Dispose();
    }

    protected override Host MakeHost(string assets, string data) =>
        machine == null ? base.MakeHost(assets, data) : new BorrowedMachine(machine, Log, data, new HeadlessInput(), new HeadlessSystem());

    static void Begin(Stage stage, GameServer server, SlowLine line, bool flat)
    {
        stage.Single<Web>().Server = line;
        _ = new Desktop.Host.DesktopHost() { Cashier = new(server.BaseAddress, server.PaymentToken), OwnServer = server };
        GameStart.Begin(server.BaseAddress.ToString());
        if (flat)
            stage.Scenes.Register(SceneName.GameScene3D, () => Templates.Instantiate("GameSceneFlat"));
    }
}

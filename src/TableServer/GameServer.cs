using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Gate;
using Lumora.TableServer.Lobby;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Microsoft.Data.Sqlite;
using HttpStatusCode = System.Net.HttpStatusCode;
using IPEndPoint = System.Net.IPEndPoint;

namespace Lumora.TableServer;

/// <summary>
/// The local game server: accounts, configurations, lobby and tables on one event loop. Clients reach it through network ports, or in
/// process through <see cref="Ask(string, Action{WebAnswer})"/> and <see cref="Connect(string, Action{byte[]}, Action{int, string})"/>.
/// It builds the core services only; everything else is an <see cref="IFeature"/> and registers itself.
/// </summary>
public sealed class GameServer : IAsyncDisposable
{
    /// <summary>Sorted, so that hooks run in the same order in every build.</summary>
    static readonly Type[] featureTypes =
    [
        .. typeof(GameServer)
            .Assembly.GetTypes()
            .Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(IFeature)))
            .OrderBy(type => type.FullName, StringComparer.Ordinal),
    ];

    /// <summary>Long enough to paste an invitation and for the friend to start the game, in milliseconds.</summary>
    const int TimeForFriends = 120_000;

    readonly ServerLog log;
    readonly Database database;
    readonly ThreadLoop? ownLoop;
    readonly TableLoop tableLoop;
    readonly Gateway gate;
    readonly Paths paths;
    readonly Services services = new();
    readonly Func<IReadOnlyList<LocalNetwork>> networks;

    /// <summary>What others may do here. A server that was started for everybody stays one when it is closed and opened again.</summary>
    readonly Entrance others;
    KestrelHost? own;
    OpenGame? open;
    bool isEnding;

    GameServer(ServerOptions options)
    {
        log = new ServerLog(options.Log);
        others = options.Serve is null ? Entrance.Guests : Entrance.Public;
        networks = options.Networks;
        Loop = options.Loop ?? (ownLoop = new ThreadLoop(fault => log.Error("Work on the loop failed.", fault)));
        if (options.DataFolder is { } folder)
            Directory.CreateDirectory(folder);
        database = new Database(options.DataFolder is null ? null : Path.Combine(options.DataFolder, "players.db"), log);
        tableLoop = new TableLoop(Loop, database, log);
        Routes = new Routes(database, tableLoop);
        Configurations = Configurations.Read(options.Assets);
        Rooms = new RoomCatalogue(Configurations);
        People = new People(Configurations.ReadFile<JsonObject>(options.Assets, "people"));
        Accounts = new AccountStore(
            database,
            Loop,
            People,
            picture => $"{BaseAddress}pictures/{picture}.png",
            // Every player is the first on his own server, so friends would all have the same name and id. Tests need the same ones each time.
            options.Chance
                is null
                ? Random.Shared
                : null
        );
        var tokens = new Tokens(database, Loop);
        Key = new GameKey(database, tableLoop);
        var history = new RoundHistory(database, Loop, Accounts);
        History = history;

        gate = new Gateway(Loop, tokens, Routes, log);
        paths = new Paths(Accounts, tokens);
        Tables = new Tables(tableLoop, Accounts, Rooms, gate.Find, History, options.Chance);
        Tables.Register(Routes);
        tableLoop.Stalled += gate.TellStorageFault;
        gate.RoomOf = Tables.RoomOf;
        gate.IsDeleted = uid => Accounts.Find(uid) is { IsDeleted: true };
        gate.Entered += player => Tables.PresenceChanged(player.Uid);
        gate.Left += player => Tables.PresenceChanged(player.Uid);

        services.Add(this, options, log, database, Configurations, Rooms, People, Accounts, tokens, history);
        services.Add(Endpoints, gate, paths, Routes, Tables);
        services.AddAs(Loop);
        if (options.Debug)
            TestControls = new TestControls(this, gate, services.Get<LobbyRoutes>(), Tables);
        gate.Heard = route => TestControls?.RecordRequest(route);

        var hooks = new Hooks(database, gate, Tables);
        services.Add(hooks);
        foreach (var type in featureTypes.Concat(options.ExtraFeatures))
        {
            var feature = (IFeature)services.Get(type);
            feature.Register(paths, Routes, hooks);
            TestControls?.AddLevers(feature);
        }
        database.MergeLog();
    }

    /// <summary>The address of the owner's client. No other computer reaches it.</summary>
    public Uri BaseAddress => own?.BaseAddress ?? PublicAddress.BaseOf("memory:1");

    /// <summary>The addresses at which friends reach this server now, the best one first; none while it is private.</summary>
    public IReadOnlyList<Uri> OpenAddresses => open?.Addresses ?? [];

    /// <summary>The best of <see cref="OpenAddresses"/>.</summary>
    public Uri? OpenAddress => OpenAddresses.FirstOrDefault();

    /// <summary>
    /// By this friends know the game, whatever its address is: the fingerprint of its <see cref="Key"/>. Null until it is first opened.
    /// </summary>
    public string? GameId => Key.Id;

    /// <summary>Whether players on other computers can reach this server.</summary>
    public bool IsOpen => open is { IsReachable: true };

    /// <summary>It is open, but the computer has come to a network from which its owner has let nobody in yet, see <see cref="OpenHere"/>.</summary>
    public bool IsInNewNetwork => open is { HasNewNetwork: true };

    /// <summary>The networks that this computer is in.</summary>
    public IReadOnlyList<LocalNetwork> Networks => networks();

    public ServerLoop Loop { get; }
    public Routes Routes { get; }
    public IBank Bank => Accounts;
    public IRoundHistory History { get; }
    public Configurations Configurations { get; }
    public RoomCatalogue Rooms { get; }
    public AccountStore Accounts { get; }
    public People People { get; }
    public Endpoints Endpoints { get; } = new();

    /// <summary>The token that the payment window sends to "sandbox/pay/...", new at each start.</summary>
    public string PaymentToken => services.Get<Orders>().Token;

    /// <summary>Set in tests and debug runs; null otherwise.</summary>
    public TestControls? TestControls { get; }

    /// <summary>How damaged data was recovered at start-up; null when it was intact.</summary>
    public Recovery? Recovery => database.Recovery;

    internal GameKey Key { get; }
    internal Database Database => database;
    internal Tables Tables { get; }

    /// <summary>The HTTP status with which a test has new sockets refused; null accepts them.</summary>
    internal int? RefusedUpgrade { get; set; }

    /// <summary>Raised on the loop when a write fails for a request that has no socket to report it on, such as a login.</summary>
    public event Action? StorageFailed;

    /// <exception cref="IOException">A port cannot be opened or the data cannot be used; the message is one line for the player.</exception>
    public static async Task<GameServer> Start(ServerOptions options)
    {
        GameServer server;
        try
        {
            server = new GameServer(options);
        }
        catch (Exception e) when (e is SqliteException or UnauthorizedAccessException)
        {
            throw new IOException($"The players' data in {options.DataFolder} cannot be used: {e.Message}", e);
        }
        try
        {
            if (options.Listen)
            {
                server.own = await KestrelHost.StartPrivate(server);
                if (options.Serve is { } place)
                    await server.OpenPorts(place);
            }
        }
        catch (IOException)
        {
            await server.DisposeAsync();
            throw;
        }
        server.Configurations.Server = server.BaseAddress.ToString();
        server.services.Get<IdentityRenewal>().Prepare();
        server.log.Note("The table server runs.");
        return server;
    }

    /// <summary>Names the player who runs this server.</summary>
    /// <param name="code">What he signs in with, here alone.</param>
    /// <param name="older">What he signed in with before, and also sent to other servers.</param>
    public void SetOwner(string code, string older) => services.Get<IdentityRenewal>().SetOwner(code, older);

    /// <summary>A server with test controls stays private once it has ports: anybody could sign in as any player.</summary>
    public bool CanOpen => TestControls is null || own is null;

    /// <summary>
    /// Lets guests from the networks that this computer is in into the owner's friend rooms: HTTP at this place, the game servers on the
    /// ports after it. When nobody needs that any more, the server is private again.
    /// </summary>
    /// <param name="at">The wildcard address is best: at any other, nobody comes in when the computer gets a new address.</param>
    /// <exception cref="IOException">The server stays private; the message is one line for the player.</exception>
    public Task Open(IPEndPoint at) =>
        CanOpen
            ? OpenPorts(at)
            : throw new IOException("A server with test controls stays private, since anybody could sign in as any player.");

    /// <summary>Lets in guests from the networks that this computer is in by now, too. False when the ports are closed.</summary>
    public bool OpenHere()
    {
        if (open is not { } game)
            return false;
        game.OpenHere();
        ExpectFriends(TimeForFriends);
        return true;
    }

    async Task OpenPorts(IPEndPoint at)
    {
        await Close();
        Key.Prepare();
        open = await OpenGame.Begin(this, at, others, own, networks);
        services.Get<IdentityRenewal>().Prepare();
        ExpectFriends(TimeForFriends);
    }

    /// <summary>Makes the server private again. Guests are disconnected; the owner notices nothing.</summary>
    public async Task Close()
    {
        if (Interlocked.Exchange(ref open, null) is not { } closing)
            return;
        await closing.DisposeAsync();
        ExpectFriends(0);
    }

    void ExpectFriends(int time) => Loop.Post(() => Tables.ExpectFriends(time));

    /// <summary>Whether the HTTP path has a handler; any other gets an error code.</summary>
    public bool Serves(string path) => paths.Serves(path);

    /// <summary>Sends an HTTP request in process; the answer comes on the loop. Callable from any thread.</summary>
    public void Ask(string pathAndQuery, Action<WebAnswer> answered) => Ask(pathAndQuery, "", answered);

    /// <summary>Sends an HTTP request with a body in process.</summary>
    public void Ask(string pathAndQuery, string body, Action<WebAnswer> answered) => Ask(new WebRequest(pathAndQuery, body), answered);

    internal void Ask(WebRequest request, Action<WebAnswer> answered) => Loop.Post(() => Answer(request, answered));

    /// <summary>As <see cref="Ask(WebRequest, Action{WebAnswer})"/>, on the loop.</summary>
    internal void Answer(WebRequest request, Action<WebAnswer> answered)
    {
        if (TestControls is null)
            answered(Answer(request));
        else
            TestControls.Intercept(request.Path, answered, () => Answer(request));
    }

    WebAnswer Answer(WebRequest request)
    {
        try
        {
            return paths.Serve(request);
        }
        catch (Exception fault)
        {
            log.Error("A web request failed.", fault);
            if (!Database.IsStorageFault(fault))
                return new WebAnswer(500, "text/plain");
            if (request.Player is { } account && gate.Find(account.Uid) is { Online: true } player)
            {
                player.Send(new() { ResCode = Gateway.StorageFault });
                return new WebAnswer((int)HttpStatusCode.InsufficientStorage, "text/plain");
            }
            StorageFailed?.Invoke();
            // Only the owner can free the disk.
            var reason =
                request.Entrance == Entrance.Private ? "游戏数据无法保存，请清理磁盘空间后继续" : "服务器暂时无法保存数据，请稍后再试";
            return WebAnswer.Json(Configurations.Write(Paths.Refuse(Gateway.StorageFault, reason)));
        }
    }

    /// <summary>
    /// Opens an in-process socket to an address of the server list; frames and the close event come on the loop. Returns null for an
    /// unknown address. Callable from any thread.
    /// </summary>
    public Connection? Connect(string address, Action<byte[]> received, Action<int, string> closed) =>
        RefusedUpgrade == null && Endpoints.All.FirstOrDefault(endpoint => endpoint.Address == address) is { } endpoint
            ? gate.OpenWithin(endpoint, received, closed)
            : null;

    internal Connection Connect(GameEndpoint endpoint, Entrance entrance, Action<byte[]> received, Action<int, string> closed) =>
        gate.Open(endpoint, entrance, received, closed);

    /// <summary>Ends the server in order: running rounds are played to their end first. A crash undoes them instead.</summary>
    public async ValueTask DisposeAsync()
    {
        if (isEnding)
            return;
        isEnding = true;
        await FinishRounds();
        await Close();
        if (own is not null)
            await own.DisposeAsync();
        ownLoop?.Dispose();
        database.SaveBackup();
        database.Dispose();
    }

    Task FinishRounds()
    {
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        if (ownLoop is null)
            Finish(); // nobody else moves the loop now
        else
            ownLoop.Post(Finish);
        return done.Task;

        void Finish()
        {
            try
            {
                Tables.FinishRounds(tableLoop);
            }
            catch (Exception fault)
            {
                log.Error("The running rounds were not played to their end.", fault);
            }
            done.SetResult();
        }
    }
}

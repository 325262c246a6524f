using System.Net;
using Lumora.TableServer;

namespace Lumora.Client.Tests;

/// <summary>
/// The game with an in-memory server on a shared clock: <see cref="Game.Advance"/> advances both. <code>using var game = new
/// OnlineGame(); game.SignIn(); MahjongSocketCmd.ReqMoreItems(); game.Advance(0.1f);</code> <see cref="TestControls"/> injects
/// faults; <see cref="Road"/> records all traffic.
/// </summary>
public class OnlineGame : Game
{
    readonly ManualLoop loop;
    double owed;

    /// <param name="chance">The random seed; the same seed deals the same tiles.</param>
    /// <param name="serverData">Where the server keeps its accounts; without it nowhere.</param>
    public OnlineGame(string? data = null, int chance = 1, string? serverData = null, string? assets = null)
        : base(data, assets)
    {
        loop = new(Host.System.Now.ToUnixTimeMilliseconds());
        Server = GameServer
            .Start(
                new()
                {
                    Listen = false,
                    Debug = true,
                    Networks = () => Networks,
                    DataFolder = serverData,
                    Assets = Path.Combine(assets ?? Assets, "server"),
                    Loop = loop,
                    Chance = new(chance),
                    Log = ServerNotes.Add,
                }
            )
            .Result;
        // It would open by itself on a second visit to the lobby; its own tests switch it on.
        Server.Configurations.Login["open"]!["giftPack"] = false;
        Road = new(Stage, new(Server));
        Passing += AdvanceServer;
        Stage.Single<Web>().Server = Road;
        Stage.Single<ClientSettings>().ServerAddress = Server.BaseAddress.ToString();
        App.GlobalData.InitUrl();
        App.Http.initServer(App.GlobalData.httpSvr);
        EmptyScenes.Register(Stage);
        App.ConnManager.Init();
        ConfigCenter.Instance.Init();
        TimedOnlineRewardMgr.Instance.Init();
    }

    /// <summary>Where the computer is.</summary>
    public IReadOnlyList<LocalNetwork> Networks { get; set; } = [new(IPAddress.Parse("192.168.1.5"), IPAddress.Parse("255.255.255.0"))];

    public GameServer Server { get; }
    public TestControls TestControls => Server.TestControls!;
    public Road Road { get; }

    /// <summary>What the server wrote into its log; an error there fails the test.</summary>
    public List<string> ServerNotes { get; } = [];

    /// <summary>Signs a player in and waits until the gate has let it through. Each identity is an account of its own.</summary>
    public void SignIn(string identity = "0123456789abcdef")
    {
        StartSignIn(identity);
        Until(() => App.ConnManager.GetIsLogined(GameSocketType.Game), "the sign-in");
    }

    public void StartSignIn(string identity = "0123456789abcdef")
    {
        LearnServers();
        App.ConnManager.SetIsLogined(GameSocketType.Game, false);
        MahjongHttpCmd.login(
            App.LoginManager.loginRequest = new()
            {
                type = LoginRequestType.Doz,
                code = identity,
                clientData = identity,
            }
        );
    }

    /// <summary>Starts the whole game at the login screen, signs in and enters the real lobby.</summary>
    public void EnterLobby(string identity = "0123456789abcdef")
    {
        GameStart.Begin(Server.BaseAddress.ToString());
        Until(() => App.MainController.hasInit, "the login screen");
        App.LoginManager.StartLogin(
            new()
            {
                type = LoginRequestType.Doz,
                code = identity,
                clientData = identity,
            }
        );
        Until(() => App.SceneController.GetCurSceneKey() == SceneConst.Hall && !App.SocketMessageHandler.GetIsLoading(), "the lobby");
    }

    /// <summary>Follows the server to the next scene. The scenes are empty, for tests that do not need their content.</summary>
    public void GoToHall()
    {
        EmptyScenes.Register(Stage);
        App.ConnManager.isReadyHandlePlayerInfo = true;
        App.ConnManager.CheckHandlePlayerInfo();
        Until(() => App.SceneController.GetCurSceneKey() == SceneConst.Hall && !App.SocketMessageHandler.GetIsLoading(), "the hall");
    }

    /// <summary>Takes the server list as start-up does, with the server of the level mode first.</summary>
    public void LearnServers()
    {
        var endpoints = Server.Endpoints;
        App.ConnManager.SetServerList([
            new()
            {
                serverStatus = 1,
                serverType = ServerType.Level,
                addr = endpoints.Level.Address,
            },
            .. endpoints.Normal.Select(endpoint => new BeanGetSeverInfo
            {
                serverId = endpoint.ServerId,
                addr = endpoint.Address,
                playerLimit = 1000,
                currentPlayerNum = endpoint.Players,
                serverStatus = 1,
                homeIdRange = [endpoint.LowestRoom, endpoint.HighestRoom],
                friendRoomOpen = true,
                goldRoomOpen = true,
            }),
        ]);
    }

    public override void Dispose()
    {
        Server.DisposeAsync().AsTask().Wait();
        base.Dispose();
        Assert.DoesNotContain(ServerNotes, line => line.StartsWith("error", StringComparison.Ordinal));
    }

    void AdvanceServer(float seconds)
    {
        owed += seconds * 1000d;
        loop.Advance((int)owed);
        owed -= (int)owed;
    }
}

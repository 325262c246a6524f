using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using Protocol;

namespace Lumora.Rounds;

/// <summary>All that one guest with many sockets can think of to bring an open server down, at once.</summary>
sealed class BadGuest(Uri server, int room, TimeSpan time) : IDisposable
{
    public const string Address = "127.0.0.66";

    /// <summary>As long as a request can be, of signs that are stored as six each.</summary>
    static readonly string longName = new('\'', 30_000);

    readonly Caller caller = new(server, Address);
    readonly Stopwatch watch = Stopwatch.StartNew();
    readonly Dictionary<string, int> answered = [];
    int codes;

    byte[] greeting = [];

    public static async Task Attack(Uri server, int room, TimeSpan time)
    {
        using var guest = new BadGuest(server, room, time) { greeting = await Greeting() };
        await guest.Run();
        foreach (var (what, count) in guest.answered.OrderBy(pair => pair.Key))
            Console.WriteLine($"the bad guest: {count} {what}");
    }

    async Task Run()
    {
        // He sits down at the table before he makes the server busy.
        var pestering = Many(1, "times everything that can be said at a table, sent", Pester).ToList();
        await Task.Delay(1000);
        await Task.WhenAll([
            .. pestering,
            .. Many(64, "accounts opened with unknown codes and long names", Stranger),
            .. Many(16, "accounts opened over a socket", RelayLogins),
            .. Many(64, "costly requests", AskMuch),
            .. Many(200, "sockets that read none of 1000 answers", ReadNothing),
            .. Many(200, "half messages", SendHalf),
            .. Many(64, "sockets without a login", Loiter),
            .. Many(64, "rooms opened", OpenRooms),
            .. Many(3400, "encrypted greetings that go nowhere", Greet),
        ]);
    }

    string NewCode() => $"bad-guest-{Interlocked.Increment(ref codes):000000}";

    IEnumerable<Task> Many(int count, string what, Func<Action, Task> work) =>
        Enumerable.Range(0, count).Select(_ => Task.Run(() => Repeat(what, work)));

    /// <summary>Begins again whenever the server closes a connection or refuses.</summary>
    async Task Repeat(string what, Func<Action, Task> work)
    {
        lock (answered)
            answered.TryAdd(what, 0);
        while (watch.Elapsed < time)
            try
            {
                await work(Count).WaitAsync(time - watch.Elapsed + TimeSpan.FromSeconds(1));
            }
            catch (Exception refused)
                when (refused
                        is HttpRequestException
                            or WebSocketException
                            or SocketException
                            or IOException
                            or InvalidOperationException
                            or OperationCanceledException
                            or TimeoutException
                )
            {
                await Task.Delay(20);
            }

        void Count()
        {
            lock (answered)
                answered[what] = answered.GetValueOrDefault(what) + 1;
        }
    }

    async Task Stranger(Action count)
    {
        if ((await caller.Get(Caller.LoginOf(NewCode()) + "&portrait=face-hao&nickname=" + longName))["data"] is not null)
            count();
    }

    async Task RelayLogins(Action count)
    {
        using var line = await caller.Connect(await caller.SignIn("bad-guest-at-home-" + NewCode()[^1]));
        while (watch.Elapsed < time)
        {
            await line.Send(Relayed("login/game-login", "_t=22&code=" + NewCode()));
            if ((await line.Read(message => message.ResHttpRequest)).JsonData.Contains("socketSecret"))
                count();
        }
    }

    /// <summary>Begins to speak encrypted, from one of eleven more addresses, and says no more.</summary>
    async Task Greet(Action count)
    {
        using var line = await Caller.Open(new DnsEndPoint(server.Host, server.Port), $"127.0.1.{Random.Shared.Next(1, 12)}");
        await line.WriteAsync(greeting);
        count();
        // Until the server hangs up.
        while (await line.ReadAsync(new byte[1024]) > 0) { }
    }

    /// <summary>What an encrypted connection begins with.</summary>
    public static async Task<byte[]> Greeting()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        using var client = await Caller.Open(listener.LocalEndpoint, Address);
        _ = Caller.Encrypt(client);
        using var heard = (await listener.AcceptTcpClientAsync()).GetStream();
        var buffer = new byte[4096];
        return buffer[..await heard.ReadAsync(buffer)];
    }

    static PbMessage Relayed(string path, string query) =>
        new()
        {
            ReqCmd = "stage.player.http_request",
            ReqHttpRequest = new() { Cmd = path, Param = query },
        };

    async Task AskMuch(Action count)
    {
        var player = await caller.SignIn(NewCode());
        var uids = string.Join(',', Enumerable.Range((int)player.Uid - 200, 200));
        for (var i = 0; watch.Elapsed < time; i++)
        {
            foreach (
                var request in new[]
                {
                    $"vmr/user/user-info-list?{player.Query}&uids={uids}",
                    $"vmr/video-record/watch-video?{player.Query}&date={i}&expire=999999999",
                    $"record/detail?{player.Query}&homeId={room}&startTime={i}",
                }
            )
            {
                await caller.Get(request);
                count();
            }
        }
    }

    async Task ReadNothing(Action count)
    {
        using var line = await caller.Connect(await caller.SignIn(NewCode()));
        var greedy = Relayed("vmr/config/get", "name=" + string.Join(',', TableServer.Configurations.Names));
        for (var i = 0; i < 1000; i++)
            await line.Send(greedy);
        count();
        await Task.Delay(time);
    }

    async Task SendHalf(Action count)
    {
        using var line = await caller.Connect(await caller.SignIn(NewCode()));
        await line.SendHalf(new byte[255 * 1024]);
        count();
        await Task.Delay(time);
    }

    async Task Loiter(Action count)
    {
        using var line = await caller.Connect(null);
        await line.Send(
            new()
            {
                ReqCmd = "gate.gate.login",
                ApiGateLogin = new() { ValidInfo = "1x2x3", Uid = 7 },
            }
        );
        await line.Read();
        count();
    }

    async Task OpenRooms(Action count)
    {
        using var line = await caller.Connect(await caller.SignIn(NewCode()));
        while (watch.Elapsed < time)
        {
            await line.Send(
                new()
                {
                    ReqCmd = "stage.home.match",
                    ReqHomeMatch = new() { ServerId = 10101 },
                }
            );
            await line.Read(message => message.ResHomeMatch);
            await line.Send(new() { ReqCmd = "stage.home.exit" });
            await line.Read(message => message.ResStageHomeExit);
            count();
        }
    }

    /// <summary>Sits down beside an honest player and says and switches all he can.</summary>
    async Task Pester(Action count)
    {
        using var line = await caller.Connect(await caller.SignIn("bad-guest-at-table"));
        await line.Send(
            new()
            {
                ReqCmd = "stage.home.join",
                ReqStageHomeJoin = new() { HomeId = room },
            }
        );
        _ = Task.Run(async () =>
        {
            while (true)
                await line.Read();
        });
        while (watch.Elapsed < time)
        {
            await line.Send(
                new()
                {
                    ReqCmd = "home.home.input_chat",
                    ReqHomeInputChat = new() { InputText = "快点快点" },
                }
            );
            await line.Send(new() { ReqCmd = "stage.home.ready" });
            await line.Send(
                new()
                {
                    ReqCmd = "home.desk.trusteeShip",
                    ReqDeskTrusteeShip = new() { IsTrust = true },
                }
            );
            await line.Send(
                new()
                {
                    ReqCmd = "stage.home.round_ok",
                    ReqDeskRoundCloseSettle = new() { HomeId = room },
                }
            );
            count();
        }
    }

    public void Dispose() => caller.Dispose();
}

/*
 * Tries what an unknown or greedy guest can do to a server, and checks that other players do not
 * suffer from it. Most tests use the shared server, which does not listen: Connect and Ask hand it
 * frames and requests directly, and nothing happens until the manual loop is advanced. Tests about
 * load and slow readers start a server of their own on a loopback port and use actual connections.
 * The helpers at the end sign players in over HTTP and turn the answer into a socket login.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text.Json.Nodes;
using Google.Protobuf;
using Lumora.Rounds;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Gate;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Protocol;
using WebRequest = Lumora.TableServer.Web.WebRequest;

namespace Lumora.TableServer.Tests.Host;

/// <summary>A server that is open to others, and what a stranger tries there.</summary>
public sealed class StrangerTests : IAsyncLifetime
{
    /// <summary>
    /// Well formed but with a secret that the server never gave out, so it gets as far as the check
    /// of the login.
    /// </summary>
    static readonly byte[] wrongLogin = new PbMessage
    {
        ReqCmd = "gate.gate.login",
        ApiGateLogin = new() { ValidInfo = "1x2x3", Uid = 7 },
    }.ToByteArray();

    /// <summary>
    /// Its time moves only when a test calls Advance, so delays can be tested without waiting.
    /// </summary>
    readonly ManualLoop loop = new();
    /// <summary>
    /// Passed along with each request of Ask. xUnit makes a new instance of the class for each
    /// test, so no test starts with an allowance that another has used.
    /// </summary>
    readonly AddressLimits limits = new();
    readonly List<string> log = [];
    /// <summary>
    /// Set by InitializeAsync, which xUnit awaits before it runs a test.
    /// </summary>
    GameServer server = null!;

    public async Task InitializeAsync() =>
        server = await GameServer.Start(
            new()
            {
                Loop = loop,
                Listen = false,
                Log = log.Add,
            }
        );

    public async Task DisposeAsync()
    {
        // The server goes first, as its requests use the limits.
        await server.DisposeAsync();
        limits.Dispose();
    }

    [Fact]
    public void Connections_that_do_not_sign_in_are_closed()
    {
        // The silent connection counts up and the signed-in one down, so 1 means that just the
        // silent one was closed. Had both been closed, the count would be 0.
        var closed = 0;
        Connect(_ => { }, () => closed++);
        Connect(_ => { }, () => closed--).Receive(GateLogin("somebody-known").ToByteArray());
        loop.Advance(10_000);
        Assert.Equal(1, closed);
    }

    [Fact]
    public void A_wrong_login_is_refused_once_and_the_log_stays_short()
    {
        for (var i = 0; i < 1500; i++)
        {
            int answers = 0,
                closed = 0;
            var connection = Connect(_ => answers++, () => closed++);
            // All three arrive before the loop runs, and still only the first may be answered.
            for (var again = 0; again < 3; again++)
                connection.Receive(wrongLogin);
            loop.Advance();
            // Answered but still open: the close comes later, which leaves time for the refusal to
            // go out.
            Assert.Equal((1, 0), (answers, closed));
            loop.Advance(1000);
            Assert.Equal(1, closed);
        }
        // 1500 connections with three wrong logins each make 4500 tries, yet the log ends near
        // 1000 lines.
        Assert.InRange(log.Count, 900, 1100);
    }

    [Fact]
    public void New_accounts_of_one_address_come_to_an_end_but_known_players_return()
    {
        var address = IPAddress.Parse("192.0.2.1");
        // Each name is new, so each success is a new account; the calls run while Count goes
        // through the range.
        var opened = Enumerable.Range(0, 700).Count(i => SignIn(address, $"stranger-{i:0000}") == 0);
        Assert.InRange(opened, 600, 620);
        // This account was opened by the first try, so it must work although the address has used
        // up its share. The next line shows that another address has a share of its own.
        Assert.Equal(0, SignIn(address, "stranger-0000"));
        Assert.Equal(0, SignIn(IPAddress.Parse("192.0.2.2"), "somebody else"));
    }

    /// <summary>Anybody can open accounts, and they stay.</summary>
    [Fact]
    public void What_a_stranger_sends_is_not_stored_at_length()
    {
        // JSON may write an apostrophe as an escape of six characters, so the stored text can be
        // longer than the text that was sent.
        var endless = new string('\'', 10_000);
        var login = Ask(IPAddress.Loopback, $"login/game-login?_t=22&code=stranger-0000&nickname={endless}&portrait={endless}&gender=1")[
            "data"
        ]!;
        var player = $"uid={login["userInfo"]!["uid"]}&session={login["session"]}";
        // Both calls get the same overlong fields, whichever of them they read.
        foreach (var path in (string[])["vmr/game/evaluate-commit?star=5", "vmr/video-record/watch-video?expire=1"])
            Ask(IPAddress.Loopback, $"{path}&{player}&ids={endless}&content={endless}&wechatId={endless}&date={endless}");
        // Adds up the notes of the accounts and the state kept for players. The lower bound of 1
        // proves that something was stored at all, and 8000 is less than even one of the long
        // texts.
        const string Stored = "SELECT (SELECT sum(length(notes)) FROM accounts) + (SELECT sum(length(json)) FROM state WHERE uid > 0)";
        Assert.InRange(server.Database.Number(Stored), 1, 8000);
    }

    /// <summary>A client asks three times, since a question may get lost.</summary>
    [Fact]
    public void An_address_may_try_ten_numbers_at_once()
    {
        // The numbers 100,000 to 100,029, three times each and one after another, make 90
        // questions.
        var tried = Enumerable.Range(100_000, 30).SelectMany(number => Enumerable.Repeat(number, 3));
        // The first ten numbers pass with all their repeats, 30 questions in all, so a repeat must
        // not count as a new try. The eleventh number and those after it are refused.
        Assert.Equal(
            Enumerable.Range(100_000, 10).SelectMany(number => Enumerable.Repeat(number, 3)),
            tried.Where(number => limits.MayAskForRoom(IPAddress.Parse("192.0.2.1"), number))
        );
        Assert.True(limits.MayAskForRoom(IPAddress.Parse("192.0.2.2"), 100_000));
    }

    [Fact]
    public void Nobody_signs_in_over_the_socket_of_a_player()
    {
        var answers = new List<PbMessage>();
        var connection = Connect(frame => answers.Add(PbMessage.Parser.ParseFrom(frame)), () => { });
        // The socket has to belong to a player before it may relay requests, and the harmless
        // request that follows shows that relaying works.
        Say(GateLogin("somebody-known"));
        Assert.Equal(0, Relay("vmr/marquee/get-msg", ""));
        Assert.NotEqual(0, Relay("login/game-login", "_t=22&code=somebody-new"));
        // An owner of 0 means that no account was opened, so the login was not just answered with
        // an error after doing its work.
        Assert.Equal(0, server.Accounts.OwnerOf("channel:somebody-new"));

        int Relay(string path, string query)
        {
            Say(
                new()
                {
                    ReqCmd = "stage.player.http_request",
                    ReqHttpRequest = new() { Cmd = path, Param = query },
                }
            );
            // Say has advanced the loop, so the last frame is the answer to this request.
            return (int)JsonNode.Parse(answers[^1].ResHttpRequest.JsonData)!["code"]!;
        }

        void Say(PbMessage message)
        {
            connection.Receive(message.ToByteArray());
            loop.Advance();
        }
    }

    [Fact]
    public void Who_signs_in_as_another_over_his_socket_has_left_as_the_first()
    {
        var connection = Connect(_ => { }, () => { });
        var first = GateLogin("somebody-known");
        var create = new PbMessage
        {
            ReqCmd = "stage.home.create",
            ReqStageHomeCreate = new() { HomeType = (int)RoomKind.Friend, Category = (int)GameType.Type100 },
        };
        // All three go over one connection. Creating a room gives the first player a seat, which
        // must still be there after the second login, but marked as offline.
        foreach (var message in (PbMessage[])[first, create, GateLogin("somebody-else")])
        {
            connection.Receive(message.ToByteArray());
            loop.Advance();
        }
        var uid = first.ApiGateLogin.Uid;
        Assert.Equal(PlayerState.Offline, server.Tables.RoomWhereSeated(uid)!.Find(uid)!.State);
    }

    [Fact]
    public void A_login_costs_the_same_however_many_accounts_there_are()
    {
        var few = TimeOfLogins();
        server.Database.InTransaction(() =>
        {
            // Counts from 1,000,000 to 1,020,000, which makes 20,001 accounts. The second insert
            // uses the same numbers, so each account has an identity.
            const string Numbers = "WITH RECURSIVE n(i) AS (SELECT 1000000 UNION ALL SELECT i + 1 FROM n WHERE i < 1020000)";
            server.Database.Run($"{Numbers} INSERT INTO accounts SELECT i, '', '', 1, 0, 0, 0, 0, 0, 0, 0, 1, '{{}}', '' FROM n");
            server.Database.Run($"{Numbers} INSERT INTO identities SELECT hex(randomblob(32)), i FROM n");
        });
        // Takes any cost that falls on the first login after the big insert, so that it is not
        // measured.
        SignIn(IPAddress.Loopback, "the first after them");
        var many = TimeOfLogins();
        // Dividing two times gives a plain ratio. The wide bound allows for noise, but a login
        // that read through all accounts should exceed it.
        Assert.InRange(many / few, 0, 5);

        TimeSpan TimeOfLogins()
        {
            // Each login uses a new name and so opens an account. The whole test opens 45 from
            // this address, far below the limit of about 600.
            SignIn(IPAddress.Loopback, Guid.NewGuid().ToString());
            // The quickest, since the machine is busy with other things too.
            return Enumerable.Range(0, 21).Min(_ => Time(() => SignIn(IPAddress.Loopback, Guid.NewGuid().ToString())));
        }

        static TimeSpan Time(Action work)
        {
            var start = Stopwatch.GetTimestamp();
            work();
            return Stopwatch.GetElapsedTime(start);
        }
    }

    [Fact]
    public async Task Who_asks_without_end_keeps_only_himself_waiting()
    {
        // Port 0 lets the system pick a free one.
        await using var open = await GameServer.Start(new() { Serve = new(IPAddress.Loopback, 0), ExtraFeatures = [typeof(SlowPath)] });
        // Two loopback addresses, so that the server sees two different guests.
        using var greedy = new Caller(open.OpenAddress!, "127.0.0.2");
        using var other = new Caller(open.OpenAddress!, "127.0.0.3");
        await other.Get("slow"); // opens his connection
        var done = 0;
        // ToList sends all 100 requests now; without it they would start only when something went
        // through them.
        var many = Enumerable.Range(0, 100).Select(_ => Count(greedy.Get("slow"))).ToList();
        // With one answer in, the greedy guest's requests are known to be under way, and done is
        // at least 1.
        await Task.WhenAny(many);
        await other.Get("slow");
        Assert.InRange(done, 1, 80); // all 100 if he had to wait for them
        await Task.WhenAll(many);

        async Task Count(Task answer)
        {
            await answer;
            // The answers may come in on several threads at once, where a plain increment could
            // lose counts.
            Interlocked.Increment(ref done);
        }
    }

    sealed class SlowPath : IFeature
    {
        public void Register(Paths paths, Routes routes, Hooks hooks) =>
            paths.OnAnybody(
                "slow",
                _ =>
                {
                    // Blocks its thread on purpose. One after another, 100 of these take at least
                    // two seconds, which leaves room to see who is served in between.
                    Thread.Sleep(20);
                    return Paths.Ok();
                }
            );
    }

    [Fact]
    public void A_code_for_another_server_does_not_open_an_older_account()
    {
        const string Secret = "0123456789abcdef0123456789abcdef";
        // Stands for an older account, which is known by the bare secret and not by a code made
        // from it.
        var known = server.Accounts.Enter("channel:" + Secret, out _).Uid;
        // The foreign address comes first, while the old account is not yet tied to any code. Its
        // login succeeds but opens another account; the code for the server's own address then
        // leads to the old one.
        foreach (var (address, isKnown) in new[] { ("192.0.2.1:9100", false), (server.BaseAddress.Authority, true) })
        {
            var code = PlayerIdentity.CodeFor(address, Secret);
            Assert.Equal(0, SignIn(IPAddress.Loopback, code));
            Assert.Equal(isKnown, server.Accounts.OwnerOf("channel:" + code) == known);
        }
    }

    /// <summary>Another game may stand where this one stood, and name itself like it; it learns only codes for a key of its own.</summary>
    [Fact]
    public async Task A_friend_is_known_by_the_games_key_and_once_more_by_its_older_address()
    {
        // Comes first, as the steps below count on GameId being set.
        await server.Open(new(IPAddress.Loopback, 9100));
        const string Address = "192.0.2.1:9100",
            Secret = "0123456789abcdef0123456789abcdef";
        var known = server.Accounts.Enter("channel:" + PlayerIdentity.CodeFor(Address, Secret), out _).Uid;
        // The wrong key is tried first and must not reach the account, although the older address
        // is among those it was given.
        foreach (var (game, isKnown) in new[] { ("another game's key", false), (server.GameId!, true) })
        {
            var codes = PlayerIdentity.CodesFor(game, ["192.0.2.7:9100", Address], Secret);
            Assert.Equal(0, SignIn(IPAddress.Loopback, codes));
            // The codes are joined by dots, and the first is the one for the game's key. After a
            // login it must belong to the known account only if the key was right.
            Assert.Equal(isKnown, server.Accounts.OwnerOf("channel:" + codes.Split('.')[0]) == known);
        }
        // From now on the address means nothing.
        var later = PlayerIdentity.CodesFor(server.GameId!, ["198.51.100.3:9100"], Secret);
        Assert.Equal(0, SignIn(IPAddress.Loopback, later));
        // The login in the loop has tied the key's code to the account, so it is found although
        // the older address is no longer given.
        Assert.Equal(known, server.Accounts.OwnerOf("channel:" + later.Split('.')[0]));
    }

    [Fact]
    public async Task Players_behind_one_router_can_all_speak_at_the_same_time()
    {
        await using var open = await GameServer.Start(new() { Serve = new(IPAddress.Loopback, 0) });
        using var router = new Caller(open.OpenAddress!, "127.0.0.4");
        var lines = new List<Line>();
        for (var i = 0; i < 40; i++)
            lines.Add(await router.Connect(await router.SignIn($"somebody-who-speaks-{i}")));
        // One message in two parts, so that all are under way before the first one ends.
        var voice = new PbMessage
        {
            ReqStageVoiceChat = new() { Msg = new() { Data = ByteString.CopyFrom(new byte[100_000]) } },
        }.ToByteArray();
        // Starts the first part on all 40 lines without awaiting it, which puts about 4,000,000
        // bytes under way from one address.
        var begun = lines.ConvertAll(line => (Line: line, Part: line.SendHalf(voice)));
        // Gives the server time to take in the first parts before any message is completed.
        await Task.Delay(300);
        // The time limit turns a line that hangs into a failed test.
        await Task.WhenAll(begun.Select(each => End(each.Line, each.Part))).WaitAsync(TimeSpan.FromSeconds(60));
        lines.ForEach(line => line.Dispose());

        static async Task End(Line line, Task begun)
        {
            await begun;
            // Completes the message: Protobuf merges encodings that follow one another, so the
            // tick adds the command that the voice part lacks. Its answer proves that the whole
            // was accepted.
            await line.Send(new() { ReqCmd = "gate.gate.tick" });
            await line.Read(message => message.ResGateTick);
        }
    }

    [Fact]
    public async Task Players_behind_one_router_can_all_be_spoken_to_at_the_same_time()
    {
        using var limits = new AddressLimits();
        // All queues report to the same limits under one address, so 200 frames of 100,000 bytes
        // are held together, 20,000,000 in all.
        var queues = Enumerable.Range(0, 200).Select(_ => new SendQueue(size => limits.KeepFrame(IPAddress.Loopback, size))).ToList();
        queues.ForEach(queue => queue.Add(new byte[100_000]));
        var sent = 0;
        foreach (var queue in queues)
        {
            // Tells the queue that nothing more will come, so that SendAll returns after the
            // frames it holds.
            queue.Complete();
            await queue.SendAll(_ => Task.FromResult(sent++), CancellationToken.None);
        }
        // One frame for each queue; a frame dropped by the limits would make the count smaller.
        Assert.Equal(queues.Count, sent);
    }

    [Fact]
    public async Task A_guest_who_reads_no_answers_is_not_served_on()
    {
        // Served below reads the transcript of TestControls, which the test expects to be there
        // with Debug on.
        await using var open = await GameServer.Start(new() { Serve = new(IPAddress.Loopback, 0), Debug = true });
        using var bystander = new Visitor(open.OpenAddress!, "0123456789abcdef");
        await bystander.SignIn();
        await bystander.Connect();
        // A small buffer, or the system would take many answers for the guest.
        using var greedy = new Visitor(open.OpenAddress!, "fedcba9876543210", receiveBuffer: 4096);
        await greedy.SignIn();
        await greedy.Connect();
        // Each request asks for every configuration, so the answers are large, and this guest
        // never reads one.
        for (var i = 0; i < 950; i++)
            await greedy.Send(
                new()
                {
                    ReqCmd = "stage.player.http_request",
                    ReqHttpRequest = new() { Cmd = "vmr/config/get", Param = "name=" + string.Join(',', Configurations.Names) },
                }
            );
        // Each turn needs an answer for the bystander, so it also proves that others are served
        // meanwhile.
        do
        {
            await bystander.Send(new() { ReqCmd = "gate.gate.tick" });
            await bystander.Next(message => message.ResGateTick);
        } while (Served() == 0); // a busy machine reads the greedy one's requests later
        // At most 30 of the 950 requests may be carried out while the answers pile up unread.
        Assert.InRange(Served(), 1, 30);

        int Served() => open.TestControls!.Transcript.Count(route => route == "stage.player.http_request");
    }

    /// <summary>
    /// Stands in for a socket: received gets the frames that the server sends, and closed is called
    /// without the details of the close.
    /// </summary>
    Connection Connect(Action<byte[]> received, Action closed) =>
        server.Connect(server.Endpoints.Level, Entrance.Public, received, (_, _) => closed());

    /// <summary>Signs in over HTTP, and returns the login for the socket.</summary>
    PbMessage GateLogin(string identity)
    {
        // The address is fixed, so these logins draw on the same allowance as others from
        // 192.0.2.1.
        var login = Ask(IPAddress.Parse("192.0.2.1"), $"login/game-login?_t=22&code={identity}")["data"]!;
        return new()
        {
            ReqCmd = "gate.gate.login",
            ApiGateLogin = new() { ValidInfo = (string)login["socketSecret"]!, Uid = (long)login["userInfo"]!["uid"]! },
        };
    }

    /// <summary>The code of the answer.</summary>
    int SignIn(IPAddress address, string identity) => (int)Ask(address, $"login/game-login?_t=22&code={identity}")["code"]!;

    JsonNode Ask(IPAddress address, string pathAndQuery)
    {
        string? text = null;
        // The callback runs by the time Advance returns, so text is set when it is parsed. Address
        // and Limits make the request look as if it came from that guest.
        server.Ask(new WebRequest(pathAndQuery) { Address = address, Limits = limits }, answer => text = answer.Text);
        loop.Advance();
        return JsonNode.Parse(text!)!;
    }
}

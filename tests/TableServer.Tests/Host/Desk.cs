using System.Globalization;
using System.Text.Json.Nodes;
using Google.Protobuf;
using Lumora.TableServer.Gate;
using Protocol;

namespace Lumora.TableServer.Tests.Host;

/// <summary>An in-memory server with one signed-in player; requests are answered synchronously.</summary>
sealed class Desk : IAsyncDisposable
{
    readonly List<string> errors = [];
    readonly List<PbMessage> received = [];
    JsonNode login;
    readonly Connection connection;
    readonly string? dataFolder;
    int kills;

    public Desk(
        Action<JsonObject>? open = null,
        string? dataFolder = null,
        Type? feature = null,
        long? now = null,
        Entrance entrance = Entrance.Private
    )
    {
        this.dataFolder = dataFolder;
        if (now is { } start)
            Loop.SetClock(start);
        Server = GameServer
            .Start(
                new ServerOptions
                {
                    DataFolder = dataFolder,
                    Loop = Loop,
                    Listen = false,
                    Debug = true,
                    Chance = new Random(1),
                    ExtraFeatures = feature is null ? [] : [feature],
                    Log = line =>
                    {
                        if (line.StartsWith("error", StringComparison.Ordinal))
                            errors.Add(line);
                    },
                }
            )
            .Result;
        open?.Invoke(Server.Configurations.Login);
        SignIn();
        connection = Server.Connect(
            Server.Endpoints.Level,
            entrance,
            frame => received.Add(PbMessage.Parser.ParseFrom(frame)),
            (_, _) => { }
        );
        Say(
            new PbMessage
            {
                ReqCmd = "gate.gate.login",
                ApiGateLogin = new() { ValidInfo = (string)login["socketSecret"]!, Uid = Uid },
            }
        );
        StayInTouch();
    }

    public ManualLoop Loop { get; } = new();
    public GameServer Server { get; }
    public long Uid => (long)login["userInfo"]!["uid"]!;
    public string Session => (string)login["session"]!;
    public Accounts.Account Account => Server.Accounts.Find(Uid)!;
    public long Coins
    {
        get => Account.Coin;
        set => Set(Currency.Coin, value);
    }
    public long Tickets
    {
        get => Account.Ticket;
        set => Set(Currency.Ticket, value);
    }

    /// <summary>Signs the player in, or once more: a session lasts a week.</summary>
    [System.Diagnostics.CodeAnalysis.MemberNotNull(nameof(login))]
    public void SignIn() => login = Raw("login/game-login?&_t=22&code=0123456789abcdef")["data"]!;

    public JsonNode Raw(string pathAndQuery, string body = "")
    {
        string? text = null;
        Server.Ask(pathAndQuery, body, answer => text = answer.Text);
        Loop.Advance();
        return JsonNode.Parse(text!)!;
    }

    /// <summary>The code and data of a signed-in player's request.</summary>
    public JsonNode Ask(string path, string query = "") =>
        Raw(string.Create(CultureInfo.InvariantCulture, $"{path}?&uid={Uid}&session={Session}{query}"));

    /// <summary>Sends a message and returns the last reply.</summary>
    public PbMessage Say(PbMessage message)
    {
        var before = received.Count;
        Send(message);
        return received.Count > before ? received[^1] : throw new TimeoutException(message.ReqCmd);
    }

    /// <summary>Sends a message that may stay unanswered.</summary>
    public void Send(PbMessage message)
    {
        connection.Receive(message.ToByteArray());
        Loop.Advance();
    }

    /// <summary>The errors logged since the last call; one that nobody takes fails the test.</summary>
    public List<string> TakeErrors()
    {
        var taken = errors.ToList();
        errors.Clear();
        return taken;
    }

    /// <summary>Everything that came since the last call.</summary>
    public List<PbMessage> Take()
    {
        var taken = received.ToList();
        received.Clear();
        return taken;
    }

    /// <summary>Lets time pass, sending heart-beats, until a message with the wanted part arrives.</summary>
    public T Await<T>(Func<PbMessage, T?> part)
        where T : class
    {
        for (var second = 0; second < 3600; second++)
        {
            Loop.Advance(1000);
            Say(new PbMessage { ReqCmd = "gate.gate.tick" });
            if (Take().Select(part).FirstOrDefault(found => found is not null) is { } found)
                return found;
        }
        throw new TimeoutException(typeof(T).Name);
    }

    /// <summary>A copy of the data as it is now on the disk, where a killed program leaves it. It lies in the data folder.</summary>
    public string FilesAfterKill()
    {
        var copy = Directory.CreateDirectory(Path.Combine(dataFolder!, $"kill{kills++}")).FullName;
        foreach (var file in new DirectoryInfo(dataFolder!).GetFiles())
            file.CopyTo(Path.Combine(copy, file.Name));
        return copy;
    }

    public async ValueTask DisposeAsync()
    {
        await Server.DisposeAsync();
        Assert.Empty(errors);
    }

    /// <summary>Counts as heard every ten seconds, as the client is.</summary>
    void StayInTouch()
    {
        connection.Heard = Loop.Uptime;
        Loop.After(10_000, StayInTouch);
    }

    void Set(Currency currency, long amount)
    {
        Server.TestControls!.SetBalance(Uid, currency, amount);
        Loop.Advance();
        received.Clear();
    }
}

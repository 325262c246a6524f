using System.Net.WebSockets;
using System.Text.Json.Nodes;
using Lumora.TableServer.Gate;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer;

/// <summary>
/// Test controls: inject faults and pushes, set the clock and balances. They exist in debug runs only.
/// Callable from any thread; a change takes effect with the loop's next job.
/// </summary>
public sealed partial class TestControls
{
    /// <summary>Milliseconds until robots have filled the free seats.</summary>
    const int TableFound = 3500;

    readonly GameServer server;
    readonly Gateway gate;
    readonly LobbyRoutes lobby;
    readonly Tables tables;
    readonly Dictionary<string, PathOverride> overrides = [];
    readonly Recording transcript = new(),
        events = new();

    internal TestControls(GameServer server, Gateway gate, LobbyRoutes lobby, Tables tables)
    {
        (this.server, this.gate, this.lobby, this.tables) = (server, gate, lobby, tables);
        gate.Entered += player => LastPlayer = player.Uid;
        AddLevers(this, handler => handler);
    }

    /// <summary>The id of the player who signed in last.</summary>
    public long LastPlayer { get; private set; }

    /// <summary>The room whose round can still change the player's balance, also after he has left; 0 when there is none.</summary>
    public int RoomWithStake(long uid) => (tables.TableWithStake(uid, Currency.Coin) ?? tables.TableWithStake(uid, Currency.Bean))?.Id ?? 0;

    /// <summary>Whether the player is told at once of what happens at his table. While the disk refuses to store it, nobody is.</summary>
    public bool Hears(long uid) => gate.Find(uid).Connection is { Silent: false } && server.Database.Stall is null;

    /// <summary>What lies on the table at which the player sits; null between rounds.</summary>
    internal Board? BoardOf(long uid) => tables.RoomWhereSeated(uid)?.Round?.Board;

    /// <summary>Reports how many copies of each tile kind the player cannot see in the running round.</summary>
    public void UnseenTiles(long uid, Action<int[]> tell) => Do(() => tell(tables.RunningRound(uid)?.Unseen(uid) ?? []));

    // HTTP. Paths are written as the client sends them: "login/game-login". The path "*" stands for all that have no entry of their own.

    /// <summary>Delays every answer of the path; 0 removes the delay.</summary>
    public void Delay(string path, int milliseconds) => Change(path, current => current with { Delay = milliseconds });

    /// <summary>Makes the next answers of the path fail; all of them when no count is given.</summary>
    public void Fail(string path, PathFault fault, int times = int.MaxValue, int code = 1) =>
        Change(path, current => current with { Fault = fault, Times = times, Code = code });

    /// <summary>Sets a canned answer for the path; null removes it.</summary>
    public void Answer(string path, JsonNode? answer) =>
        Change(path, current => current with { Text = answer is null ? null : Configurations.Write(answer) });

    // Sockets.

    /// <summary>Ends a player's connection as a broken network would.</summary>
    public void Close(long uid) => Do(() => gate.Find(uid).Connection?.Close(WebSocketCloseStatus.EndpointUnavailable, "closed by a test"));

    /// <summary>Keeps a player's connection open but sends nothing more through it.</summary>
    public void Silence(long uid, bool silent = true) =>
        Do(() =>
        {
            if (gate.Find(uid).Connection is { } connection)
                connection.Silent = silent;
        });

    /// <summary>Leaves heart-beats unanswered.</summary>
    public void AnswerTicks(bool answers) => Do(() => gate.AnswersTicks = answers);

    /// <summary>Refuses new connections with an HTTP status; null accepts them again.</summary>
    public void RefuseConnections(int? status) => Do(() => server.RefusedUpgrade = status);

    /// <summary>Sends any message to a player.</summary>
    public void Push(long uid, PbMessage message) => Do(() => gate.Find(uid).Send(message));

    /// <summary>Sends a message written as protocol JSON: { "ResCode": 2502 }.</summary>
    public void Push(long uid, string json) => Push(uid, MessageJson.Parse<PbMessage>(json));

    /// <summary>Handles a request as if the player had sent it: { "ReqCmd": "stage.home.create", "ReqStageHomeCreate": { … } }.</summary>
    public void Ask(long uid, string json)
    {
        var request = MessageJson.Parse<PbMessage>(json);
        Do(() => server.Routes.Handle(gate.Find(uid), request));
    }

    // Server state.

    public void SetClock(long unixMilliseconds) => server.Loop.SetClock(unixMilliseconds);

    /// <summary>Sets a balance; the player is told.</summary>
    public void SetBalance(long uid, Currency currency, long amount) =>
        Do(() =>
        {
            server.Bank.Settle(currency, new Dictionary<long, long> { [uid] = amount - server.Bank.Balance(uid, currency) }, "set by hand");
            lobby.TellBalance(uid);
        });

    /// <summary>
    /// Presets the wall of the player's next round. Tiles are written as "123m 45p 6s 17z 1f": characters, dots, bamboo, honours from
    /// east (1) to white (7), flowers. All other tiles are random.
    /// </summary>
    /// <param name="hands">The player's own, then the others' in turn order. The dealer's fourteenth tile is the one he has drawn.</param>
    /// <param name="draws">The draws in order, whoever takes them; the wild-tile indicator comes first in games that have one.</param>
    /// <param name="replacements">The kong replacement tiles, drawn from the back of the wall.</param>
    /// <param name="dealer">The dealer, as an index into the hands.</param>
    /// <param name="isShort">The wall holds nothing but the tiles named, so the round is soon over.</param>
    public void Deal(
        long uid,
        IReadOnlyList<string> hands,
        string draws = "",
        string replacements = "",
        int dealer = 0,
        bool isShort = false
    )
    {
        // What names no tiles throws here, at the caller, and not later on the loop.
        foreach (var tiles in hands.Append(draws).Append(replacements))
            PresetWall.Read(tiles).Count();
        Do(() => tables.PresetWalls[uid] = new PresetWall(hands, draws, replacements, dealer, isShort));
    }

    /// <summary>Seats the player in a coin room from any screen; the client enters the table as it does after a reconnect.</summary>
    public void Seat(long uid, int serverId) =>
        Do(() =>
        {
            var player = gate.Find(uid);
            server.Routes.Handle(
                player,
                new PbMessage
                {
                    ReqCmd = "stage.home.match",
                    ReqHomeMatch = new() { ServerId = serverId },
                }
            );
            server.Loop.After(TableFound, () => server.Routes.Handle(player, new PbMessage { ReqCmd = "stage.player.info" }));
        });

    /// <summary>Sets an account note, such as "verifyState".</summary>
    public void SetNote(long uid, string key, JsonNode? value) =>
        Do(() => server.Accounts.InTransaction(() => server.Accounts.SetNote(uid, key, value)));

    /// <summary>Replaces a configuration and tells everybody who is connected.</summary>
    public void Configure(string name, JsonArray rows) =>
        Do(() =>
        {
            server.Configurations.Replace(name, rows);
            foreach (var player in gate.Online.ToList())
                player.Send(lobby.ConfigurationPush([name]));
        });

    /// <summary>Puts a notice into the server list; a maintenance notice stops the clients that read it. Null removes it.</summary>
    public void SetNotice(string? text, bool maintenance = false) =>
        Do(() => server.Endpoints.Notice = text is null ? null : new Notice(text, maintenance));

    /// <summary>The HTTP paths and socket routes requested so far, in order and without parameters.</summary>
    public IReadOnlyList<string> Transcript => transcript.Read();

    /// <summary>The batches of analytics events that clients have posted, in order.</summary>
    public IReadOnlyList<string> Events => events.Read();

    internal void RecordEvents(string batch) => events.Add(batch);

    internal void RecordRequest(string what) => transcript.Add(what);

    /// <summary>Answers an HTTP request, applying the delay, fault or canned answer set for its path.</summary>
    internal void Intercept(string path, Action<WebAnswer> answered, Func<WebAnswer> answer)
    {
        RecordRequest(path);
        if (!overrides.TryGetValue(path, out var current) && !overrides.TryGetValue("*", out current))
        {
            answered(answer());
            return;
        }
        var fault = current.Times > 0 ? current.Fault : PathFault.None;
        if (fault != PathFault.None && current.Times != int.MaxValue)
            overrides[path] = current with { Times = current.Times - 1 };
        if (fault == PathFault.Silent)
            return;
        var given = fault switch
        {
            PathFault.Broken => new WebAnswer(500, "text/plain"),
            PathFault.Refused => WebAnswer.Json(Configurations.Write(Paths.Refuse(current.Code))),
            _ => current.Text is { } text ? WebAnswer.Json(text) : answer(),
        };
        if (current.Delay > 0)
            server.Loop.After(current.Delay, () => answered(given));
        else
            answered(given);
    }

    void Change(string path, Func<PathOverride, PathOverride> change) =>
        Do(() => overrides[path] = change(overrides.GetValueOrDefault(path, new PathOverride())));

    void Do(Action change) => server.Loop.Post(change);

    sealed record PathOverride(int Delay = 0, PathFault Fault = PathFault.None, int Times = 0, int Code = 1, string? Text = null);
}

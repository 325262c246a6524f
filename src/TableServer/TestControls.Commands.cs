/*
 * Maps lever names to delegates that unpack a JSON command and hand its values to the typed
 * controls of this class. Pull picks the delegate by name and runs it on the caller's thread, and
 * the control it calls decides what is posted to the loop. A handler added through AddLever is
 * posted whole, so it reads its arguments on the loop too.
 */
using System.Text.Json.Nodes;

namespace Lumora.TableServer;

/// <summary>Levers: the test controls as named JSON commands, which scripts use.</summary>
public sealed partial class TestControls
{
    /// <summary>
    /// Names match by exact case, and adding a name twice throws instead of replacing the first
    /// lever.
    /// </summary>
    readonly Dictionary<string, Action<LeverCommand>> levers = [];

    /// <summary>
    /// Runs a lever by its name: { "lever": "fail", "path": "login/game-login", "fault": "Silent", "times": 1 }.
    /// Where a command names no "uid", it means the player who signed in last.
    /// </summary>
    public void Pull(JsonObject command)
    {
        // LastPlayer is read now, so a sign-in between this call and the posted job does not
        // change whom the command means.
        var arguments = new LeverCommand(command, LastPlayer);
        var name = arguments.Text("lever");
        if (!levers.TryGetValue(name, out var lever))
            throw new ArgumentException($"There is no lever \"{name}\".");
        lever(arguments);
    }

    /// <summary>Adds a feature's lever. It runs on the loop, like the rest of the feature.</summary>
    internal void AddLever(string name, Action<LeverCommand> handler) => levers.Add(name, command => Do(() => handler(command)));

    void AddBuiltInLevers()
    {
        levers.Add("delay", command => Delay(command.Text("path"), command.Number("ms")));
        // Without "times" the count is int.MaxValue, which Intercept never counts down, so the
        // path fails until it is changed again.
        levers.Add(
            "fail",
            command =>
                Fail(
                    command.Text("path"),
                    command.Choice<PathFault>("fault"),
                    (int?)command["times"] ?? int.MaxValue,
                    (int?)command["code"] ?? 1
                )
        );
        // A missing "answer" reads as null, which removes the canned text but keeps the path's
        // delay and fault.
        levers.Add("answer", command => Answer(command.Text("path"), command["answer"]));
        levers.Add("close", command => Close(command.Uid));
        levers.Add("silence", command => Silence(command.Uid, command.Flag("on")));
        levers.Add("ticks", command => AnswerTicks(command.Flag("on")));
        levers.Add("refuse", command => RefuseConnections((int?)command["status"]));
        levers.Add("push", command => Push(command.Uid, command.Required("message").ToJsonString()));
        levers.Add("ask", command => Ask(command.Uid, command.Required("message").ToJsonString()));
        // This one sets a database hook directly, with no control to post it, so it needs AddLever
        // to reach the loop.
        AddLever(
            "disk",
            command => server.Database.BeforeWrite = command.Flag("full") ? () => throw new IOException("The disk is full.") : null
        );
        levers.Add("clock", command => SetClock(command.Long("time")));
        levers.Add("balance", command => SetBalance(command.Uid, command.Choice<Currency>("currency"), command.Long("amount")));
        // A null hand becomes an empty string and keeps its place, because "dealer" is an index
        // into this list.
        levers.Add(
            "deal",
            command =>
                Deal(
                    command.Uid,
                    [.. command["hands"]?.AsArray().Select(hand => (string?)hand ?? "") ?? []],
                    (string?)command["draws"] ?? "",
                    (string?)command["replacements"] ?? "",
                    (int?)command["dealer"] ?? 0,
                    command.Flag("short", otherwise: false)
                )
        );
        levers.Add("seat", command => Seat(command.Uid, command.Number("room")));
        levers.Add("note", command => SetNote(command.Uid, command.Text("key"), command["value"]));
        levers.Add("configure", command => Configure(command.Text("name"), command.Required("rows").AsArray()));
        levers.Add("notice", command => SetNotice((string?)command["text"], command.Flag("maintenance", otherwise: false)));
    }
}

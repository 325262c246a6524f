using System.Text.Json.Nodes;

namespace Lumora.TableServer;

public sealed partial class TestControls
{
    /// <summary>
    /// Pulls a lever by its name, for scripts: { "lever": "fail", "path": "login/game-login", "fault": "Silent", "times": 1 }.
    /// Where a command names no "uid", it means the player who signed in last.
    /// </summary>
    public void Pull(JsonObject command)
    {
        // Numbers made in memory have one width only; read from text they fit whatever asks for them.
        command = JsonNode.Parse(command.ToJsonString())!.AsObject();
        var uid = (long?)command["uid"] ?? LastPlayer;
        switch (Text("lever"))
        {
            case "delay":
                Delay(Text("path"), Number("ms"));
                break;
            case "fail":
                Fail(Text("path"), Choice<PathFault>("fault"), (int?)command["times"] ?? int.MaxValue, (int?)command["code"] ?? 1);
                break;
            case "answer":
                Answer(Text("path"), command["answer"]?.DeepClone());
                break;
            case "close":
                Close(uid);
                break;
            case "silence":
                Silence(uid, Flag("on"));
                break;
            case "ticks":
                AnswerTicks(Flag("on"));
                break;
            case "refuse":
                RefuseConnections((int?)command["status"]);
                break;
            case "push":
                Push(uid, command["message"]?.ToJsonString() ?? throw Missing("message"));
                break;
            case "ask":
                Ask(uid, command["message"]?.ToJsonString() ?? throw Missing("message"));
                break;
            case "clock":
                SetClock((long?)command["time"] ?? throw Missing("time"));
                break;
            case "balance":
                SetBalance(uid, Choice<Currency>("currency"), (long?)command["amount"] ?? throw Missing("amount"));
                break;
            case "deal":
                Deal(
                    uid,
                    [.. command["hands"]?.AsArray().Select(hand => (string?)hand ?? "") ?? []],
                    (string?)command["draws"] ?? "",
                    (string?)command["replacements"] ?? "",
                    (int?)command["dealer"] ?? 0,
                    Flag("short", otherwise: false)
                );
                break;
            case "seat":
                Seat(uid, Number("room"));
                break;
            case "note":
                SetNote(uid, Text("key"), command["value"]?.DeepClone());
                break;
            case "configure":
                Configure(Text("name"), command["rows"]?.DeepClone().AsArray() ?? throw Missing("rows"));
                break;
            case "notice":
                SetNotice((string?)command["text"], Flag("maintenance", otherwise: false));
                break;
            default:
                throw new ArgumentException($"There is no lever \"{Text("lever")}\".");
        }

        string Text(string key) => (string?)command[key] ?? throw Missing(key);
        int Number(string key) => (int?)command[key] ?? throw Missing(key);
        bool Flag(string key, bool otherwise = true) => (bool?)command[key] ?? otherwise;
        T Choice<T>(string key)
            where T : struct, Enum =>
            Enum.TryParse<T>(Text(key), true, out var chosen)
                ? chosen
                : throw new ArgumentException($"\"{key}\" is one of {string.Join(", ", Enum.GetNames<T>())}.");
        ArgumentException Missing(string key) => new($"This lever needs \"{key}\".");
    }
}

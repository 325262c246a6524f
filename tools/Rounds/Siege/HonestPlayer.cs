using System.Diagnostics;

namespace Lumora.Rounds;

/// <summary>How long an honest player waited for each answer, in milliseconds.</summary>
/// <param name="Heard">How many messages came from his table.</param>
sealed record WaitingTimes(List<double> Beats, List<double> Logins, int Heard)
{
    public double Longest => Beats.Concat(Logins).Max();

    public override string ToString() => $"heartbeats {Describe(Beats)}; logins {Describe(Logins)}; {Heard} messages from his table";

    static string Describe(List<double> times) => $"{times.Order().ElementAt(times.Count / 2):0} ms, at most {times.Max():0} ms";
}

/// <summary>An honest player, who sits in a room of his own.</summary>
sealed class HonestPlayer : IDisposable
{
    readonly Caller caller;
    readonly Line line;
    readonly string code;
    TaskCompletionSource? beat;
    int heard;

    HonestPlayer(Caller caller, Line line, string code, int room)
    {
        (this.caller, this.line, this.code, Room) = (caller, line, code, room);
        _ = Task.Run(Listen);
    }

    public int Room { get; }

    public static async Task<HonestPlayer> Arrive(Uri server, string from)
    {
        var (caller, code) = (new Caller(server, from), "honest-player-at-" + from.Replace('.', '-')); // a dot would end the code
        var line = await caller.Connect(await caller.SignIn(code));
        await line.Send(
            new()
            {
                ReqCmd = "stage.home.create",
                ReqStageHomeCreate = new() { HomeType = 2, Category = 2 },
            }
        );
        return new(caller, line, code, (await line.Read(message => message.ResStageHomeCreate)).HomeInfo.HomeId);
    }

    /// <summary>Sends a heartbeat and signs in again and again.</summary>
    public async Task<WaitingTimes> Watch(TimeSpan time)
    {
        var before = heard;
        var (beats, logins) = (Measure(time, 100, Beat), Measure(time, 500, () => caller.SignIn(code)));
        return new(await beats, await logins, heard - before);
    }

    /// <summary>How long a friend waits who starts his game again and again and comes over, in milliseconds.</summary>
    public static Task<List<double>> ComeOver(Uri server, string from, TimeSpan time) =>
        Measure(
            time,
            1000,
            async () =>
            {
                using var friend = new Caller(server, from, encrypts: true);
                using var line = await friend.Connect(await friend.SignIn("a-friend-from-the-network"));
                await line.Read(message => message.ResGateLogin);
            }
        );

    static async Task<List<double>> Measure(TimeSpan time, int pause, Func<Task> ask)
    {
        var (watch, times) = (Stopwatch.StartNew(), new List<double>());
        while (watch.Elapsed < time)
        {
            var start = Stopwatch.GetTimestamp();
            await ask();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            await Task.Delay(pause);
        }
        return times;
    }

    async Task Beat()
    {
        var answered = beat = new(TaskCreationOptions.RunContinuationsAsynchronously);
        await line.Send(new() { ReqCmd = "gate.gate.tick", ReqGateTick = new() });
        await answered.Task;
    }

    async Task Listen()
    {
        while (true)
            if ((await line.Read()).ResGateTick is null)
                heard++;
            else
                Interlocked.Exchange(ref beat, null)?.SetResult();
    }

    public void Dispose() => caller.Dispose();
}

using System.Diagnostics;
using System.Net;
using Lumora.TableServer;
using Protocol;

namespace Lumora.Rounds;

/// <summary>
/// An open server on loopback, a bad guest, and an honest player from another address, who measures how long he waits. The server
/// is a process of its own, so that its memory can be read.
/// </summary>
static class Siege
{
    const int Quiet = 5;

    public static async Task<bool> Run(int seconds)
    {
        var folder = Directory.CreateTempSubdirectory("siege").FullName;
        using var server = Begin("server", folder);
        try
        {
            var address = new Uri((await server.StandardOutput.ReadLineAsync())!);
            using var player = await Witness.Arrive(address, "127.0.0.7");
            using var neighbour = await Witness.Arrive(address, BadGuest.Address);
            var before = await player.Watch(TimeSpan.FromSeconds(Quiet));
            var memory = Memory(server);

            using var guest = Begin("guest", $"{address}", $"{player.Room}", $"{seconds}");
            var besides = neighbour.Watch(TimeSpan.FromSeconds(seconds));
            var during = await player.Watch(TimeSpan.FromSeconds(seconds));
            Console.Write(await guest.StandardOutput.ReadToEndAsync());
            Console.WriteLine($"before: {before}");
            Console.WriteLine($"during: {during}");
            Console.WriteLine($"a neighbour of the bad guest: {await besides}");
            var after = await player.Watch(TimeSpan.FromSeconds(Quiet));
            Console.WriteLine($"after:  {after}");

            Console.WriteLine($"memory: {memory} MB before, at most {Peak(server)} MB, {Memory(server)} MB afterwards");
            var files = new DirectoryInfo(folder).GetFiles();
            foreach (var file in files.OrderBy(file => file.Name))
                Console.WriteLine($"{file.Name}: {file.Length / 1024} KB");
            return during.Longest < 500;
        }
        finally
        {
            server.StandardInput.Close();
            server.WaitForExit();
            Directory.Delete(folder, true);
        }
    }

    static Process Begin(params string[] words) =>
        Process.Start(
            new ProcessStartInfo(Environment.ProcessPath!, [typeof(Siege).Assembly.Location, "siege", .. words])
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
            }
        )!;

    static long Memory(Process server)
    {
        server.Refresh();
        return server.WorkingSet64 >> 20;
    }

    static long Peak(Process server)
    {
        server.Refresh();
        return server.PeakWorkingSet64 >> 20;
    }

    /// <summary>The server's own process: it ends with its input.</summary>
    public static async Task Serve(string folder)
    {
        var log = TextWriter.Synchronized(new StreamWriter(Path.Combine(folder, "log.txt")) { AutoFlush = true });
        await using var server = await GameServer.Start(
            new()
            {
                DataFolder = folder,
                Serve = new(IPAddress.Loopback, 0),
                Log = log.WriteLine,
            }
        );
        Console.WriteLine(server.BaseAddress);
        Console.In.ReadToEnd();
    }
}

/// <summary>How long an honest player waited, in milliseconds.</summary>
sealed record Patience(List<double> Beats, List<double> Logins, int Heard)
{
    public double Longest => Beats.Concat(Logins).DefaultIfEmpty().Max();

    public override string ToString() => $"heartbeats {Describe(Beats)}; logins {Describe(Logins)}; {Heard} messages from his table";

    static string Describe(List<double> times) =>
        times.Count == 0 ? "none" : $"{times.Order().ElementAt(times.Count / 2):0} ms, at most {times.Max():0} ms ({times.Count})";
}

/// <summary>The honest player, who sits in a room of his own.</summary>
sealed class Witness : IDisposable
{
    readonly Caller caller;
    readonly Line line;
    readonly string code;
    TaskCompletionSource? beat;
    int heard;

    Witness(Caller caller, Line line, string code, int room)
    {
        (this.caller, this.line, this.code, Room) = (caller, line, code, room);
        _ = Task.Run(async () =>
        {
            while (true)
            {
                var message = await line.Read();
                if (message.ResGateTick is not null)
                    Interlocked.Exchange(ref beat, null)?.SetResult();
                else
                    heard++;
            }
        });
    }

    public int Room { get; }

    public static async Task<Witness> Arrive(Uri server, string from)
    {
        var (caller, code) = (new Caller(server, from), "honest-player-at-" + from);
        var line = await caller.Connect(await caller.SignIn(code));
        await line.Send(
            new()
            {
                ReqCmd = "stage.home.create",
                ReqStageHomeCreate = new()
                {
                    HomeType = 2,
                    Category = 2,
                    BasicRule = new()
                    {
                        RoundNum = 4,
                        PlayerNum = 4,
                        OpenGhostType = 3,
                        HorseNum = 2,
                        SystemCountdownTime = 15,
                        ConfirmDealer = 2,
                    },
                    FanMap = { [23] = 4 },
                },
            }
        );
        return new(caller, line, code, (await line.Read(message => message.ResStageHomeCreate)).HomeInfo.HomeId);
    }

    public async Task<Patience> Watch(TimeSpan time)
    {
        var (watch, before) = (Stopwatch.StartNew(), heard);
        var (beats, logins) = (new List<double>(), new List<double>());
        await Task.WhenAll(Measure(beats, 100, Beat), Measure(logins, 500, () => caller.Get(Caller.LoginOf(code))));
        return new(beats, logins, heard - before);

        async Task Measure(List<double> times, int pause, Func<Task> ask)
        {
            while (watch.Elapsed < time)
            {
                var start = Stopwatch.GetTimestamp();
                await ask();
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                await Task.Delay(pause);
            }
        }
    }

    async Task Beat()
    {
        var answered = beat = new(TaskCreationOptions.RunContinuationsAsynchronously);
        await line.Send(new() { ReqCmd = "gate.gate.tick", ReqGateTick = new() });
        await answered.Task;
    }

    public void Dispose() => caller.Dispose();
}

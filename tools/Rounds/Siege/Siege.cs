using System.Diagnostics;
using System.Net;
using Lumora.TableServer;

namespace Lumora.Rounds;

/// <summary>
/// An open server on loopback, a bad guest, and honest players who measure how long they wait. The server and the bad guest are
/// processes of their own, so that the server's memory can be read and the guest's work delays no measurement.
/// </summary>
static class Siege
{
    const int Quiet = 5;

    /// <summary>In milliseconds, MB and KB.</summary>
    const int LongestWait = 500,
        LongestWayIn = 5000,
        MostMemory = 250,
        MostStored = 20_000,
        MostForAnAccount = 8;

    /// <summary>Prints what they noticed; false when somebody had to wait or the server grew too large.</summary>
    public static async Task<bool> Run(int seconds)
    {
        var folder = Directory.CreateTempSubdirectory("siege");
        double Stored() => folder.GetFiles().Sum(file => file.Length) / 1024.0;
        using var server = Begin("server", folder.FullName);
        try
        {
            var address = new Uri((await server.StandardOutput.ReadLineAsync())!);
            using var player = await HonestPlayer.Arrive(address, "127.0.0.7");
            using var owner = await HonestPlayer.Arrive(new((await server.StandardOutput.ReadLineAsync())!), "127.0.0.1");
            using var neighbour = await HonestPlayer.Arrive(address, BadGuest.Address);
            Console.WriteLine($"before: {await player.Watch(TimeSpan.FromSeconds(Quiet))}");
            var before = Stored();
            Console.WriteLine($"memory: {Refreshed(server).WorkingSet64 >> 20} MB");

            using var guest = Begin("guest", $"{address}", $"{player.Room}", $"{seconds}");
            var besides = neighbour.Watch(TimeSpan.FromSeconds(seconds));
            var owners = owner.Watch(TimeSpan.FromSeconds(seconds));
            var friends = HonestPlayer.ComeOver(address, "127.0.0.8", TimeSpan.FromSeconds(seconds));
            var during = await player.Watch(TimeSpan.FromSeconds(seconds));
            Console.WriteLine($"during: {during}");
            Console.WriteLine($"behind the guest's router: {await besides}");
            Console.WriteLine($"the owner: {await owners}");
            Console.WriteLine($"friends who come over: {string.Join(' ', (await friends).Select(wait => $"{wait:0}"))}");
            Console.Write(await guest.StandardOutput.ReadToEndAsync());

            var memory = Refreshed(server).PeakWorkingSet64 >> 20;
            server.StandardInput.Close();
            var accounts = int.Parse((await server.StandardOutput.ReadLineAsync())!);
            server.WaitForExit();
            var stored = Stored();
            Console.WriteLine($"memory: at most {memory} MB; database, backup and log: {stored:0} KB for {accounts} players");
            return IsBelow("longest wait of the owner, in ms", (await owners).Longest, LongestWait)
                & IsBelow("longest wait of the player elsewhere, in ms", during.Longest, LongestWait)
                & IsBelow("longest way in of a friend, in ms", (await friends).Max(), LongestWayIn)
                & IsBelow("memory, in MB", memory, MostMemory)
                & IsBelow("stored, in KB", stored, MostStored)
                & IsBelow("stored for each account, in KB", (stored - before) / accounts, MostForAnAccount);
        }
        finally
        {
            server.StandardInput.Close();
            server.WaitForExit();
            folder.Delete(true);
        }
    }

    static bool IsBelow(string what, double value, double limit)
    {
        Console.WriteLine($"{(value < limit ? "passed" : "FAILED")}: {what}: {value:0}, must be below {limit}");
        return value < limit;
    }

    /// <summary>Starts this program again, which "dotnet run" starts by its own file and "dotnet Lumora.Rounds.dll" by dotnet.</summary>
    static Process Begin(params string[] words)
    {
        var program = Environment.ProcessPath!;
        string[] assembly = Path.GetFileNameWithoutExtension(program) == "dotnet" ? [typeof(Siege).Assembly.Location] : [];
        return Process.Start(
            new ProcessStartInfo(program, [.. assembly, "siege", .. words])
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                // Memory is collected as in the game.
                Environment =
                {
                    ["DOTNET_gcConcurrent"] = "0",
                    ["DOTNET_GCConserveMemory"] = "7",
                    ["DOTNET_GCGen0MaxBudget"] = "100000",
                },
            }
        )!;
    }

    static Process Refreshed(Process process)
    {
        process.Refresh();
        return process;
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
        Console.WriteLine(server.OpenAddress);
        Console.WriteLine(server.BaseAddress);
        await Console.In.ReadToEndAsync();
        Console.WriteLine(server.Database.Number("SELECT count(*) FROM identities"));
    }
}

/*
 * Replays a recorded script in fresh games with ever fewer steps and writes the shortest one found
 * next to it. Run reads the fault's key and the steps, Shrink proposes shorter lists, Keep adopts
 * those that Play confirms, and Play judges by the key alone whether the same fault came. The
 * whole script must show the fault once before anything is cut.
 */
using System.Diagnostics;
using Lumora.Tool.Scripts;

namespace Lumora.Tool.Monkey;

/// <summary>Cuts the script of a fault down to the steps that matter.</summary>
sealed class Shrinker
{
    readonly string key;
    readonly Stopwatch watch = Stopwatch.StartNew();
    readonly TimeSpan time;
    /// <summary>
    /// What the last successful replay returned; only Keep replaces it.
    /// </summary>
    List<string> steps;

    Shrinker(string key, List<string> steps, TimeSpan time) => (this.key, this.steps, this.time) = (key, steps, time);

    /// <summary>
    /// Asked only between replays of the block search, so the time can be overrun by a replay and
    /// by the tries before that search.
    /// </summary>
    bool IsLate => watch.Elapsed > time;

    public static int Run(string file, TimeSpan time)
    {
        var lines = File.ReadAllLines(file);
        if (!lines[0].StartsWith(FaultReport.Heading, StringComparison.Ordinal))
            throw new ArgumentException($"{file} does not begin with \"{FaultReport.Heading}\".");
        var shrinker = new Shrinker(lines[0][FaultReport.Heading.Length..], [.. lines.Where(line => !line.StartsWith('#'))], time);
        // The server's log would drown the result.
        var console = Console.Out;
        Console.SetOut(TextWriter.Null);
        var shrunk = shrinker.Shrink();
        Console.SetOut(console);
        if (!shrunk)
        {
            Console.WriteLine("The fault does not come again.");
            return 1;
        }
        // Turns run.txt into run.short.txt, so the full script stays.
        var result = Path.ChangeExtension(file, ".short.txt");
        File.WriteAllLines(result, [.. lines.TakeWhile(line => line.StartsWith('#')), .. shrinker.steps]);
        Console.WriteLine($"{shrinker.steps.Count} of {lines.Length} steps are left: {result}");
        return 0;
    }

    bool Shrink()
    {
        if (!Keep(steps))
            return false;
        // Most of it is another player's or long past.
        Keep(steps.FindAll(step => !step.StartsWith("as ", StringComparison.Ordinal)));
        // The login must stay in front, or the tail would start outside the lobby. Without an
        // "advance 2" this is 0 and nothing is protected.
        var login = steps.FindIndex(step => step == "advance 2") + 1;
        // Doubles the tail until one suffices: with 193 steps after the login it tries 20, 40, 80
        // and 160.
        for (var length = 20; length < steps.Count - login; length *= 2)
            if (Keep([.. steps.Take(login), .. steps.TakeLast(length)]))
                break;
        for (var size = steps.Count / 2; size > 0 && !IsLate; )
        {
            var shorter = false;
            // After a successful cut the next steps have moved up to the same place, so only a
            // failed one moves on.
            for (var at = 0; at < steps.Count && !IsLate; )
                if (Keep([.. steps.Take(at), .. steps.Skip(at + size)]))
                    shorter = true;
                else
                    at += size;
            // Single steps are tried again until a whole pass removes none, since one cut can make
            // another possible.
            if (size > 1 || !shorter)
                size /= 2;
        }
        return true;
    }

    /// <summary>Keeps the steps if they lead to the fault, without those that could not be played or came after it.</summary>
    bool Keep(List<string> tried)
    {
        if (Play(tried) is not { } played)
            return false;
        steps = played;
        return true;
    }

    List<string>? Play(List<string> tried)
    {
        var (came, played) = (false, new List<string>());
        using var game = BoxedGame.Open(inWindow: false);
        var run = new ScriptRun(game);
        Dictionary<string, WayFinder> ways = [];
        Dictionary<string, RecordedClient> clients = [];
        try
        {
            foreach (var step in tried)
            {
                // "as ann click X" gives ann and "click X"; a step without the prefix belongs to
                // the main client.
                var (name, rest) = step.Split(' ', 3) is ["as", var other, var words] ? (other, words) : (run.Main.Name, step);
                if (!clients.TryGetValue(name, out var client))
                {
                    var driven = run.Client(name);
                    clients[name] = client = new(driven, new(driven, fault => came |= fault.Key == key), []);
                    ways[name] = new(client);
                }
                if (client.Do(rest))
                    played.Add(step);
                if (came)
                    return played;
            }
            // No watch reports these two kinds; MonkeyRun finds them after its steps, so the same
            // test is repeated here at the end.
            if (key.StartsWith(Fault.FrozenTable, StringComparison.Ordinal))
                return IsFrozen() ? played : null;
            if (key.StartsWith(Fault.DeadEnd, StringComparison.Ordinal))
                foreach (var way in ways.Values)
                    if (!way.GoHome() || !way.BeginMatch())
                        return key.Contains(way.Refrain) ? played : null;
        }
        catch (Exception e)
        {
            return Fault.Of(e).Key == key ? played : null;
        }
        return null;

        bool IsFrozen()
        {
            while (clients.Values.Any(client => client.Watch is { MayBeFrozen: true, IsFrozen: false }))
                clients.Values.First().Do("advance 5");
            // PlaysOn presses buttons and tiles itself, so it runs only once a client is known to
            // be frozen.
            return clients.Values.Any(client => client.Watch.IsFrozen) && !ways.Values.Any(way => way.PlaysOn());
        }
    }
}

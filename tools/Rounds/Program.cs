using System.Diagnostics;
using Lumora.Rounds;
using Lumora.TableServer.Rules;

// rounds [number of rounds in all] [game types, comma separated]: robots play, and every table is checked after every step.
var total = args.Length > 0 ? int.Parse(args[0]) : 10_000;
var types = args.Length > 1 ? args[1].Split(',').Select(int.Parse).ToArray() : [.. GameRules.Playable];
var watch = Stopwatch.StartNew();

Console.WriteLine(Trial.Heading);
var faults = 0;
Parallel.ForEach(types, new ParallelOptions { MaxDegreeOfParallelism = 2 }, type =>
{
    try
    {
        var trial = Trial.Play(type, Math.Max(1, total / types.Length), seed: type);
        lock (watch) Console.WriteLine(trial);
    }
    catch (BrokenRule fault)
    {
        Interlocked.Increment(ref faults);
        lock (watch) Console.WriteLine(fault.Message);
    }
});
Console.WriteLine($"{watch.Elapsed.TotalSeconds:0} s, {faults} faults");
return faults;

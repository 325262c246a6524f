using System.Diagnostics;
using Lumora.Rounds;
using Lumora.TableServer.Rules;

// rounds [number of rounds in all] [game types, comma separated]: robots play, and every table is checked after every step. Types
// with a creation form are played in friend rooms too, with random options.
var total = args.Length > 0 ? int.Parse(args[0]) : 10_000;
int[] types = args.Length > 1 ? [.. args[1].Split(',').Select(int.Parse)] : [.. GameRules.Playable];
var friends = types.Where(type => RoomOption.Find("playerNum", type) is not null).ToArray();
var each = Math.Max(1, total / (types.Length + friends.Length));
var watch = Stopwatch.StartNew();
var faults = 0;

Console.WriteLine(Trial.Heading);
Run(types, "", type => Trial.Play(type, each, seed: type));
Run(friends, "friend room", type => Trial.PlayOptions(type, each, seed: type));
Console.WriteLine($"{watch.Elapsed.TotalSeconds:0} s, {faults} faults");
return faults;

void Run(int[] types, string where, Func<int, Trial> play) =>
    Parallel.ForEach(
        types,
        new ParallelOptions { MaxDegreeOfParallelism = 2 },
        type =>
        {
            string line;
            try
            {
                line = $"{play(type)}  {where}";
            }
            catch (BrokenRule fault)
            {
                Interlocked.Increment(ref faults);
                line = fault.Message;
            }
            lock (watch)
                Console.WriteLine(line);
        }
    );

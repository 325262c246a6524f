using System.Diagnostics;
using Lumora.Rounds;
using Lumora.TableServer.Rules;
using Protocol;

// rounds [number of rounds in all] [game types, comma separated] [seed]: a beginner plays against robots in every coin room, some of them
// nearly broke, and in friend rooms with random options. A referee checks every step. Another seed plays other rounds.
// rounds beginners [players] [game types]: how new players fare in the lowest rooms, and then on their way up through the others. It
// fails when too many are soon broke, or when somebody rises by two rooms at once or soon falls back.
// rounds evenings [players] [game types] [levels]: ten rounds in each coin room, for players who have just risen into it.
// rounds transcript FOLDER [rounds of each type] [game types]: a file for each type, with a digest of all that the server sent in each
// match. To see that a change of the code leaves the game as it is, write them before and after it.
// rounds match TYPE SEED: one match of the transcripts in full.
// rounds levels TRIES SKILLS [LEVELS]: how often weak (w), ordinary (o) and strong (s) players pass the levels.
// rounds goals TRIES SKILLS HELPS GOALS: the same for goals such as '"chi":1,"hu":1', with each help from 0 to 1.
// rounds siege [SECONDS]: what an honest player notices while a bad guest attacks an open server. It fails when he has to wait.
if (args is ["goals", var times, var skills, var helps, .. var asked])
{
    LevelTrial.Explore(int.Parse(times), skills, helps.Split(','), asked);
    return 0;
}
if (args is ["levels", var tries, var whose, .. var which])
{
    LevelTrial.Run(int.Parse(tries), whose, which.Length > 0 ? which.Select(int.Parse) : Enumerable.Range(1, 100));
    return 0;
}
if (args is ["siege", "server", var data])
{
    await Siege.Serve(data);
    return 0;
}
if (args is ["siege", "guest", var server, var room, var time])
{
    await BadGuest.Attack(new(server), int.Parse(room), TimeSpan.FromSeconds(int.Parse(time)));
    return 0;
}
if (args is ["siege", ..])
    return await Siege.Run(args.Length > 1 ? int.Parse(args[1]) : 60) ? 0 : 1;
if (args is ["match", var category, var seed])
{
    Transcript.Play(int.Parse(category), int.Parse(seed), Console.Out);
    return 0;
}
var folder = args is ["transcript", var given, ..] ? given : null;
var beginners = args is ["beginners", ..];
var evenings = args is ["evenings", ..];
var numbers =
    beginners || evenings ? args[1..]
    : folder is not null ? args[2..]
    : args;
var total = numbers.Length > 0 ? int.Parse(numbers[0]) : 0;
int[] types = numbers.Length > 1 ? [.. numbers[1].Split(',').Select(int.Parse)] : [.. GameRules.Playable.Select(type => (int)type)];
int[] chosen = numbers.Length > 2 ? [.. numbers[2].Split(',').Select(int.Parse)] : [];
var firstSeed = chosen.FirstOrDefault();
var watch = Stopwatch.StartNew();
var faults = 0;

if (folder is not null)
    WriteTranscripts(total > 0 ? total : 2000);
else if (beginners)
    PlayBeginners(total > 0 ? total : 60);
else if (evenings)
    PlayEvenings(total > 0 ? total : 100);
else
    PlayRobots(total > 0 ? total : 10_000);
Console.WriteLine($"{watch.Elapsed.TotalSeconds:0} s, {faults} faults");
return faults;

void PlayRobots(int rounds)
{
    int[] coins = [.. types.Where(type => CoinStay.RoomsOf(type).Count > 0)],
        friends = [.. types.Where(Trial.HasFriendRoom)];
    var each = Math.Max(1, rounds / (coins.Length + friends.Length));
    Console.WriteLine(Trial.Heading);
    Run(coins, type => $"{Trial.Play(type, each, firstSeed + type)}");
    Run(friends, type => $"{Trial.PlayWithFriends(type, each, firstSeed + type)}  friend room");
}

void PlayBeginners(int players)
{
    types = [.. types.Where(type => CoinStay.RoomsOf(type).Count > 0)];
    Console.WriteLine(BeginnerTrial.Heading);
    Run(
        types,
        type =>
        {
            var trial = new BeginnerTrial(type, players);
            return trial.IsFair ? $"{trial}" : throw new BrokenRule($"{trial}  too many");
        }
    );
    Console.WriteLine(ClimbTrial.Heading);
    Run(
        types,
        type =>
        {
            var trial = new ClimbTrial(type, players / 3);
            return trial.IsSmooth ? $"{trial}" : throw new BrokenRule($"{trial}  not one room at a time");
        }
    );
}

void PlayEvenings(int players)
{
    Console.WriteLine(EveningTrial.Heading);
    var rooms = types
        .SelectMany(CoinStay.RoomsOf)
        .Where(room => chosen.Length == 0 || chosen.Contains(room.Level))
        .ToDictionary(room => room.ServerId);
    Run([.. rooms.Keys], id => $"{new EveningTrial(rooms[id], players)}");
}

void WriteTranscripts(int rounds)
{
    Directory.CreateDirectory(folder);
    Run(
        types,
        type =>
        {
            File.WriteAllLines(Path.Combine(folder, $"{type}.txt"), Transcript.Digests(type, rounds));
            return $"{type}";
        }
    );
}

void Run(int[] types, Func<int, string> play) =>
    Parallel.ForEach(
        types,
        new ParallelOptions { MaxDegreeOfParallelism = 2 },
        type =>
        {
            string line;
            try
            {
                line = play(type);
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

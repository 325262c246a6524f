using Lumora.Tool.Scripts;

namespace Lumora.Tool.Monkey;

/// <summary>
/// One run from the login on. Its seed and its number of cycles decide every step: in each cycle the players do as they please for a
/// while, and then all of them must find back to the lobby and into a match.
/// </summary>
sealed class MonkeyRun : IDisposable
{
    public const int Cycles = 12;
    const int StepsInCycle = 70;

    static readonly string[] login =
    [
        "wait 知道了 10",
        "click 知道了",
        "gone 欢迎来到翠岭",
        "click gameLegalToggle",
        "click OfficialWeixinLogin",
        "wait QuickStartBtn 30",
        "advance 2",
    ];

    readonly Random random;
    readonly BoxedGame game;
    readonly ScriptRun run;
    readonly List<string> script = [];
    readonly FaultReport report;
    readonly GrowthCheck growth;
    readonly List<Player> players = [];

    public MonkeyRun(int seed, string folder)
    {
        random = new(seed);
        report = new(folder, script);
        game = BoxedGame.Open(inWindow: false);
        run = new(game);
        growth = new(fault => report.Tell(players[0].Client, fault));
        Add(run.Main);
        // Most faults need one player only, and a second one takes time.
        if (seed % 3 == 0)
            Add(run.Client("ann"));
        if (seed % 2 == 0)
            players[0].Client.Do($"freezes {seed}");
    }

    public ButtonEffects Buttons { get; } = new();
    public int Faults => report.Count;

    public string Summary =>
        FormattableString.Invariant(
            $"{players.Sum(player => player.Client.Steps)} steps, {players.Sum(player => player.Client.Watch.Rounds)} rounds, {game.Played / 3600:0.0} hours of the game"
        );

    public void Play(int cycles)
    {
        try
        {
            for (var i = 0; i < cycles && PlayCycle(); i++) { }
        }
        catch (Exception e)
        {
            report.Tell(players[0].Client, Fault.Of(e));
        }
    }

    /// <summary>Writes down the whole run as a script.</summary>
    public void Save(string file) => File.WriteAllLines(file, script);

    public void Dispose() => game.Dispose();

    void Add(ScriptClient client)
    {
        RecordedClient recorded = null!;
        recorded = new(client, new(client, fault => report.Tell(recorded, fault)), script);
        var way = new WayFinder(recorded);
        players.Add(new(recorded, way, new(recorded, way, Buttons, random)));
        foreach (var step in login)
            if (!recorded.Do(step))
                throw new ArgumentException($"The login has changed: {step}");
    }

    /// <summary>False when even a restart does not help a player on.</summary>
    bool PlayCycle()
    {
        players.ForEach(player => player.Hand.NewWish());
        for (var i = 0; i < StepsInCycle; i++)
        {
            var player = players[random.Next(players.Count)];
            // In the lobby a person would type the number of the room.
            if (players.Count > 1 && random.Next(40) == 0 && players[1].Way.IsHome)
                players[1].Client.Do($"follow {run.Main.Name}");
            else
                player.Hand.Act();
        }
        CheckTable();
        return players.TrueForAll(FindsOn);
    }

    /// <summary>A frozen table must show before somebody leaves it.</summary>
    void CheckTable()
    {
        while (players.Exists(player => player.Client.Watch is { MayBeFrozen: true, IsFrozen: false }))
            players[0].Client.Do("advance 5");
        var steps = script.Count;
        if (players.Find(player => player.Client.Watch.IsFrozen) is { } frozen && !players.Exists(player => player.Way.PlaysOn()))
            report.Tell(frozen.Client, new(Fault.FrozenTable + frozen.Client.Watch.Awaited), steps);
    }

    bool FindsOn(Player player)
    {
        var (from, steps) = (player.Client.See(() => Sight.Place), script.Count);
        if (!player.Way.GoHome())
            return TellDeadEnd("no way to the lobby");
        if (player == players[0])
        {
            player.Client.Do("advance 20");
            growth.Measure(player.Client);
        }
        steps = script.Count;
        return player.Way.BeginMatch() || TellDeadEnd("no match begins");

        bool TellDeadEnd(string what)
        {
            var key = $"{Fault.DeadEnd}{what}: {player.Way.Refrain}";
            report.Tell(player.Client, new(key, $"from {from} to {player.Client.See(() => Sight.Place)}"), steps);
            player.Client.Do("restart");
            if (player.Way.GoHome())
                return true;
            report.Tell(player.Client, new($"{key} (also after a restart)"));
            return false;
        }
    }

    sealed record Player(RecordedClient Client, WayFinder Way, RandomPlayer Hand);
}

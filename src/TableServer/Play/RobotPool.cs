namespace Lumora.TableServer.Play;

/// <summary>The robots that fill empty chairs. Each sits at one table at a time and brings money that suits the room.</summary>
sealed class RobotPool(IBank bank, Random chance)
{
    const int FirstUid = 100_001,
        Robots = 340;

    static readonly long[] robots = [.. Enumerable.Range(FirstUid, Robots).Select(uid => (long)uid)];

    public static IReadOnlyList<long> Uids => robots;

    readonly HashSet<long> busy = [];

    /// <summary>
    /// Picks a free robot that looks unlike the players at the table. When all are busy, one of them plays at two tables.
    /// </summary>
    /// <param name="others">The players already at the table.</param>
    public Persona Hire(IReadOnlyList<Player> others)
    {
        var start = chance.Next(robots.Length);
        Persona? free = null;
        for (var i = 0; i < robots.Length; i++)
        {
            var uid = robots[(start + i) % robots.Length];
            if (busy.Contains(uid))
                continue;
            var robot = bank.Persona(uid);
            free ??= robot;
            if (others.Any(other => other.Persona.Avatar == robot.Avatar || other.Persona.Nickname == robot.Nickname))
                continue;
            free = robot;
            break;
        }
        free ??= bank.Persona(robots[start]);
        busy.Add(free.Uid);
        return free;
    }

    /// <summary>Takes this particular robot; null when it is busy.</summary>
    public Persona? Hire(long uid) => busy.Add(uid) ? bank.Persona(uid) : null;

    public void Dismiss(long uid) => busy.Remove(uid);

    /// <summary>Adjusts a robot's balance to lie within the room's entry limits.</summary>
    public void Equip(long uid, Currency currency, long least, long most)
    {
        var held = bank.Balance(uid, currency);
        if (held >= least && (most == 0 || held <= most))
            return;
        var top = most == 0 ? Math.Max(least, 1000) * 6 : most;
        // Nobody comes with just enough to enter, nor with the most that is allowed.
        var wanted = least + (long)((top - least) * (0.1 + 0.6 * chance.NextDouble()));
        bank.Settle(currency, new Dictionary<long, long> { [uid] = wanted - held }, "robot's purse");
    }
}

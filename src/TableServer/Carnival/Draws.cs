using Lumora.TableServer.Accounts;
using Lumora.TableServer.Play;

namespace Lumora.TableServer.Carnival;

/// <summary>The lottery's calendar, entrants and winners. A period is drawn at the first request for it after its draw time.</summary>
sealed class Draws(Database database, AccountStore accounts, RoundHistory history, Tables tables)
{
    /// <summary>A new server starts with some history to browse.</summary>
    const int PastPeriods = 6;

    /// <summary>Robots are added until at least this many entrants win nothing.</summary>
    const int LeastBlanks = 5;

    /// <summary>How many prizes of each kind a week has. The kinds are described in festival_award_config.json.</summary>
    static readonly (int Award, int Level, int Count)[] weeklyLevels = [(503, 1, 4), (501, 2, 5), (502, 3, 8), (505, 4, 8), (507, 5, 20)];

    readonly ServerState<Calendar> calendar = database.ServerState<Calendar>("carnival");

    // Keyed by period id instead of player id.
    readonly AccountState<Draw> draws = database.AccountState<Draw>("carnival-draws");

    public long Now => accounts.Now / 1000;

    /// <summary>The period of this week. The first call opens the calendar, from which the periods are counted.</summary>
    public Period CurrentPeriod()
    {
        var week = Period.WeekOf(accounts.Now);
        // A first week that is still to come was set while the clock ran ahead.
        if (calendar.Get().FirstWeek is not { } first || first > week)
            first = calendar.Update(it => it.FirstWeek = week - PastPeriods).FirstWeek!.Value;
        return Period.Of(week, first);
    }

    /// <summary>Enters a player into the current period, unless it has been drawn.</summary>
    public void Enter(long uid)
    {
        var fid = CurrentPeriod().Fid;
        if (DrawOf(fid) is { Prizes.Count: 0 } draw && draw.Entrants.Add(uid))
            draws.Set(fid, draw);
    }

    public bool HasEntered(long uid) => draws.Get(CurrentPeriod().Fid).Entrants.Contains(uid);

    /// <summary>Whether a player who has entered could win in the current period.</summary>
    public bool TakesPart(long uid) => HasEntered(uid) && HasPlayed(uid, CurrentPeriod().Fid);

    /// <summary>The current draw has been held, and a player who took part has not looked for his prize yet.</summary>
    public bool HasNews(long uid)
    {
        var period = CurrentPeriod();
        return Now >= period.DrawStart && TakesPart(uid) && !draws.Get(period.Fid).Informed.Contains(uid);
    }

    public void MarkInformed(long uid) => draws.Update(CurrentPeriod().Fid, draw => draw.Informed.Add(uid));

    /// <summary>A period's prize pool: the weekly prizes plus the previous week's unclaimed big prizes.</summary>
    public List<(int Award, int Level, int Count)> LevelsOf(int fid)
    {
        // Robots claim every big prize, so a week without human entrants leaves none and need not be drawn here.
        var previous = draws.Get(fid - 1).Entrants.Count > 0 ? PrizesOf(fid - 1) : [];
        var unclaimed = previous.Where(prize => prize.IsBig() && prize.Status != PrizeStatus.Claimed).ToLookup(prize => prize.Award);
        return [.. weeklyLevels.Select(level => level with { Count = level.Count + unclaimed[level.Award].Count() })];
    }

    /// <summary>A period's prizes, the best first; none before its draw.</summary>
    public List<Prize> PrizesOf(int fid)
    {
        var current = CurrentPeriod();
        if (fid < 1 || fid > current.Fid)
            return [];
        var draw = DrawOf(fid);
        if (draw.Prizes.Count == 0 && (fid < current.Fid || Now >= current.DrawStart))
        {
            draw.Prizes = DrawAmong([.. draw.Entrants.Where(uid => HasPlayed(uid, fid))], fid);
            draws.Set(fid, draw);
        }
        return draw.Prizes;
    }

    /// <summary>Accounts cost nothing, so only those take part that have finished a coin round between the week's start and its draw.</summary>
    bool HasPlayed(long uid, int fid)
    {
        var current = CurrentPeriod();
        var period = current with { Fid = fid, Start = current.Start - (current.Fid - fid) * Period.Week };
        return history.RoundsOf(uid, (int)RoomKind.Coin, period.Start * 1000, period.DrawStart * 1000, limit: 1).Count > 0;
    }

    Draw DrawOf(int fid)
    {
        var draw = draws.Get(fid);
        // Prizes from before the draw were drawn while the clock ran ahead.
        var current = CurrentPeriod();
        if (fid == current.Fid && Now < current.DrawStart)
            draw.Prizes.Clear();
        return draw;
    }

    /// <summary>A player's prizes in the periods entered, the newest first.</summary>
    public IEnumerable<Prize> WonBy(long uid) =>
        draws
            .All()
            .Where(draw => draw.Value.Entrants.Contains(uid))
            .OrderByDescending(draw => draw.Key)
            .SelectMany(draw => PrizesOf((int)draw.Key).Where(prize => prize.Uid == uid));

    public void Save(Prize prize) => draws.Update(prize.Fid, draw => draw.Prizes[draw.Prizes.FindIndex(it => it.Uid == prize.Uid)] = prize);

    /// <summary>Deletes the phone numbers and addresses that a player gave for his prizes.</summary>
    public void DeleteAddresses(long uid)
    {
        foreach (var (fid, draw) in draws.All())
        {
            var own = draw.Prizes.FindAll(prize => prize.Uid == uid);
            foreach (var prize in own)
            {
                prize.Mobile = "";
                prize.Details = "";
            }
            if (own.Count > 0)
                draws.Set(fid, draw);
        }
    }

    /// <summary>For scripts and tests: gives the player this award by swapping places with one of its winners.</summary>
    public void Rig(long uid, int award)
    {
        var fid = CurrentPeriod().Fid;
        var prizes = PrizesOf(fid);
        var wanted = prizes.FindLast(prize => prize.Award == award) ?? throw new ArgumentException($"No prize {award} has been drawn.");
        if (prizes.Find(prize => prize.Uid == uid) is { } former)
        {
            former.Uid = wanted.Uid;
            former.Status = wanted.Status;
            former.Mobile = "";
            former.Details = "";
        }
        wanted.Uid = uid;
        wanted.Status = PrizeStatus.Drawn;
        draws.Update(
            fid,
            draw =>
            {
                draw.Prizes = prizes;
                draw.Entrants.Add(uid);
                draw.Informed.Remove(uid);
            }
        );
    }

    List<Prize> DrawAmong(HashSet<long> people, int fid)
    {
        var prizes = LevelsOf(fid)
            .SelectMany(level => Enumerable.Repeat(level, level.Count))
            .Select(level => new Prize
            {
                Fid = fid,
                Award = level.Award,
                Level = level.Level,
            })
            .ToList();
        long[] robots = [.. RobotPool.Uids];
        tables.Chance.Shuffle(robots);
        long[] field = [.. people, .. robots.Take(prizes.Count + LeastBlanks - people.Count)];
        tables.Chance.Shuffle(field);
        foreach (var (prize, uid) in prizes.Zip(field))
        {
            prize.Uid = uid;
            // Asking for a robot opens its account, so that its name can be looked up. Some robots leave a small prize unclaimed.
            if (accounts.Persona(uid).IsRobot && (prize.IsBig() || uid % 3 != 0))
                prize.Status = PrizeStatus.Claimed;
        }
        return prizes;
    }

    internal sealed class Calendar
    {
        public long? FirstWeek;
    }

    internal sealed class Draw
    {
        public HashSet<long> Entrants = [];

        /// <summary>Those who have checked their code since the draw.</summary>
        public HashSet<long> Informed = [];
        public List<Prize> Prizes = [];
    }
}

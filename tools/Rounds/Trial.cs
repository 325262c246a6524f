using Lumora.TableServer;
using Lumora.TableServer.Play;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.Rounds;

/// <summary>Plays many robot rounds of one game type and collects their statistics.</summary>
public sealed class Trial
{
    public int Category { get; private init; }
    public int Rounds { get; private set; }
    public int Won { get; private set; }
    public int SelfDrawn { get; private set; }
    public int Discards { get; private set; }
    public int Kongs { get; private set; }
    public double Minutes { get; private set; }
    public int BestWin { get; private set; }
    readonly List<long> losses = [];

    /// <summary>The 90th percentile of a round's worst loss, in base points.</summary>
    long Stakes => losses.Order().ElementAt(losses.Count * 9 / 10);

    /// <summary>
    /// Plays this many robot rounds and checks the table after every step; throws <see cref="BrokenRule"/> at the first fault.
    /// </summary>
    public static Trial Play(int category, int rounds, int seed = 1)
    {
        var trial = new Trial { Category = category };
        // The rooms of a type differ in wild tiles, caps and other rules.
        GameRules[] rooms = [.. CoinStay.RoomsOf(category).Select(room => room.Rules).DefaultIfEmpty(GameRules.ForType(category))];
        for (var i = 0; i < rooms.Length; i++)
            trial.Play(rooms[i], (rounds + i) / rooms.Length, seed + i);
        return trial;
    }

    /// <summary>Plays friend rounds, each in a room with random options.</summary>
    public static Trial PlayOptions(int category, int rounds, int seed = 1)
    {
        var trial = new Trial { Category = category };
        for (var i = 0; i < rounds; i++)
            trial.Play(DrawOptions(category, new Random(seed + i)), 1, seed + i);
        return trial;
    }

    internal static GameRules DrawOptions(int category, Random chance) =>
        FriendRoom(category, option => chance.GetItems([.. option.Values], 1)[0], points => chance.GetItems(points, 1)[0]);

    /// <summary>The rules of a friend room whose options and patterns are chosen like this. As on the form, options switch patterns off.</summary>
    internal static GameRules FriendRoom(int category, Func<RoomOption, int> choose, Func<int[], int> choosePoints)
    {
        var form = new Bean_Stage_HomeCreate_Basic_Rule();
        var chosen = new Dictionary<string, int>();
        foreach (var option in RoomOption.OfferedIn(category))
            if (MessageField.Find<Bean_Stage_HomeCreate_Basic_Rule>(option.Key) is { } field)
            {
                var value = chosen[option.Key] = choose(option);
                field.SetValue(form, field.Type == typeof(bool) ? value != 0 : value);
            }
        var fans = GameRules.OfferedFans(category).ToDictionary(fan => fan, fan => choosePoints(GameRules.OfferedPoints(category, fan)));
        foreach (var fan in fans.Keys)
            if (Pattern.Find(fan)!.OffWhileIn(category).Any(off => chosen.GetValueOrDefault(off.Option, -1) == off.Value))
                fans[fan] = 0;
        return GameRules.ForFriend(category, form, fans);
    }

    void Play(GameRules rules, int rounds, int seed)
    {
        var loop = new TrialLoop();
        var tables = new Tables(loop, new EmptyBank(), null!, _ => null, null, new Random(seed));
        var table = new RobotTable(tables, rules, rules.IsFriendRoom ? RoomKind.Friend : RoomKind.Coin);
        for (var i = 0; i < rounds; i++)
        {
            try
            {
                Add(PlayOne(table, loop));
                losses.Add(table.WorstLoss);
            }
            catch (Exception fault) when (fault is not BrokenRule)
            {
                throw new BrokenRule($"type {rules.Category}, seed {seed}, round {i + 1}: {fault}");
            }
            catch (BrokenRule fault)
            {
                throw new BrokenRule($"type {rules.Category}, seed {seed}, round {i + 1}: {fault.Message}");
            }
        }
    }

    static (Round Round, long Lasted) PlayOne(RobotTable table, TrialLoop loop)
    {
        var began = loop.Now;
        table.Begin();
        var referee = new Referee(table);
        for (var steps = 0; table.Outcome is null; steps++)
        {
            if (!loop.Step())
                throw new BrokenRule("the round stands still");
            if (steps > 5000)
                throw new BrokenRule("the round never ends");
            TableCheck.Check(table.Round!);
            referee.Watch();
        }
        ResultCheck.Check(table.Outcome, table.BasePoint);
        return (table.Round!, loop.Now - began);
    }

    void Add((Round Round, long Lasted) played)
    {
        Rounds++;
        Minutes += played.Lasted / 60_000.0;
        Discards += played.Round.Seats.Sum(seat => seat.Discards);
        Kongs += played.Round.Seats.Sum(seat => seat.Melds.Count(meld => meld.ForRules.IsKong));
        if (played.Round.WinningSeats.Count > 0)
            Won++;
        if (played.Round.EndedSelfDrawn)
            SelfDrawn++;
        BestWin = Math.Max(BestWin, played.Round.BestWin);
    }

    public override string ToString() =>
        $"{Category, 4} {Rounds, 7} {100.0 * Won / Rounds, 6:0.0} % {100.0 * SelfDrawn / Math.Max(1, Won), 6:0.0} % {(double)Discards / Rounds, 8:0.0} {(double)Kongs / Rounds, 6:0.00} {Minutes / Rounds, 8:0.0} {BestWin, 7} {Stakes, 7}";

    public const string Heading = "type  rounds    won  selfdrawn discards  kongs  minutes  best x  stakes";
}

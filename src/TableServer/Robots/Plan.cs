using System.Numerics;
using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Robots;

enum PlanKind
{
    Sets,
    Pongs,
    Pairs,
}

/// <summary>A kind of hand worth building: which tiles it may hold, how it is made up, and what it would win.</summary>
sealed record Plan(PlanKind Kind, ulong Kinds, double Value)
{
    /// <summary>The share of the playable kinds that fit.</summary>
    public double Breadth { get; private init; } = 1;

    /// <summary>How much faster than by own draws alone the tiles come, thanks to claims.</summary>
    public double Pace { get; private init; } = 1;

    /// <summary>The same for the winning tile.</summary>
    public double LastPace { get; private init; } = 1;

    /// <summary>The hands that the room pays for.</summary>
    public static IReadOnlyList<Plan> For(GameRules rules, ulong allowed)
    {
        var honours = Tile.Honours & allowed;
        var (plain, pongs, pairs, mixed, pure) = Values(rules);
        var plans = new List<Plan>();
        Add(PlanKind.Sets, allowed, plain);
        if (pongs > plain)
            Add(PlanKind.Pongs, allowed, pongs);
        Add(PlanKind.Pairs, allowed, pairs);
        foreach (var suit in Tile.Suits[1..])
        {
            if ((suit & allowed) != suit)
                continue;
            if (honours != 0 && mixed > plain)
            {
                Add(PlanKind.Sets, suit | honours, mixed);
                Add(PlanKind.Pongs, suit | honours, mixed + pongs);
            }
            if (pure <= plain)
                continue;
            Add(PlanKind.Sets, suit, pure);
            Add(PlanKind.Pairs, suit, pure + pairs);
        }
        return plans;

        void Add(PlanKind kind, ulong kinds, double value)
        {
            var onDiscards = rules.DiscardWins == DiscardWins.All || rules.DiscardWins == DiscardWins.NotChicken && value > plain;
            plans.Add(
                new(kind, kinds, value)
                {
                    Breadth = (double)BitOperations.PopCount(kinds) / BitOperations.PopCount(allowed),
                    Pace =
                        kind == PlanKind.Pongs ? 2.2
                        : kind == PlanKind.Pairs ? 1
                        : rules.Chow ? 1.5
                        : 1.2,
                    LastPace = onDiscards ? 1 + 0.7 * (rules.Seats - 1) : 1,
                }
            );
        }
    }

    static (double Plain, double Pongs, double Pairs, double Mixed, double Pure) Values(GameRules rules)
    {
        double Fan(int id) => rules.FanValue(id);
        return rules.Family switch
        {
            Family.Blood => (1, 2, 4, 0, 4),
            // Several patterns come together in a crazy hand, so even a plain one is worth something.
            Family.Crazy => (4, 14, 10, 8, 24),
            _ when rules.FlatValue > 0 => (2, 2, 2 * Math.Max(1, rules.SevenPairs), 2, 2 * Math.Max(1, Fan(7))),
            _ => (1, Fan(4), Math.Max(1, Fan(6)), Fan(5), Fan(7)),
        };
    }
}

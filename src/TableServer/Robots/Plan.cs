using System.Numerics;
using Lumora.TableServer.Rules;
using Protocol;
using static Protocol.YakuType;

namespace Lumora.TableServer.Robots;

/// <summary>A target hand for a robot: its structure, the tile kinds it may use and its value.</summary>
sealed record Plan(PlanKind Kind, ulong Kinds, double Value)
{
    /// <summary>The fraction of the playable tile kinds that this plan can use.</summary>
    public double Breadth { get; private init; } = 1;

    /// <summary>How much claiming discards speeds the plan up, compared with drawing alone.</summary>
    public double Pace { get; private init; } = 1;

    /// <summary>The speed-up for the winning tile.</summary>
    public double LastPace { get; private init; } = 1;

    /// <summary>The plans that score under the room's rules.</summary>
    public static IReadOnlyList<Plan> For(GameRules rules, ulong allowed)
    {
        var honours = Tile.Honours & allowed;
        var (plain, pongs, pairs, mixed, pure) = Values(rules);
        var plans = new List<Plan>();
        Add(PlanKind.Sets, allowed, plain);
        if (pongs > plain)
            Add(PlanKind.Pongs, allowed, pongs);
        if (rules.FanValue(PingHu) > plain)
            Add(PlanKind.Chows, allowed, rules.FanValue(PingHu));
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
                    // A pong can be claimed from everybody, a chow from one player only, and a pair from nobody.
                    Pace =
                        kind == PlanKind.Pongs ? 2.2
                        : kind == PlanKind.Pairs ? 1
                        : rules.Chow ? 1.5
                        : kind == PlanKind.Chows ? 1
                        : 1.2,
                    LastPace = onDiscards ? 1 + 0.7 * (rules.Seats - 1) : 1,
                }
            );
        }
    }

    /// <summary>What the targets are worth in these games; 0 for one that they do not have.</summary>
    static (double Plain, double Pongs, double Pairs, double Mixed, double Pure) Values(GameRules rules)
    {
        double Fan(YakuType pattern) => rules.FanValue(pattern);
        return rules.Family switch
        {
            Family.Blood => (1, 2, 4, 0, 4),
            // Patterns multiply in the crazy games, so even a plain hand is worth something.
            Family.Crazy => (4, 14, 10, 8, 24),
            _ when rules.FlatValue > 0 => (2, 2, 2 * Math.Max(1, rules.SevenPairs), 2, 2 * Math.Max(1, Fan(QingYiShe))),
            _ => (1, Fan(PengHu), Math.Max(1, Fan(QiXiaoDui)), Fan(HunYiShe), Fan(QingYiShe)),
        };
    }
}

using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Robots;

enum PlanKind { Sets, Pongs, Pairs }

/// <summary>A kind of hand worth building: which tiles it may hold, how it is made up, and what it would win.</summary>
sealed record Plan(PlanKind Kind, ulong Kinds, double Value)
{
    /// <summary>The hands that the room pays for, cheapest first.</summary>
    public static IReadOnlyList<Plan> For(GameRules rules, ulong allowed)
    {
        var suits = Tile.Suits[1..].Where(suit => (suit & allowed) == suit).ToArray();
        var honours = Tile.Honours & allowed;
        var (plain, pongs, pairs, mixed, pure) = Values(rules);
        var plans = new List<Plan> { new(PlanKind.Sets, allowed, plain) };
        if (pongs > plain) plans.Add(new(PlanKind.Pongs, allowed, pongs));
        plans.Add(new(PlanKind.Pairs, allowed, pairs));
        foreach (var suit in suits)
        {
            if (honours != 0 && mixed > plain)
            {
                plans.Add(new(PlanKind.Sets, suit | honours, mixed));
                plans.Add(new(PlanKind.Pongs, suit | honours, mixed + pongs));
            }
            if (pure <= plain) continue;
            plans.Add(new(PlanKind.Sets, suit, pure));
            plans.Add(new(PlanKind.Pairs, suit, pure + pairs));
        }
        return plans;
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
            _ => (rules.DiscardWins == DiscardWins.All ? 1 : 0.7, Fan(4), Math.Max(1, Fan(6)), Fan(5), Fan(7)),
        };
    }
}

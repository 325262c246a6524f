using Lumora.TableServer.Robots;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>How well a dealt hand suits a level's goals.</summary>
sealed class LevelProspects(GameRules rules, Bean_Desk_LevelCondition goals)
{
    /// <summary>Far more than a plain hand is worth, so that only the patterns which the goals ask for count.</summary>
    const int Wanted = 100;

    /// <summary>Plays only for hands that reach the goals.</summary>
    public RobotStrategy Strategy { get; } =
        new(
            new RoundJudge(
                rules with
                {
                    FanValues = rules
                        .FanValues.Where(fan => goals.Fan > 0 ? fan.Key == goals.Fan : goals.HuPoint > 1 && fan.Value >= goals.HuPoint)
                        .ToDictionary(fan => fan.Key, _ => Wanted),
                },
                []
            )
        );

    /// <param name="tiles">The wall before the deal.</param>
    /// <param name="seat">Counted from the dealer.</param>
    public double Rate(IReadOnlyList<Piece> tiles, int seat)
    {
        var hand = Wall.Dealt(tiles, seat, rules.Seats);
        var unseen = new int[Tile.Kinds];
        foreach (var piece in tiles)
            unseen[piece.Cid]++;
        foreach (var cid in hand)
            unseen[cid]--;
        var pairs = hand.CountBy(cid => cid).Count(kind => kind.Value > 1);
        return Strategy.Promise(new(new(hand, []), unseen, tiles.Count, rules.Seats)) * (1 + Math.Min(goals.Peng, pairs));
    }

    /// <summary>Whether a winning hand shows a pattern, even where it counts as a better one.</summary>
    public static bool Shows(GameRules rules, Holding holding, int winning, int fan) =>
        fan > 0
        && new RoundJudge(rules with { FanValues = new Dictionary<int, int> { [fan] = 1 } }, []).Judge(holding, winning, Luck.None)
            is not null;
}

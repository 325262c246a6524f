using Lumora.TableServer.Rules;

namespace Lumora.Rounds;

/// <summary>
/// A reference implementation of a family's wins: it tries every kind for every wild tile and every way to split the hand. Far too slow
/// for play, but easy to verify.
/// </summary>
interface ISlowJudge
{
    /// <summary>The whole multiple of a win; 0 when the hand does not win or the room does not allow it.</summary>
    long Total(Holding hand, int winning, Luck luck);

    static ISlowJudge For(GameRules rules, IReadOnlyList<int> wildKinds) =>
        rules.Family switch
        {
            Family.Guangdong => new SlowJudge(rules, wildKinds),
            Family.Blood => new SlowBloodJudge(rules),
            _ => new SlowCrazyJudge(rules, wildKinds),
        };
}

namespace Lumora.TableServer.Rules;

/// <summary>Scores a complete hand for one family of game types.</summary>
interface IScorer
{
    /// <summary>Scores the hand, winning tile included; false when it is not a win or this way of winning is not allowed.</summary>
    /// <param name="winning">The kind of the winning tile.</param>
    bool TryScore(Hand hand, Holding holding, int winning, Luck luck, Score score);
}

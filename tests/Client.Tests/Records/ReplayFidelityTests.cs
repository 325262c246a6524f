/*
 * Plays whole matches, then replays each round and compares descriptions of the table as text. A
 * replay must end as the round ended, and a jump to any frame must show what playing up to it
 * showed. The chance number in each row gives every case its own game.
 */
namespace Lumora.Client.Tests.Records;

/// <summary>Replays of rounds that were really played show those rounds.</summary>
public sealed class ReplayFidelityTests
{
    [Theory]
    [
        InlineData(1, 4, 3, 1),
        InlineData(1, 3, 4, 2),
        InlineData(2, 4, 1, 3),
        InlineData(2, 4, 6, 4),
        InlineData(3, 4, 2, 5),
        InlineData(3, 4, 1, 6)
    ]
    [InlineData(2, 2, 3, 7), InlineData(6, 4, 2, 8), InlineData(9, 4, 5, 9), InlineData(14, 4, 3, 10), InlineData(18, 4, 0, 11)]
    [InlineData(19, 4, 0, 12), InlineData(19, 4, 0, 13)]
    public void A_replay_ends_as_the_round_did_and_a_jump_equals_playing(int type, int players, int wild, int chance)
    {
        using var game = new ReplayGame(chance);
        var (battle, ends) = game.PlayMatch(
            (GameType)type,
            new()
            {
                PlayerNum = players,
                OpenGhostType = wild,
                FollowDealer = type != 18,
            }
        );
        foreach (var (round, end) in ends.Index())
        {
            // Rounds are indexed from zero here but requested from one.
            game.Watch(() => MahjongSocketCmd.PullReplay(round + 1, battle));
            // Holds the table before the first step, so that played[n] is the view at frame n.
            var played = new List<string> { game.Seen() };
            while (ReplayGame.Player.curFrame < ReplayGame.Player.FrameCount)
            {
                // The step that reaches the end of the data gets 5 seconds instead of 0.6, as the
                // closing of a round must have finished before it is compared.
                var endsRound = RecordManager.Instance.BackStep(ReplayGame.Player.curFrame) == RecordManager.Instance.DataTotal();
                game.Step(endsRound ? 5 : 0.6f);
                played.Add(game.Seen());
            }
            Same(end, played[^1], $"the end of round {round + 1}");
            // Backwards, so that every jump has something to undo.
            for (var frame = played.Count - 1; frame >= 0; frame--)
            {
                game.Jump(frame);
                Same(played[frame], game.Seen(), $"frame {frame} of {played.Count - 1} in round {round + 1}");
            }
        }
        Assert.DoesNotContain(game.Game.Warnings, line => line.Contains("handCardCount"));
    }

    static void Same(string expected, string seen, string what) =>
        Assert.True(expected == seen, $"{what} should be\n{expected}\nbut is\n{seen}");
}

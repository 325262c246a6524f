/*
 * Plays a round of each listed game with automatic moves and, as messages come in, compares the
 * model built up from them with a fresh one filled from the server's full state. A difference
 * means that the client took a message into its model differently from the server. Failures are
 * gathered with their seed and the latest message before them, and reported together at the end.
 */
namespace Lumora.Client.Tests.Table;

public sealed class SoakTests
{
    [Theory]
    [InlineData(GameType.TypeTuiDaoHu), InlineData(GameType.TypeXueZhanDaoDi), InlineData(GameType.TypeXueLiuChengHe), InlineData(GameType.TYPE_CRAZYMJ), InlineData(GameType.TYPE_HONGZHONGXUELIU), InlineData(GameType.TypeHongZhong), InlineData(GameType.Type100)]
    public void Soak(GameType type)
    {
        var faults = new List<string>();
        for (var seed = 11; seed < 12; seed++)
        {
            var what = "";
            try
            {
                using var game = new TableGame(seed);
                game.StartMatch(type);
                var (heard, compared) = (0, 0);
                game.Play(() => game.Model.roundStatus == ERoundStatus.RoundEnd, "the end of the round", eachFrame: () =>
                {
                    // Nothing is compared before a new message has come and been shown. While the
                    // table isn't quiet, heard stays as it is, so the check is put off and not
                    // lost.
                    if (game.Model.deskInfo == null || game.Road.Received.Count == heard || !game.IsQuiet) return;
                    if (game.AskServer() is { } fresh)
                    {
                        what = game.Road.Received[^1].What.ToString();
                        Assert.Equal(Digest.Of(fresh), Digest.Of(game.Model));
                        compared++;
                    }
                    heard = game.Road.Received.Count;
                });
                game.Advance(1);
                game.PlayedFairly();
            }
            catch (Exception e) { faults.Add($"seed {seed}: {e.Message}\n   after {what[..Math.Min(600, what.Length)]}"); }
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }
}

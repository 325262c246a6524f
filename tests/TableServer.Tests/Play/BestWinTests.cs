/*
 * Plays matches in a House until a round has been kept, then checks the stored hand of each
 * winner. Winners runs one match per category and seed, and the test gathers the winners of six
 * seeds so that there is something to check.
 */
using System.Text.Json.Nodes;

namespace Lumora.TableServer.Tests.Play;

/// <summary>What is kept of a player's best win for the profile.</summary>
public sealed class BestWinTests
{
    [Theory]
    [InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(15), InlineData(16)]
    public void It_has_a_pattern_and_fourteen_tiles_with_the_winning_one(int category)
    {
        var wins = Enumerable.Range(1, 6).SelectMany(seed => Winners(category, seed)).ToList();
        Assert.NotEmpty(wins);
        foreach (var win in wins)
        {
            var hand = JsonNode.Parse(win.Hand)!;
            var tiles = hand["handCardList"]!.AsArray().GetValues<int>().ToList();
            var melds = hand["fuuroList"]!.AsArray().GetValues<int>().Chunk(2).ToList();
            Assert.NotEqual(0, win.Fan);
            Assert.Contains(win.WinTile, tiles);
            Assert.All(melds, meld => Assert.True(meld is [>= 1 and <= 5, > 0], win.Hand));
            // A meld counts as three tiles whatever its kind: with two melds, eight tiles must
            // remain in the hand, as 8 + 2 * 3 = 14.
            Assert.Equal(14, tiles.Count + 3 * melds.Count);
        }
    }

    static IEnumerable<PlayedSeat> Winners(int category, int seed)
    {
        var house = new House(seed);
        house.Welcome().Match(category);
        house.Until(() => house.Played.Count > 0);
        return house.Played[0].Seats.Where(seat => seat.Won);
    }
}

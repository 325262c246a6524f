/*
 * Checks how hands are split into patterns under rules 29 and 35, and what wild tiles are worth
 * there. The first test reads a hand from text and compares the pattern numbers found, in their
 * order, with a written list. The second needs no list: it lets the judge value a hand with two
 * wild tiles and compares that with the best value the same judge gives when natural tiles take
 * their places.
 */
using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Tests.Rules;

public class CrazyPatternTests
{
    /// <summary>
    /// Each hand shows its first pattern, with all others that come along and none that it replaces. The last tile wins,
    /// on a discard. Melds: k an exposed kong, c a concealed one, p a pong.
    /// </summary>
    [Theory]
    [InlineData(29, "11 12 13 14 15 16 17 18 19 22 23 24 31 31", "100 77")]
    [InlineData(29, "11 12 13 11 12 13 17 18 19 17 18 19 15 15", "108")]
    [InlineData(29, "11 11 11 12 13 14 15 16 17 18 19 19 19 15", "55")]
    [InlineData(29, "12 13 14 22 23 24 16 17 18 26 27 28 31 31", "131 77")]
    [InlineData(29, "12 13 14 13 14 15 14 15 16 15 16 31 31 17", "105 5")]
    [InlineData(29, "35 35 35 36 36 36 37 37 11 12 13 21 21 37", "14 85 111 77")]
    [InlineData(29, "35 35 35 36 36 36 37 11 12 13 21 22 23 37", "10 85 111 81 77")]
    [InlineData(29, "31 31 31 32 32 32 33 33 33 34 34 12 13 14", "11 91 5")]
    [InlineData(29, "31 31 31 32 32 32 33 33 33 34 34 34 12 12", "15 107 128 5")]
    [InlineData(29, "31 31 31 15 15 15 37 37 37 11 11 11 22 22", "135 107 77")]
    [InlineData(29, "31 31 31 33 33 33 12 13 14 22 23 24 26 26", "149 111 81 77")]
    [InlineData(29, "1 9 11 19 21 29 31 32 33 34 35 36 37 37", "23")]
    [InlineData(29, "31 31 32 32 33 33 34 34 35 35 36 36 37 37", "151")]
    [InlineData(29, "12 12 13 13 14 14 15 15 16 16 17 17 18 18", "110 82")]
    [InlineData(29, "12 12 12 12 15 15 18 18 22 22 25 25 28 28", "71 38 119 78 77")]
    [InlineData(29, "22 22 23 23 24 24 26 26 26 28 28 28 36 36", "109 124 111")]
    [InlineData(29, "1 1 1 9 9 9 31 31 31 19 19 19 21 21", "107 13 127 83")]
    [InlineData(29, "14 15 16 24 25 26 13 14 15 15 15 25 26 27", "93 81 78 77")]
    [InlineData(29, "12 13 14 15 16 17 25 26 27 31 31 22 24 23", "131 125 80 77")]
    [InlineData(29, "12 13 14 15 16 17 25 26 27 31 31 21 22 23", "126 81 80 77")]
    [InlineData(29, "1 1 1 12 13 14 22 23 24 31 31 36 36 36", "86 115 81")]
    [InlineData(29, "12 12 12 14 14 14 16 16 16 22 22 22 28 28", "99 107 83 78 77")]
    [InlineData(29, "15 15 11k 12k 13k 22p", "104 101 37 119 83 78 77")]
    [InlineData(29, "15 15 11k 12c 13k 22k", "46 101 119 83 78 77")]
    [InlineData(35, "2 2 2 3 3 3 14 14 14 5 5 5 28 28", "107 130 82")]
    [InlineData(35, "2 2 2 3 3 3 4 4 4 5 5 5 9 9", "107 106 35")]
    [InlineData(35, "1 2 3 1 2 3 11 12 13 11 12 13 9 9", "131 85 124")]
    [InlineData(35, "2 3 4 13 14 15 26 27 28 6 6 6 9 9", "33")]
    public void Are_found_without_what_they_replace(int type, string tiles, string expected)
    {
        // MaxWin is set to 0 in both tests before the judge is built from the rules.
        var rules = GameRules.ForType(type) with { MaxWin = 0 };
        var melds = new List<Meld>();
        var concealed = new List<int>();
        // A tile that ends in a digit is concealed; a letter at the end makes a whole meld of that
        // kind. So "15 15 11k 12k 13k 22p" gives the concealed tiles 15 15, three exposed kongs
        // and a pong.
        foreach (var tile in tiles.Split(' '))
            if (char.IsDigit(tile[^1]))
                concealed.Add(int.Parse(tile));
            else
                melds.Add(
                    Meld.Of(
                        tile[^1] switch
                        {
                            'k' => MeldKind.ExposedKong,
                            'c' => MeldKind.ConcealedKong,
                            _ => MeldKind.Pong,
                        },
                        int.Parse(tile[..^1])
                    )
                );
        // The last concealed tile is taken out of the hand and passed as the winning one. In the
        // example above the hand keeps one 15 and wins on the other, so the order in the text
        // matters.
        var verdict = new RoundJudge(rules, Wall.WildKinds(rules)).Judge(new(concealed[..^1], melds), concealed[^1], Luck.None);
        // The numbers are compared as text in the order of Fans, so a change of that order fails
        // even when the patterns are the same. A hand judged as not winning gives null and fails
        // here too.
        Assert.Equal(expected, string.Join(' ', verdict!.Fans.Select(fan => fan.Id)));
    }

    [Fact]
    public void A_wild_tile_is_worth_the_best_tile_it_could_be()
    {
        // Without the factors that ask for wild tiles themselves; winning on an honour keeps single waits out of it.
        var rules = GameRules.ForType(29) with
        {
            MaxWin = 0,
            NoWild = 0,
        };
        int[] wild = [.. Wall.WildKinds(rules)];
        var judge = new RoundJudge(rules, wild);
        // Dealt without wild tiles; the two wild ones are put in below, at known places.
        var hands = new RandomHands(rules, [], new Random(29));
        var won = 0;
        for (var i = 0; i < 400; i++)
        {
            var (hand, _) = hands.Next(0);
            // FirstOrDefault gives 0 when the hand has no honour, and such hands are passed over.
            // Those with fewer than three concealed tiles are skipped as well, since two of them
            // make room for other tiles.
            if (hand.Concealed.Count < 3 || hand.Concealed.FirstOrDefault(cid => cid > 30) is not (> 0 and var winning))
                continue;
            int[] natural = [.. hand.Concealed];
            // Takes the winning honour and one more tile out. With the honour W third, a b W d
            // becomes a b a d, and dropping the first two leaves a d. If W is first or second, the
            // cut removes it directly.
            natural[Array.IndexOf(natural, winning)] = natural[0];
            int[] rest = natural[2..];
            var best = 0;
            foreach (var first in Tile.Each(rules.Kinds & ~Tile.Flowers))
            foreach (var second in Tile.Each(rules.Kinds & ~Tile.Flowers))
                if (first <= second)
                    best = Math.Max(best, Worth([first, second, .. rest]));
            // 41 and 42 are the wild tiles, and they replace exactly the two places that the
            // search filled.
            Assert.Equal(best, Worth([41, 42, .. rest]));
            if (best > 0)
                won++;

            // Keeps the melds and the winning tile of this round and changes the concealed tiles
            // only; a hand that does not win is worth 0.
            int Worth(int[] concealed) => judge.Judge(hand with { Concealed = concealed }, winning, Luck.None)?.Total ?? 0;
        }
        // Random hands are often worthless, and 0 equals 0 proves little, so at least 20 of them
        // must win.
        Assert.InRange(won, 20, 400);
    }
}

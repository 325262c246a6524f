/*
 * Checks the choices of the robot player: what it discards, claims, exchanges and which suit it
 * gives up. Sit pairs a strategy with the judge it thinks with, and View turns a hand into what
 * the robot sees, so the single tests need only tile numbers. The last test lets the robot play
 * alone from shuffled walls and counts its wins, which guards the choices taken together.
 */
using Lumora.TableServer.Robots;
using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Tests.Robots;

public class RobotStrategyTests
{
    static (RobotStrategy Mind, RoundJudge Judge) Sit(int type, params int[] wild)
    {
        var judge = new RoundJudge(GameRules.ForType(type), wild);
        return (new RobotStrategy(judge), judge);
    }

    /// <summary>
    /// Unseen starts as the full wall of the rules, counted by kind, and loses the robot's own
    /// concealed tiles and melds. Tiles discarded by others are not taken off, so a test that needs
    /// tiles to be gone must change Unseen itself.
    /// </summary>
    static SeatView View(RoundJudge judge, Holding hand, int wallLeft = 60)
    {
        var unseen = new int[Tile.Kinds];
        foreach (var piece in Wall.Tiles(judge.Rules))
            unseen[piece.Cid]++;
        foreach (var cid in hand.Concealed)
            unseen[cid]--;
        foreach (var meld in hand.Melds)
        foreach (var cid in meld.Cids)
            unseen[cid]--;
        return new(hand, unseen, wallLeft, judge.Rules.Seats);
    }

    [Theory]
    [InlineData(2, 0, "1 2 3 12 13 14 25 26 27 16 17 31 31 34", 34)] // ready at once without the lone wind
    [InlineData(2, 0, "1 2 3 12 13 14 25 26 27 11 13 31 31 29", 29)] // a gap is better than a lone tile
    [InlineData(16, 1, "11 12 13 22 23 24 15 16 27 28 18 18 5 6", 5, 6)] // the missing suit goes first
    [InlineData(14, 0, "12 13 14 16 16 17 18 19 11 11 15 13 28 29", 28, 29)] // nearly one suit
    public void Lets_go_what_the_hand_needs_least(int type, int missing, string tiles, params int[] sensible)
    {
        var (mind, judge) = Sit(type);
        Assert.Contains(mind.Discard(View(judge, new([.. tiles.Split(' ').Select(int.Parse)], [], missing))), sensible);
    }

    /// <summary>Whoever is not ready when the wall runs out pays, so a hand is kept ready even for tiles that are gone.</summary>
    [Theory]
    [InlineData(16, 3, "2 2 3 3 4 5 6 13 14 14 15 16 17 18")]
    [InlineData(15, 2, "3 3 4 5 5 21 22 22 24 24 24 27 27 27")]
    public void Stays_ready_when_the_wall_runs_out(int type, int missing, string tiles)
    {
        var (mind, judge) = Sit(type);
        var hand = new Holding([.. tiles.Split(' ').Select(int.Parse)], [], missing);
        // Maps each discard that leaves the hand ready to the tiles it would then wait on.
        var ready = judge.ReadyDiscards(hand);
        var view = View(judge, hand, wallLeft: 3);
        // Sets the count to 0 for each tile that one of the ready discards waits on. No ready hand
        // can be completed any more, yet the robot must still pick one of those discards.
        int[] unseen = [.. view.Unseen.Select((left, cid) => ready.Values.Any(waits => waits.Any(wait => wait.Cid == cid)) ? 0 : left)];
        Assert.Contains(mind.Discard(view with { Unseen = unseen }), ready.Keys);
    }

    [Fact]
    public void Keeps_wild_tiles_whatever_else_it_holds()
    {
        var (mind, judge) = Sit(2, 37);
        // Four melds and two wild tiles 37 are complete already, so whatever goes breaks the hand
        // up; it must be a natural tile.
        Assert.NotEqual(37, mind.Discard(View(judge, new([1, 2, 3, 12, 13, 14, 25, 26, 27, 16, 16, 16, 37, 37], []))));
    }

    [Fact]
    public void Claims_what_makes_it_ready_and_leaves_what_breaks_the_hand()
    {
        var (mind, judge) = Sit(2);
        // The pong of 31 leaves 1 2 3, 12 13 14, the pair 25 25, the open 27 28 and a lone 9; with
        // the 9 gone the hand waits on 26 and 29.
        var nearlyReady = new Holding([1, 2, 3, 12, 13, 14, 31, 31, 25, 25, 27, 28, 9], []);
        Assert.NotNull(mind.Claim(View(judge, nearlyReady), 31, [Meld.Of(MeldKind.Pong, 31, 1)]));
        // This hand already waits on 15 and 18, and 31 31 is its only pair. The pong would use the
        // pair up, so null, no claim, is expected.
        var ready = new Holding([1, 2, 3, 12, 13, 14, 25, 26, 27, 16, 17, 31, 31], []);
        Assert.Null(mind.Claim(View(judge, ready), 31, [Meld.Of(MeldKind.Pong, 31, 1)]));
    }

    /// <summary>Four chows win on discards and count double; with a pong the hand would have to draw its winning tile.</summary>
    [Fact]
    public void Keeps_a_hand_of_chows_free_of_pongs()
    {
        var (mind, judge) = Sit(14);
        // Taking 15 would add a third meld but spend the only pair.
        var hand = new Holding([1, 2, 3, 4, 5, 6, 7, 8, 15, 15, 23, 24, 31], []);
        Assert.Null(mind.Claim(View(judge, hand), 15, [Meld.Of(MeldKind.Pong, 15, 1)]));
    }

    [Fact]
    public void Gives_away_and_does_without_its_weakest_suit()
    {
        var (mind, judge) = Sit(16);
        var hand = new Holding([1, 5, 9, 11, 12, 13, 14, 15, 16, 22, 23, 24, 27], []);
        // Sorted, because the order in which the three tiles are handed over does not matter.
        Assert.Equal([1, 5, 9], mind.ChangeThree(View(judge, hand)).Order());
        Assert.Equal(1, mind.MissingSuit(View(judge, hand)));
    }

    /// <summary>Playing alone, a hand should be complete within 18 draws far more often than luck would have it.</summary>
    [Theory]
    [InlineData(9, 60)]
    [InlineData(31, 60)]
    [InlineData(16, 12)]
    public void Builds_hands_that_win(int type, int atLeast)
    {
        var rules = GameRules.ForType(type);
        var (mind, judge) = Sit(type, [.. Wall.WildKinds(rules)]);
        // The fixed seed deals the same walls on each run, so a changed count comes from the
        // strategy or the judge and not from luck.
        var random = new Random(3);
        var won = 0;
        for (var round = 0; round < 100; round++)
        {
            int[] wall = [.. Wall.Tiles(rules).Select(piece => piece.Cid)];
            random.Shuffle(wall);
            var hand = wall[..13].ToList();
            var missing = rules.MissingSuit ? mind.MissingSuit(View(judge, new(hand, []))) : 0;
            // Tiles 13 to 30 of the wall are the 18 draws. The judge takes the 13 tiles held and
            // the drawn one apart, so the win is tested before the tile joins the hand.
            foreach (var drawn in wall[13..31])
            {
                if (judge.Judge(new(hand, [], missing), drawn, Luck.SelfDrawn) is not null)
                {
                    won++;
                    break;
                }
                hand.Add(drawn);
                // Remove returns false for a tile that is not in the hand, so this also proves
                // that the robot discards only what it holds.
                Assert.True(hand.Remove(mind.Discard(View(judge, new([.. hand], [], missing)))));
            }
        }
        Assert.InRange(won, atLeast, 100);
    }
}

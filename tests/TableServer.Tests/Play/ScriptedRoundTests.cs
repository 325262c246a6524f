/*
 * Plays rounds move by move on a ScriptedTable, whose hands and draws are fixed by the test, and
 * checks payments, claims, refunds and tallies. Plain strips a game type of its extras so that
 * only the rule under test decides the outcome. The seat numbers in the calls start at 0 with the
 * dealer, while maps in the results are keyed by uid, which is the seat plus 1. The order of the
 * calls matters: each discard makes the next seat draw the next tile of the preset wall, so a
 * changed step shifts all later draws.
 */
using Lumora.TableServer.Play;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Tests.Play;

/// <summary>Situations that random rounds rarely reach, each played from a preset wall.</summary>
public sealed class ScriptedRoundTests
{
    /// <summary>
    /// Works on a copy of the type's rules. Without wild tiles, horses, exchange and missing suit,
    /// no extra phase comes before the first discard and no extra payment blurs the sums.
    /// </summary>
    static GameRules Plain(int type) =>
        GameRules.ForType(type) with
        {
            Wild = WildRule.None,
            Horses = new(),
            ChangeThree = false,
            MissingSuit = false,
        };

    [Theory]
    [InlineData(14), InlineData(3)] // in type 3 the dealer's red dragon is laid aside before he begins
    public void Who_is_followed_by_all_pays_all(int type)
    {
        var table = new ScriptedTable(
            Plain(type),
            ["147m 258p 369s 12345z", "258m 147p 369s 1234z", "369m 147p 258s 1234z", "147m 369p 258s 1234z"],
            "666z",
            "7z 7z"
        );
        // Three equal discards must not pay yet. Only the fourth completes the circle, and then
        // the dealer pays 1 to each of the others.
        table.Discard(0, "1z").Discard(1, "1z").Discard(2, "1z");
        Assert.Equal([0, 0, 0, 0], table.Won);
        table.Discard(3, "1z");
        Assert.Equal([-3, 1, 1, 1], table.Won);
    }

    /// <summary>
    /// Seat 0 melds 555m from a discard and later draws the fourth 5m. Seat 2 holds 46m and waits
    /// for just that tile, so he can win on it when it is added to the pong.
    /// </summary>
    [Fact]
    public void Who_loses_a_kong_to_a_winner_pays_for_all_and_gets_nothing_for_it()
    {
        var table = new ScriptedTable(
            Plain(2),
            ["55m 147p 369s 123456z", "5m 258p 147s 123456z", "46m 234567p 678s 99s", "147p 147s 1234567z"],
            "77z 12p 5m",
            "6z"
        );
        table.Discard(0, "1z").Discard(1, "5m").Claim(0, Act.Pong).Discard(0, "2z").Discard(1, "7z").Discard(2, "1p").Discard(3, "2p");
        table.Own(0, Act.AddedKong).Claim(2, Act.WinOnDiscard);
        // Seat 0 bears the shares of all three, 3 times 2, while seats 1 and 3 pay nothing. No
        // income from the kong shows up in the sum.
        Assert.Equal([-6, 0, 6, 0], table.Won);
        var result = table.Outcome!.Result.BeanDeskRoundItemInfo;
        // The contractor is given as a uid, so 1 is the dealer in seat 0. The meld is a pong again
        // because the fourth tile went to the winner.
        Assert.Equal((1, 2, 1), (result.EndType, result.ContractType, (int)result.Contractor));
        Assert.Equal(MeldKind.Pong, table.Round!.Seats[0].Melds.Single().Kind);
    }

    /// <summary>The second player waits on the 6p. He hears of what others lay open only if it changes his waits.</summary>
    [Fact]
    public void Who_is_ready_hears_how_many_of_his_tiles_are_left()
    {
        var table = new ScriptedTable(
            Plain(2),
            ["147m 258p 369s 12345z", "123456789m 11s 57p", "666p 14m 258s 12345z", "6p 147m 35p 147s 1234z"],
            "7z 7z 7z 6z 6z"
        );
        // Seat 1 lets go what he drew and is told of four 6p, since he sees none of them yet.
        table.Discard(0, "1z").Discard(1, "7z");
        Assert.Equal([4], table.AwaitedTiles(1));
        table.Discard(2, "7z");
        Assert.Equal([4], table.AwaitedTiles(1));
        // The discarded 6p leaves three. The pong then shows two more from seat 2's hand, which
        // leaves one, so there are two further messages.
        table.Discard(3, "6p").Claim(2, Act.Pong);
        Assert.Equal([4, 3, 1], table.AwaitedTiles(1));
        // The dealer was told once, and that message listed no waits, which AwaitedTiles counts as
        // 0.
        Assert.Equal([0], table.AwaitedTiles(0));
    }

    [Fact]
    public void A_kong_goes_to_those_who_win_on_the_discard_after_it()
    {
        // Seats 1 and 2 both hold 46p and wait for the 5p that the dealer discards after his kong.
        // The preset replacement, a 9s, does not help him.
        var table = new ScriptedTable(
            Plain(16),
            ["1111m 47m 59p 258369s", "46123789p 23499s", "46123789p 56711s", "22335566m 77889m"],
            "9m 9m",
            "9s"
        );
        table.Own(0, Act.ConcealedKong);
        Assert.Equal([6, -2, -2, -2], table.Won);
        // The kong's 6 is split between the two winners, 3 each. Each of them ends at -2 + 4 + 3 =
        // 5, and the dealer at 6 - 8 - 6 = -8.
        table.Discard(0, "5p").Claim(1, Act.WinOnDiscard).Claim(2, Act.WinOnDiscard);
        // Each win is worth 4: a concealed hand, on the discard after a kong.
        Assert.Equal([-8, 5, 5, -2], table.Won);
        // The round goes on after a win here, and the turn passes to the seat after the last
        // winner.
        Assert.Equal(3, table.Round!.Turn.Index);
        Assert.Null(table.Outcome);
    }

    /// <summary>
    /// Seats 0, 1 and 3 each hold a 5p, the tile that seat 2 waits for. That gives him one chance
    /// to pass, one while blocked and one after his own draw.
    /// </summary>
    [Fact]
    public void A_passed_win_blocks_the_next_until_the_player_has_drawn()
    {
        var table = new ScriptedTable(
            Plain(16),
            ["5p 147258369m 1479s", "5p 147258369m 258s", "46123789p 56711s", "5p 147258369m 369s"],
            "898s 4m"
        );
        table.Discard(0, "5p").Claim(2, Act.Pass).Discard(1, "5p");
        // The turn has already reached seat 2, so the second 5p was not offered to him. An open
        // claim would have held the turn back.
        Assert.Equal(2, table.Round!.Turn.Index);
        // Drawing and discarding the 9s lifts the block, and the 5p from seat 3 can be claimed.
        table.Discard(2, "9s").Discard(3, "5p").Claim(2, Act.WinOnDiscard);
        Assert.Single(table.Round.WinningSeats);
    }

    /// <summary>
    /// The dealer is dealt a finished hand, 111m 123m 234p 567p 55s, which also contains four 1m.
    /// Without the forced win he could declare a kong instead.
    /// </summary>
    [Fact]
    public void Where_a_win_is_forced_it_is_the_only_choice_and_a_pass_takes_it()
    {
        var rules = Plain(16) with { WinCannotBePassed = true };
        var table = new ScriptedTable(
            rules,
            ["111123m 234567p 55s", "1155p 123456789s", "44779m 3699p 1146s", "5688m 3689p 12377s"],
            "8s 5p 8m"
        );
        // Asked of the round directly, because Own would fail the test on a refusal.
        Assert.Equal(Refusal.ActionNotOffered, table.Round!.AnswerOwnTurn(table.Players[0], Act.ConcealedKong));
        table.Own(0, Act.Pass);
        Assert.Equal([0], table.Round.WinningSeats.Select(seat => seat.Index));

        table.Discard(1, "8s").Discard(2, "5p");
        // Seat 1 holds 1155p and could take the 5p for a pong, but it also finishes his hand, so
        // only the win is open to him.
        Assert.Equal(Refusal.ClaimNotOffered, table.Round.AnswerClaim(table.Players[1], Act.Pong));
        table.Claim(1, Act.Pass);
        Assert.Equal([0, 1], table.Round.WinningSeats.Select(seat => seat.Index));
    }

    /// <summary>
    /// Seat 1 can chow the 5m with 46m and seat 2 can pong it with 55m. The chow is answered first
    /// and must still wait for seat 2.
    /// </summary>
    [Fact]
    public void A_pong_beats_a_chow_that_was_quicker()
    {
        var table = new ScriptedTable(
            Plain(9),
            ["5m 147p 258s 1234567z", "46m 147p 258s 12345z", "55m 258p 147s 12345z", "369m 369p 369s 1234z"],
            "66z"
        );
        table.Discard(0, "5m").Claim(1, Act.Chow);
        Assert.Empty(table.Round!.Seats[1].Melds);
        table.Claim(2, Act.Pong);
        Assert.Equal([0, 1], [table.Round.Seats[1].Melds.Count, table.Round.Seats[2].Melds.Count]);
        // This discard is accepted only if the pong also gave seat 2 the turn.
        table.Discard(2, "1z");
    }

    [Theory]
    [InlineData(1, true), InlineData(2, false), InlineData(3, false)]
    public void Only_the_next_seat_may_chow(int seat, bool allowed)
    {
        string[] hands = ["5m 147p 258s 1234567z", "19m 147p 258s 12345z", "19m 258p 147s 12345z", "19m 369p 369s 12345z"];
        // Only the seat under test gets 46m, which fits the discarded 5m. The other hands keep 19m
        // and have no claim that could interfere.
        hands[seat] = hands[seat].Replace("19m", "46m", StringComparison.Ordinal);
        var table = new ScriptedTable(Plain(9), hands, "67z").Discard(0, "5m");
        var refusal = table.Round!.AnswerClaim(table.Players[seat], Act.Chow);
        Assert.Equal(allowed, refusal is null);
    }

    /// <summary>
    /// Seat 3 wants the 5p for a pong while seat 1 could win on it. The pong is laid down only once
    /// seat 1 has passed.
    /// </summary>
    [Fact]
    public void A_pong_waits_for_somebody_who_may_win()
    {
        var table = new ScriptedTable(
            Plain(16),
            ["5p 147258369m 1479s", "46123789p 56711s", "147258369m 258s 3p", "55p 14725836m 369s"],
            "8s"
        );
        table.Discard(0, "5p").Claim(3, Act.Pong);
        Assert.Empty(table.Round!.Seats[3].Melds);
        table.Claim(1, Act.Pass);
        Assert.Single(table.Round.Seats[3].Melds);
    }

    [Fact]
    public void A_wild_tile_let_go_counts_as_a_kong()
    {
        var table = new ScriptedTable(
            Plain(29) with
            {
                Wild = WildRule.Flowers,
            },
            ["1f 19m 147p 258s 12345z", "19m 258p 147s 12345z", "19m 369p 369s 12346z", "1m 147p 258s 123456z"],
            "66z",
            "7z"
        );
        // The flower brings 1 from each of the others, like a small kong.
        table.Discard(0, "1f");
        Assert.Equal([3, -1, -1, -1], table.Won);
        // The dealt hand has no 7z, so this discard shows that the dealer drew the replacement and
        // is still on turn.
        table.Discard(0, "7z");
    }

    /// <summary>A wild tile that he draws stays in his hand, and something else has to go.</summary>
    [Fact]
    public void Auto_play_breaks_up_nothing_that_is_finished()
    {
        var table = new ScriptedTable(
            Plain(14) with
            {
                Wild = WildRule.Red,
            },
            ["147m 258p 369s 12346z", "123m 26z 456p 789s 11s", "369m 147p 258s 1234z", "147m 369p 258s 1234z"],
            "5z 7z"
        );
        table.Round!.SetAutoPlay(table.Players[1], true);
        table.Discard(0, "3z");
        // Seat 1 holds 123m, 456p, 789s and the pair 11s. Only the 2z and the 6z belong to
        // nothing, so either may go, but not the wild 5z that he has just drawn.
        Assert.Contains(table.Round.Seats[1].River[0].Piece.Cid, PresetWall.Read("26z"));
    }

    [Fact]
    public void A_round_without_a_winner_gives_the_kongs_back()
    {
        // The wall has a single tile to draw. When seat 1 has discarded it the round ends without
        // a winner.
        var table = new ScriptedTable(
            Plain(14),
            ["5555m 147p 369s 1234z", "147m 258p 147s 1234z", "258p 258s 1234567z", "369p 369s 1234567z"],
            "7z",
            "6z"
        );
        table.Own(0, Act.ConcealedKong);
        Assert.Equal([6, -2, -2, -2], table.Won);
        table.Discard(0, "1z").Discard(1, "7z");
        Assert.Equal([0, 0, 0, 0], table.Won);
        // The restore map is keyed by uid, so entry 1 is the dealer, who returns the 6 that he
        // took.
        Assert.Equal(-6, table.Outcome!.Result.BeanDeskRoundItemInfo.DrawGameKongRestoreInfo[1]);
    }

    /// <summary>Seat 1 draws a first tile, discards one, and wins on the next draw.</summary>
    [Theory]
    [InlineData("123456789p 1139s", "2s", "9s", false)] // ready only after a tile of the hand is gone
    [InlineData("123456789p 1123s", "7z", "7z", true)]
    [InlineData("123456789p 1123s", "2s", "2s", true)] // the copy from the hand is the same tile
    [InlineData("123456789p 1135s", "2s", "5s", false)]
    public void Only_a_hand_that_was_dealt_ready_and_never_changed_counts_as_such(string hand, string drawn, string gone, bool counts)
    {
        var table = new ScriptedTable(
            Plain(29),
            ["19m 147p 258s 123456z", hand, "19m 147p 258s 12345z", "19m 258p 369s 12345z"],
            $"{drawn} 67z 7z 4s"
        );
        // In each case seat 1 holds 123456789p 1123s after his discard and wins with the 4s. The
        // first hand was not ready when dealt. The fourth was, waiting for the 4s with 35s, but
        // swapped its 5s for a 2s. Only the two hands that kept their tiles count.
        table.Discard(0, "6z").Discard(1, gone).Discard(2, "6z").Discard(3, "7z").Discard(0, "7z").Own(1, Act.SelfDrawnWin);
        Assert.Equal(counts, table.Round!.Seats[1].BestWin!.Value.Worth.Fans.Any(fan => fan.Id == 139));
    }

    /// <summary>The dealer lets his wild red dragons go, each as a kong, and wins with the next one.</summary>
    [Theory]
    [InlineData("123456p 1123s 9m 555z", "789p", "555z", false)]
    [InlineData("1234p 1123s 9m 55555z", "56789p", "5z", true)]
    public void The_last_of_six_red_dragons_is_the_sixth(string hand, string replacements, string reds, bool isLast)
    {
        // Six red dragons are in play. In the first case three are let go and the winning one is
        // the fourth; in the second five are let go, so the winning one is the sixth.
        var table = new ScriptedTable(
            Plain(35) with
            {
                Wild = WildRule.Red,
            },
            [hand, "14679m 23568p 258s", "14679m 23568p 258s", "14679m 23568p 258s"],
            $"777s {reds}",
            replacements
        );
        // Each dragon let go is replaced at once and the dealer stays on turn. The loop ends
        // because the preset replacements contain no red dragon.
        while (table.Round!.Seats[0].CountOf(Tile.Red) > 0)
            table.Discard(0, "5z");
        table.Discard(0, "9m").Discard(1, "7s").Discard(2, "7s").Discard(3, "7s").Own(0, Act.SelfDrawnWin);
        Assert.Equal(isLast, table.Round.Seats[0].BestWin!.Value.Worth.Fans.Any(fan => fan.Id == 136));
    }

    /// <summary>The dealer's kong of 2 from each is paid in full by two players; the third has one coin left, and later gets more.</summary>
    [Fact]
    public void A_kong_that_was_not_paid_in_full_is_handed_on_as_it_was_paid()
    {
        var table = new ScriptedTable(
            Plain(16),
            ["1111m 47m 59p 258369s", "46123789p 23499s", "258369m 147p 1457s", "22335566m 77889m"],
            "9m 9m",
            "9s"
        );
        table.GiveCoins(3, 1).Own(0, Act.ConcealedKong);
        // Seat 3 pays the one coin that he has, so the kong brings 2 + 2 + 1 = 5 instead of 6.
        Assert.Equal([5, -2, -2, -1], table.Won);
        // Seat 3 could now pay the missing coin, yet he stays at -1. The dealer hands on 5 and
        // pays 4, which gives 5 - 5 - 4 = -4, and seat 1 gets -2 + 4 + 5 = 7.
        table.GiveCoins(3, 1000).Discard(0, "5p").Claim(1, Act.WinOnDiscard);
        // The win is worth 4, and the kong's income goes with it.
        Assert.Equal([-4, 7, -2, -1], table.Won);
    }

    [Fact]
    public void A_kong_that_was_not_paid_in_full_is_refunded_as_it_was_paid()
    {
        var table = new ScriptedTable(
            Plain(16),
            ["1111m 47m 59p 258369s", "258m 258p 1234567s", "258m 147p 1345789s", "2358m 369p 124578s"],
            "8m",
            "9s"
        );
        table.GiveCoins(3, 1).Own(0, Act.ConcealedKong);
        Assert.Equal([5, -2, -2, -1], table.Won);
        // The only tile to draw is the 8m, so its discard ends the round and starts the refund.
        table.GiveCoins(3, 1000).Discard(0, "9p").Discard(1, "8m");
        // Only the refund lines of each player are added up, which keeps other lines of the result
        // out of the comparison.
        var refunds = table.Outcome!.Result.BeanDeskSCMJRoundItemInfo.ResultList.Select(item =>
            item.ResultPointInfo.Where(line => line.WinType == (int)SettlementLine.Refund).Sum(line => line.Score)
        );
        // Seat 3 gets back the 1 that he paid, not the 2 that he owed, although he has plenty of
        // coins again.
        Assert.Equal([-5, 2, 2, 1], refunds);
    }

    [Fact]
    public void Each_of_two_winners_is_told_of_the_horses_that_hit_him()
    {
        var rules = GameRules.ForFriend(
            2,
            new()
            {
                HasHonors = true,
                RonWin = true,
                HorseNum = 2,
                HorseRule = true,
                HorseDiFen = 1,
                BuyHorseType = 2,
            }
        );
        // The dealer and seat 2 both hold 67s and win on the 8s. The 1p and 2p behind it in the
        // wall are left to serve as the two horses.
        var table = new ScriptedTable(
            rules,
            ["222m 678p 99p 555z 67s 1z", "147m 258p 369s 2346z", "333m 444z 777z 67s 22z", "147m 258p 369s 1236z"],
            draws: "8s 1p 2p"
        );
        table.Discard(0, "1z").Discard(1, "8s").Claim(2, Act.WinOnDiscard).Claim(0, Act.WinOnDiscard);
        var horses = table.Outcome!.Result.BeanDeskRoundItemInfo.HorseInfo;
        // The entries are keyed by uid: 1 is the dealer, whom the first horse hits, and 3 is seat
        // 2, whom none hits.
        Assert.Equal([1, 0], horses[1].HorseList.Select(horse => horse.Hit));
        Assert.Equal([0, 0], horses[3].HorseList.Select(horse => horse.Hit));
        // Counted in base points, seat 2 gets 2 and the dealer, with his horse, 4. The discarder
        // pays both, 6 in all.
        Assert.Equal([4, -6, 2, 0], table.Won.Select(won => won / table.BasePoint));
        Assert.Equal([1, 0, 0, 0], table.Players.Select(player => player.Tally.Horses));
    }

    [Fact]
    public void Every_win_of_a_round_counts_for_the_match()
    {
        var table = new ScriptedTable(
            Plain(15),
            ["123456789p 99234s", "147258369m 1457s", "147258369m 258s 3p", "2358369m 158s 147p"],
            "6m 4m 9s"
        );
        // The dealer wins on the 1s without a Claim from the test. Seat 1 then draws the 4m and
        // seat 2 the 9s, the last tile, and the round is over.
        table.Own(0, Act.SelfDrawnWin).Discard(1, "1s").Discard(1, "4m").Discard(2, "9s");
        Assert.NotNull(table.Outcome);
        var (winner, discarder) = (table.Players[0].Tally, table.Players[1].Tally);
        Assert.Equal((1, 1, 1), (winner.SelfDrawn, winner.OnDiscard, discarder.Fed));
    }

    [Fact]
    public void A_winner_who_plays_on_takes_every_further_win()
    {
        var table = new ScriptedTable(
            Plain(15),
            ["123456789p 99234s", "147258369m 1457s", "147258369m 258s 3p", "2358369m 158s 147p"],
            "6m 4m 9s",
            "1s"
        );
        table.Own(0, Act.SelfDrawnWin).Discard(1, "1s");
        Assert.Equal(2, table.Round!.Seats[0].Won.Count);
        // The turn goes to the seat after the winner, which is the discarder himself.
        Assert.Equal(1, table.Round.Turn.Index);
    }
}

/*
 * Checks how points and coins move between seats at the end of a round. The first tests follow the
 * points: WithContract settles who is liable, Win makes the shares, Horses.Hits builds on those
 * shares, and EmptyWall.Settle covers rounds with an empty wall. The later ones give Purse.Settle
 * debts and purses and check what is really paid when coins run short or a win is capped. Results
 * are mostly summed for each seat, where a payment takes from one what it gives to another.
 */
using Lumora.TableServer.Play;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Tests.Rules;

/// <summary>Who pays whom, worked out by hand for rounds that bring several rules together. The dealer sits at 0.</summary>
public class PaymentTests
{
    /// <summary>
    /// Base for the cases that change single horse settings using "with".
    /// </summary>
    static readonly HorseRule Row = new(HorseOwners.Row, 4);

    /// <summary>Rules, the win, horse rows by owner, what else was paid, and the sum for each seat.</summary>
    public static TheoryData<string, GameRules, WinFacts, int[][], Transfer[], int[]> Rounds =>
        new()
        {
            { "self-drawn", GameRules.ForType(2), new(0, 2, Luck.SelfDrawn), [], [], [6, -2, -2, -2] },
            { "robbed kong", GameRules.ForType(2), new(1, 4, Luck.RobbedKong, 3), [], [], [0, 12, 0, -12] },
            { "discard", GameRules.ForType(1), new(2, 8, Luck.None, 0), [], [], [-8, 0, 8, 0] },
            {
                "1, horses of each seat hit winner and losers",
                GameRules.ForType(1),
                new(1, 20, Luck.SelfDrawn),
                [
                    [12, 11],
                    [16, 33],
                    [24, 35],
                    [13, 29],
                ],
                [],
                [-20, 220, -100, -100]
            },
            {
                "3, horses hit the winner only",
                GameRules.ForType(3),
                new(0, 18, Luck.SelfDrawn),
                [
                    [1, 12],
                    [13, 25],
                    [32, 7],
                    [4, 16],
                ],
                [],
                [108, 0, -54, -54]
            },
            {
                "4, two players",
                GameRules.ForType(4),
                new(1, 32, Luck.SelfDrawn),
                [
                    [22],
                    [24],
                ],
                [],
                [-64, 64]
            },
            {
                "30, more horses for passed wins",
                GameRules.ForType(30),
                new(2, 16, Luck.SelfDrawn),
                [
                    [13, 14],
                    [21, 32],
                    [17, 23, 19, 37],
                    [11, 12],
                ],
                [],
                [-48, -112, 272, -112]
            },
            {
                "31, the winner alone has horses",
                GameRules.ForType(31),
                new(3, 2, Luck.SelfDrawn),
                [
                    [],
                    [],
                    [],
                    [14, 5],
                ],
                [],
                [-4, -4, -4, 12]
            },
            {
                "19, hits have points of their own",
                GameRules.ForType(19) with
                {
                    Horses = Row with { HitPoints = 2 },
                },
                new(0, 5, Luck.SelfDrawn),
                [
                    [11, 19, 33, 36],
                ],
                [],
                [27, -9, -9, -9]
            },
            {
                "14, kong bloom contract",
                GameRules.ForType(14) with
                {
                    KongBloomContract = true,
                },
                new(1, 4, Luck.SelfDrawn | Luck.AfterKong, KongFeeder: 3),
                [],
                [new(3, 1, 3)],
                [0, 15, 0, -15]
            },
            {
                "18, twelve tiles contract pays the horses too",
                GameRules.ForType(18) with
                {
                    TwelveTilesContract = true,
                    Horses = Row,
                },
                new(2, 24, Luck.SelfDrawn),
                [
                    [],
                    [],
                    [13, 27, 21, 24],
                ],
                [],
                [-216, 0, 216, 0]
            },
            {
                "1, kongs follow the horses",
                GameRules.ForType(1) with
                {
                    Horses = Row with { KongsFollow = true },
                },
                new(0, 4, Luck.SelfDrawn),
                [
                    [11, 25, 12, 13],
                ],
                [new(1, 0, 2), new(2, 0, 2), new(3, 0, 2), new(1, 2, 3), new(0, 1, 1), new(0, 2, 1), new(0, 3, 1)],
                [51, -20, -14, -17]
            },
            {
                "18, the dealer owns the horses and pays alone: only the kongs follow",
                GameRules.ForType(18) with
                {
                    Horses = Row with { KongsFollow = true, DealerOwns = true },
                },
                new(1, 4, Luck.None, 0),
                [
                    [12, 26, 15, 31],
                ],
                [new(0, 1, 2), new(2, 1, 2), new(3, 1, 2)],
                [-10, 22, -6, -6]
            },
            { "16, discard", GameRules.ForType(16), new(1, 4, Luck.None, 3), [], [], [0, 4, 0, -4] },
        };

    /// <summary>
    /// In the first case with horses seat 1 draws a win of 20. Seat 0 owns 12, which hits the
    /// winner and earns it 20 from each other loser, and 11, which hits seat 0 itself and costs it
    /// 20 more. The winner's 16 takes another 20 from each loser, and seats 2 and 3 pay 20 for each
    /// of their horses, all of which hit losers. Seat 0 ends at -20 + 40 - 20 - 20 = -20.
    /// </summary>
    [Theory]
    [MemberData(nameof(Rounds))]
    public void Add_up(string what, GameRules rules, WinFacts win, int[][] horses, Transfer[] paidBefore, int[] expected)
    {
        // Four pongs, all fed by seat 0. With TwelveTilesContract this makes seat 0 pay for
        // everybody: 3 times 24 for the win and the same again for each of the two horses that
        // hit, 216 in all.
        Meld[] melds = [.. new[] { 11, 15, 17, 18 }.Select(cid => Meld.Of(MeldKind.Pong, cid, fromSeat: 0))];
        // Must come before Win, because the contract and the liable seat travel inside the win. In
        // the kong bloom case seat 3 is liable and pays 3 times 4, and 3 more for the kong.
        win = PaymentRules.WithContract(rules, win, melds, patternValue: 12);
        var shares = PaymentRules.Win(rules, win, [.. Enumerable.Range(0, rules.Seats)]);
        // The place of a row is the seat that owns it. Empty rows stay in as empty lists, and a
        // case without horses gives an empty dictionary.
        var rows = horses.Select((row, owner) => (row, owner)).ToDictionary(pair => pair.owner, pair => (IReadOnlyList<int>)pair.row);
        // The hits need the finished shares and the earlier kong payments. When seat 0 wins 4 and
        // kongs follow, 11 and 25 hit it, and each brings another 4 for the win and 2 for the
        // kongs from each loser: 12 + 3 + 36 = 51. When the dealer owns the horses and pays alone,
        // the two hits repeat only the kongs, to the winner: 4 + 6 + 12 = 22.
        var hits = Horses.Hits(rules, rows, [win], shares, dealer: 0, paidBefore);

        var sums = new int[rules.Seats];
        // Hits bring only what comes on top, so the win, the hits and the earlier payments are all
        // added up, each once.
        foreach (var (from, to, points) in PaymentRules.AsTransfers(shares).Concat(hits.SelectMany(hit => hit.Payments)).Concat(paidBefore))
        {
            sums[from] -= points;
            sums[to] += points;
        }
        Assert.True(expected.SequenceEqual(sums), $"{what}: {string.Join(' ', sums)}");
    }

    /// <summary>The rule pages tell players to count so.</summary>
    [Theory]
    [InlineData("4m 7p 1z 4z 5z 1f 4f 5f 8f", 3, "0 0 0 0 0 0 0 0 0")]
    [InlineData("6m 2z 6z 2f 6f", 4, "1 1 1 1 1")]
    [InlineData("3m 8p 3z 7z 4f", 2, "0 1 0 0 1")]
    public void A_horse_falls_on_the_seat_of_its_number(string tiles, int players, string seats) =>
        Assert.Equal(seats, string.Join(' ', PresetWall.Read(tiles).Select(cid => Horses.SeatOf(cid, players, dealer: 0))));

    /// <summary>Each of the three options switches the liability on by itself.</summary>
    [Theory]
    [InlineData(6, "twelveGroundContract", "true", 1, true)]
    [InlineData(6, "twelveGroundMinMulti", "4", 2, false)]
    [InlineData(6, "twelveGroundMinMulti", "4", 4, true)]
    [InlineData(18, "highMutiContract", "true", 4, false)]
    [InlineData(18, "highMutiContract", "true", 8, true)]
    public void Who_feeds_the_fourth_meld_is_liable_from_the_chosen_value_on(
        int category,
        string option,
        string choice,
        int patternValue,
        bool liable
    )
    {
        // The choice goes into the JSON without quotes, so "true" arrives as a boolean and "4" as
        // a number.
        var form = Bean_Stage_HomeCreate_Basic_Rule.Parser.ParseJson($$"""{"{{option}}":{{choice}}}""");
        // One pong from each seat in turn, the fourth from seat 3. That seat must be named liable,
        // which shows that the feeders of the first three melds do not count.
        Meld[] melds = [.. Enumerable.Range(11, 4).Select(cid => Meld.Of(MeldKind.Pong, cid, fromSeat: cid - 11))];
        var win = PaymentRules.WithContract(GameRules.ForFriend(category, form), new WinFacts(0, 8, Luck.SelfDrawn), melds, patternValue);
        // Without liability the contractor is -1, not a seat.
        Assert.Equal(liable ? (Contract.TwelveTiles, 3) : (Contract.None, -1), (win.Contract, win.Contractor));
    }

    [Fact]
    public void An_empty_wall_refunds_kongs_then_pays_the_ready_and_fines_the_pig()
    {
        // Seat 2 gives back the 2 it had from seat 0 for a kong. Seats 2 and 3 each pay 8, the
        // value of seat 0's hand, to seat 0. Seat 3 then pays a fine of 16 to each of the others.
        LastStand[] players = [new(0, false, 8, false), new(1, true, 2, false), new(2, false, 0, false), new(3, false, 0, true)];
        var lines = EmptyWall.Settle(GameRules.ForType(15), players, [new(0, 2, 2)]);

        var sums = new int[4];
        foreach (var (_, payment) in lines)
        {
            sums[payment.From] -= payment.Points;
            sums[payment.To] += payment.Points;
        }
        // Seat 0 has 2 + 8 + 8 + 16 = 34 and seat 2 has -2 - 8 + 16 = 6. Seat 1 gets the fine
        // alone: its value of 2 is not paid, and it pays nobody. The kong payment itself is not in
        // these sums, only its return.
        Assert.Equal([34, 16, 6, -56], sums);
        // Distinct keeps the order of first appearance, so this also fixes the order of the three
        // steps.
        Assert.Equal(
            [SettlementLine.Refund, SettlementLine.NotReady, SettlementLine.ThreeSuits],
            lines.Select(line => line.Line).Distinct()
        );
    }

    /// <summary>Whoever keeps three suits is never better off than a player who is merely not ready.</summary>
    [Fact]
    public void Pigs_pay_as_not_ready_and_fines_to_all_but_pigs()
    {
        // Seats 0 and 1 keep three suits. Each pays 2 to seat 2 for its hand and 16 to seats 2 and
        // 3, and nothing to the other pig. Seat 3 gets the fine but neither pays nor gets anything
        // for being ready.
        LastStand[] players = [new(0, false, 0, true), new(1, false, 0, true), new(2, false, 2, false), new(3, true, 0, false)];
        Assert.Equal(
            [new(0, 2, 2), new(1, 2, 2), new(0, 2, 16), new(0, 3, 16), new(1, 2, 16), new(1, 3, 16)],
            EmptyWall.Settle(GameRules.ForType(16), players, []).Select(line => line.Payment)
        );
    }

    /// <summary>Each debt is written "from to amount"; the seats begin the round with what they hold now.</summary>
    [Theory]
    [InlineData("10200 20200 30200", new long[] { 9000, 9000, 150, 9000 }, new long[] { 550, -200, -150, -200 }, "2", "")]
    [InlineData("10200 20200 30200", new long[] { 300, 9000, 9000, 9000 }, new long[] { 300, -100, -100, -100 }, "", "0")]
    // Who owes two players can pay them with what a third owes him, and is not broke.
    [InlineData("10800 12400 31800", new long[] { 9000, 500, 9000, 9000 }, new long[] { 800, -400, 400, -800 }, "", "")]
    // He is, if that third player cannot pay.
    [InlineData("10800 12400 31800", new long[] { 9000, 500, 9000, 100 }, new long[] { 400, -500, 200, -100 }, "13", "")]
    // Debts in a circle need no coins.
    [InlineData("12300 23300 31300 10100", new long[] { 9000, 0, 0, 0 }, new long[] { 0, 0, 0, 0 }, "1", "")]
    // What he pays out again does not count as a gain.
    [InlineData("21400 31400 10600", new long[] { 9000, 300, 9000, 9000 }, new long[] { 600, 200, -400, -400 }, "", "")]
    public void Purses_bound_what_is_paid(string debts, long[] held, long[] expected, string broke, string capped)
    {
        // The first two digits are the seats and the rest is the amount, so "10200" means that
        // seat 1 owes seat 0 200.
        CoinTransfer[] owed = [.. debts.Split(' ').Select(debt => new CoinTransfer(debt[0] - '0', debt[1] - '0', long.Parse(debt[2..])))];
        // The same coins serve as held and as brought, so a win is capped by what the winner
        // holds: with 300 against debts of 600 he gets 100 from each.
        var settled = Purse.Settle(owed, held, held);
        Assert.Equal(expected, Change(owed, settled));
        // Seat numbers are strung together, so "13" stands for seats 1 and 3 and an empty text for
        // nobody.
        Assert.Equal(broke, string.Concat(Enumerable.Range(0, 4).Where(seat => settled.Broke[seat])));
        Assert.Equal(capped, string.Concat(Enumerable.Range(0, 4).Where(seat => settled.WinCapped[seat])));
    }

    /// <summary>
    /// Paid has one amount for each debt, in the same order, which is why the two can be zipped.
    /// The changes add up to 0.
    /// </summary>
    static long[] Change(CoinTransfer[] debts, Settlement settled)
    {
        var change = new long[4];
        foreach (var (debt, paid) in debts.Zip(settled.Paid))
        {
            change[debt.From] -= paid;
            change[debt.To] += paid;
        }
        return change;
    }

    [Theory]
    [InlineData(150, 300, 300)] // has lost since sitting down
    [InlineData(450, 300, 450)] // has won since
    [InlineData(150, 900, 600)] // the cap is above the win
    public void A_win_is_capped_by_the_larger_of_coins_held_and_coins_brought(long held, long entered, long won)
    {
        // The full win is 600. When the limit is lower, the three equal debts shrink alike: a
        // limit of 300 leaves 100 each, and 450 leaves 150.
        CoinTransfer[] debts = [new(1, 0, 200), new(2, 0, 200), new(3, 0, 200)];
        var settled = Purse.Settle(debts, [held, 9000, 9000, 9000], [entered, 9000, 9000, 9000]);
        Assert.Equal([won, -won / 3, -won / 3, -won / 3], Change(debts, settled));
        Assert.Equal(won < 600, settled.WinCapped[0]);
    }

    [Fact]
    public void Who_cannot_pay_everybody_shares_out_all_he_has()
    {
        // Without a third argument no win is capped: seats 0, 1 and 3 hold nothing and are still
        // paid.
        var settled = Purse.Settle([new(2, 0, 100), new(2, 1, 100), new(2, 3, 100)], [0, 0, 100, 0]);
        Assert.Equal([33, 33, 34], settled.Paid); // seat 3 comes first after seat 2
    }

    [Fact]
    public void Random_debts_are_cleared_as_far_as_the_coins_go()
    {
        var chance = new Random(1);
        for (var i = 0; i < 20_000; i++)
        {
            // Small amounts make ties and remainders frequent. The large ones reach far up the
            // range of long, yet twelve debts below 2 to the 56th still add up without overflow.
            var scale = chance.Next(2) == 0 ? 12 : 1L << 56;
            // Half of the rounds have no refunds at all; in the others about one debt in four is a
            // refund.
            var refunds = chance.Next(2);
            // About a third of the purses are empty, so that seats often run out of coins.
            long[] Coins() => [.. Enumerable.Range(0, 4).Select(_ => chance.Next(3) == 0 ? 0 : chance.NextInt64(4 * scale))];
            CoinTransfer[] debts =
            [
                .. Enumerable
                    .Range(0, chance.Next(1, 13))
                    .Select(_ => new CoinTransfer(chance.Next(4), chance.Next(4), chance.NextInt64(scale))
                    {
                        IsRefund = chance.Next(4) < refunds,
                    })
                    .Where(debt => debt.From != debt.To),
            ];
            var (held, entered) = (Coins(), Coins());
            var settled = Purse.Settle(debts, held, entered);
            var change = Change(debts, settled);
            foreach (var (debt, paid) in debts.Zip(settled.Paid))
            {
                Assert.InRange(paid, 0, debt.Amount);
                // A debt may stay partly unpaid for two reasons only: the payer is broke, or the
                // receiver's win is capped. The cap is no excuse for a refund.
                Assert.True(paid == debt.Amount || settled.Broke[debt.From] || settled.WinCapped[debt.To] && !debt.IsRefund);
            }
            for (var seat = 0; seat < 4; seat++)
            {
                // Nobody ends below zero, and whoever is called broke has really given his last
                // coin.
                Assert.True(held[seat] + change[seat] >= 0);
                Assert.True(!settled.Broke[seat] || held[seat] + change[seat] == 0);
                // Refunds are not held back by the cap and can lift a gain above it, so the limit
                // is checked only in rounds without them.
                Assert.True(refunds > 0 || change[seat] <= Math.Max(held[seat], entered[seat]));
            }
        }
    }
}

/*
 * Checks what a player can get after a round: item cards, doubled wins, offered packs and the
 * return of a loss. Most tests write finished rounds straight into the history or hand over a
 * made-up result, and only the last one plays at a table until a round is lost. The requests go
 * through a Desk, and the player's coins before and after show what was paid. A refusal is
 * answered with code 5006 and must leave the coins as they are.
 */
using Protocol;

namespace Lumora.TableServer.Tests.Host;

public sealed class RoundGiftTests
{
    [Theory]
    [InlineData(130001, -400)]
    [InlineData(130002, 400)]
    public async Task Cards_pay_once_and_only_for_the_last_round(int card, long change)
    {
        await using var desk = new Desk();
        // Ten cards, so that the 9 left further down proves that the refused tries used up none.
        desk.Server.Database.InTransaction(() => desk.Server.Accounts.SetItem(desk.Uid, card, 10));
        PlayedSeat[] seats = [new(desk.Uid, change, change > 0)];
        // Battle 8 is written after 7 and with a later time, which makes it the last round.
        foreach (var battle in (int[])[7, 8])
            desk.Server.History.Write(new(battle, 1, 1, 1, 2, 0, 0, desk.Loop.Now, desk.Loop.Now + battle, "{}", "[]", seats, [], []));

        // Refused as 7 is no longer the last round; the next try fails because it uses two cards
        // at once.
        Assert.Equal(5006, Use(7, 1, 1).ResCode);
        Assert.Equal(5006, Use(8, 1, 2).ResCode);
        var before = desk.Coins;
        Assert.Equal(9, Use(8, 1, 1).ResStageUseItemCard.Item.Data);
        var paid = desk.Coins;
        Assert.True(paid > before);

        // Rounds 0 to 3 include the paid round 1, so neither the same number nor a neighbouring
        // one gets a second payment.
        Assert.All(Enumerable.Range(0, 4), round => Assert.Equal(5006, Use(8, round, 1).ResCode));
        // The clip is another way to the same gift, and a card must have closed it too. Both
        // bodies are filled in, so that one message serves either command.
        var clip = new PbMessage
        {
            ReqCmd = change < 0 ? "stage.player.system_paid2" : "stage.player.share_double2",
            ReqStageSystemPaid = new() { BattleId = 8, RoundId = 1 },
            ReqStageShareDouble = new() { BattleId = 8, RoundId = 1 },
        };
        Assert.Equal(5006, desk.Say(clip).ResCode);
        Assert.Equal(paid, desk.Coins);

        PbMessage Use(int battle, int round, int count) =>
            desk.Say(
                new PbMessage
                {
                    ReqCmd = "stage.player.use_item_card",
                    ReqStageUseItemCard = new()
                    {
                        BattleId = battle,
                        RoundId = round,
                        ItemId = card,
                        Count = count,
                    },
                }
            );
    }

    /// <summary>
    /// A win of 400 for coins brings 800 the first time and 400 the second; category 36 leaves the
    /// coins alone.
    /// </summary>
    [Theory]
    [InlineData(2, 800, 400)]
    [InlineData(36, 0, 0)]
    public async Task The_first_doubled_win_of_a_day_pays_twice_and_beans_pay_no_coins(int category, long first, long second)
    {
        await using var desk = new Desk();
        // A tuple is evaluated from left to right, so battle 7 takes the first doubling of the
        // day.
        Assert.Equal((first, second), (Doubled(7), Doubled(8)));

        long Doubled(int battle)
        {
            PlayedSeat[] seats = [new(desk.Uid, 400, true)];
            desk.Server.History.Write(new(battle, 1, 1, 1, category, 0, 0, desk.Loop.Now, desk.Loop.Now, "{}", "[]", seats, [], []));
            var before = desk.Coins;
            desk.Say(
                new PbMessage
                {
                    ReqCmd = "stage.player.share_double2",
                    ReqStageShareDouble = new() { BattleId = battle, RoundId = 1 },
                }
            );
            return desk.Coins - before;
        }
    }

    [Fact]
    public async Task Packs_are_offered_once_a_day_also_after_a_restart()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        // The second pass opens a new Desk on the same folder, so only what was saved there can
        // tell it that the offers were made.
        foreach (var isOffered in (bool[])[true, false])
        {
            await using var desk = new Desk(dataFolder: folder);
            // A loss and a win are both tried in each pass: on the first, the offer after the loss
            // must not use up the one after the win.
            foreach (var change in (int[])[-60_000, 60_000])
            {
                var seat = new Bean_Desk_ResultItemInfo { Uid = desk.Uid, ActualCoinIncome64 = change };
                var result = new Push_Desk_RoundEndInfo { BeanDeskRoundItemInfo = new() { ResultList = { seat } } };
                desk.Server.Tables.AddOffers!(desk.Uid, result);
                Assert.Equal(isOffered, result.GameEndRechargeType != 0);
            }
        }
        Directory.Delete(folder, true);
    }

    [Fact]
    public async Task A_loss_comes_back_once()
    {
        await using var desk = new Desk();
        desk.Coins = 30_000;
        desk.Say(
            new PbMessage
            {
                ReqCmd = "stage.home.match",
                ReqHomeMatch = new() { ServerId = 13501 },
            }
        );
        Bean_Desk_RoundInfo round;
        Push_Desk_RoundEndInfo result;
        long before;
        // Each pass plays one round and confirms it, and a win or a draw leads to another. At the
        // end, round, result and before all belong to the round that was lost.
        do
        {
            // A player who always times out will soon lose.
            before = desk.Coins;
            round = desk.Await(message => message.ResHomeHomePlay).RoundInfo;
            result = desk.Await(message => message.PushDeskRoundEndInfo);
            desk.Say(new PbMessage { ReqCmd = "stage.home.round_ok", ReqDeskRoundCloseSettle = new() });
        } while (desk.Coins >= before);
        var loss = before - desk.Coins;
        Assert.Equal(5, result.SystemPaidRemainTimes);
        Assert.InRange(loss, 1, result.SystemPaidThreshold);

        // Empties the messages gathered so far, so that Single below sees just the coin update
        // that the request causes.
        desk.Take();
        before = desk.Coins;
        var request = new PbMessage
        {
            ReqCmd = "stage.player.system_paid2",
            ReqStageSystemPaid = new() { BattleId = round.BattleId, RoundId = round.RoundId },
        };
        desk.Say(request);
        var given = desk.Take().Single(message => message.PushDeskCoinUpdate is not null).PushDeskCoinUpdate;
        Assert.Equal(9, given.Type);
        Assert.Equal(before + given.UpdateInfo[desk.Uid].UpdateNum64, desk.Coins);
        // Something must come back, but no more than was lost.
        Assert.InRange(given.UpdateInfo[desk.Uid].UpdateNum64, 1, loss);

        before = desk.Coins;
        Assert.Equal(5006, desk.Say(request).ResCode);
        Assert.Equal(before, desk.Coins);
    }
}

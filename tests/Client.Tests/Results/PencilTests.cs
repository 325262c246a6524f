/*
 * Plays whole rounds with robots against the table server and checks that the bill a player reads
 * agrees with the change in each seat's balance. The theory method runs one game at a time: it
 * waits for the fee, notes the balances, lets the round play out, opens the result and visits
 * every visible row. CheckLines then follows one seat's numbers from the single lines up to the
 * amount booked. Number reads them from the labels, so a wrong or shortened text fails just like a
 * wrong sum.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Lumora.Client.Tests.Table;
using Lumora.TableServer;

namespace Lumora.Client.Tests.Results;

/// <summary>Robot rounds of every coin game, checked as a player would: from the texts in the result window to the server's ledger.</summary>
public sealed class PencilTests(Xunit.Abstractions.ITestOutputHelper output)
{
    /// <summary>Set PENCIL_ROUNDS for a longer run.</summary>
    static int Rounds => int.TryParse(Environment.GetEnvironmentVariable("PENCIL_ROUNDS"), out var rounds) ? rounds : 2;

    public static TheoryData<int> Games => [1, 2, 3, 4, 14, 15, 16, 29, 30, 31, 32, 35, 36];

    [Theory, MemberData(nameof(Games))]
    public void The_lines_of_every_seat_add_up_to_its_row_and_the_row_to_what_was_booked(int category)
    {
        // Only rounds with a result count as shown. The chance goes up on every try, so a skipped
        // round is followed by a different one and not by the same again.
        var (shown, corrected) = (0, 0);
        for (var chance = 1; shown < Rounds; chance++)
        {
            using var game = new TableGame(chance);
            App.ControllerManager.Register<ResultController>(ControllerConst.Result);
            // Every second player is so poor that he goes broke or is capped.
            var purse = chance % 2 == 0 ? 1100 : 30_000;
            var room = game.StartMatch((GameType)category, purse);
            var currency = GameUtils.IsBeanType(category) ? Currency.Bean : Currency.Coin;
            // Bean balances are kept in thousandths: a purse of 1100 is a balance of 1,100,000,
            // while in coins it is simply 1100.
            var before = currency == Currency.Bean ? purse * 1000L : purse;
            game.Quickly(() => game.Deals > 0, "the deal");
            // Robots have stored balances but no ledger rows, so each seat's booking is its balance's change since the fee.
            game.Quickly(() => game.Model.partnerList?.Any() == true && Balance(TableGame.Own) == before - room.cost, "the fee");
            // Must be taken after the fee and before the round ends. Earlier, the fee would look
            // like a loss in the round; later, part of the winnings would be missing.
            var afterFee = game.Model.partnerList!.ToDictionary(seat => seat.Uid, seat => Balance(seat.Uid));
            MahjongSocketCmd.SetAutoPlay(game.Model.deskInfo!.HomeId, true);
            Push_Desk_RoundEndInfo? end = null;
            // The listener only keeps the record; the wait below ends as soon as there is one.
            App.MessageCenter.AddListener(SocketMsg.SocketDeskRoundEndInfo, body => end = ((PbMessage)body!).PushDeskRoundEndInfo);
            game.Quickly(() => end != null, "the end of the round", 1800);
            // Skips a round whose result list is empty. A record with no round item at all does
            // not match this pattern and goes on, since its result window is expected too.
            if (end!.BeanDeskRoundItemInfo is { ResultList.Count: 0 })
                continue;
            shown++;
            // What the server booked for each seat: 1000 after the fee and 3000 now makes +2000.
            var booked = afterFee.ToDictionary(seat => seat.Key, seat => Balance(seat.Key) - seat.Value);
            Assert.All(end.BeanDeskRoundItemInfo?.HorseInfo.Keys ?? [], owner => Assert.NotNull(game.Model.GetPartnerInfo(owner)));
            // The paper table plays no winning effect, whose end would ask for a Guangdong result.
            if (end.BeanDeskRoundItemInfo != null)
                App.ControllerManager.ApplyFunc(ControllerConst.Result, ResultConst.OpenResult, end);
            game.Quickly(() => App.WindowManager.IsShow(WindowConst.NewResult), "the result");
            game.Advance(2.5f);
            var window = App.WindowManager.GetWindow<NewResultWindow>(WindowConst.NewResult)!;
            long all = 0;
            foreach (var slot in Enumerable.Range(0, 5).Where(slot => window.rows[slot].Object.ActiveSelf))
            {
                // The window has one bill for all seats, filled for the row whose details are
                // open. The row is therefore opened before its numbers are read, unless it is open
                // already.
                if (!window.detailPanels[slot].ActiveSelf)
                    window.rows[slot].OnDetail.Invoke();
                game.Advance(0.1f);
                // Removing the seat while reading its change catches a second row for the same
                // player here, and leaves any player without a row for the check after the loop.
                Assert.True(booked.Remove(window.rows[slot].Player!.Uid, out var change), "a seat has two rows");
                CheckLines(game, window, slot, room, change);
                corrected += window.bill.reasonLine.ActiveSelf ? 1 : 0;
                all += change;
            }
            Assert.Empty(booked);
            // What some win others must lose, so the changes cancel out, except in the sure-win
            // room, where the sum may be uneven.
            Assert.True(all == 0 || room.serverId == SureWinRoom.ServerId, $"the rows leave {all} over");

            long Balance(long uid) => game.Server.Accounts.Balance(uid, currency);
        }
        output.WriteLine($"{shown} rounds, {corrected} bills with a bankruptcy or a cap");
    }

    static void CheckLines(TableGame game, NewResultWindow window, int slot, BeanHomeDetail room, long change)
    {
        var content = window.contentTfs[slot];
        var lines = Enumerable.Range(0, content.ChildCount).Select(i => content.Child(i).Object.GetComponent<ResultFanItemRender>()!);
        var bill = window.bill;
        // Number finds no match in 1.2万, since neither digit group may be followed by a point, a
        // digit or a unit, and parsing the empty match throws.
        var multiple = Number(bill.totalWords);
        Assert.Equal(lines.Sum(line => Number(line.MultiLabl)), multiple);
        var coins = Number(bill.totalCoins);
        // The chain to follow: lines of 3 and 5 make a multiple of 8, which at a base point of
        // 1000 is 8000 coins. If a reason line takes off 2000, the paid amount must read 6000, and
        // that must equal the balance's change.
        Assert.Equal(multiple * room.basePoint, coins);
        if (bill.reasonLine.ActiveSelf)
        {
            Assert.Matches(room.serverId == SureWinRoom.ServerId ? "包赢场" : "破产|封顶", bill.reasonWords.Value);
            coins += Number(bill.reasonCoins);
            Assert.Equal(coins, Number(bill.paidCoins));
        }
        Assert.Equal(change, coins);
        // The row may use the short form, so the exact change is put through the same conversion.
        // Only the row writes a plus sign, which is trimmed off.
        Assert.Equal(App.StringUtils.ConvertToChineseUnit(change), window.rows[slot].money.text.TrimStart('+'));

        var list = window.detailPanels[slot].GetComponentsInChildren<ScrollHint>()[0];
        // The button for more must show exactly when the lines are taller than the view, with 2
        // units of tolerance for rounding.
        Assert.Equal(content.Height > list.view.Transform.Height + 2, list.more.ActiveSelf);
        // Pressing it again and again must reach the end, where the button hides; if it is still
        // there after 100 presses, the test fails.
        for (var presses = 0; list.more.ActiveSelf; presses++)
        {
            Assert.True(presses < 100, "the last line cannot be reached");
            list.more.GetComponent<Button>()!.OnClick.Invoke();
            game.Advance(0.05f);
        }
    }

    /// <summary>The first number of the text, which must be a whole one: who adds up the lines has no use for 1.2万.</summary>
    static long Number(Text label) => long.Parse(Regex.Match(label.Value, "[+-]?[0-9]+(?![0-9.万亿])").Value, CultureInfo.InvariantCulture);
}

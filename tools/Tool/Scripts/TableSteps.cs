/*
 * Script steps that read the state of the running client rather than change it: one writes the
 * table as text, the others compare a count of won tiles or the player's balance with what is
 * expected. A comparison that does not hold throws ArgumentException, which is how a step fails.
 */
using System.Globalization;
using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Login;
using Lumora.Client.Net;
using Lumora.Client.Table;

namespace Lumora.Tool.Scripts;

/// <summary>Looks at the table, and at the player's purse.</summary>
sealed class TableSteps(ScriptClient client)
{
    [Step("table FILE", "writes what the player sees of the table as text, for comparing")]
    void WriteTable(string file) => File.WriteAllText(file, TableText.Describe());

    [Step("won COUNT", "at least COUNT won tiles lie on the table")]
    void ExpectWon(string count)
    {
        // Without a game view or its component each seat counts as 0, so only a COUNT of 0 or less
        // passes then.
        var view = App.ViewManager.GetView<GameView>(ViewConst.Game);
        var won = GameUtils.GetDirectionArray().Sum(seat => view?.scmjHuCardView?.GetHuPaiNum(seat) ?? 0);
        if (won < int.Parse(count, CultureInfo.InvariantCulture))
            throw new ArgumentException($"there are {won}");
    }

    [Step("purse", "checks the player's balance against the server's ledger")]
    void CountMoney(string _)
    {
        var data = PlayerInfoMgr.Instance.loginData!;
        var account = client.Game.Accounts.Find(GameContext.Uid)!;
        // Tuples compare item by item, so both must keep the order coins, beans, tickets.
        var (shown, booked) = ((data.userInfo.coin, data.bean, data.userBag.ticket), (account.Coin, account.Bean, account.Ticket));
        Console.WriteLine($"  {booked}");
        if (shown != booked)
            throw new ArgumentException($"coins, beans and tickets are {shown}, the ledger says {booked}");
    }
}

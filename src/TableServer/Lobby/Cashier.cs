using Lumora.TableServer.Accounts;
using Lumora.TableServer.Play;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>
/// Grants and sells currencies and items outside the tables, by the goods ids of the configurations. The tables are notified of new
/// coins, so that a bankrupt player can play on.
/// </summary>
sealed class Cashier(AccountStore accounts, Configurations configurations, Tables tables)
{
    public const int Coins = 10001,
        Diamonds = 10002,
        Tickets = 10010,
        Beans = 10012,
        CounterDays = 130003,
        RoundCard = 100021;

    public void Give(long uid, int goods, long amount, string reason)
    {
        if (amount == 0)
            return;
        if (CurrencyOf(goods) is { } currency)
        {
            accounts.Settle(currency, new Dictionary<long, long> { [uid] = amount }, reason);
            if (currency is Currency.Coin or Currency.Bean)
                accounts.AfterCommit(() => tables.BalanceChanged(uid));
        }
        else if (IsTimed(goods))
            accounts.SetItem(uid, goods, Math.Max(accounts.StartOfGift(uid), accounts.Item(uid, goods)) + amount * 86_400);
        else
            accounts.ChangeItem(uid, goods, amount);
    }

    /// <summary>Takes the price and gives the goods, or does neither when the player has too little.</summary>
    public bool Sell(long uid, Currency payment, long price, int goods, long amount, string reason)
    {
        if (price < 0 || accounts.Balance(uid, payment) < price)
            return false;
        accounts.Settle(payment, new Dictionary<long, long> { [uid] = -price }, reason);
        Give(uid, goods, amount, reason);
        return true;
    }

    /// <summary>Gives a player who went bankrupt at a table the shields of a revive pack of this price.</summary>
    public void GiveShields(long uid, long price) => accounts.AfterCommit(() => tables.RevivePackBought(uid, price));

    /// <summary>Tells a client its new total of these goods; for diamonds, what it must add.</summary>
    public static PbMessage ItemPush(int goods, long amount) =>
        new()
        {
            PushStageUserItemsInfo = new()
            {
                Items =
                {
                    new UserItemInfo { Id = goods, Num = amount },
                },
            },
        };

    public static Currency? CurrencyOf(int goods) =>
        goods switch
        {
            Coins => Currency.Coin,
            Diamonds => Currency.Diamond,
            Tickets => Currency.Ticket,
            Beans => Currency.Bean,
            _ => null,
        };

    /// <summary>Whether the goods are owned for a number of days. Their stored value is the expiry time in Unix seconds.</summary>
    public bool IsTimed(int goods) => goods == CounterDays || configurations["cloth_config"].Any(row => (int)row!["id"]! == goods);
}

using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>
/// Grants and sells currencies and items outside the tables, by the goods ids of the configurations. The tables are notified of new
/// coins, so that a bankrupt player can play on.
/// </summary>
sealed class Cashier(AccountStore accounts, Configurations configurations, Tables tables)
{
    public const int Coins = (int)RewardType.Coin,
        Diamonds = (int)RewardType.Diamond,
        Tickets = (int)RewardType.Ticket,
        Beans = (int)RewardType.Bean,
        CounterDays = (int)RewardType.ItemJpqt,
        RoundCard = 100021;

    /// <summary>Why a player cannot pay, as the client knows it.</summary>
    public const int TooPoor = 1401,
        AtStake = 1490;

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
            accounts.SetItem(uid, goods, Math.Max(accounts.StartOfGift(uid), accounts.Item(uid, goods)) + amount * LocalDay.Seconds);
        else
            accounts.ChangeItem(uid, goods, amount);
    }

    /// <summary>Gives a list of awards, each with its goods as "type" and their number as "num".</summary>
    public void Give(long uid, JsonArray awards, string reason)
    {
        foreach (var award in awards)
            Give(uid, (int)award!["type"]!, (long)award["num"]!, reason);
    }

    public static JsonObject Refuse(int refusal, Currency payment)
    {
        var money = payment switch
        {
            Currency.Coin => "金币",
            Currency.Bean => "金豆",
            Currency.Diamond => "钻石",
            _ => "翠岭币",
        };
        return Paths.Refuse(refusal, refusal == AtStake ? $"牌局结束后才能用{money}购买" : $"{money}不足");
    }

    /// <summary>Takes the price and gives the goods. Otherwise it does neither, and returns why.</summary>
    public int Sell(long uid, Currency payment, long price, int goods, long amount, string reason)
    {
        var refusal = Charge(uid, payment, price, reason);
        if (refusal == 0)
            Give(uid, goods, amount, reason);
        return refusal;
    }

    /// <summary>Takes the price, or returns why not. What a round can still cost the player cannot be spent.</summary>
    public int Charge(long uid, Currency payment, long price, string reason)
    {
        if (tables.IsAtStake(uid, payment))
            return AtStake;
        if (price < 0 || accounts.Balance(uid, payment) < price)
            return TooPoor;
        accounts.Settle(payment, new Dictionary<long, long> { [uid] = -price }, reason);
        return 0;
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

    public static int GoodsOf(Currency currency) =>
        currency switch
        {
            Currency.Coin => Coins,
            Currency.Diamond => Diamonds,
            Currency.Ticket => Tickets,
            _ => Beans,
        };

    /// <summary>Whether the goods are owned for a number of days. Their stored value is the expiry time in Unix seconds.</summary>
    public bool IsTimed(int goods) => goods == CounterDays || configurations["cloth_config"].Any(row => (int)row!["id"]! == goods);
}

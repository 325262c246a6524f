namespace Lumora.Client.Login;

/// <summary>
/// The player's balances, and the only class that writes them. <see cref="UserInfo.coin"/>, <see cref="UserInfo.Zuanshis"/>,
/// <see cref="LoginData.bean"/>, <see cref="UserBag.ticket"/> and <see cref="ChargeInfo.creditsBalance"/> are read-only views of it.
/// Every balance on the screen follows by itself.
/// </summary>
public sealed class Wallet
{
    /// <summary>The place of the last change among the messages, see <see cref="MessageOrder"/>.</summary>
    int changed;

    /// <summary>The wallet of the player who is logged in.</summary>
    public static Wallet Current => PlayerInfoMgr.Instance.loginData.wallet;

    /// <summary>Raised after a change that left a balance different.</summary>
    public event Action? Changed;

    public long Coins { get; private set; }
    public long Beans { get; private set; }

    /// <summary>Diamonds without <see cref="Credits"/>.</summary>
    public long Diamonds { get; private set; }

    /// <summary>The premium currency, 翠岭币.</summary>
    public long Tickets { get; private set; }

    /// <summary>The balance of the charge account, which is shown and spent as diamonds.</summary>
    public long Credits { get; private set; }

    /// <summary>A balance has changed since that request or message, so those that it reports may be out of date.</summary>
    public bool HasChangedSince(int message) => message < changed;

    /// <summary>Sets a balance reported by the server.</summary>
    public void Set(RewardType currency, long balance) => Change(() => Write(currency, balance));

    /// <summary>Adds a gain, or a cost if the amount is negative.</summary>
    public void Add(RewardType currency, long amount) => Change(() => Write(currency, Balance(currency) + amount));

    public void SetCredits(long balance) => Change(() => Credits = balance);

    /// <summary>Sets the balances from an exchange's answer; missing ones stay unchanged.</summary>
    public void SetFromExchange(JsonNode data) =>
        Change(() => (Tickets, Beans, Coins) = (data.Long("ticket", Tickets), data.Long("bean", Beans), data.Long("coin", Coins)));

    /// <summary>Sets the balances from a push about the local player's record.</summary>
    public void SetFromPush(Push_Stage_PlayerInfo_Change push) => Change(() => (Coins, Beans) = (push.Coin, push.Bean));

    /// <summary>
    /// Takes over what the server reports. A message can wait behind an animation, and if a balance has changed since it came, nobody knows
    /// what the two make together: then the present balances are loaded instead.
    /// </summary>
    void Change(Action write)
    {
        var message = MessageOrder.Current.HandledOrNext();
        if (HasChangedSince(message))
        {
            MoneyRequests.ReloadBalances();
            return;
        }
        changed = message;
        var before = (Coins, Beans, Diamonds, Tickets, Credits);
        write();
        if (before != (Coins, Beans, Diamonds, Tickets, Credits))
            Changed?.Invoke();
    }

    long Balance(RewardType currency) =>
        currency switch
        {
            RewardType.Coin => Coins,
            RewardType.Bean => Beans,
            RewardType.Diamond => Diamonds,
            RewardType.Ticket => Tickets,
            _ => 0,
        };

    void Write(RewardType currency, long balance)
    {
        switch (currency)
        {
            case RewardType.Coin:
                Coins = balance;
                break;
            case RewardType.Bean:
                Beans = balance;
                break;
            case RewardType.Diamond:
                Diamonds = balance;
                break;
            case RewardType.Ticket:
                Tickets = balance;
                break;
            default:
                Log.Error($"Wallet: {currency} is not a currency.");
                break;
        }
    }
}

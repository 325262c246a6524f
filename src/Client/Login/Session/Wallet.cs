namespace Lumora.Client.Login;

/// <summary>
/// The player's balances, and the only class that writes them. <see cref="UserInfo.coin"/>, <see cref="UserInfo.Zuanshis"/>,
/// <see cref="LoginData.bean"/>, <see cref="UserBag.ticket"/> and <see cref="ChargeInfo.creditsBalance"/> are read-only views of it.
/// It sends no event: the caller decides when the screen follows, usually with <see cref="GameUtils.UpdateCoin"/>.
/// </summary>
public sealed class Wallet
{
    /// <summary>The wallet of the player who is logged in.</summary>
    public static Wallet Current => PlayerInfoMgr.Instance.loginData.wallet;

    public long Coins { get; private set; }
    public long Beans { get; private set; }

    /// <summary>Diamonds without <see cref="Credits"/>.</summary>
    public long Diamonds { get; private set; }

    /// <summary>The premium currency, 翠岭币.</summary>
    public int Tickets { get; private set; }

    /// <summary>The balance of the charge account, which is shown and spent as diamonds.</summary>
    public int Credits { get; private set; }

    /// <summary>Sets a balance reported by the server.</summary>
    public void Set(RewardType currency, long balance) => Change(currency, _ => balance);

    /// <summary>Adds a gain, or a cost if the amount is negative.</summary>
    public void Add(RewardType currency, long amount) => Change(currency, balance => balance + amount);

    public void SetCredits(int balance) => Credits = balance;

    /// <summary>Sets the balances from an exchange's answer; missing ones stay unchanged.</summary>
    public void SetFromExchange(JsonNode data) =>
        (Tickets, Beans, Coins) = (data.Int("ticket", Tickets), data.Long("bean", Beans), data.Long("coin", Coins));

    /// <summary>Sets the balances from a push about the local player's record.</summary>
    public void SetFromPush(Push_Stage_PlayerInfo_Change push) => (Coins, Beans) = (push.Coin, push.Bean);

    void Change(RewardType currency, Func<long, long> change)
    {
        switch (currency)
        {
            case RewardType.Coin:
                Coins = change(Coins);
                break;
            case RewardType.Bean:
                Beans = change(Beans);
                break;
            case RewardType.Diamond:
                Diamonds = change(Diamonds);
                break;
            case RewardType.Ticket:
                Tickets = (int)change(Tickets);
                break;
            default:
                Log.Error($"Wallet: {currency} is not a currency.");
                break;
        }
    }
}

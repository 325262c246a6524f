namespace Lumora.Client.Login;

/// <summary>The player's bag as the login answer describes it; only the tickets are kept up to date.</summary>
public sealed class UserBag(Wallet wallet)
{
    public int uid,
        balance;
    public string? exCount,
        bag;
    public int updateTime,
        logstatus;

    /// <summary>A record read from a server answer; it does not touch the player's wallet.</summary>
    public UserBag()
        : this(new Wallet()) { }

    public long ticket
    {
        get => wallet.Tickets;
        init => wallet.Set(RewardType.Ticket, value);
    }

    public void SetUserInfoFromServerData(JsonNode? node) => wallet.Set(RewardType.Ticket, node.Long("ticket", ticket));
}

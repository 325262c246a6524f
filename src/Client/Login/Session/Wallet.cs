namespace Lumora.Client.Login;

public sealed class VoucherData
{
    public int balance;
}

/// <summary>What the player has paid and may still spend.</summary>
public sealed class ChargeInfo
{
    public int totalCharged,
        frozenCredits,
        accountStatus,
        creditsBalance;
    public long uid;

    public void SetUserInfoFromServerData(JsonNode? node)
    {
        (totalCharged, frozenCredits) = (node.Int("totalCharged", totalCharged), node.Int("frozenCredits", frozenCredits));
        (accountStatus, creditsBalance) = (node.Int("accountStatus", accountStatus), node.Int("creditsBalance", creditsBalance));
        uid = node.Long("uid", uid);
    }
}

/// <summary>The player's bag as the login answers it; the tickets are kept up to date.</summary>
public sealed class UserBag
{
    public int uid,
        balance;
    public string? exCount,
        bag;
    public int updateTime,
        ticket,
        logstatus;

    public void SetUserInfoFromServerData(JsonNode? node) => ticket = node.Int("ticket", ticket);
}

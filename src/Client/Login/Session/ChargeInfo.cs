namespace Lumora.Client.Login;

/// <summary>The charge account: what the player has paid and may still spend.</summary>
public sealed class ChargeInfo(Wallet wallet)
{
    public int totalCharged,
        frozenCredits,
        accountStatus;
    public long uid;

    /// <summary>A record read from a server answer; it does not touch the player's wallet.</summary>
    public ChargeInfo()
        : this(new Wallet()) { }

    public long creditsBalance
    {
        get => wallet.Credits;
        init => wallet.SetCredits(value);
    }

    public void SetUserInfoFromServerData(JsonNode? node)
    {
        totalCharged = node.Int("totalCharged", totalCharged);
        frozenCredits = node.Int("frozenCredits", frozenCredits);
        accountStatus = node.Int("accountStatus", accountStatus);
        uid = node.Long("uid", uid);
        wallet.SetCredits(node.Long("creditsBalance", creditsBalance));
    }
}

namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class RechargeItem
{
    public RechargeScene scene;
    public int exVal,
        Ticket;
    public long Num;
}

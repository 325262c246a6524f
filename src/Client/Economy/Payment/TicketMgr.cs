namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class TicketMgr : MonoSingleton<TicketMgr>
{
    public void ChekcTicketFirstBuy(float delay) => NotThereYet.Tell("TicketMgr.ChekcTicketFirstBuy");

    public bool IsTicketFirstBuy(int productId) => true;
}

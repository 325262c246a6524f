namespace Lumora.TableServer;

/// <summary>The ledger stores these numbers.</summary>
public enum Currency
{
    Coin = 1,
    Bean = 2,
    Diamond = 3,
    Ticket = 4,
}

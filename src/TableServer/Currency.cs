namespace Lumora.TableServer;

public enum Currency
{
    Coin = 1,
    Bean = 2,
    Diamond = 3,
    Ticket = 4,
}

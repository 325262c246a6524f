namespace Lumora.Client.Economy;

/// <summary>How much of each currency one yuan buys.</summary>
public enum ExchangeRation
{
    RMB = 1,
    翠岭币 = 10,
    金币 = 100_000,
    金豆 = 100_000_000,
}

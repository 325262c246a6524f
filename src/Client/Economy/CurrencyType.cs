namespace Lumora.Client.Economy;

/// <summary>The currencies that a <see cref="CurrencyLabel"/> can show. Templates name them.</summary>
public enum CurrencyType
{
    Coin = 10001,
    Zuanshi = 10002,
    Ticket = 10003,
    GoldenBean = 10012,
}

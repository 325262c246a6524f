namespace Lumora.Client.Economy;

/// <summary>What the data of an owned item means.</summary>
public enum BagItemType
{
    /// <summary>A count.</summary>
    Counter,

    /// <summary>The expiry time, in Unix seconds.</summary>
    Timer,
}

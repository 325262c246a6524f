namespace Lumora.Client.Economy;

/// <summary>The gift packs by their product ids.</summary>
public enum ReChargeType
{
    FIRST = 23001,
    ADVANCED = 23002,
    GRATIA = 23003,

    /// <summary>The one-yuan pack.</summary>
    GRAZY = 23004,
}

namespace Lumora.Client.Platform;

/// <summary>The values of one event, kept from an offer until its purchase.</summary>
public sealed class StatisticVO
{
    public int value1,
        value2,
        value3,
        value4,
        value5,
        value6,
        value7,
        value8,
        value9,
        value10;
}

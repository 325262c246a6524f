namespace Lumora.Client.Platform;

/// <summary>Names of the analytics SDK's events.</summary>
public static class TAEventId
{
    public const string recharge_click = "recharge_click";
}

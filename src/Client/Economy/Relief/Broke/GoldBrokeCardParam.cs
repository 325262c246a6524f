namespace Lumora.Client.Economy;

/// <summary>The argument with which <see cref="GoldBrokenWindow"/> is opened.</summary>
public sealed class GoldBrokeCardParam
{
    public int gameType;

    /// <summary>The caption of the button that leads to a lower room; empty for none.</summary>
    public string cancel = "";

    /// <summary>The offer that fits, for premium currency or, with <see cref="IsBuy"/>, for money; and the wanted room.</summary>
    [CalledByPatches]
    public int shopId,
        appShopId,
        serverId;

    [CalledByPatches]
    public bool IsBuy;
}

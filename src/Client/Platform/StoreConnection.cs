namespace Lumora.Client.Platform;

/// <summary>Holds the store of this device, if it has one.</summary>
public sealed class StoreConnection
{
    public IStorePlugin? Plugin { get; set; }

    public void Purchase(string productId, string param)
    {
        if (Plugin == null)
            Log.Warn("This device has no app store: nothing was bought.");
        else
            Plugin.Purchase(productId, param);
    }
}

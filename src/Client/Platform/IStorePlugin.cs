namespace Lumora.Client.Platform;

/// <summary>The app store of an iPhone. It reports each completed purchase to <see cref="PurchaseManager.IosPuchaseSuccess"/>.</summary>
public interface IStorePlugin
{
    /// <param name="param">Comes back unchanged with the purchase.</param>
    void Purchase(string productId, string param);

    /// <summary>The goods were delivered; the store need not report this transaction again.</summary>
    void Finish(string transactionId);
}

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

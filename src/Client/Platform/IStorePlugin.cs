namespace Lumora.Client.Platform;

/// <summary>The app store of an iPhone. It reports each completed purchase to <see cref="PurchaseManager.IosPuchaseSuccess"/>.</summary>
public interface IStorePlugin
{
    /// <param name="param">Comes back unchanged with the purchase.</param>
    void Purchase(string productId, string param);

    /// <summary>The goods were delivered; the store need not report this transaction again.</summary>
    void Finish(string transactionId);
}

namespace Lumora.Client.Framework;

/// <summary>What <see cref="KeychainManager"/> stores.</summary>
public static class KeychainKey
{
    /// <summary>Before the product id: the pass-through text of a pending store purchase.</summary>
    public const string PURCHASE_ITEMINFO = "PURCHASE_ITEMINFO";
}

namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class PurchaseManager : MonoSingleton<PurchaseManager>
{
    public int firstBuyScene,
        firstBuyPrice,
        firstBuyId;

    public void OnVerifyPuchaseError() => NotThereYet.Tell("PurchaseManager.OnVerifyPuchaseError");

    public void CheckVerifyPurcahse() => NotThereYet.Tell("PurchaseManager.CheckVerifyPurcahse");

    public void StoreBuy(string productId, string param) => NotThereYet.Tell("PurchaseManager.StoreBuy");
}

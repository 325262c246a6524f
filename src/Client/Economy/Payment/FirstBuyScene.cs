namespace Lumora.Client.Economy;

/// <summary>Values of <see cref="PurchaseManager.firstBuyScene"/>: where a purchase began.</summary>
static class FirstBuyScene
{
    public const int Shop = 1,
        CoinShortage = 2,
        NoLoseCard = 8,
        DoubleCard = 9;
}

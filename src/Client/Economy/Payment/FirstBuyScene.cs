namespace Lumora.Client.Economy;

/// <summary>Where a purchase began: values of <see cref="PurchaseManager.firstBuyScene"/>.</summary>
static class FirstBuyScene
{
    public const int Shop = 1,
        CoinShortage = 2,
        FreeGoldInLobby = 3,
        FreeGoldAtTable = 4,
        Revive = 5,
        NoLosePack = 6,
        DoublePack = 7,
        NoLoseCard = 8,
        DoubleCard = 9;
}

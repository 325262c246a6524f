/*
 * Looks up the offer that belongs to a store product in the FreeGoldConfig table and opens the
 * offers' window; requests and purchase results end in a notice naming the method, and the
 * question whether something is free is answered with false.
 */
namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class FreeGoldMgr
{
    public void GetFreeGoldInfo() => NotThereYet.Tell("FreeGoldMgr.GetFreeGoldInfo");

    public bool CanGetFreeGold() => false;

    public void OpenFreeGoldView(bool isBean) => App.WindowManager.Open(WindowConst.FreeGoldWindow);

    public int productId;

    /// <summary>The offer behind a product of the store; 0 when there is none.</summary>
    public int GetPorductId(int appProductId) =>
        ConfigCenter
            .Instance.GetConfig(ConfigConst.FreeGoldConfig)
            .Items("data")
            .FirstOrDefault(offer => offer.Int("appProductid") == appProductId)
            .Int("id");

    public void BuySuccess() => NotThereYet.Tell("FreeGoldMgr.BuySuccess");

    public void BuyFail() => NotThereYet.Tell("FreeGoldMgr.BuyFail");
}

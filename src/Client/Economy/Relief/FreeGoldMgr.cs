namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class FreeGoldMgr
{
    public void GetFreeGoldInfo() => NotThereYet.Tell("FreeGoldMgr.GetFreeGoldInfo");

    public bool CanGetFreeGold() => false;

    public void OpenFreeGoldView(bool isBean) => App.WindowManager.Open(WindowConst.FreeGoldWindow);

    public int productId;

    public void BuySuccess() => NotThereYet.Tell("FreeGoldMgr.BuySuccess");
}

namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class BagManager : Singleton<BagManager>
{
    JsonObject? items;

    public void SetLocalItemCfg(JsonObject cfg) => items = cfg;

    public void ReqInitData(float delay) => NotThereYet.Tell("BagManager.ReqInitData");

    public void OpenBag() => App.WindowManager.Open(WindowConst.BagWindow);

    public long GetItemNum(int itemId) => 0;

    public void SetItemNum(int itemId, long count) => NotThereYet.Tell("BagManager.SetItemNum");

    public JsonNode? GetItemCfgById(int id) => items.Items("itemConfig").FirstOrDefault(item => item.Int("id") == id);

    public void SetBagItems(UserItems items) => NotThereYet.Tell("BagManager.SetBagItems");
}

namespace Lumora.Client.Economy;

/// <summary>One owned item in the bag.</summary>
public sealed class BagItemRender : BaseScrollerListRender
{
    public Image Bg = null!,
        Icon = null!;
    public Text NameTxt = null!,
        CountTxt = null!;

    public int itemId => (data as Item)?.Id ?? 0;

    public override void DataChanged()
    {
        base.DataChanged();
        // Rows are reused: an item without an entry must not look like the row's last one.
        var itemCfg = App.BagManager.GetItemCfgById(itemId);
        Icon.Object.SetActive(itemCfg.Has("icon"));
        DisplayUtils.SetSpriteName(itemCfg.Text("icon"), Icon);
        NameTxt.Value = itemCfg.Text("desc");
        CountTxt.Value = itemCfg == null ? "" : $"{App.BagManager.GetItemNum(itemId)}";
    }

    public void SetSelect(bool selected) => Bg.Sprite = selected ? "info_bg_02" : "info_bg_01";

    void OnClick() => App.WindowManager.GetWindow<BagWindow>(WindowConst.BagWindow)?.SelectItem(itemId);
}

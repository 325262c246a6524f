/*
 * Lists the owned items that are still usable and describes the selected one. Open and each
 * UpdateBagItem event run UpdateView, which refills the list and selects its first item. A clicked
 * row calls SelectItem itself.
 */
namespace Lumora.Client.Economy;

/// <summary>The items that the player owns, and a description of the selected one.</summary>
public sealed class BagWindow : BaseWindow
{
    public SceneObject Content = null!,
        EmptyGroup = null!;
    public Image Icon = null!;
    public Text NameTxt = null!,
        DescTxt = null!;
    public ScrollerList list = null!;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        UpdateView();
        Listen(EventConst.UpdateBagItem, OnUpdateBagItem);
    }

    public void SelectItem(int selectId)
    {
        foreach (var row in list.GetItems().OfType<BagItemRender>())
            row.SetSelect(row.itemId == selectId);
        // An id without a configuration entry still moves the highlight, but the former icon and
        // texts stay.
        if (App.BagManager.GetItemCfgById(selectId) is not { } entry)
            return;
        DisplayUtils.SetSpriteName(entry.Text("icon"), Icon);
        NameTxt.Value = entry.Text("desc", NameTxt.Value);
        DescTxt.Value = entry.Text("info", DescTxt.Value);
    }

    void UpdateView()
    {
        var items = App.BagManager.GetBagItems();
        Content.SetActive(items.Count > 0);
        EmptyGroup.SetActive(items.Count == 0);
        list.SetData(items);
        // GetBagItems sorts by id, so each refresh returns the selection to the lowest id.
        if (items is [var first, ..])
            SelectItem(first.Id);
    }

    void OnUpdateBagItem(object? _) => UpdateView();

    void OnShopBtn() => GameUtils.OpenShop(ShopTabIndex.Exchange);
}

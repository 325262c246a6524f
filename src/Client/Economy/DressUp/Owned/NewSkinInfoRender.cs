namespace Lumora.Client.Economy;

/// <summary>A cell of the wardrobe at the table. The suit list and the item list have templates of their own, so every part is optional.</summary>
public sealed class NewSkinInfoRender : ItemRender
{
    public ClothIcon? icon;
    public Image? bg;
    public Text? name,
        state,
        btnTxt;
    public SceneObject? useFlag,
        btnGroup;
    public PriceRender? priceRender;

    public override void SetData(object? data, int index)
    {
        base.SetData(data, index);
        var item = (UserClothItemData)data!;
        Object.Name = $"item{item.id}";
        name?.Value = item.name;
        icon?.Show(item);
        useFlag?.SetActive(item.isUse);
        state?.Value =
            item.isUse ? "使用中"
            : item.canUse ? "使用"
            : "";
        bg?.Sprite = item.canUse ? "fastskin_bg_01" : "fastskin_bg_02";
        priceRender?.Object.SetActive(!item.canUse && (NewSkinMgr.Instance.CheckCanBuy(item) || item.sellType == GetClothType.Activity));
        priceRender?.SetData(item.sellType, item.price);
        btnGroup?.SetActive(!item.isUse);
        btnTxt?.Value = item.canUse ? "使用" : "";
    }
}

namespace Lumora.Client.Economy;

/// <summary>A cell of the skin shop's grid: the item's name, and its price or that it is owned.</summary>
public sealed class NewSkinRender : NewSkinSuitRender
{
    public SceneObject useFlag = null!;
    public Text state = null!;
    public PriceRender priceRender = null!;

    public override void SetData(UserClothItemData item, NewSkinWindow window)
    {
        base.SetData(item, window);
        nameTxt.Value = item.name;
        Object.GetComponent<BaseButton>()!.Sprite = item.canUse ? "dress-card-owned" : "dress-card";
        useFlag.SetActive(item.isUse);
        state.Value = item.canUse ? "已拥有" : "";
        priceRender.Object.SetActive(!item.canUse);
        priceRender.SetData(item.sellType, item.price);
    }
}

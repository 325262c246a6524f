/*
 * Draws a price as currency icon plus shortened amount: SetData looks both up, hiding the icon
 * when no sprite name is found, and SetTextColor recolours the amount alone.
 */
namespace Lumora.Client.Economy;

/// <summary>A price: the currency's picture and the amount.</summary>
public sealed class PriceRender : Component
{
    public Image icon = null!;
    public Text num = null!;

    public void SetData(GetClothType sellType, int amount)
    {
        icon.Sprite = NewSkinMgr.Instance.GetPriceIconByType(sellType);
        icon.Object.SetActive(icon.Sprite != "");
        num.Value = App.StringUtils.ConvertToChineseUnit(amount);
    }

    public void SetTextColor(string colour) => num.Colour = App.DisplayUtils.GetColor(colour);
}

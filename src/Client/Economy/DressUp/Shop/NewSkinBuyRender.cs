namespace Lumora.Client.Economy;

/// <summary>One price option of the purchase window.</summary>
public sealed class NewSkinBuyRender : Component
{
    public Text desc = null!;
    public SceneObject select = null!;
    public PriceRender price = null!;

    NewSkinBuyWindow attachment = null!;
    int index;

    public void SetData(NewSkinBuyWindow.PriceData data, NewSkinBuyWindow window, int position)
    {
        (attachment, index) = (window, position);
        desc.Value = data.day < 1 ? "永久" : $"{data.day}天";
        price.SetData(data.type, data.num);
    }

    public void Select(bool selected)
    {
        var colour = selected ? "#cc7014" : "#395180";
        select.SetActive(selected);
        desc.Colour = App.DisplayUtils.GetColor(colour);
        price.SetTextColor(colour);
    }

    public void OnClick() => attachment.Select(index);
}

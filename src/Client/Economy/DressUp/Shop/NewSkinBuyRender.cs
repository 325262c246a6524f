/*
 * Shows one price as a card and reports a click by its position, which the window takes as the
 * index of the chosen price. A card doesn't highlight itself: the window calls Select on each
 * card, so the old choice is cleared too.
 */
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
        attachment = window;
        index = position;
        desc.Value = data.day < 1 ? "永久" : $"{data.day}天";
        price.SetData(data.type, data.num);
    }

    public void Select(bool selected)
    {
        select.SetActive(selected);
        desc.Colour = OfOption(selected);
        price.SetTextColor($"{desc.Colour}");
    }

    public void OnClick() => attachment.Select(index);
}

/*
 * Points a hint at the first item card until the player presses anywhere, then stores a flag
 * locally so that it is not shown again. ShowItemGuide looks for the card among the rows already
 * drawn in the list, so the exchange tab has to be filled first. OnFrame ends the hint at the
 * press and, if it landed on the card, passes it on to that row's purchase.
 */
namespace Lumora.Client.Economy;

/// <summary>The one-time hint that points at the first item card.</summary>
public sealed partial class ShopWindow
{
    const string GuideShownKey = "ShowShopItemGuide";

    public SceneObject ItemGuide = null!,
        ItemGuideTouchArea = null!;

    bool showItemGuiding;
    ShopItemRender? guidedRow;

    public void ShowItemGuide()
    {
        if (!this.IsAlive())
            return;
        showItemGuiding = GameUtils.GetLocalStorage(GuideShownKey) != "1";
        ItemGuide.SetActive(showItemGuiding);
        if (!showItemGuiding)
            return;
        var card = exchangeItems.Find(row => row.Int("itemId") > 0);
        guidedRow = list.GetItems().OfType<ShopItemRender>().FirstOrDefault(row => row.Object.ActiveSelf && row.data == card);
        if (guidedRow == null)
            return;
        ItemGuide.Transform.LocalPosition = ItemGuide.Transform.Parent!.ToLocal(guidedRow.Transform.Position);
        ItemGuideTouchArea.Transform.Width = guidedRow.Transform.Width;
    }

    protected override void OnFrame()
    {
        if (!showItemGuiding || !Stage.Host.Input.PrimaryDown)
            return;
        var onCard = App.DisplayUtils.CheckTouchUIRect(Stage.Host.Input.Pointer, ItemGuideTouchArea);
        showItemGuiding = false;
        ItemGuide.SetActive(false);
        // Stored only at the press, so a hint that nobody dismissed comes back next time.
        GameUtils.SetLocalStorage(GuideShownKey, "1");
        if (onCard)
            guidedRow?.OnBuy();
    }
}

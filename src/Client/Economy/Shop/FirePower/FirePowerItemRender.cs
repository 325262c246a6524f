/*
 * Fills the cell of one pack from its configuration entry and starts the payment for it. SetData
 * has to come first, because buying uses the product stored there.
 */
namespace Lumora.Client.Economy;

/// <summary>One fire-power pack: the level that it keeps the coins at, and its price.</summary>
public sealed class FirePowerItemRender : Component
{
    public Image heap = null!;
    public Text goldText = null!,
        priceText = null!;

    AppShopVO shopVO = new();

    public void SetData(JsonNode entry)
    {
        shopVO = AppShopVO.From(entry);
        if (shopVO.CheckValue > 0)
            goldText.Value = App.StringUtils.ConvertToChineseUnit(shopVO.CheckValue);
        // Even an amount of zero gets a picture, as MoneyPicture falls back to one smallest
        // container.
        heap.Sprite = MoneyPicture.OfCoins(shopVO.CheckValue);
        if (shopVO.Cost > 0)
            priceText.Value = $"￥{shopVO.Cost}";
        Statistic.FirePower(Statistic.OfferStep.Shown, shopVO.ProductId);
    }

    void OnBuyBtnClick()
    {
        // A running privilege stops the purchase before any payment or statistic.
        if (App.FirePowerMgr.CheckRemainTime())
        {
            GameUtils.ToastTips("已成功购买!");
            return;
        }
        PayUtils.CommonPay(shopVO);
        Statistic.FirePower(Statistic.OfferStep.Ordered, shopVO.ProductId);
    }
}

using System.Collections;

namespace Lumora.Client.Economy;

/// <summary>What the windows of all gift packs share: finding the product, the countdown, and the purchase.</summary>
public abstract class GiftPackWindow : BaseWindow
{
    const int Seen = 1,
        Ordered = 2,
        Paid = 3;

    public Text countDownText = null!,
        originalPriceText = null!;

    AppShopVO? shopVO;
    Routine? timer;
    long remainCountdown;

    /// <summary>The pack's bonus is beans, not diamonds.</summary>
    protected bool IsBean => shopVO is { FirstExtra: > 0, Type: PayKind.GiftPack or PayKind.OneYuanPack };

    /// <param name="data">The pack's end in Unix seconds, and its gift id.</param>
    public override void Open(object?[] data)
    {
        base.Open(data);
        Listen(EventConst.CommonPaySuccess, OnCommonPaySuccess);
        remainCountdown = Math.Max(0, Args(data).Optional(0, 0L) - PlayerInfoMgr.Instance.GetServerTime(true) / 1000);
        var productId = ProductIdOf(Args(data).Optional(1, 0L));
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.AppShopConfig,
            text => Show(Json.Parse(text).Items("data").LastOrDefault(entry => entry.Int("productId") == productId))
        );
    }

    public override void Close(object?[] data)
    {
        App.PopWindowManager.CloseActivity(PopWindowType.RechargeWindow);
        base.Close(data);
    }

    protected abstract int ProductIdOf(long giftId);

    protected abstract void ShowGoods(JsonNode entry);

    protected void OnBuyBtnClick()
    {
        if (shopVO == null || MatchGuard.RefusesNow())
            return;
        PayUtils.CommonPay(shopVO);
        Report(Ordered);
    }

    void Show(JsonNode? entry)
    {
        if (!this.IsAlive())
            return;
        if (entry == null)
        {
            App.WindowManager.CloseWindow(this);
            return;
        }
        shopVO = AppShopVO.From(entry);
        originalPriceText.Value = entry.Int("oriCost") > 0 ? $"原价:{entry.Int("oriCost")}" : "";
        ShowGoods(entry);
        Report(Seen);
        StopRoutine(timer);
        timer = StartRoutine(DoCountdown());
    }

    IEnumerator DoCountdown()
    {
        for (; remainCountdown >= 0; remainCountdown--)
        {
            countDownText.Value = "活动结束：" + App.DateUtils.GetFormatBySecond(remainCountdown, 19);
            if (remainCountdown == 0)
                App.MessageCenter.Dispatch(EventConst.UpdateRechargeIcon);
            yield return GetWaitForSeconds(1);
        }
    }

    void OnCommonPaySuccess(object? msg)
    {
        if (shopVO == null || PayUtils.CommonPayInfo?.ProductId != shopVO.ProductId)
            return;
        Report(Paid);
        OnClickClose();
    }

    void Report(int step) => Statistic.NewPlayerBuy(step, shopVO!.ProductId, IsBean ? 1 : 2);
}

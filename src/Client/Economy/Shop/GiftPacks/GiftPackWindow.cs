using System.Collections;

namespace Lumora.Client.Economy;

/// <summary>What the windows of all gift packs share: finding the product, the countdown, and the purchase.</summary>
public abstract class GiftPackWindow : BaseWindow
{
    /// <summary>Seconds to wait after the end, so that the server has certainly passed it too.</summary>
    const float Margin = 1;

    public Text countDownText = null!,
        originalPriceText = null!;

    AppShopVO? shopVO;
    Routine? timer;
    long giftId;

    /// <summary>The offer's end, in Unix seconds.</summary>
    long end;

    /// <summary>The pack's bonus is beans, not diamonds.</summary>
    protected bool IsBean => shopVO is { FirstExtra: > 0, Type: PayKind.GiftPack or PayKind.OneYuanPack };

    long SecondsLeft => Math.Max(0, end - PlayerInfoMgr.ServerSeconds);

    /// <param name="data">The pack's end in Unix seconds, and its gift id.</param>
    public override void Open(object?[] data)
    {
        base.Open(data);
        Listen(EventConst.CommonPaySuccess, OnCommonPaySuccess);
        Listen(HttpMsg.GifePackage, OnOffer);
        end = Args(data).Optional(0, 0L);
        giftId = Args(data).Optional(1, 0L);
        var productId = ProductIdOf(giftId);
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
        Report(Statistic.OfferStep.Ordered);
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
        originalPriceText.Value = entry.Int("oriCost") > 0 ? $"原价:￥{entry.Int("oriCost")}" : "";
        ShowGoods(entry);
        Report(Statistic.OfferStep.Shown);
        StartCountdown();
    }

    void StartCountdown()
    {
        StopRoutine(timer);
        timer = StartRoutine(DoCountdown());
    }

    IEnumerator DoCountdown()
    {
        while (SecondsLeft > 0)
        {
            ShowTimeLeft();
            yield return GetWaitForSeconds(1);
        }
        ShowTimeLeft();
        App.MessageCenter.Dispatch(EventConst.UpdateRechargeIcon);
        InvokeLater(MahjongHttpCmd.GiftPackage, Margin);
    }

    void ShowTimeLeft() => countDownText.Value = "活动结束：" + App.DateUtils.GetFormatBySecond(SecondsLeft, DateStyle.Hours);

    /// <summary>Goes on when the pack is offered for longer, and closes when its time is over.</summary>
    void OnOffer(object? answer)
    {
        var offer = Json.Parse(answer).Get("data");
        if (offer.Long("giftId") == giftId && offer.Long("giftData") > end)
        {
            end = offer.Long("giftData");
            StartCountdown();
        }
        else if (SecondsLeft == 0)
            App.WindowManager.CloseWindow(this);
    }

    void OnCommonPaySuccess(object? msg)
    {
        if (shopVO == null || PayUtils.CommonPayInfo?.ProductId != shopVO.ProductId)
            return;
        Report(Statistic.OfferStep.Paid);
        OnClickClose();
    }

    void Report(Statistic.OfferStep step)
    {
        if (shopVO != null)
            Statistic.GiftPack(step, shopVO.ProductId, IsBean);
    }
}

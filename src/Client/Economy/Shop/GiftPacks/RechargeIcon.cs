namespace Lumora.Client.Economy;

/// <summary>The current gift pack at the lobby's edge, with the days that are left.</summary>
public sealed class RechargeIcon : BaseBehaviour
{
    public Image iconImage = null!,
        descImage = null!;
    public SceneObject oneDayObject = null!,
        twoDayObject = null!;

    ReChargeType rechargeType;

    /// <summary>It holds a valid pack.</summary>
    public bool successInit { get; set; }
    public int giftType { get; private set; }
    public long giftId { get; private set; }

    /// <summary>The pack's end, in Unix seconds.</summary>
    public long giftData { get; private set; }

    static long Now => PlayerInfoMgr.ServerSeconds;

    /// <param name="data">The data of the server's answer about the current pack.</param>
    public void SetData(JsonNode? data)
    {
        if (data.Int("giftType") <= 0)
            return;
        giftType = data.Int("giftType");
        // Without an end it is no new pack, and the icon stays as it is.
        if (data.Long("giftData") < 1)
            return;
        giftData = data.Long("giftData");
        if (giftType is PayKind.GiftPack or PayKind.OneYuanPack)
        {
            giftId = data.Long("giftId");
            successInit = true;
            rechargeType = giftType == PayKind.GiftPack ? (ReChargeType)giftId : ReChargeType.GRAZY;
            ShowPack();
            Listen(EventConst.CommonPaySuccess, OnCommonPaySuccess);
            Listen(EventConst.RECHARGE_COMPLETE, OnRechargeComplete);
        }
        if (!successInit)
            return;
        var daysLeft = Math.Max(0, giftData - Now) / DateUtils.Day + 1;
        oneDayObject.SetActive(daysLeft == 1);
        twoDayObject.SetActive(daysLeft == 2);
    }

    /// <param name="onShown">For a window that the player has not asked for, see <see cref="PopWindowManager.Greet"/>.</param>
    public void ShowRechargeWindow(Action? onShown = null)
    {
        var window = rechargeType switch
        {
            ReChargeType.FIRST => WindowConst.FirstRechargeWindow,
            ReChargeType.ADVANCED => WindowConst.AdvancedRechargeWindow,
            ReChargeType.GRATIA => WindowConst.GratiaRechargeWindow,
            ReChargeType.GRAZY => WindowConst.CrazyRechargeWindow,
            _ => null,
        };
        if (window != null)
            GameUtils.OpenRecharge(window, giftData, giftId, onShown);
    }

    void ShowPack()
    {
        iconImage.Sprite = giftType == PayKind.OneYuanPack ? "dt_icon_z_yylb" : "gift-pack-icon";
        descImage.Object.SetActive(giftType == PayKind.GiftPack);
        descImage.Sprite = rechargeType switch
        {
            ReChargeType.FIRST => "wen_02",
            ReChargeType.ADVANCED => "wen_01",
            ReChargeType.GRATIA => "wen_03",
            _ => descImage.Sprite,
        };
    }

    void OnRechargeBtnClick() => ShowRechargeWindow();

    /// <summary>Whatever the player has paid for, it was the first recharge. The next pack can wait for the next visit to the lobby.</summary>
    void OnRechargeComplete(object? body)
    {
        if (successInit && rechargeType == ReChargeType.FIRST)
            App.MessageCenter.Dispatch(EventConst.UpdateRechargeIcon);
    }

    /// <summary>The pack may be sold out now; the server tells which one follows, if any.</summary>
    void OnCommonPaySuccess(object? product)
    {
        if (product is not AppShopVO { Type: PayKind.GiftPack or PayKind.OneYuanPack })
            return;
        App.MessageCenter.Dispatch(EventConst.UpdateRechargeIcon);
        MahjongHttpCmd.GiftPackage();
    }
}

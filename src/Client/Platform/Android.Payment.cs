namespace Lumora.Client.Platform;

/// <summary>
/// A finished payment. Where the host's word is enough, the client shows the goods at once; elsewhere the server is asked. What was bought
/// stands in the records that the shop left when it sent the order.
/// </summary>
public static partial class Android
{
    static void OnPaid(string order)
    {
        // The host may tell it again; the goods come once.
        if (!Stage.Current.Single<Orders>().Done.Add(order))
            return;
        var table = App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game);
        if (table != null)
            (table.CheckPayResultNum, table.AndroidOrderId) = (0, order);
        foreach (var offer in (string[])[WindowConst.NoLoseWindow, WindowConst.DoubleWindow, WindowConst.FirePowerWindow])
            if (App.WindowManager.IsShow(offer))
                App.WindowManager.Close(offer);

        if (GetChannel() is not (AndroidChannel.YINGYONGBAO or AndroidChannel.OFFICIAL))
        {
            MahjongHttpCmd.CheckPayResult(GetChannel() == AndroidChannel.HUAWEI ? OrderOfStore(order) : order);
            GameUtils.ShowTipsTips("正在查询支付结果，请稍后...");
            return;
        }
        GameUtils.HideTipsTips();
        TimerManager.Instance.doOnce(1500, TellPaid);
        if (table?.ProductInfo is { } product)
            Credit(product);
        if (PayUtils.CommonPayInfo is { } item)
            Credit(item);
        if (PayUtils.CommonPayInfo2 is { } recharge)
            Credit(recharge);
        App.MessageCenter.Dispatch(EventConst.RECHARGE_COMPLETE);
    }

    static void TellPaid() => GameUtils.ToastTips("充值成功");

    /// <summary>This store wraps the order's number in JSON; a text that is none is the number itself.</summary>
    static string OrderOfStore(string text) => Json.Parse(text.Replace("\\", "")).Text("orderNo", text);

    /// <summary>Something from a list of products.</summary>
    static void Credit(JsonNode product)
    {
        var quick = QuickStartNewMgr.Instance;
        if (quick.GetGoldNum > 0)
        {
            Wallet.Current.Add(RewardType.Diamond, product.Long("extra"));
            Wallet.Current.Add(RewardType.Coin, quick.GetGoldNum);
        }
        if (App.FreeGoldMgr.productId > 0)
        {
            if (product.Has("awardType") && product.Has("awardNum"))
                Give((RewardType)product.Int("awardType"), product.Long("awardNum"));
            App.FreeGoldMgr.BuySuccess();
        }
        GameUtils.UpdateCoin();
        quick.OnGetGoldCb(0, RewardType.Coin, null);
        GoldBrokenWindow.OnPaid();
        ShopWindow.OnPaid();
        if (product.Int("type") is not (21 or 22))
            return;
        var offer = Statistic.GetVO(StatisticEnum.NoLoseOrDouble);
        (offer.value1, offer.value3) = (2, 1);
        Statistic.SetVO(StatisticEnum.NoLoseOrDouble, offer);
        Statistic.NoLoseOrDouble();
    }

    /// <summary>An offer with its own window.</summary>
    static void Credit(AppShopVO item)
    {
        if (item.Type != 30)
            Give(item.Type is 28 or 29 ? RewardType.Bean : RewardType.Coin, item.Num);
        if (item.Type is >= 26 and <= 29 && item.Extra > 0)
            Wallet.Current.Add(RewardType.Ticket, item.Extra);
        if (item.Type is 23 or 24)
            Give(RewardType.Bean, item.FirstExtra);
        if (item.Type is 26 or 29)
            Statistic.GameResurrection(2, 2, item.ProductId, 3);
        if (item.Type == 28)
            ShowThenPlay(new(RewardType.Bean, item.Num), play: true);
        GameUtils.UpdateCoin();
        App.MessageCenter.Dispatch(EventConst.CommonPaySuccess, item);
    }

    static void Credit(RechargeItem recharge)
    {
        Wallet.Current.Add(RewardType.Ticket, recharge.Ticket - recharge.exVal);
        var beans =
            recharge.scene
            is RechargeScene.PAY_FREE_TICKET_SCENE_SHOP_BEAN
                or RechargeScene.PAY_FREE_TICKET_SCENE_ENTER_GAME_BEAN
                or RechargeScene.PAY_FREE_TICKET_SCENE_RECEIVE_BEAN;
        var kind = beans ? RewardType.Bean : RewardType.Coin;
        Give(kind, recharge.Num);
        Log.Debug($"支付：{recharge.scene}");
        ShowThenPlay(
            new(kind, recharge.Num),
            recharge.scene is RechargeScene.PAY_FREE_TICKET_SCENE_ENTER_GAME_COIN or RechargeScene.PAY_FREE_TICKET_SCENE_ENTER_GAME_BEAN
        );
        GameUtils.UpdateCoin();
        App.MessageCenter.Dispatch(EventConst.CommonPaySuccess2, recharge);
    }

    static void Give(RewardType kind, long amount)
    {
        if (kind is RewardType.Coin or RewardType.Diamond or RewardType.Bean)
            Wallet.Current.Add(kind, amount);
    }

    static void ShowThenPlay(RewardInfo reward, bool play)
    {
        if (play)
            App.AlmsMgr.SetAlmsCloseFunc(QuickStartNewMgr.Instance.QuickStart);
        App.WindowManager.Open(WindowConst.ClaimReward, reward);
    }

    sealed class Orders
    {
        public readonly HashSet<string> Done = [];
    }
}

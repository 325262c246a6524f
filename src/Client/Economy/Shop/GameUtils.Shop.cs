namespace Lumora.Client.Helpers;

/// <summary>Opens the shop's windows, once their configuration has been fetched.</summary>
public static partial class GameUtils
{
    public static void OpenShopBuy(int id, int count, int scene) =>
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.ItemConfig,
            text =>
            {
                App.BagManager.KeepConfig(Json.Parse(text));
                App.WindowManager.Open(WindowConst.ShopBuyWindow, id, count, scene);
            }
        );

    public static void OpenShop(ShopTabIndex tab) =>
        OpenShop(
            tab switch
            {
                ShopTabIndex.Gold => 0,
                ShopTabIndex.Ticket => 1,
                _ => (int)tab,
            }
        );

    /// <param name="type">What to show: 0 coins, 1 premium currency, 2 beans, 3 the exchange tab. Templates number their buttons so.</param>
    /// <param name="scene">See <see cref="ShopWindow.scene"/>.</param>
    public static void OpenShop(int type, int scene = -1)
    {
        ShopWindow.scene = scene;
        ConfigCenter.Instance.GetConfigByNameList(
            [ConfigConst.ShopConfig, ConfigConst.ItemConfig],
            texts =>
            {
                if (texts.TryGetValue(ConfigConst.ShopConfig, out var shop))
                    KeepShop(Json.Parse(shop));
                if (texts.TryGetValue(ConfigConst.ItemConfig, out var items))
                    App.BagManager.KeepConfig(Json.Parse(items));
                App.WindowManager.Open(WindowConst.ShopWindow, GetLocalShopCfg(), type);
            },
            false
        );
    }

    /// <param name="windowConst">The pack's window.</param>
    /// <param name="time">The pack's end, in Unix seconds.</param>
    /// <param name="giftId">The pack.</param>
    /// <param name="onShown">For a window that the player has not asked for, see <see cref="PopWindowManager.Greet"/>.</param>
    public static void OpenRecharge(string windowConst, long time, long giftId, Action? onShown = null) =>
        ConfigCenter.Instance.GetConfigByNameList(
            [ConfigConst.ShopConfig, ConfigConst.ItemConfig, ConfigConst.AppShopConfig],
            _ =>
            {
                var centre = ConfigCenter.Instance;
                if (centre.GetConfig(ConfigConst.ShopConfig) is JsonObject shop)
                    KeepShop(shop);
                if (centre.GetConfig(ConfigConst.ItemConfig) is JsonObject items)
                    App.BagManager.KeepConfig(items);
                if (centre.GetConfig(ConfigConst.AppShopConfig) is JsonObject appShop)
                    KeepAppShop(appShop);
                if (App.WindowManager.IsShow(windowConst))
                    return;
                App.PopWindowManager.currentRechargeType = windowConst;
                if (onShown == null)
                    App.PopWindowManager.OpenNow(PopWindowType.RechargeWindow, time, giftId);
                else
                    App.PopWindowManager.Greet(PopWindowType.RechargeWindow, onShown, time, giftId);
            },
            false
        );
}

/*
 * Offers one coin pack to match an amount of coins and places the order for it. Open shows the
 * amount and requests the shop's configuration; the callback has ShowPack choose a pack and keep
 * it in ProductInfos, from which OnBuy builds the platform's order. Subclasses supply the pack
 * type to filter by and the scene noted with a purchase.
 */
using System.Text.Json.Nodes;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Sells the smallest coin pack that covers what the last round won or lost, for real money.</summary>
public abstract class RoundPackWindow : BaseWindow
{
    public Text BuyBtnTxt = null!,
        ExtraTipsTxt = null!,
        goldTxt = null!;
    public Image heap = null!;
    public ArtNumber Num = null!;
    public SceneObject ExtraTips = null!;

    /// <summary>
    /// Null until ShowPack has found a pack; OnBuy does nothing while it is.
    /// </summary>
    JsonNode? ProductInfos;

    /// <summary>The "type" of its packs in the app shop.</summary>
    protected abstract int PackType { get; }

    /// <summary>The <see cref="FirstBuyScene"/> of a purchase here.</summary>
    protected abstract int Origin { get; }

    /// <param name="datas">The coins won or lost, without sign.</param>
    public override void Open(object?[] datas)
    {
        base.Open(datas);
        var gold = (long)Args(datas).Optional(0, 0f);
        goldTxt.Value = App.StringUtils.ConvertToChineseUnit(gold);
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.AppShopConfig,
            text =>
            {
                // The text may arrive after the window is destroyed, when there is nothing left to
                // fill.
                if (this.IsAlive())
                    ShowPack(Json.Parse(text).Get("data"), gold);
            }
        );
    }

    void ShowPack(JsonNode? shop, long gold)
    {
        // A JsonNode can have only one parent, so the shop, still part of the parsed document, is
        // cloned before it goes into a new object.
        GameUtils.SetLocalAppShopCfg(new JsonObject { ["appShopConfig"] = shop?.DeepClone() });
        var packs = shop.Items().Where(entry => entry.Int("type") == PackType).ToList();
        // Takes the first match, which is the smallest only if the shop lists its packs by rising
        // num. With 100, 500 and 1000, an amount of 300 gets 500; 5000, which none covers, gets
        // the last.
        ProductInfos = packs.Find(pack => pack.Long("num") >= gold) ?? packs.LastOrDefault();
        if (ProductInfos is not { } product)
        {
            App.WindowManager.CloseWindow(this);
            return;
        }
        BuyBtnTxt.Value = "￥" + product.Text("cost");
        var coins = product.Long("num");
        Num.SetText(App.StringUtils.ConvertToChineseUnit(coins));
        heap.Sprite = MoneyPicture.OfCoins(coins);
        ExtraTips.SetActive(product.Int("appTips") != 0);
        ExtraTipsTxt.Value = $"多送{product.Text("appTips")}%";
        Statistic.RoundPackOffered(won: PackType == PayKind.Double, product.Int("cost"), Room?.serverId ?? 0);
    }

    void OnBuy()
    {
        if (ProductInfos is not { } product)
            return;
        var id = product.Int("productId");
        var storeId = product.Int("appProductid");
        var cost = product.Int("cost");
        TAUtils.Recharge_click(id, cost, PayKind.NoLoseOrDouble, -1);
        switch (App.DeviceManager.GetRunningPlatform())
        {
            case RunningPlatform.Android:
                GameUtils.product = product;
                PayUtils.SendProductOrder(product, storeId, "通用礼包", cost, PayUtils.PayType(PayKind.NoLoseOrDouble, $"{id}"));
                GameUtils.ToastTips(PayUtils.Paying);
                break;
            case RunningPlatform.Ios:
                Log.Debug("调用IOS原生支付0");
                // Outside the game view the category is null, and the order's text ends in a bare
                // underscore.
                var category = App.ViewManager.IsShow(ViewConst.GameUI) ? Room?.category : null;
                PayUtils.SendStoreOrder(PayKind.NoLoseOrDouble, storeId, $"{GameContext.Uid}_{id}_{category}");
                Model?.IosProductInfo = product;
                break;
        }
        var purchases = PurchaseManager.Instance;
        purchases.firstBuyScene = Origin;
        purchases.firstBuyPrice = cost;
        purchases.firstBuyId = storeId;
    }
}

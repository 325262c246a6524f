/*
 * Sets up what a player is offered when coins run out: revival, free coins, relief and packs to
 * buy or exchange, along with the tile counter used at the table. Most scenes first load shop rows
 * or seat a table, then store the figures the window shows, and open it last. OfferPack and
 * OfferExchange carry the steps shared by an ordinary scene and its twin with large sums.
 */
namespace Lumora.Client.Samples;

/// <summary>The ways on for a player without coins, and the paid helps at the table.</summary>
static class ReliefSamples
{
    [WindowSample("GameResurrectionWindow", "a noble at a bean table")]
    static void Revive()
    {
        ShopSamples.Prepare();
        SampleTable.SitDown(GameType.TYPE_CRAZYMJ_BUXIPAI, HomeType.GoldGame);
        // The level's limits and the relief amounts are both set before the call below, which is
        // given nothing but the number 15.
        PlayerInfoMgr.Instance.curServerConfigInfo = new()
        {
            level = 1,
            minEnterCoin = 200_000_000,
            maxEnterCoin = 1_000_000_000,
        };
        App.AlmsMgr.reliefData = new()
        {
            freeLifeTotalCount = 1,
            freeLifeBean = 20_000_000,
            freeLifeCoin = 20_000,
        };
        GameUtils.ShowGameRecurrectionWindow(15);
    }

    [WindowSample("GameResurrectionConfirmWindow")]
    static void GiveUp()
    {
        SampleTable.Open(WindowConst.GameResurrectionWindow, 15);
        App.WindowManager.Open(WindowConst.GameResurrectionConfirmWindow);
        // The window has to be open before GetWindow can find it. The hand is seven single tiles
        // and two pongs, 7 + 2 × 3 = 13 tiles in all.
        App.WindowManager.GetWindow<GameResurrectionConfirmWindow>(WindowConst.GameResurrectionConfirmWindow)!
            .ShowHand(Enumerable.Range(1, 7).Select(Tile), [Pong(15), Pong(28)]);

        // Uses the same number for Cid and Sid, so the three tiles of a pong are equal in both.
        static Bean_Card_HandCardInfo Tile(int cid) => new() { Cid = cid, Sid = cid };
        static Bean_Card_FuuroCardInfo Pong(int cid) =>
            new() { Type = (int)FuuroType.Pong, CardList = { Tile(cid), Tile(cid), Tile(cid) } };
    }

    [WindowSample("FreeGoldWindow")]
    static void FreeGold()
    {
        ShopSamples.Prepare();
        var manager = App.FreeGoldMgr;
        var offers = SampleConfigs.Rows(ConfigConst.FreeGoldConfig)!.ToJsonString();
        // The rows are joined in as JSON text. The three closing braces end reliefConfig, data and
        // the outer object, so they must match the braces opened before itemList.
        App.MessageCenter.Dispatch(HttpMsg.GetFreeGoldInfo, """{"data":{"freeCoin":1,"reliefConfig":{"itemList":""" + offers + "}}}");
        manager.OpenFreeGoldView(false);
    }

    [WindowSample("CaiShenJiangLinWindow", At = 1.5f)]
    static void GodOfWealth()
    {
        CaiShenJiangLinMgr.Instance.SetInfo([1, 1_286_000, 3, 0]);
        // The L suffix keeps the sum a long. That matters when an argument travels as an object,
        // because a boxed int cannot be unboxed as a long.
        App.WindowManager.Open(WindowConst.CaiShenJiangLinWindow, 4000L, 0, 0);
    }

    [WindowSample("CaiShenJiangLinWindow", "large sums", At = 1.5f)]
    static void RichGodOfWealth()
    {
        // The second number stays just below 2147483647, the largest int, so it tries the widest
        // sum that still fits that type.
        CaiShenJiangLinMgr.Instance.SetInfo([1, 1_987_654_321, 10, 0]);
        App.WindowManager.Open(WindowConst.CaiShenJiangLinWindow, 987_654_321L, 0, 0);
    }

    [WindowSample("AlmsWindow")]
    static void Alms() => App.WindowManager.Open(WindowConst.AlmsWindow);

    [WindowSample("GetCoinWindow")]
    static void VideoCoins() => App.WindowManager.Open(WindowConst.GetCoinWindow, false);

    [WindowSample("BrokeBuyWindow")]
    static void Buy() => OfferPack(packs => packs.First(pack => pack.Int("type") == PayKind.CoinPack));

    /// <summary>
    /// Looks at coin and bean packs alike and takes the one with the highest Num, where Buy takes
    /// the first coin pack in the list.
    /// </summary>
    [WindowSample("BrokeBuyWindow", "large sums")]
    static void BuyMost() =>
        OfferPack(packs =>
            packs.Where(pack => AppShopVO.From(pack).Type is PayKind.CoinPack or PayKind.BeanPack).MaxBy(pack => AppShopVO.From(pack).Num)
        );

    static void OfferPack(Func<JsonArray, JsonNode?> choose)
    {
        ShopSamples.Prepare();
        var packs = (JsonArray)SampleConfigs.Rows(ConfigConst.AppShopConfig)!;
        // A JSON node can have only one parent, so the rows must not belong to another object when
        // they are put in here. The pack is then chosen from this same array, so the window's
        // product is one of those just stored.
        GameUtils.SetLocalAppShopCfg(new JsonObject { ["appShopConfig"] = packs });
        App.WindowManager.Open(WindowConst.BrokeBuyWindow, choose(packs).Int("productId"), 0, "前往低级场");
    }

    [WindowSample("BrokeExchangeWindow")]
    static void Exchange() => OfferExchange(GameType.TypeTuiDaoHu, 12011);

    [WindowSample("BrokeExchangeWindow", "large sums")]
    static void ExchangeMost() => OfferExchange(GameType.TYPE_CRAZYMJ_BUXIPAI, 14106, 6_800_000_000);

    /// <summary>
    /// Without an entry sum, null goes on to WantRoom. The sum is a long because the large scene
    /// asks for 6,800,000,000, more than an int can hold.
    /// </summary>
    static void OfferExchange(GameType game, int product, long? entry = null)
    {
        GoldSamples.WantRoom(10, game, 2, entry);
        App.WindowManager.Open(WindowConst.BrokeExchangeWindow, product, 0, "前往低级场");
    }

    [WindowSample("CardRecordWindow")]
    static void Counter()
    {
        SampleTable.Overlay(GameType.TypeTuiDaoHu, HomeType.GoldGame);
        // Replaces the table's rules after the overlay has created the room and before the window
        // opens: all suits, honors and eight flowers are in play.
        TableNow.Model!.homeInfo!.HomeConfig = """{"hasPin":true,"hasMan":true,"hasSou":true,"hasHonors":true,"flowerCount":8}""";
        App.WindowManager.Open(WindowConst.CardRecordWindow);
    }

    [WindowSample("CardRecordBuyWindow")]
    static void BuyCounter()
    {
        ShopSamples.Prepare();
        App.WindowManager.Open(WindowConst.CardRecordBuyWindow);
    }

    [WindowSample("CardRecordUseWindow")]
    static void UseCounter() => App.WindowManager.Open(WindowConst.CardRecordUseWindow);
}

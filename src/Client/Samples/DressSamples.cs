/*
 * Shows the dress-up windows with a prepared catalogue and wallet. Samples pass their opening step
 * to Open as an action, which loads the items, answers the question about the player's dress, runs
 * the step and answers again. FullPreview and Announcement open their windows without this
 * preparation.
 */
namespace Lumora.Client.Samples;

/// <summary>The dress-up windows, with the local server's catalogue.</summary>
static class DressSamples
{
    /// <summary>
    /// The id of the item that Catalogue gives long texts; samples that show long words ask for it
    /// by this id.
    /// </summary>
    const int LongNamed = 310001;

    [WindowSample("NewSkinWindow")]
    static void Suits() => Open(() => NewSkinMgr.Instance.OpenWindow());

    [WindowSample("NewSkinWindow", "long words")]
    static void Desks() => Open(() => NewSkinMgr.Instance.OpenWindow(Item(LongNamed)));

    [WindowSample("NewSkinBuyWindow")]
    static void ThreePrices() => Open(() => NewSkinMgr.Instance.OpenBuyWindow(Item(101002)));

    [WindowSample("NewSkinBuyWindow", "one price, long words")]
    static void OnePrice() => Open(() => NewSkinMgr.Instance.OpenBuyWindow(Item(LongNamed)));

    [WindowSample("NewSkinInfoWindow")]
    static void Wardrobe() => Open(() => App.WindowManager.Open(WindowConst.SkinInfoWindow));

    [WindowSample("PreviewWindow")]
    static void FullPreview() => App.WindowManager.Open(WindowConst.PreviewWindow, "", NewSkinMgr.HehuaDeskId);

    [WindowSample("NewDressWindow")]
    static void Announcement() => App.WindowManager.Open(WindowConst.NewDressWindow);

    [WindowSample("UserClothContent")]
    static void Panel() => Open(() => Place("UserClothContent"));

    [WindowSample("NewSkinInfoPreview")]
    static void FlatPreview() => Open(() => Place("NewSkinInfoPreview").GetComponent<NewSkinInfoPreview>()!.SetData(Item(LongNamed)));

    /// <summary>
    /// Finds an item only after the catalogue is loaded, hence the calls inside the lambdas given
    /// to Open.
    /// </summary>
    static UserClothItemData Item(int id) => UserClothMgr.Instance.GetItem(id)!;

    /// <summary>
    /// Panels that are no windows of their own are put under the object tagged UICanvas, which must
    /// exist.
    /// </summary>
    static SceneObject Place(string template) => Templates.Instantiate(template, Stage.Current.FindTag("UICanvas")!.Transform);

    /// <summary>The server's items with their pictures; one of them gets long texts and a high price.</summary>
    static JsonObject Catalogue()
    {
        var items = (JsonArray)SampleConfigs.Rows("cloth_config")!;
        // The rows are changed in place: the picture names of all items become addresses, and then
        // all but LongNamed are skipped.
        foreach (var item in items.OfType<JsonObject>())
        {
            foreach (var key in (string[])["icon", "appIcon", "preUrl"])
                item[key] = SamplePictures.Url(item.Text(key));
            if (item.Int("id") != LongNamed)
                continue;
            (item["name"], item["fullName"]) = ("踏雪寻梅暗香浮动", "踏雪寻梅暗香浮动月黄昏牌桌");
            item["appDes"] = "疏影横斜水清浅，暗香浮动月黄昏。霜禽欲下先偷眼，粉蝶如知合断魂。";
            (item["sellType"], item["price"], item["time"], item["morePriceTime"]) = (5, 12_000_000, 365, "");
        }
        return new() { ["data"] = items };
    }

    static void Open(Action open)
    {
        var login = PlayerInfoMgr.Instance.loginData;
        login.wallet.Set(RewardType.Coin, 1_286_000);
        login.wallet.Set(RewardType.Diamond, 1280);
        login.wallet.Set(RewardType.Ticket, 66);
        // The order matters: the catalogue must be in place before the action runs, since Item
        // looks it up while the action runs, not when the lambda is made.
        UserClothMgr.Instance.InitWithConfig(Catalogue());
        UserClothMgr.Instance.OnRefresh(null, true);
        Answer();
        open();
        // Answers a second time for listeners that the opened window has added; the first answer
        // came before they existed.
        Answer();

        // The dress is an empty JSON object held as text. Four dollar signs are needed because the
        // answer ends in three literal closing braces.
        static void Answer() =>
            App.MessageCenter.Dispatch(
                HttpMsg.GetClothInfo,
                $$$$"""{"code":0,"data":{"dressInfo":{"dress":"{}","avtarUrl":"{{{{SamplePictures.Face()}}}}"}}}"""
            );
    }
}

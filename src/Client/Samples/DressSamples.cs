namespace Lumora.Client.Samples;

/// <summary>The dress-up windows. Item pictures come from the server, so they are missing here; the script dress-up shows them.</summary>
static class DressSamples
{
    const string Catalogue = """
        {"data":[
        {"id":101002,"type":6,"name":"荷塘月色","sellType":3,"price":300,"time":30,"appVersion":"1","suitId":"[301001,901001]","morePriceTime":"3,780,90,3,1980,-1"},
        {"id":301001,"type":3,"name":"荷花","appDes":"坐在月下的荷塘边","sellType":3,"price":120,"time":30,"appVersion":"1","masterSuit":101002},
        {"id":901001,"type":9,"name":"荷花","sellType":3,"price":80,"time":30,"appVersion":"1","masterSuit":101002},
        {"id":300000,"type":3,"sort":9,"name":"默认","appDes":"陪你打了无数圈的老桌布","appVersion":"1"},
        {"id":100000,"type":1,"name":"默认","appDes":"朴素大方的头像框","appVersion":"1"},
        {"id":310001,"type":3,"name":"踏雪寻梅暗香浮动","fullName":"踏雪寻梅暗香浮动月黄昏桌布","sellType":5,"price":12000000,"time":365,"appVersion":"1",
         "appDes":"疏影横斜水清浅，暗香浮动月黄昏。霜禽欲下先偷眼，粉蝶如知合断魂。"}]}
        """;

    [WindowSample("NewSkinWindow")]
    static void Suits() => Open(() => NewSkinMgr.Instance.OpenWindow());

    [WindowSample("NewSkinWindow", "long words")]
    static void Desks() => Open(() => NewSkinMgr.Instance.OpenWindow(Item(310001)));

    [WindowSample("NewSkinBuyWindow")]
    static void ThreePrices() => Open(() => NewSkinMgr.Instance.OpenBuyWindow(Item(101002)));

    [WindowSample("NewSkinBuyWindow", "one price, long words")]
    static void OnePrice() => Open(() => NewSkinMgr.Instance.OpenBuyWindow(Item(310001)));

    [WindowSample("NewSkinInfoWindow")]
    static void Wardrobe() => Open(() => App.WindowManager.Open(WindowConst.SkinInfoWindow));

    [WindowSample("PreviewWindow")]
    static void FullPreview() => App.WindowManager.Open(WindowConst.PreviewWindow, "", NewSkinMgr.HehuaDeskId);

    [WindowSample("NewDressWindow")]
    static void Announcement() => App.WindowManager.Open(WindowConst.NewDressWindow);

    [WindowSample("UserClothContent")]
    static void Panel() => Open(() => Place("UserClothContent"));

    [WindowSample("NewSkinInfoPreview")]
    static void FlatPreview() => Open(() => Place("NewSkinInfoPreview").GetComponent<NewSkinInfoPreview>()!.SetData(Item(310001)));

    static UserClothItemData Item(int id) => UserClothMgr.Instance.GetItem(id)!;

    static SceneObject Place(string template) => Templates.Instantiate(template, Stage.Current.FindTag("UICanvas")!.Transform);

    static void Open(Action open)
    {
        UserClothMgr.Instance.InitWithConfig(Json.Parse(Catalogue));
        UserClothMgr.Instance.OnRefresh(null, true);
        Answer();
        open();
        Answer();

        static void Answer() => App.MessageCenter.Dispatch(HttpMsg.GetClothInfo, """{"code":0,"data":{"dressInfo":{"dress":"{}"}}}""");
    }
}

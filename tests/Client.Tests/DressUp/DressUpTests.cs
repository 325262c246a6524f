/*
 * Checks the wardrobe, its shop windows, the skins of table and tiles, and the blessings. Each
 * test that needs a running client makes its own Game or Shopper and disposes it at the end.
 * Server answers are dispatched by hand through Answer and Own, so they take effect at once, and
 * the tests then read the managers, the windows or the scene. Prices and blessing costs are
 * checked directly on their data.
 */
using System.Text.Json.Nodes;
using Lumora.Client.Tests.Shop;
using Lumora.Engine.World;

namespace Lumora.Client.Tests.DressUp;

public sealed class DressUpTests
{
    static UserClothMgr Wardrobe => UserClothMgr.Instance;

    /// <summary>
    /// The dress is JSON inside a JSON string, so it is escaped here and the reader has to parse it
    /// a second time. A code other than 0 makes the answer a refusal.
    /// </summary>
    static void Answer(string command, string dress, int code = 0) =>
        App.MessageCenter.Dispatch(
            command,
            new JsonObject
            {
                ["code"] = code,
                ["data"] = new JsonObject { ["dressInfo"] = new JsonObject { ["dress"] = dress } },
            }.ToJsonString()
        );

    /// <summary>
    /// Asks for a refresh first, then gives the answer itself, so what the player owns is known
    /// when this returns.
    /// </summary>
    static void Own(string dress)
    {
        Wardrobe.OnRefresh(null, true);
        Answer(HttpMsg.GetClothInfo, dress);
    }

    [Fact]
    public void A_portrait_that_was_there_before_the_catalogue_gets_its_frame_with_it()
    {
        using var game = new Game();
        const string url = "https://pictures/frame.png";
        GameContext.Uid = 7;
        var portrait = new SceneObject("portrait").AddComponent<AvatarFrame>();
        var frame = portrait.frame = portrait.Object.AddComponent<AsyncImage>();
        portrait.SetOwnerUid(7);
        game.Frame();
        // Without a catalogue there is no icon to load. Once it arrives, the frame must follow at
        // once: no further frame of the game runs before the next check.
        Assert.Equal("", frame.curUrl);
        Wardrobe.InitWithConfig(JsonNode.Parse($$"""{"data":[{"id":100000,"type":1,"icon":"{{url}}","appVersion":"3.0.0"}]}"""));
        Assert.Equal(url, frame.curUrl);
    }

    [Fact]
    public void A_worn_suit_reaches_the_table_and_announces_the_desk_once()
    {
        using var shopper = new Shopper();
        // The numbers are the owned items, each with the time it ends; -1 means that it never
        // does.
        const string dress = """{"301001":-1,"901001":-1,"1001001":-1,"1101001":-1,"tc":301001,"cd":901001,"eo":1001001,"eh":1101001}""";
        List<object?> changes = [];
        App.MessageCenter.AddListener(EventConst.CLOTH_DESK_CHANGE, changes.Add);
        Own(dress);
        // The same answer again must not count as a change. The one event carries the desk before
        // and the desk after.
        Own(dress);
        Assert.Equal([MahjongDeskType.Default, MahjongDeskType.Hehua], Assert.IsType<List<MahjongDeskType>>(Assert.Single(changes)));
        Assert.Equal(101002, PlayerInfoMgr.Instance.loginData.userInfo.su);
        Assert.Equal(("desk/hehua", "lotus-win"), (App.AdornManager.GetMahjongDeskABName(), App.AdornManager.HuPaiEffect));
        // An item that is owned for ever can't be bought again.
        Assert.False(NewSkinMgr.Instance.CheckCanBuy(Wardrobe.GetItem(301001)!));
    }

    [Theory]
    [InlineData(901003, TileSkin.Heart, "card/hehua", "Art3D/Card/FBX/Default/Card_HeHua_81")]
    [InlineData(7, TileSkin.Jade, "card/default", "Art3D/Card/FBX/Default/Card_Default_81")]
    public void A_tile_back_finds_its_model_and_every_face(int id, TileSkin skin, string meshBundle, string redDragon)
    {
        using var shopper = new Shopper();
        var skins = NewSkinMgr.Instance;
        Assert.Equal(skin, skins.GetMahjongPrefab(id).Skin);
        Assert.Equal(35, SkinLibrary.LoadMesh(meshBundle, redDragon)?.Card);
        // Compares face by face: each mesh must be that of the card asked for, in the same order.
        // 38 is none of these faces and falls back to card 1; a material outside the enum gives
        // null instead of failing.
        Assert.Equal(TileFace.Cards, TileFace.Cards.Select(cid => skins.GetMahjongMesh(id, cid).Card));
        Assert.Equal(1, skins.GetMahjongMesh(id, 38).Card);
        Assert.Null(skins.GetMahjongMaterial(id, (MahjongCardMaterialType)9));
    }

    [Fact]
    public void A_long_effect_in_a_preview_restarts_before_its_end()
    {
        using var shopper = new Shopper();
        var (skins, view) = (NewSkinMgr.Instance, new SceneObject("preview").AddComponent<SolidView>().Object);
        view.AddComponent<SkinStage>().ShowEffect(skins.GetCardHuEffectAbName(1101001), skins.GetCardHuEffectPath(1101001), 1);
        shopper.Game.Advance(2);
        var effect = view.GetComponentsInChildren<EffectModel>().Single();
        Assert.Equal("lotus-win", effect.Clip);
        // Played through, the effect would stand near two seconds. A time below 0.55 shows that it
        // began anew, and Single that the earlier run did not stay beside it.
        Assert.InRange(effect.Time, 0.2f, 0.55f);
    }

    [Fact]
    public void An_expired_suit_stands_for_its_members_and_is_asked_about_again_only_after_a_renewal()
    {
        using var shopper = new Shopper();
        // All these items ended at time 5, long ago. Four of them make up the suit 101002, which
        // is listed in their place; 300002 belongs to no suit and stands for itself.
        const string expired = """{"301001":5,"901001":5,"1001001":5,"1101001":5,"300002":5}""";
        Own(expired);
        Assert.Equal([101002, 300002], Wardrobe.GetExpiredSkin().Select(item => item.id));
        // A tuple is evaluated from left to right: the first call asks the player and holds the
        // callback back, the second goes on at once. After a renewal the same expiry is news
        // again.
        Assert.Equal((false, true), (GoesOn(), GoesOn()));
        Own("""{"300002":-1}""");
        Own(expired);
        Assert.False(GoesOn());

        // Tells whether the callback ran during the call, that is, whether no question stood in
        // the way.
        static bool GoesOn()
        {
            var went = false;
            Wardrobe.TryPopExpiredTips(() => went = true);
            return went;
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_refused_or_lost_purchase_leaves_the_window_open_and_ready(bool lost)
    {
        using var shopper = new Shopper();
        Wallet.Current.Set(RewardType.Ticket, 100);
        var window = App.WindowManager.Open<NewSkinBuyWindow>(NewSkinMgr.NewSkinWindow.BuyWindow, Wardrobe.GetItem(310001))!;
        window.OnClick();
        Assert.True(Wardrobe.IsBuying);
        // A lost request comes back as an error that names its command. The refusal even lists the
        // item as owned, and the client must not believe it because of the code.
        if (lost)
            App.MessageCenter.Dispatch(HttpMsg.HttpError, HttpMsg.BUY_CLOTH);
        else
            Answer(HttpMsg.BUY_CLOTH, """{"310001":-1}""", code: 1401);
        Assert.Equal((false, false), (Wardrobe.IsBuying, Wardrobe.GetItem(310001)!.canUse));
        Assert.True(App.WindowManager.IsShow(NewSkinMgr.NewSkinWindow.BuyWindow));
    }

    [Fact]
    public void A_suit_can_be_bought_by_a_player_who_owns_its_chosen_part_for_ever()
    {
        using var shopper = new Shopper();
        NewSkinMgr.Instance.OpenWindow();
        // The answer arrives with the window already open. The player then owns this part, so what
        // the shop can still sell him is the whole suit: it changes to that tab and its button
        // says so.
        Answer(HttpMsg.GetClothInfo, """{"301001":-1}""");
        var shop = App.WindowManager.GetWindow<NewSkinWindow>(NewSkinMgr.NewSkinWindow.MainWindow)!;
        shop.SelectItem(Wardrobe.GetItem(301001));
        Assert.Equal((NewSkinWindow.NewSkinTab.套装, "购买套装"), (shop.curTab, shop.preview.btnText.Value));
    }

    [Fact]
    public void The_grid_scrolls_only_while_it_is_taller_than_its_view()
    {
        using var shopper = new Shopper();
        NewSkinMgr.Instance.OpenWindow();
        shopper.Game.Advance(1);
        var grid = App.WindowManager.GetWindow<NewSkinWindow>(NewSkinMgr.NewSkinWindow.MainWindow)!;
        grid.OnClickTab(NewSkinWindow.NewSkinTab.牌桌);
        // Fills the grid with the same item as often as wanted, since just the number of rows
        // matters.
        bool Scrolls(int count)
        {
            grid.skinList.SetData([.. Enumerable.Repeat(Wardrobe.GetItem(310001)!, count)], ClothType.Desk, grid);
            return grid.skinList.list.Vertical;
        }
        // Six items fit and eight do not. The call with eight runs last, so these are the ones
        // that the resizing below works with: in the taller window they fit, and back at 720 they
        // scroll again.
        Assert.Equal((false, true), (Scrolls(6), Scrolls(8)));
        shopper.Game.Resize(1280, 1024);
        shopper.Game.Frame();
        Assert.False(grid.skinList.list.Vertical);
        shopper.Game.Resize(1280, 720);
        shopper.Game.Frame();
        Assert.True(grid.skinList.list.Vertical);
    }

    /// <summary>
    /// The list holds groups of three with the amount in the middle: 3,600,90 adds 600. The base
    /// price counts as the first, so the 9 of a third group is left out. An amount that can't be
    /// read ends the list, and the 1200 behind it is not offered.
    /// </summary>
    [Theory]
    [InlineData("", "200")]
    [InlineData("3,600,90,3", "200 600")]
    [InlineData("3,600,90,3,1200,-1,3,9,9", "200 600 1200")]
    [InlineData("3,x,90,3,1200,-1", "200")]
    public void An_item_has_at_most_three_whole_prices(string more, string amounts)
    {
        using var shopper = new Shopper();
        var item = new ClothData(new JsonObject { ["price"] = 200, ["morePriceTime"] = more });
        Assert.Equal(amounts, string.Join(' ', NewSkinBuyWindow.PricesOf(item).Select(price => price.num)));
    }

    /// <summary>
    /// The uses so far choose one tier for the whole purchase: up to one use costs 10, from the
    /// second on 20, and nine uses stay at the last tier. Three at two uses cost 3 × 20 = 60; three
    /// with the first one free cost 2 × 10 = 20. The broken entry is skipped.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 1, 0)]
    [InlineData(1, 0, 3, 20)]
    [InlineData(0, 1, 1, 10)]
    [InlineData(0, 2, 3, 60)]
    [InlineData(0, 9, 1, 20)]
    public void A_blessing_costs_its_tier_less_the_free_use(int firstFree, int used, int times, int price)
    {
        var data = new BlessItemData(Json.Parse($$"""{"price":"10:2,broken,20:5","firstFree":{{firstFree}}}""")) { useNum = used };
        Assert.Equal(price, data.GetPrice(times));
    }

    [Fact]
    public void A_blessing_whose_animation_is_missing_closes_and_calls_back()
    {
        using var shopper = new Shopper();
        var calls = 0;
        // The caller waits for the callback to go on, so it must come although nothing can be
        // played, and exactly once.
        App.WindowManager.Open(WindowConst.BlessPlayWindow, new BlessPlayWindow.Show(1, 1, Direction.Front, () => calls++));
        shopper.Game.Advance(1);
        Assert.Equal((1, false), (calls, App.WindowManager.IsShow(WindowConst.BlessPlayWindow)));
    }

    [Fact]
    public void Without_a_table_a_blessing_is_neither_prepared_nor_reported_as_sent()
    {
        using var shopper = new Shopper();
        // The callback fails the test if it is called at all, so the refusal has to come before
        // anything is prepared.
        Assert.False(BlessMgr.Instance.TryBless(new(BlessMgr.Instance.GetBlessData(618)!, 1, true, (_, _) => Assert.Fail("prepared"))));
    }
}

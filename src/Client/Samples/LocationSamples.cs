/*
 * Sets up the scenes for the location check at the table and for the address windows. The methods
 * marked WindowSample prepare shared state and then open one window or call on a view. The table
 * scenes go through SitDown, which loads configuration rows, sets the player's card count and
 * seats a table whose places differ in distance, address and IP; only after that may a window open
 * or the overlay be used. The address scenes rest on Areas instead, either parsed and handed to
 * the window or wrapped as the answer to a web request.
 */
namespace Lumora.Client.Samples;

/// <summary>The location check's windows and the address forms.</summary>
static class LocationSamples
{
    /// <summary>
    /// Three nested lists: provinces, cities, districts. The cidx pair gives the first and last
    /// index, inclusive, of the entry's children in the next list: 广东 has [0,11] for the twelve
    /// cities, 广州 has [0,7] for the eight districts. Adding or removing a city or district means
    /// changing the pair as well.
    /// </summary>
    const string Areas = """
        [[{"id":"440000","name":"广东","fullname":"广东省","pinyin":["guang"],"cidx":[0,11]},
          {"id":"450000","name":"广西","fullname":"广西壮族自治区","pinyin":["guang"]},
          {"id":"340000","name":"安徽","fullname":"安徽省","pinyin":["an"]},
          {"id":"820000","name":"澳门","fullname":"澳门特别行政区","pinyin":["ao"]},
          {"id":"110000","name":"北京","fullname":"北京市","pinyin":["bei"]},
          {"id":"500000","name":"重庆","fullname":"重庆市","pinyin":["chong"]},
          {"id":"350000","name":"福建","fullname":"福建省","pinyin":["fu"]}],
         [{"id":"440100","name":"广州","fullname":"广州市","pinyin":["guang"],"cidx":[0,7]},
          {"fullname":"深圳市"},{"fullname":"东莞市"},{"fullname":"汕头市"},{"fullname":"惠州市"},{"fullname":"佛山市"},{"fullname":"湛江市"},
          {"fullname":"揭阳市"},{"fullname":"梅州市"},{"fullname":"江门市"},{"fullname":"茂名市"},{"fullname":"中山市"}],
         [{"fullname":"荔湾区","pinyin":["li"]},{"fullname":"越秀区","pinyin":["yue"]},{"fullname":"海珠区","pinyin":["hai"]},
          {"fullname":"天河区","pinyin":["tian"]},{"fullname":"白云区","pinyin":["bai"]},{"fullname":"黄埔区","pinyin":["huang"]},
          {"fullname":"番禺区","pinyin":["pan"]},{"fullname":"花都区","pinyin":["hua"]}]]
        """;

    [WindowSample("GPSMapNewWindow")]
    static void Unlocked() => OpenMap(cards: 2);

    [WindowSample("GPSMapNewWindow", "locked, location refused")]
    static void Locked()
    {
        // The entry under SampleTable.Own exists only after SitDown has filled the map, and it has
        // to be blanked before the window opens. The other players keep their places.
        SitDown(cards: 0).JoinPlayerMap[SampleTable.Own].Position = "";
        App.WindowManager.Open(WindowConst.GPSMapNewWindow, new PbMessage(), true);
    }

    /// <summary>
    /// Starts without cards, so the map opens locked, and then plays the animation on the window
    /// that OpenMap returns.
    /// </summary>
    [WindowSample("GPSMapNewWindow", "unlocking", At = 1)]
    static void Unlocking() => OpenMap(cards: 0).PlayAni();

    [WindowSample("GPSMapWindow")]
    static void OlderMap() => Open(WindowConst.GPSMapWindow, cards: 0);

    [WindowSample("GPSTestWindow", At = 1)]
    static void TestWithCard() => Open(WindowConst.GPSTestWindow, cards: 1);

    [WindowSample("GPSTestWindow", "without a card", At = 1)]
    static void TestWithoutCard() => Open(WindowConst.GPSTestWindow, cards: 0);

    [WindowSample("GPSBuyWindow")]
    static void Buy()
    {
        // SitDown comes first because it also sends the card prices, 10 for one card and 45 for
        // five, and the ticket balance is set before the view opens.
        SitDown(cards: 2);
        Wallet.Current.Set(RewardType.Ticket, 128_600);
        ProtectMgr.Instance.ShowProtectBuyView(ProtectMgr.FromAdd);
    }

    [WindowSample("GPSTipWindow")]
    static void MapHelp() => Open(WindowConst.GPSTipWindow, cards: 0);

    [WindowSample("GPSBuyTipWindow")]
    static void CardHelp() => Open(WindowConst.GPSBuyTipWindow, cards: 0);

    [WindowSample("GameUIView", "the location check warns")]
    static void Warning()
    {
        // Opens no window. SitDown has to run first, because it puts up the overlay whose parts
        // are switched here.
        SitDown(cards: 3);
        TableNow.Overlay!.location.HideGPS();
        TableNow.Overlay.locationTest.ShowGpsWarning();
        TableNow.Overlay.location.ShowGPSUseTip(true);
    }

    [WindowSample("LocationPanel")]
    static void Consent()
    {
        // The answer is in place before the panel is shown, so an area request made on opening
        // already finds it.
        AnswerAreas();
        LocationPanel.Show(null, _ => { });
    }

    [WindowSample("AddressSelectWindow")]
    static void Provinces() => App.WindowManager.Open(WindowConst.AddressSelectWindow, Json.Parse(Areas));

    [WindowSample("AddressSelectWindow", "districts")]
    static void Districts()
    {
        // The window must be open before the event goes out, as the choice is sent only once.
        // Index 0 on both levels means 广东 and 广州 in Areas, the pair with a cidx, so there are
        // districts to list.
        Provinces();
        var areas = new AreaList(Json.Parse(Areas));
        App.MessageCenter.Dispatch(EventConst.OnQuickSelectAddressArea, new CityItemData(areas.Level(0)[0], areas.Level(1)[0]));
    }

    [WindowSample("FillAddressWindow")]
    static void Form() => App.WindowManager.Open(WindowConst.FillAddressWindow, Json.Parse(Areas));

    /// <summary>
    /// Ignores the request it is given, so whatever is asked while this is set gets the area list.
    /// With two dollar signs the single braces are literal and only the double ones insert Areas.
    /// </summary>
    static void AnswerAreas() => Stage.Current.Single<Web>().Answer = _ => WebAnswer.Of($$"""{"status":0,"result":{{Areas}}}""");

    static GPSMapNewWindow OpenMap(int cards)
    {
        SitDown(cards);
        return App.WindowManager.Open<GPSMapNewWindow>(WindowConst.GPSMapNewWindow, new PbMessage(), true)!;
    }

    static void Open(string window, int cards)
    {
        SitDown(cards);
        App.WindowManager.Open(window);
    }

    /// <summary>Top and left sit 35 m apart behind one router.</summary>
    static Bean_Home_HomeInfo SitDown(int cards)
    {
        // The data column holds JSON as text, not as a nested object, so it is written as a
        // string.
        SampleConfigs.SendRows(
            ConfigConst.CommonActivityConfig,
            new JsonObject { ["id"] = LocationConfig.MapDisplay, ["data"] = """{"newDisplay":1}""" },
            new JsonObject { ["id"] = LocationConfig.GreenIcon, ["data"] = """{"green":1}""" }
        );
        SampleConfigs.SendRows(
            ConfigConst.ShopAntiCheatConfig,
            new JsonObject { ["product_name"] = "1张防作弊卡", ["price"] = 10 },
            new JsonObject { ["product_name"] = "5张防作弊卡", ["price"] = 45 }
        );
        PlayerInfoMgr.Instance.loginData.sw.showIP = 1;
        ProtectMgr.Instance.RoundCardNum = cards;
        SampleTable.Overlay(GameType.TypeTuiDaoHu, HomeType.FriendGame);
        (double Latitude, string Address, string Ip)[] places =
        [
            (23.0785, "广东省佛山市", "10.6.0.8"),
            (41.76, "新疆维吾尔自治区巴音郭楞蒙古自治州", "10.85.3.4"),
            (23.125, "广东省广州市", "10.67.1.2"),
            (23.12532, "广东省广州市", "10.67.1.2"),
        ];
        var room = TableNow.Model!.homeInfo!;
        // Pairs seats with places in list order and stops at the shorter list. The last two places
        // share a longitude and differ by 0.00032 degrees of latitude, about 35 m, and have the
        // same IP; the first lies about 5 km south of them.
        foreach (var (seat, place) in TableNow.Model.partnerList!.Zip(places))
        {
            // The position is kept as JSON text, which is why Locked can clear it with an empty
            // string.
            var position = new JsonObject
            {
                ["latitude"] = place.Latitude,
                ["longitude"] = 113.25,
                ["add"] = place.Address,
            };
            // Two maps describe a seat: wind to uid, and uid to player. Both need an entry for the
            // seat to be found either way.
            room.JoinUidMap[seat.DoorWind] = seat.Uid;
            room.JoinPlayerMap[seat.Uid] = new()
            {
                Uid = seat.Uid,
                Nickname = seat.Nickname,
                AvtarUrl = seat.AvtarUrl,
                Ip = place.Ip,
                Position = position.ToJsonString(),
            };
        }
        // These two players are listed whatever the cards argument says; that number counts only
        // for RoundCardNum.
        room.CardUids.Add([SampleTable.Own + 1, SampleTable.Own + 2]);
        return room;
    }
}

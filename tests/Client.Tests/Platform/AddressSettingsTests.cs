/*
 * Checks that an address written into the settings is the one the game really opens or asks. The
 * constructor gives the game a DesktopHost with its own download page and a web server that only
 * writes down the URLs, so nothing here depends on a network. A test sets its addresses first,
 * then sets off the feature, and then reads the opened pages, the recorded requests or a returned
 * text. Where a request is expected, game.Until runs the game until the URL turns up in the shared
 * Requests object.
 */
using Lumora.Desktop.Host;

namespace Lumora.Client.Tests.Platform;

/// <summary>Addresses on their way from the settings to the browser and to the game's requests.</summary>
public sealed class AddressSettingsTests : IDisposable
{
    readonly Game game = new();
    readonly Requests requests = new();

    public AddressSettingsTests()
    {
        HostSettings pages = new() { DownloadPage = "https://get.test/game" };
        game.Stage.Single<HostConnection>().Bridge = new DesktopHost(false, pages);
        game.Stage.Single<Web>().Server = requests;
        Settings.MiniGamePage = "https://mini.test/";
    }

    ClientSettings Settings => game.Stage.Single<ClientSettings>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Pages_open_on_the_hosts_of_the_settings()
    {
        (Settings.WebContentHost, Settings.ServiceChatHost) = ("https://legal.test", "https://chat.test");
        // The order of these four calls is the order of the expected hosts, since Assert.Equal
        // compares the lists position by position.
        GameUtils.ShowParentalSupervision();
        GameUtils.CustomService();
        // This page comes from the HostSettings handed to DesktopHost in the constructor, not from
        // ClientSettings, hence get.test.
        Android.SendToJava(AndroidType.JumpToMarket);
        Android.SendToJava(AndroidType.LaunchMiniGame);
        Assert.Equal(
            ["legal.test", "chat.test", "get.test", "mini.test"],
            ((HeadlessSystem)game.Stage.Host.System).OpenedUrls.Select(url => new Uri(url).Host)
        );
    }

    [Theory]
    [InlineData("https://127.0.0.1", "", "", "")]
    [InlineData("https://chat.test", "cuiling", "020-1234", "在线客服 复制客服号 电话客服")]
    public void Only_what_is_set_up_of_the_customer_service_is_offered(string chat, string account, string phone, string offered)
    {
        (Settings.ServiceChatHost, Settings.ServiceAccount, Settings.ServicePhone) = (chat, account, phone);
        App.WindowManager.Open(WindowConst.FeedBack);
        game.Advance(0.5f);
        Assert.Equal(offered, string.Join(' ', "在线客服 复制客服号 电话客服".Split(' ').Where(name => game.Find(name) != null)));
    }

    [Fact]
    public void Events_pictures_and_shared_links_use_the_hosts_of_the_settings()
    {
        Settings.AnalyticsAddress = "https://events.test";
        Settings.DeliveryHost = "https://pictures.test";
        Settings.ShareDomain = "https://share.test";
        MWStatistic.Instance.SendEvent("1", []);
        // A single event can stay in the queue until a batch is full, so sending is forced here.
        MWStatistic.Instance.CheckSendEvent(true);
        game.Until(() => requests.Hosts.Contains("events.test"), "the event log");
        Assert.StartsWith("https://pictures.test/shop/", GameUtils.GetIconUrl(1, 1));
        Assert.Equal("https://share.test", ShareUtils.Domain);
    }

    [Fact]
    public void Bundles_come_from_the_bundle_host()
    {
        (Settings.UpdateBundles, Settings.BundleHost) = (true, "https://bundles.test");
        GameStart.BeginEmpty();
        // The callback may stay empty, because the recording server never answers and the update
        // cannot finish.
        Assert.True(AssetBundleMgr.Instance.CheckNeedUpdate(() => { }));
        game.Until(() => requests.Hosts.Contains("bundles.test"), "a download");
    }

    [Fact]
    public void Areas_are_asked_of_the_map_address_with_the_map_key()
    {
        (Settings.MapAddress, Settings.MapKey) = ("http://127.0.0.5:81/", "MAP-KEY");
        GameStart.Begin("");
        game.Until(() => App.MainController.hasInit, "the login screen");
        AddressMgr.Instance.GetList();
        // The whole URL is compared: the slash that ends MapAddress must not be doubled, and the
        // key has to arrive in the query.
        game.Until(() => requests.Urls.Contains("http://127.0.0.5:81/ws/district/v1/list?key=MAP-KEY"), "the list of areas");
    }

    [Fact]
    public void The_big_win_window_loads_its_code_from_the_cloud_storage()
    {
        Settings.CloudStorageHost = "http://127.0.0.6";
        App.WindowManager.Open(WindowConst.BigWinShareWindow);
        game.Until(() => requests.Urls.Contains("http://127.0.0.6/share/app/appQrCode.png"), "the picture");
    }

    /// <summary>
    /// The environment becomes the first part of the path: prod turns into game, while gameouter
    /// stands as it is. For localhost the order carries an empty address although a host is set.
    /// </summary>
    [Theory]
    [InlineData("prod", "https://127.0.0.7/game/vmr/doz/pay-result")]
    [InlineData("gameouter", "https://127.0.0.7/gameouter/vmr/doz/pay-result")]
    [InlineData("localhost", "")]
    public void An_order_names_the_host_for_payment_notices(string environment, string expected)
    {
        (Settings.Environment, Settings.PaymentNoticeHost) = (environment, "https://127.0.0.7");
        Assert.Equal(expected, PayUtils.MakeOrder(1, "金币", 600, "").Text("notifyUrl"));
    }

    [Fact]
    public void The_analytics_sdk_is_started_with_its_address()
    {
        Settings.AnalyticsSdkAddress = "https://127.0.0.8";
        var sdk = new PlatformTests.HeardAnalytics();
        // Has to happen before Init, which calls Start on this object and so hands it the address
        // to remember.
        TAUtils.Sdk = sdk;
        TAUtils.Init();
        Assert.Equal("https://127.0.0.8", sdk.Address);
    }

    [Theory]
    [InlineData("prod", "ProductionHost")]
    [InlineData("gameouter", "OuterTestHost")]
    [InlineData("velmorin", "DeveloperHost")]
    public void The_game_starts_on_the_host_of_its_environment(string environment, string entry)
    {
        Settings.Environment = environment;
        // The attribute can carry only constants, so the case names the property and reflection
        // sets it. A name that ClientSettings lacks ends the test with a null reference.
        typeof(ClientSettings).GetProperty(entry)!.SetValue(Settings, "127.0.0.9");
        GameStart.Begin("");
        game.Until(() => App.MainController.hasInit, "the login screen");
        MahjongHttpCmd.GetServer(App.GlobalData.VerClient);
        // Assert.All passes on an empty list, so at least one request must have been made before
        // the hosts are compared.
        game.Until(() => requests.Hosts.Count > 0, "a request");
        Assert.All(requests.Hosts, host => Assert.Equal("127.0.0.9", host));
    }

    /// <summary>Takes every request and answers none.</summary>
    sealed class Requests : IWebServer
    {
        public List<string> Urls { get; } = [];
        public List<string> Hosts => Urls.ConvertAll(url => new Uri(url).Host);

        /// <summary>
        /// True accepts the request, but answered is never called, so the caller goes on waiting
        /// and no reply can change the state under test.
        /// </summary>
        public bool Ask(WebRequest request, Action<WebAnswer> answered)
        {
            Urls.Add(request.Url);
            return true;
        }

        public IWebPeer? Connect(string address, Action<byte[]> received, Action<int, string> closed) => null;
    }
}

/*
 * Checks how the configuration centre fills itself from server answers, pushes and texts that come
 * with the game, and how it hands them to waiting callers. The centre is reached through its
 * singleton, while each test owns a new game that is disposed afterwards. Tests with a server set
 * faults before signing in or entering the lobby, because the configurations are asked for from
 * then on. Tests without one never advance the clock, so their callbacks must have run by the time
 * the call returns.
 */
namespace Lumora.Client.Tests.Net;

public sealed class ConfigurationTests : IDisposable
{
    readonly OnlineGame game = new();

    public void Dispose() => game.Dispose();

    static ConfigCenter Centre => ConfigCenter.Instance;

    [Fact]
    public void Everybody_who_waits_is_served_in_order_and_a_push_outlives_a_late_answer()
    {
        var served = new List<string>();
        game.StartSignIn();
        game.Until(() => GameContext.loginSuccess, "the login");
        // Both callers ask before the configuration is there, so they have to share one request
        // and be served in the order of asking.
        Centre.GetConfigByName(ConfigConst.HomeConfig, _ => served.Add("first"));
        Centre.GetConfigByName(ConfigConst.HomeConfig, _ => served.Add("second"));
        game.Until(() => Centre.HasConfig(ConfigConst.TipsConfig), "the configurations");
        Assert.Equal(["first", "second"], served);
        // The trailing ampersand makes the name match whole, not as the beginning of a longer one.
        Assert.Single(game.Road.Asked, asked => asked.What.Contains("name=home_config&"));

        var room = (int)Centre.GetConfig(ConfigConst.HomeConfig)!["data"]![0]!["serverId"]!;
        game.TestControls.Configure(ConfigConst.TipsConfig, [new JsonObject { ["id"] = 5, ["text"] = "old" }]);
        game.Advance(0.1f);
        Assert.Equal("old", (string)Centre.GetConfigByNameId(ConfigConst.TipsConfig, 5)!["text"]!);
        // The second push has the same id 5, so it must replace the old entry both in the lookup
        // by id and in the text.
        game.TestControls.Configure(ConfigConst.TipsConfig, [new JsonObject { ["id"] = 5, ["text"] = "new" }]);
        game.Advance(0.1f);
        Assert.Equal("new", (string)Centre.GetConfigByNameId(ConfigConst.TipsConfig, 5)!["text"]!);
        Assert.Contains("new", Centre.GetConfigStr(ConfigConst.TipsConfig));
        MahjongHttpCmd.Config(ConfigConst.TipsConfig + "," + ConfigConst.HomeConfig, HttpPriority.Default);
        // Scripted before the clock moves on, so the request just sent gets this answer. It
        // carries "older" for id 5, which must not overwrite the pushed "new".
        game.TestControls.Answer(
            "vmr/config/get",
            JsonNode.Parse("""{"code":0,"data":{"tips_config":{"data":[{"id":5,"text":"older"}]}}}""")
        );
        game.Advance(0.2f);
        Assert.Equal("new", (string)Centre.GetConfigByNameId(ConfigConst.TipsConfig, 5)!["text"]!);
        Assert.True(room > 0);
    }

    [Theory]
    [InlineData(TableServer.PathFault.Silent)]
    [InlineData(TableServer.PathFault.Refused)]
    public void A_lost_answer_is_asked_for_again(TableServer.PathFault fault)
    {
        // Only the first two requests fail; the third try must succeed without anybody asking
        // again, within the 20 seconds allowed below.
        game.TestControls.Fail("vmr/config/get", fault, times: 2);
        game.SignIn();
        game.Until(() => Centre.serverConfig.All(Centre.HasConfig), "the configurations", 20);
    }

    /// <summary>The lobby asks for a dozen at one moment.</summary>
    [Fact]
    public void Requests_that_fail_together_share_one_retry()
    {
        game.TestControls.Fail("vmr/config/get", TableServer.PathFault.Refused);
        game.EnterLobby();
        // Long enough for the whole group to have failed before the server recovers.
        game.Advance(5);
        game.TestControls.Fail("vmr/config/get", TableServer.PathFault.None);
        game.Until(() => Centre.serverConfig.All(Centre.HasConfig), "the configurations");
    }

    [Fact]
    public void Refused_configurations_are_not_asked_for_without_end()
    {
        int Requests() => game.Road.Asked.Count(asked => asked.What.Contains("vmr/config/get"));
        game.TestControls.Fail("vmr/config/get", TableServer.PathFault.Refused);
        game.EnterLobby();
        game.Advance(20);
        // The count starts after 20 seconds of refusals, so the first burst and early retries are
        // left out; from then on ten seconds may bring two requests at most.
        var asked = Requests();
        game.Advance(10);
        Assert.InRange(Requests() - asked, 0, 2);
    }

    [Fact]
    public void A_broken_item_of_a_push_costs_only_itself()
    {
        string? text = null;
        // With a silent server only the push can serve the waiting caller.
        game.TestControls.Fail("vmr/config/get", TableServer.PathFault.Silent);
        Centre.GetConfigByName(ConfigConst.FanConfig, got => text = got);
        // The unreadable item stands first, so a handler that stopped at it would leave the second
        // one undelivered and text null.
        App.SocketMessageHandler.Handle(
            new()
            {
                PushStageConfigChange = new()
                {
                    ConfigList =
                    {
                        new Bean_Stage_ConfigItem { Name = ConfigConst.TipsConfig, Data = "[{" },
                        new Bean_Stage_ConfigItem { Name = ConfigConst.FanConfig, Data = "[1]" },
                    },
                },
            },
            GameSocketType.Game
        );
        Assert.Contains("[1]", text);
        Assert.False(Centre.HasConfig(ConfigConst.TipsConfig));
    }

    [Fact]
    public void What_the_game_brings_along_is_there_at_once()
    {
        string[] own =
        [
            ConfigConst.ChatEmotionConfig,
            ConfigConst.ChatTextConfig,
            ConfigConst.InteractEmotionNewConfig,
            ConfigConst.FriendClubConfig,
        ];
        IReadOnlyDictionary<string, string>? texts = null;
        Centre.GetConfigByNameList(own, got => texts = got, true);
        Assert.Equal(own, texts!.Keys);
        // Reading the list with true as its last argument hands out the texts without storing
        // them; only the single reads below make HasConfig true.
        Assert.All(own, name => Assert.False(Centre.HasConfig(name)));
        foreach (var name in own)
            Centre.GetConfigByName(name, _ => { });
        Assert.All(own, name => Assert.True(Centre.HasConfig(name)));
        Assert.Empty(game.Road.Asked);
    }

    [Fact]
    public void Room_and_shop_tables_can_be_read_without_a_server()
    {
        IReadOnlyDictionary<string, string>? texts = null;
        Centre.GetConfigByNameList(Centre.serverConfig, got => texts = got, true);
        // The comparison includes the order, so a change to the names or their sequence in
        // serverConfig can break it.
        Assert.Equal(["home_config", "shop_config", "app_shop_config", "friend_rule_config", "relief_item_config"], texts!.Keys);
        Assert.All(texts.Values, text => Assert.NotEmpty(Json.Parse(text).Items("data")));
        Assert.Empty(game.Road.Asked);
    }

    [Fact]
    public void Rooms_of_a_sub_type_are_found_by_that_type_alone()
    {
        // The number 3 is the sub type of room 1 but the category of room 2. Asking for it must
        // find room 1 alone, although that room's category is 2.
        var item = new Bean_Stage_ConfigItem
        {
            Name = ConfigConst.HomeConfig,
            App = "mahjong",
            Data = """[{"serverId":1,"category":2,"subType":3},{"serverId":2,"category":3,"subType":4}]""",
        };
        App.SocketMessageHandler.Handle(new() { PushStageConfigChange = new() { ConfigList = { item } } }, GameSocketType.Game);
        BeanHomeInfo? rooms = null;
        Centre.GetHomeConfigByCategory(ConfigConst.HomeConfig, new(3, 3), got => rooms = got);
        Assert.Equal(1, Assert.Single(rooms!.homeList!).serverId);
        // The App of the pushed item is kept beside its data in the stored configuration.
        Assert.Equal("mahjong", Centre.GetConfig(ConfigConst.HomeConfig).Text("app"));
    }

    [Fact]
    public void Rooms_come_with_the_rules_of_their_type()
    {
        BeanHomeInfo? crazy = null,
            plain = null;
        game.SignIn();
        Centre.GetHomeConfigByMainCategory(ConfigConst.HomeConfig, (int)GameType.TYPE_GUOHU100, rooms => crazy = rooms);
        Centre.GetHomeConfigByMainCategory(ConfigConst.HomeConfig, (int)GameType.TypeXueLiuChengHe, rooms => plain = rooms);
        game.Advance(0.5f);
        Assert.NotEmpty(crazy!.homeList!);
        // Each room must carry the rule with its own serverId, not merely some rule; rooms of the
        // other type below get none.
        Assert.All(crazy.homeList!, room => Assert.Equal(room.serverId, room.goldRule?.serverId));
        Assert.NotEmpty(plain!.homeList!);
        Assert.All(plain.homeList!, room => Assert.Null(room.goldRule));
    }
}

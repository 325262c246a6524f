/*
 * Follows a share from the call or the button to the clipboard text and the page served for its
 * link. The constructor brings the game to the hall; tests about rooms go on with OpenRoom, and
 * PageOfLink asks the server for whatever link the clipboard then holds. Some tests also give the
 * host a server of its own and open or close it through OpenGame. The client keeps its state in
 * static managers, so the steps depend on their order: hall, room, share, then game time for the
 * answer.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Lumora.Client.Tests.Login;
using Lumora.Desktop.Host;
using Lumora.TableServer;
using Protocol;

namespace Lumora.Client.Tests.Platform;

/// <summary>Shares and invitations, from the request to the clipboard and the page behind the link.</summary>
public sealed class SharingTests : IDisposable
{
    readonly FreshStart start = new();
    GameServer? withPorts;

    public SharingTests()
    {
        start.TickAndClick();
        start.UntilHall();
    }

    OnlineGame Game => start.Game;
    string Clipboard => Game.Host.System.Clipboard;

    public void Dispose()
    {
        // The client goes first, because its host may still refer to the extra server as its own.
        start.Dispose();
        withPorts?.DisposeAsync().AsTask().Wait();
    }

    /// <summary>
    /// Starts on the thread pool, so that blocking on Result holds up no continuation that needs
    /// the calling thread. The field keeps the server for Dispose.
    /// </summary>
    GameServer ServerWithPorts() =>
        withPorts = Task.Run(() => GameServer.Start(new() { Networks = () => [LocalNetwork.Loopback(IPAddress.Loopback)] })).Result;

    int OpenRoom()
    {
        var rule = new Bean_Stage_HomeCreate_Basic_Rule
        {
            RoundNum = 8,
            BuyHorseType = 2,
            HorseNum = 6,
        };
        MahjongSocketCmd.CreateRoomWithMode(
            new()
            {
                HomeType = 2,
                Category = 2,
                BasicRule = rule,
            }
        );
        // The button alone is not enough: the scene change must be over too, before the model and
        // its homeInfo are read without a null check.
        Game.Until(() => Game.Find("inviteBtn") != null && !App.SceneController.IsChanging, "the room", 20);
        return App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)!.homeInfo!.HomeId;
    }

    /// <summary>What a browser gets for the link at the end of the clipboard.</summary>
    string PageOfLink()
    {
        string? page = null;
        Game.Server.Ask(new Uri(Clipboard[Clipboard.IndexOf("http://")..]).PathAndQuery, answer => page = answer.Text);
        Game.Until(() => page != null);
        return page!;
    }

    [Fact]
    public void The_lobby_shares_a_link_with_its_fields_in_order()
    {
        ShareUtils.share("default", [], 0);
        // Even with a null avatar the query checked below has to name avatar_url.
        ShareUtils.share("hall", new() { ["avatar"] = null }, 0);
        Game.Advance(1);
        Assert.DoesNotContain("下载", Clipboard);
        var link = new Uri(Clipboard.Split('\n')[^1]);
        Assert.Equal((Game.Server.BaseAddress.Host, "/share/share_4.html"), (link.Host, link.AbsolutePath));
        // Compares names and their order, not values; the first name keeps the question mark that
        // Query begins with.
        Assert.Equal(
            "?android_channel nickname avatar_url title des scene invite_uid type",
            string.Join(' ', link.Query.Split('&').Select(pair => pair.Split('=')[0]))
        );
        Assert.Contains($"lumora://inviteId={GameContext.Uid}", PageOfLink());
    }

    [Fact]
    public void An_invitation_names_the_room_and_is_asked_for_once_in_three_seconds()
    {
        var room = OpenRoom();
        int Asked() => Game.Road.Asked.Count(asked => asked.What.Contains("get-activity-id"));
        ShareMgr.Instance.StartShare();
        // The second call comes 2.8 seconds after the first and sends nothing. The third comes at
        // 3.2, only 0.4 after the second, and asks again, so a swallowed call does not prolong the
        // wait.
        Game.Advance(2.8f);
        ShareMgr.Instance.StartShare();
        Game.Advance(0.4f);
        Assert.Equal(1, Asked());
        Assert.StartsWith($"{PlayerInfoMgr.Instance.loginData.userInfo.nickname}邀请你打推倒胡 房号：{room}（8局），规则：", Clipboard);
        // A separator followed by another one or by the full stop would mean an empty entry in the
        // list of rules.
        Assert.DoesNotMatch("、[、。]", Clipboard);
        Assert.StartsWith($"推倒胡 8局 4人  买6马 房号:{room}", ShareUtils.GetShareStr());
        Assert.Contains($"lumora://roomId={room}", PageOfLink());
        ShareMgr.Instance.StartShare();
        Game.Advance(0.4f);
        Assert.Equal(2, Asked());
    }

    [Fact]
    public void The_invitation_picture_holds_the_first_three_players_and_leaves_the_table_clear()
    {
        OpenRoom();
        Game.Advance(20);
        var overlay = TableNow.Overlay!;
        var jpeg = overlay.ScreenShot_ReadPixelsWithCamera();
        using var picture = SkiaSharp.SKBitmap.Decode(jpeg);
        Assert.Equal((500, 400), (picture.Width, picture.Height));
        Assert.Equal(
            new[] { Direction.Front, Direction.Right, Direction.Top }.Select(seat =>
                TableNow.Model!.GetPlayerInfoByDirection(seat)!.Nickname
            ),
            overlay.shareCard.ShareMiniGameNickName.Select(name => name.Value)
        );
        // The card may be there for the picture only and must be gone from the table afterwards.
        Assert.Null(Game.Find("shareCard"));
    }

    [Fact]
    public void The_badge_of_an_extended_match_puts_the_rule_guide_away()
    {
        OpenRoom();
        Game.Advance(7); // until other notices have gone
        // Checked first, so that its absence below is the work of ShowExtendSucc and not of a
        // guide that never showed.
        Assert.NotNull(Game.Find("roundGuideImage"));
        TableNow.Overlay!.ShowExtendSucc();
        Assert.Null(Game.Find("roundGuideImage"));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void A_copied_room_has_a_short_link_and_is_not_joined_by_its_own_player(int shareOpen)
    {
        var room = OpenRoom();
        PlayerInfoMgr.Instance.loginData.sw!.shareOpen = shareOpen;
        Game.Click("CopyBtn");
        Game.Advance(1);
        GameUtils.JoinRoomByClipboard();
        Assert.Matches($@"房号：{room}.*/share/share_2\.html\?key=\w+&isDebug=False$", Clipboard);
        Assert.Contains($"lumora://roomId={room}", PageOfLink());
    }

    [Fact]
    public void Who_plays_alone_opens_his_game_first_and_the_invitation_names_its_present_address()
    {
        start.Host.OwnServer = Game.Server;
        OpenRoom();
        Game.Until(() => Seated() == 4, "the robots", 30);
        Game.Click("CopyBtn");
        Game.Advance(1);
        // Nothing is copied until the player has agreed to open his game.
        Assert.Equal("", Clipboard);
        Game.Click("HostQuestion/hostYes");
        Game.Advance(1);
        Assert.Contains($"http://192.168.1.5:9100/share/share_2.html?game={Game.Server.GameId}&key=", Clipboard);
        Assert.True(start.Host.IsOwn(Invitation.Read(Clipboard)!));
        // Opening has sent the robots away, so only the player himself is still seated.
        Assert.Equal((true, 1), (Game.Server.IsOpen, Seated()));
        // He invites another one without a question, now from another address, and with a second network card.
        Game.Host.System.Clipboard = "";
        Game.Networks =
        [
            Game.Networks[0] with
            {
                Address = IPAddress.Parse("192.168.1.77"),
            },
            new(IPAddress.Parse("10.8.0.2"), IPAddress.None),
        ];
        Game.Advance(3);
        Assert.True(Game.Stage.Single<OpenGame>().IsInNewNetwork);
        Game.Stage.Single<OpenGame>().OpenHere();
        Game.Click("inviteBtn");
        Game.Advance(1);
        // The invitation lists an address for each network, in the order of Networks.
        Assert.Equal(["192.168.1.77", "10.8.0.2"], Invitation.Read(Clipboard)!.Servers.Select(server => server.Host));

        Game.Stage.Single<OpenGame>().Manage();
        Game.Advance(1);
        Game.Click("HostQuestion/hostYes");
        Game.Advance(10);
        Assert.Equal((false, false), (Game.Server.IsOpen, Game.Stage.Single<OpenGame>().IsOpen));
        // Some robots are back after ten seconds, but not necessarily all three.
        Assert.InRange(Seated(), 2, 4);

        // A friend may come by the number alone.
        Game.Host.System.Clipboard = "";
        Assert.Equal("电脑先陪您打", Game.Text("openTxt"));
        Game.Click("letInBtn");
        Game.Advance(1);
        Assert.Equal((true, "好友输入房号就能进来", ""), (Game.Server.IsOpen, Game.Text("openTxt"), Clipboard));
        Assert.Null(Game.Find("letInBtn"));

        static int Seated() => TableNow.Model!.homeInfo!.JoinPlayerMap.Count;
    }

    /// <summary>Other programs may have them, and Windows reserves many for itself.</summary>
    [Fact]
    public void The_game_opens_at_any_free_ports_when_its_own_are_taken()
    {
        // Takes 9100, 9104 and so on up to 9136, one port in each group of four between 9100 and
        // 9139, the range excluded below.
        var others = Enumerable.Range(0, 10).Select(step => new TcpListener(IPAddress.Any, 9100 + 4 * step)).ToList();
        foreach (var other in others)
            try
            {
                other.Start();
            }
            catch (SocketException) { } // somebody else has it already
        var own = start.Host.OwnServer = ServerWithPorts();
        Game.Stage.Single<OpenGame>().LetIn();
        // Opening takes real time, so the loop is bound by the clock, at most 60 seconds, and
        // moves the game on by 5 ms for each 5 ms it sleeps.
        for (var watch = Stopwatch.StartNew(); !own.IsOpen && watch.Elapsed.TotalSeconds < 60; Thread.Sleep(5))
            Game.Advance(0.005f);
        Assert.NotInRange(own.OpenAddress!.Port, 9100, 9139);
        others.ForEach(other => other.Dispose());
    }

    [Fact]
    public void Whatever_keeps_the_game_closed_the_player_reads_so_and_may_try_again()
    {
        _ = new DesktopHost(settings: new() { NetworkAddress = "nowhere" }) { OwnServer = Game.Server };
        // The second round shows that a refused opening leaves nothing behind that blocks the next
        // one.
        for (var attempt = 0; attempt < 2; attempt++)
        {
            Game.Stage.Single<OpenGame>().LetIn();
            Game.Advance(0.5f);
            Assert.Equal("没能打开", Game.Text("HostQuestion/question"));
            Game.Click("HostQuestion/hostNo");
            Game.Advance(0.5f);
        }
    }

    /// <summary>
    /// In "a=b=c" the value ends at the second equals sign, which leaves b. Parts that are empty or
    /// have no equals sign are skipped, and of two equal keys the later wins, so roomId becomes 2.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("lumora://roomId=5&a=b=c", "roomId=5&a=b")]
    [InlineData("lumora://x&&roomId=1&roomId=2", "roomId=2")]
    public void Launch_links_are_read_patiently(string link, string values) =>
        Assert.Equal(values, string.Join('&', ShareUtils.GetShareQuery(link).Select(pair => $"{pair.Key}={pair.Value}")));
}

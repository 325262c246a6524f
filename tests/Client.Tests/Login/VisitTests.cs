/*
 * Follows a player from a copied invitation to a friend's server and home again. A move between
 * servers ends the program: a test waits for HasQuit, reads the destination from
 * Visits.Current.Next and hands it to start.Again, which plays the next start. EnterLobby, Visit
 * and Invite set up the usual situations. Most tests talk to the game's own in-memory road, where
 * Refuses and Cut break the connection; FriendsServer and PlainServer listen on real loopback
 * ports where keys and addresses matter. After Again, Game has to be read afresh.
 */
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Text;
using Lumora.TableServer;
using IPAddress = System.Net.IPAddress;
using WebProxy = System.Net.WebProxy;

namespace Lumora.Client.Tests.Login;

/// <summary>The way to a friend's game and home again, up to the moves from one server to the other, which the program makes.</summary>
public sealed class VisitTests : IDisposable
{
    /// <summary>As older games write it.</summary>
    const string Rest = "规则：2人。长按复制此消息，加入房间自动识别房间号；或打开链接可直接加入该房间";

    /// <summary>
    /// Read gets host, match and room back out of this title, and Invite swaps the host's name in
    /// it. Yes and No are the buttons of the question window; finding No is how the tests notice
    /// that a question is open.
    /// </summary>
    const string Title = "阿明邀请你打推倒胡 房号：471078（8局）",
        Yes = "HostQuestion/hostYes",
        No = "HostQuestion/hostNo";

    readonly FreshStart start = new();
    OnlineGame Game => start.Game;

    public void Dispose() => start.Dispose();

    [Theory]
    [InlineData($"阿明邀请你打推倒胡 房号：471078 (8局),{Rest}http://192.168.1.5:9100/share/share_6.html?a=1", "阿明", "192.168.1.5:9100")]
    [InlineData($"快来！\n推倒胡 房号：471078 (8局),{Rest}\nhttp://home.example:9100/share/share_2.html?key=1", "", "home.example:9100")]
    [InlineData($"推倒胡 房号：471078,{Rest}", "", "")]
    [InlineData($"推倒胡 房号：471078,{Rest}https://example.com/share/share_6.html?", "", "")]
    [InlineData($"推倒胡 房号：471078,{Rest}http://192.168.1.5/share/share_6.html?", "", "")]
    [InlineData($"推倒胡 房号：471078,{Rest}http://me@192.168.1.5:9100/share/share_6.html?", "", "")]
    [InlineData($"推倒胡 房号：471078,{Rest}http://192.168.1.5:99999/share/share_6.html?", "", "")]
    [InlineData($"推倒胡 房号：471078,{Rest}http://192.168.1.5:9100/other/share/share_6.html?", "", "")]
    [InlineData(
        $"推倒胡 房号：471078,{Rest}http://192.168.1.5:9100/share/share_6.html?also=10.8.0.2,example.com&a=1",
        "",
        "192.168.1.5:9100"
    )]
    [InlineData(
        $"推倒胡 房号：471078,{Rest}http://192.168.1.5:9100/share/share_6.html?also=1.2,10.8.0.2,300.1.1.1,192.168.1.5,10.9.0.2&a=1",
        "",
        "192.168.1.5:9100 10.8.0.2:9100 10.9.0.2:9100"
    )]
    public void An_invitation_names_servers_only_in_the_form_of_the_games_own_links(string text, string host, string servers)
    {
        var invitation = Invitation.Read(text)!;
        Assert.Equal((471078, host, "推倒胡"), (invitation.Room, invitation.Host, invitation.Match));
        // The empty entries are removed so that an empty text stands for no server instead of one
        // broken address.
        Assert.Equal(
            servers.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(place => new Uri($"http://{place}/server1/")),
            invitation.Servers
        );
    }

    [Fact]
    public void A_link_takes_along_all_addresses_of_the_game_and_older_games_read_the_first()
    {
        var text = Invitation.Write(Title, "2人", "http://127.0.0.1:40123/share/share_6.html?title=阿明 房号&page=1");
        // Nine addresses, one more than a link carries: eight are read back below.
        Uri[] servers = [.. Enumerable.Range(1, 9).Select(place => new Uri($"http://10.0.0.{place}:9100/server1/"))];
        var sent = Invitation.Readdress(text, servers, "dk3-_A");
        Assert.Contains("http://10.0.0.1:9100/share/share_6.html?", sent);
        Assert.EndsWith("&title=阿明 房号&page=1", sent);
        Assert.Equal(("dk3-_A", 8), (Invitation.Read(sent)!.Game, Invitation.Read(sent)!.Servers.Count));
        // A guest passes it on, or the address has changed since.
        Assert.Equal(Invitation.Readdress(text, servers[8..], "x"), Invitation.Readdress(sent, servers[8..], "x"));
    }

    /// <summary>
    /// Writing and reading have to agree. Without a page the message keeps room, host and match but
    /// names no server.
    /// </summary>
    [Theory]
    [InlineData("http://192.168.1.5:9100/share/share_6.html?a=1", "http://192.168.1.5:9100/server1/")]
    [InlineData("", null)]
    public void A_message_is_read_as_it_was_written(string page, string? server)
    {
        var invitation = Invitation.Read(Invitation.Write(Title, "2人", page))!;
        Assert.Equal(
            (471078, "阿明", "推倒胡", server),
            (invitation.Room, invitation.Host, invitation.Match, invitation.Server?.ToString())
        );
    }

    /// <summary>
    /// Each text lacks something that an invitation needs: everything, the match and the closing
    /// sentence, two digits of the room, or the room as a whole.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("房号：471078")]
    [InlineData($"推倒胡 房号：4710,{Rest}")]
    [InlineData($"推倒胡,{Rest}")]
    public void Other_texts_are_no_invitations(string text) => Assert.Null(Invitation.Read(text));

    [Fact]
    public void Nothing_is_sent_to_a_friends_server_before_the_player_agrees()
    {
        EnterLobby();
        // No server is started at this loopback address, so a request to it could come only from
        // the invitation.
        var message = Invite("<b>阿明", new("http://127.0.0.2:9/"));
        Assert.Contains("127.0.0.2:9", Game.Text("HostQuestion/detail"));
        // The invisible word joiner after the bracket keeps the host's name from being read as a
        // markup tag in the question.
        Assert.Contains("<\u2060b>阿明", Game.Text("HostQuestion/detail"));
        Game.Click(No);
        // The clipboard still holds the refused message when the player comes back, and it must
        // neither be asked about again nor be changed.
        Return();
        Assert.Null(Game.Find(No));
        Assert.Equal(message, Game.Host.System.Clipboard);
        Assert.DoesNotContain(Game.Road.Asked, asked => asked.What.Contains("127.0.0.2"));
    }

    /// <summary>Any neighbour may answer who hears for which number a player looks.</summary>
    [Fact]
    public void A_neighbour_cannot_cover_the_address_with_his_name()
    {
        EnterLobby();
        // 150 characters each for host and match would alone exceed the 120 allowed below, so the
        // names have to be cut for the address to stay in view.
        Visits.Current.Offer(new(471078, new('长', 150), new('长', 150), [new("http://127.0.0.2:9/")]));
        Assert.InRange(Game.Text("HostQuestion/detail").Length, 1, 120);
    }

    [Fact]
    public void Nobody_reads_that_he_has_invited_himself()
    {
        EnterLobby();
        // The host has the player's own name here, so the question falls back to a general word
        // for a friend.
        Invite(PlayerInfoMgr.Instance.loginData.userInfo.nickname, new("http://127.0.0.2:9/"));
        Assert.Contains("<b>好友</b> 邀请您打", Game.Text("HostQuestion/detail"));
    }

    [Fact]
    public void An_invitation_is_asked_about_once_until_the_player_pastes_it()
    {
        EnterLobby();
        var message = Invite("阿明", new("http://127.0.0.2:9/"));
        Game.Click(No);
        Game.Advance(0.1f);
        Assert.Equal("想去时点“加入房间”", Game.Text("ToastWindow/tipsText"));
        Game.Host.System.Clipboard = "晚上吃什么";
        Return();
        // The first hint is taken away, so the one found below must be new.
        GameUtils.HideTips();
        // Chat programs change line ends and add spaces. The message must still be known as the
        // one refused, which brings the hint and no question.
        Game.Host.System.Clipboard = message.Replace("\n", "\r\n") + " ";
        Return();
        Assert.Null(Game.Find(No));
        Assert.Equal("想去时点“加入房间”", Game.Text("ToastWindow/tipsText"));
        // The refusal is kept over a restart: neither the login, nor a return, nor the opened join
        // window asks again. Pasting does, and so does the button of the invitation.
        start.Again();
        Game.Host.System.Clipboard = message;
        start.UntilHall();
        Game.Advance(1);
        Return();
        Assert.Null(Game.Find(No));
        App.WindowManager.Open(WindowConst.JoinRoomWindow);
        Game.Advance(1);
        Assert.Null(Game.Find(No));
        Game.Input.Strike(Key.Paste);
        Game.Advance(0.1f);
        Assert.Equal("去好友的游戏里打牌？", Game.Text("HostQuestion/question"));
        Game.Click(No);
        Game.Click("invitationBtn");
        Assert.Equal("去好友的游戏里打牌？", Game.Text("HostQuestion/question"));
    }

    [Fact]
    public void A_friend_out_of_reach_is_told_at_home_and_can_be_tried_again()
    {
        EnterLobby();
        Invite("阿明", new("http://127.0.0.2:9/"));
        Game.Click(Yes);
        // Find comes first in the condition because the text can be read only once the window is
        // there.
        Game.Until(
            () => Game.Find("HostQuestion/question") != null && Game.Text("HostQuestion/question") == "联系不上好友的电脑",
            "the advice"
        );
        // The second try has to use the invitation that the question is about, as the clipboard
        // holds something else by now. That text must also survive.
        Game.Host.System.Clipboard = "what the player has copied since";
        Game.Click(Yes);
        Game.Until(() => Game.Find(No) != null, "the advice again");
        Game.Click(No);
        Assert.Equal("what the player has copied since", Game.Host.System.Clipboard);
        // No move has been prepared, so the program stays at home.
        Assert.Null(Visits.Current.Next);
    }

    [Fact]
    public void A_guest_with_a_newer_game_than_his_friends_reads_who_can_open_the_room()
    {
        using var friend = new FriendsServer();
        EnterLobby();
        // The plain address offers no key, which the guest's game takes as the sign of an older
        // version.
        Invite("阿明", friend.PlainAddress);
        Game.Click(Yes);
        Game.Until(
            () => Game.Find("HostQuestion/question") != null && Game.Text("HostQuestion/question") == "好友的游戏版本太旧",
            "the advice"
        );
    }

    [Fact]
    public void The_guest_takes_along_who_and_where_he_is()
    {
        using var friend = new FriendsServer();
        EnterLobby();
        var place = new LocationFix(22.54f, 114.06f);
        (DeviceLocation.Instance.EnabledByUser, DeviceLocation.Instance.LastFix) = (true, place);
        var atHome = PlayerInfoMgr.Instance.loginData.userInfo;
        // Turns 1 into 2 and 2 into 1. If the friend's server derived the gender from the
        // portrait, the last comparison would fail.
        atHome.gender = 3 - atHome.gender; // not that of his portrait
        Invite("阿明", friend.Address);
        Game.Click(Yes);
        Game.Until(() => Game.Host.System.HasQuit, "the move");
        // Next is what the quitting program leaves for the following start. It has to name the
        // server, its key, the room and the host.
        var visit = Visits.Current.Next!.Visit!;
        Assert.Equal((friend.Address, friend.Id, 471078, "阿明"), (visit.Server, visit.Game, visit.Room, visit.Host));

        start.Again(isRemote: true, move: Visits.Current.Next);
        // The new start has its own DeviceLocation, so the permission and the last place can only
        // have come with the move.
        Assert.Equal((true, place), (DeviceLocation.Instance.EnabledByUser, DeviceLocation.Instance.LastFix));
        Game.Until(() => GameContext.Uid != 0, "the sign-in");
        var own = PlayerInfoMgr.Instance.loginData.userInfo;
        Assert.Equal(
            (atHome.nickname, visit.Portrait, atHome.gender),
            (own.nickname, Path.GetFileNameWithoutExtension(own.avatarUrl), own.gender)
        );
    }

    [Fact]
    public void A_guest_whose_room_is_gone_is_at_home_again()
    {
        // The server has no such room. The sign-in therefore succeeds, and the visit fails at the
        // door.
        Visit(room: 471078);
        Game.Until(() => Game.Host.System.HasQuit, "the way home", 30);
        Assert.Null(Visits.Current.Next!.Visit);
        // No setback means that no return is offered, which would lead to the missing room again.
        // The reason is shown at home.
        Assert.Null(Visits.Current.Next.Setback);
        start.Again(move: Visits.Current.Next);
        start.UntilHall();
        Game.Until(() => App.WindowManager.IsShow(WindowConst.SmallPopWindow), "the reason");
        Assert.Contains("该房间已解散", Game.Text("SmallPopWindow/tipsText"));
    }

    /// <summary>The news of the room overtakes the end of the round, which the table still shows.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_guest_whose_friend_has_quit_is_promised_no_seat(bool isDealt)
    {
        Visit(room: 100015);
        Game.Until(() => App.SceneController.GetCurSceneKey() == SceneConst.Game && !App.SceneController.IsChanging, "the table", 30);
        var model = App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)!;
        // The match counts as running. Whether a round is dealt decides the outcome: with one the
        // guest stays at the table, without one he goes home.
        model.homeInfo!.Status = (int)HomeStatus.Doing;
        model.roundInfo = isDealt ? new() { RoundStatus = (int)RoundStatus.Playing } : null;
        var closed = new Push_Home_Disbanded { HomeId = model.homeInfo.HomeId, FinalInfo = new() };
        closed.FinalInfo.ItemList.Add(new Bean_Desk_FinalItemInfo { Uid = GameContext.Uid });
        GameUtils.OnDisassembleRoom(new() { PushHomeDisbanded = closed });
        // The round's end arrives after the news that the room is closed, the order in which the
        // two overtake each other.
        App.MessageCenter.Dispatch(
            SocketMsg.SocketDeskRoundEndInfo,
            new PbMessage { PushDeskRoundEndInfo = new() { BeanDeskRoundItemInfo = new() } }
        );
        // Refusing comes before cutting, or the client could connect again at once.
        Game.Road.Refuses = true;
        Game.Road.Cut();
        for (var second = 0; second < 40 && !Game.Host.System.HasQuit; second++)
        {
            // Looked at second by second, since a message about connecting would be gone by the
            // end.
            Game.Advance(1);
            Assert.DoesNotContain("连接中", App.WindowManager.GetWindow<ToastWindow>(WindowConst.ToastWindow)?.tipsText.Value ?? "");
        }
        Assert.Equal(!isDealt, Game.Host.System.HasQuit);
        if (!isDealt)
            Assert.Equal((null, "房间已解散"), (Visits.Current.Next!.Setback, Visits.Current.Next.Toast));
    }

    [Fact]
    public void A_guest_whose_friend_is_gone_may_return_from_home()
    {
        Visit(room: 100015); // the server itself invites to this one
        Game.Until(() => App.SceneController.GetCurSceneKey() == SceneConst.Game && !App.SceneController.IsChanging, "the table", 30);
        Game.Road.Refuses = true;
        Game.Road.Cut();
        Game.Until(() => Game.Host.System.HasQuit, "the way home", 40);
        // The setback carries the visit, so the question at home can lead back to the same room.
        Assert.Equal(100015, Visits.Current.Next!.Setback!.Visit.Room);
    }

    [Fact]
    public void A_guest_at_home_sees_how_long_his_seat_is_kept_and_may_still_return()
    {
        using var friend = new FriendsServer();
        EnterLobby();
        // A seat is noted at home as if he had just left the table, and the empty move below
        // stands for a return without a setback.
        GuestSeat.Take(new(friend.Address, 100015, "阿明"), GuestSeat.LongestAbsence);
        start.Again(move: new());
        start.UntilHall();
        Game.Advance(1);
        Assert.Null(Game.Find(No)); // he has just left on purpose
        Assert.StartsWith("座位保留 0", Game.Text("keptSeatBtn/timeText"));
        Visits.Current.ReturnToSeat(); // the lobby's greetings lie over the sign
        Game.Until(() => Game.Host.System.HasQuit, "the move");
        Assert.Equal((friend.Address, 100015), (Visits.Current.Next!.Visit!.Server, Visits.Current.Next.Visit.Room));
    }

    [Fact]
    public void A_guest_at_home_reads_how_the_match_has_ended_that_waited_for_him()
    {
        EnterLobby();
        GuestSeat.Take(new(new("http://127.0.0.2:9/server1/"), 100015, "阿明") { Game = "key" }, GuestSeat.LongestAbsence);
        var isOver = false;
        start.Again(
            game =>
                game.Stage.Single<Web>().Answer = request =>
                    request.Url == "http://127.0.0.2:9/server1/vmr/friend/left-match?&uid=7&session=s&room=100015"
                        ? WebAnswer.Of($$"""{"code":0,"data":{"points":12,"waits":{{(isOver ? "false" : "true")}} } }""")
                        : null,
            move: new() { Uid = 7, Session = "s" }
        );
        start.UntilHall();
        // By now a greeting would have come, yet the friend's server still says that the match
        // waits.
        Game.Advance(12);
        Assert.Null(Game.Find(No));
        Assert.Equal(0, BaseWindow.CurDisplayWindowCount); // no greeting keeps him from returning
        Assert.NotNull(Game.Find("keptSeatBtn"));
        // With the 12 seconds above this ends 2 seconds after the longest absence, counted from
        // the hall. The sign must not go by the local clock alone, as the server still says that
        // the match waits.
        Game.Advance(GuestSeat.LongestAbsence - 10); // the friend's game has missed him a little later
        isOver = true;
        Game.Advance(6);
        Assert.Equal("和 阿明 的这场牌，您的总分是 +12", Game.Text("HostQuestion/detail"));
        Assert.Null(Game.Find("keptSeatBtn"));
        // The result has been read, so nothing holds the greetings back any longer.
        Game.Click(No);
        Game.Until(() => BaseWindow.CurDisplayWindowCount > 0, "the greeting", 5);
    }

    [Fact]
    public void Greetings_come_after_a_restart_when_the_match_at_a_friends_waits_no_longer()
    {
        EnterLobby();
        // The seat is kept for 30 seconds. A greeting may not come after 6, but has to come within
        // the 40 that follow.
        GuestSeat.Take(new(new("http://127.0.0.2:9/"), 100015, "阿明"), 30);
        start.Again();
        start.UntilHall();
        Game.Advance(6);
        Assert.Equal(0, BaseWindow.CurDisplayWindowCount);
        Game.Until(() => BaseWindow.CurDisplayWindowCount > 0, "the greeting", 40);
    }

    [Fact]
    public void A_greeting_waits_until_the_guest_has_read_why_he_is_at_home()
    {
        EnterLobby();
        // The setback opens a question at the start, and the greeting has to stay behind it until
        // the answer.
        start.Again(move: new() { Setback = Setback.Unreachable(new(new("http://127.0.0.2:9/"), 100015, "阿明")) });
        start.UntilHall();
        Game.Advance(6);
        Assert.Equal(0, BaseWindow.CurDisplayWindowCount);
        Game.Click(No);
        Game.Until(() => BaseWindow.CurDisplayWindowCount > 0, "the greeting", 3);
    }

    /// <summary>It finds him in the lobby, but he could not sit down at a second table.</summary>
    [Fact]
    public void An_invitation_waits_until_the_match_that_the_player_has_left_is_over()
    {
        EnterLobby();
        // The server's answer says that he has left room 7, whose match goes on without him.
        var player = new Bean_Stage_PlayerInfo { Uid = GameContext.Uid, Status = (int)PlayerStatus.PlayerStatusExit };
        App.SocketMessageHandler.Handle(
            new()
            {
                ResStageHomeExit = new() { HomeId = 7, PlayerInfo = player },
            },
            GameSocketType.Game
        );
        Game.Advance(1);
        Invite("阿明", new("http://127.0.0.2:9/"));
        Assert.Null(Game.Find(No));
        // The end of the same room 7 frees him. The question then comes by itself, without another
        // return from the chat.
        GameUtils.OnDisassembleRoom(new() { PushHomeDisbanded = new() { HomeId = 7 } });
        Game.Advance(0.5f);
        Assert.Equal("去好友的游戏里打牌？", Game.Text("HostQuestion/question"));
    }

    [Fact]
    public void A_guest_reads_the_result_though_his_friend_has_closed_the_game()
    {
        Visit(room: 100015);
        Game.Until(() => App.SceneController.GetCurSceneKey() == SceneConst.Game && !App.SceneController.IsChanging, "the table", 30);
        // A round status of Final means that the result is on the screen, which is why the loss of
        // the server must not send him home.
        App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)!.roundInfo = new()
        {
            RoundStatus = (int)RoundStatus.Final,
        };
        Game.Road.Refuses = true;
        Game.Road.Cut();
        Game.Advance(1);
        Assert.Equal("和好友的游戏断开了", Game.Text("ToastWindow/tipsText"));
        for (var second = 0; second < 40; second++)
        {
            Game.Advance(1);
            // The notice about the lost friend may stand for the first three steps; from the
            // fourth on nothing may cover the result.
            Assert.True(second < 3 || !App.WindowManager.IsShow(WindowConst.ToastWindow), "Something covers the result.");
        }
        Assert.False(Game.Host.System.HasQuit);
        // Another round needs the friend's server, so asking for one has to be answered with a
        // notice.
        App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.FriendReplay, 100015);
        Game.Advance(1);
        Assert.Equal("联系不上好友的电脑，不能再来一轮", Game.Text("ToastWindow/tipsText"));
    }

    [Fact]
    public void A_guest_reads_once_at_home_where_his_match_is_recorded()
    {
        Visit(room: 100015);
        // The first visit brings the hint and the second none, so having read it is remembered
        // over the restart.
        Assert.Equal("在好友那里打的牌局，战绩记在好友的游戏里", TextAfterMatch());
        start.Again(isRemote: true, move: new() { Visit = new(Game.Server.BaseAddress, 100015, "阿明") });
        Assert.Equal("", TextAfterMatch());

        string TextAfterMatch()
        {
            Game.Until(() => App.SceneController.GetCurSceneKey() == SceneConst.Game && !App.SceneController.IsChanging, "the table", 30);
            // The match is set to its end by hand, as the hint depends on having played one. Next
            // is filled by GoHome and read right after it.
            TableNow.Model!.roundInfo = new() { RoundStatus = (int)RoundStatus.Final };
            Visits.Current.GoHome();
            return Visits.Current.Next!.Toast;
        }
    }

    [Fact]
    public void A_guest_reads_soon_that_his_friends_game_does_not_answer()
    {
        Visit(room: 100015);
        Game.Until(() => App.SceneController.GetCurSceneKey() == SceneConst.Game && !App.SceneController.IsChanging, "the table", 30);
        // The connection stays open and only the answers to the ticks stop, so the client has to
        // find the silence by its own waiting. The warning goes once answers come again.
        Game.TestControls.AnswerTicks(false);
        Game.Until(() => Game.Find("NetToastWindow") != null, "the warning", 16);
        Game.TestControls.AnswerTicks(true);
        Game.Until(() => Game.Find("NetToastWindow") == null, "the answer", 11);
    }

    /// <summary>The friend's computer has another address by now, and some other game may answer in its place.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_guest_follows_his_friends_game_to_another_address(bool isFriends)
    {
        using var friend = new FriendsServer();
        // The visit notes the key of the game it belongs to. In one case it is that of the server
        // found later, in the other it is not.
        Visit(room: 100015, game: isFriends ? friend.Id : "the key of another game");
        Game.Until(() => App.SceneController.GetCurSceneKey() == SceneConst.Game && !App.SceneController.IsChanging, "the table", 30);
        // The search for the room is replaced and names the other server in both cases, so the key
        // alone decides.
        Visits.Current.FindRoom = (number, _) => Task.FromResult<Invitation?>(new(number, "阿明", "推倒胡", [friend.Address]));
        Game.Road.Refuses = true;
        Game.Road.Cut();
        Game.Until(() => Game.Host.System.HasQuit, "the move", 40);
        var next = Visits.Current.Next!;
        // With the right key the move leads to the new address. With a wrong one there is no
        // visit, and a setback takes its place.
        Assert.Equal(isFriends ? friend.Address : null, next.Visit?.Server);
        Assert.Equal(next.Visit?.Server, next.Visit?.Servers[0]); // where he looks for it once the room is gone
        Assert.Equal(isFriends, next.Setback == null);
    }

    /// <summary>The guest's own computer has another address by now: nothing arrives over the old connection, and nothing closes it.</summary>
    [Fact]
    public void A_guest_connects_again_when_his_friends_game_answers_but_his_connection_does_not()
    {
        using var friend = new FriendsServer();
        Visit(room: 100015);
        Game.Until(() => App.SceneController.GetCurSceneKey() == SceneConst.Game && !App.SceneController.IsChanging, "the table", 30);
        // The visit now names a server that answers with the right key, while the open connection
        // still belongs to the one whose ticks stop below. That tells a dead connection from a
        // dead friend.
        Visits.Current.Visit = Visits.Current.Visit! with { Server = friend.Address, Servers = [friend.Address], Game = friend.Id };
        var reopened = false;
        App.MessageCenter.AddListener(SocketConst.SocketReconnect, _ => reopened = true);
        Game.TestControls.AnswerTicks(false);
        Game.Until(() => reopened, "the new connection", 25);
        // A new connection is enough; he does not leave the table for it.
        Assert.False(Game.Host.System.HasQuit);
    }

    [Fact]
    public void Nobody_else_is_spoken_to_where_a_known_game_stood()
    {
        using var friend = new FriendsServer();
        // The same address is tried with a wrong and then with the right key. The second pass
        // shows that the server can be reached, so the first failed because of the key.
        foreach (var (key, fault) in new[] { ("the key of another game", WebFault.Network), (friend.Id, WebFault.None) })
        {
            Game.Stage.Single<Web>().Known.Add(friend.Address, key);
            var request = WebRequest.Get($"{friend.Address}server/ios-info").Send();
            Game.Until(() => request.Done, "the answer");
            Assert.Equal(fault, request.Fault);
        }
    }

    /// <summary>As when a friend's game stands on the computer of the server that the player has named.</summary>
    [Fact]
    public void Known_games_on_one_computer_keep_their_keys_and_their_sockets_have_them_too()
    {
        using FriendsServer own = new(),
            friends = new();
        var web = Game.Stage.Single<Web>();
        // Without a server in memory the requests go over real sockets, where the keys are
        // checked.
        web.Server = null;
        // One key is set as that of the player's own server and one as that of a known game. Each
        // request must be checked against the key of its own address.
        ServerKey.Insist(own.Address, own.Id);
        web.Known.Add(friends.Address, friends.Id);
        foreach (var server in (FriendsServer[])[own, friends])
        {
            var request = WebRequest.Get($"{server.Address}server/ios-info").Send();
            Game.Until(() => request.Done, "the answer");
            Assert.Equal(WebFault.None, request.Fault);
        }

        using var stranger = new PlainServer(0);
        App.Socket.InitServer($"ws://{stranger.Address.Authority}/");
        App.Socket.Connect();
        // Bytes arrived but no readable GET, so the socket began with an encrypted greeting and
        // gave away nothing in the clear.
        Game.Until(() => stranger.WasGreeted, "the connection");
        Assert.False(stranger.WasAsked);
    }

    /// <summary>By its address alone it would take him for somebody else, and whoever stands on the way could read along.</summary>
    [Fact]
    public void Nobody_signs_in_at_a_server_before_it_has_shown_its_key_or_without_the_one_that_it_has_shown_before()
    {
        const string Retry = "SmallPopWindow/sureBtn";
        // Nobody listens here at first. The port is known beforehand so that different servers can
        // take the same address in turn.
        var address = FreeAddress();
        var (settings, web) = (Game.Stage.Single<ClientSettings>(), Game.Stage.Single<Web>());
        web.Server = null;
        (settings.ServerAddress, settings.IsRemote) = ($"{address}", true);
        // Counts how often a check has let the player through. The refused checks below must leave
        // it at 1.
        var signedIn = 0;

        _ = ServerKey.Check(() => signedIn++);
        Game.Until(() => Game.Find(Retry) != null, "the notice");
        Assert.Equal("连接服务器失败，请重试", Game.Text("SmallPopWindow/tipsText"));
        string first;
        using (var server = new FriendsServer(address.Port))
        {
            first = server.Id;
            Game.Click(Retry);
            Game.Until(() => signedIn == 1, "the login");
            // The key seen first is kept in the settings and under the address, and later servers
            // are measured by it.
            Assert.Equal((first, first), (settings.RemoteGame, ServerKey.Kept(address)));
        }

        using (new FriendsServer(address.Port)) // without the players' data of the first
            Refuse();
        // This server has no key at all, which must count as a change just as another key does.
        using var plain = new PlainServer(address.Port);
        Refuse();
        // The player has refused, so even an ordinary request has to fail before the server can
        // read it.
        Assert.Equal(WebFault.Network, Fetch());
        Assert.False(plain.WasAsked);

        _ = ServerKey.Check(() => signedIn++);
        Game.Until(() => Game.Find(Yes) != null, "the question");
        Game.Advance(0.5f);
        // His consent drops the expected key, so the same request now goes through unencrypted.
        Game.Click(Yes);
        Assert.Equal((2, ""), (signedIn, settings.RemoteGame));
        Assert.Equal(WebFault.None, Fetch());
        Assert.True(plain.WasAsked);

        // Runs one check and answers No. Neither the counter nor the two places that keep the
        // first key may change.
        void Refuse()
        {
            _ = ServerKey.Check(() => signedIn++);
            Game.Until(() => Game.Find(No) != null, "the question");
            Game.Click(No);
            Assert.Equal((1, first, first), (signedIn, settings.RemoteGame, ServerKey.Kept(address)));
        }

        WebFault Fetch()
        {
            var request = WebRequest.Get($"{address}server/ios-info").Send();
            Game.Until(() => request.Done, "the answer");
            return request.Fault;
        }
    }

    /// <summary>In many offices only a proxy leads to a server, and it lets no key through.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_player_gets_in_where_no_key_was_ever_seen(bool isBehindProxy)
    {
        using var server = new PlainServer(0) { HangsUp = true };
        var proxy = HttpClient.DefaultProxy;
        // The default proxy holds for the whole process, so the old one is put back in finally
        // even when the test fails.
        HttpClient.DefaultProxy = new WebProxy(server.Address);
        try
        {
            Game.Stage.Single<Web>().Server = null;
            // A name under .invalid can't be resolved, so that server is reached through the proxy
            // or not at all. In the other case the address is that of the server itself. Both ways
            // end at the same PlainServer, which hangs up on an encrypted greeting.
            var settings = Game.Stage.Single<ClientSettings>();
            (settings.ServerAddress, settings.IsRemote) = (isBehindProxy ? "http://game.invalid:9100/server1/" : $"{server.Address}", true);
            var signedIn = false;
            _ = ServerKey.Check(() => signedIn = true);
            Game.Until(() => signedIn, "the login", 20);
        }
        finally
        {
            HttpClient.DefaultProxy = proxy;
        }
    }

    /// <summary>The program goes on only with the server that it knows, so he would read for ever that it does not answer.</summary>
    [Fact]
    public void A_player_whose_server_has_become_another_meanwhile_decides_about_it_at_the_login()
    {
        EnterLobby();
        Uri address;
        // The server ends with this block and frees its port, which the second one below takes
        // over with another key.
        using (var server = new FriendsServer())
        {
            address = server.Address;
            var settings = Game.Stage.Single<ClientSettings>();
            (settings.ServerAddress, settings.IsRemote) = ($"{address}", true);
            var signedIn = false;
            _ = ServerKey.Check(() => signedIn = true);
            Game.Until(() => signedIn, "the login");

            // The lost connection brings the notice while the first server is still there; the
            // retry below then meets the second.
            Game.Road.Refuses = true;
            Game.Road.Cut();
            Game.Until(() => Game.Find("SmallPopWindow/sureBtn") != null, "the notice", 20);
            Assert.Equal("连接服务器失败，请重试", Game.Text("SmallPopWindow/tipsText"));
        }
        using var other = new FriendsServer(address.Port);
        Game.Click("SmallPopWindow/sureBtn");
        Game.Until(() => Game.Find("HostQuestion") != null, "the question", 20);
        Assert.Equal("服务器和以前不一样了", Game.Text("HostQuestion/question"));
        // The question stands at the login screen, so he has not gone on into the hall with the
        // unknown server.
        Assert.Equal(SceneConst.Loading, App.SceneController.GetCurSceneKey());
    }

    /// <summary>It names the addresses of portraits, and one of them could change something in his router.</summary>
    [Fact]
    public void A_friends_game_sends_its_guest_nowhere_else()
    {
        Visit(room: 100015);
        var address = FreeAddress();
        using var other = new PlainServer(address.Port);
        // The address is free of any visit, so the request fails with a network fault although
        // something listens there.
        var request = WebRequest.Get($"{address}portrait.png").Send();
        Game.Until(() => request.Done, "the answer");
        Assert.Equal((WebFault.Network, false), (request.Fault, other.WasAsked));

        // The offered update has a high version and an outside target, yet during a visit it must
        // not be taken up.
        AndroidVersionManager.doUpdate("""{"data":{"updateType":1,"version":"99.0","targetUrl":"https://example.com"}}""");
        Assert.False(AndroidVersionManager.need_update);
    }

    [Fact]
    public void A_guest_whose_room_was_closed_reads_so_at_home()
    {
        Visit(room: 100015);
        Game.Until(() => App.SceneController.GetCurSceneKey() == SceneConst.Game && !App.SceneController.IsChanging, "the table", 30);
        var room = App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)!.homeInfo!;
        // The match has not begun, so the room's end leads home at once instead of leaving him at
        // a table with a result.
        room.Status = (int)HomeStatus.Uninit;
        GameUtils.OnDisassembleRoom(
            new()
            {
                PushHomeDisbanded = new() { HomeId = room.HomeId, Type = (int)DisbandReason.ByOwner },
            }
        );
        Game.Until(() => Game.Host.System.HasQuit, "the way home");
        start.Again(move: Visits.Current.Next);
        start.UntilHall();
        Game.Until(() => App.WindowManager.IsShow(WindowConst.ToastWindow), "the reason");
        // The reason must still be readable after three seconds, and no welcome window may have
        // come over it.
        Game.Advance(3);
        Assert.Equal("房主已解散房间", Game.Text("ToastWindow/tipsText"));
        Assert.Null(Game.Find("NoviceWelfareWindow"));
    }

    [Fact]
    public void A_guest_whose_program_has_ended_is_asked_at_home_whether_to_return()
    {
        Visit(room: 100015);
        Game.Until(() => App.SceneController.GetCurSceneKey() == SceneConst.Game && !App.SceneController.IsChanging, "the table", 30);
        Game.Advance(1);
        // A start without a move, as after a crash: what he was doing can come only from the
        // stored data.
        start.Again();
        // The room found anew has another host's name. The question must still show the one from
        // the visit.
        Visits.Current.FindRoom = (number, _) =>
            Task.FromResult<Invitation?>(new(number, "他自己", "推倒胡", [new("http://127.0.0.2:9/")]));
        start.UntilHall();
        Game.Until(() => Game.Find(Yes) != null, "the question");
        Assert.Contains("100015", Game.Text("HostQuestion/detail"));
        Assert.Contains("阿明", Game.Text("HostQuestion/detail"));
    }

    [Fact]
    public void A_guest_whose_program_has_ended_sees_how_long_his_seat_is_kept()
    {
        Visit(room: 100015);
        Game.Until(() => App.SceneController.GetCurSceneKey() == SceneConst.Game && !App.SceneController.IsChanging, "the table", 30);
        // A seat is kept for a match that has begun, so the status is set before Remember stores
        // the visit.
        TableNow.Model!.homeInfo!.Status = (int)HomeStatus.Doing;
        Visits.Current.Remember(100015); // as the table does when the match begins
        start.Again();
        start.UntilHall(); // where his friend's game does not answer just now
        Game.Advance(1);
        // Nearly five minutes are left, shown as minutes with two digits.
        Assert.StartsWith("座位保留 04:", Game.Text("keptSeatBtn/timeText"));

        // He comes too late, and reads so once.
        App.LocalStorage.SetString("visit.kept-until", "1");
        // The stored end of 1 lies long before the present, so this start finds the seat lost. It
        // says so and forgets it, as the next start shows by staying silent.
        start.Again();
        start.UntilHall();
        Game.Advance(1);
        Assert.Equal("牌局已经结束", Game.Text("HostQuestion/question"));
        start.Again();
        start.UntilHall();
        Game.Advance(1);
        Assert.Null(Game.Find("HostQuestion"));
    }

    void EnterLobby()
    {
        start.TickAndClick();
        start.UntilHall();
        // The second lets what opens with the hall appear before the test goes on.
        Game.Advance(1);
    }

    void Visit(int room, string game = "")
    {
        EnterLobby(); // where he has agreed to the terms
        // The address is taken from the running game before Again starts the next one. With an
        // empty key the visit does not insist on a particular game.
        start.Again(isRemote: true, move: new() { Visit = new(Game.Server.BaseAddress, room, "阿明") { Game = game } });
    }

    /// <summary>
    /// Puts the message on the clipboard and comes back to the game, which looks there when it gets
    /// the focus. Only scheme, host and port of the server go into the link. The text is returned
    /// for tests that copy it again.
    /// </summary>
    string Invite(string host, Uri server)
    {
        var message = Invitation.Write(
            Title.Replace("阿明", host),
            "2人",
            server.GetLeftPart(UriPartial.Authority) + "/share/share_6.html?a=1"
        );
        Game.Host.System.Clipboard = message;
        Return();
        return message;
    }

    /// <summary>A server that is open to friends. It starts and ends beside this thread, which would wait for the next frame.</summary>
    sealed class FriendsServer(int port = 0) : IDisposable
    {
        /// <summary>
        /// Port 0 lets the system choose a free one, so Address is known only after the start; a
        /// fixed port lets a second server follow the first.
        /// </summary>
        readonly GameServer server = Task.Run(() => GameServer.Start(new() { Serve = new(IPAddress.Loopback, port) })).Result;

        public Uri Address => server.OpenAddress!;
        public string Id => server.GameId!;

        /// <summary>Here it speaks like an older game, which has no key.</summary>
        public Uri PlainAddress => server.BaseAddress;

        public void Dispose() => Task.Run(() => server.DisposeAsync().AsTask()).Wait();
    }

    /// <summary>A server of another kind, which knows no encryption.</summary>
    sealed class PlainServer : IDisposable
    {
        readonly TcpListener listener;

        public PlainServer(int port)
        {
            listener = new(IPAddress.Loopback, port);
            // Listening begins before Serve runs, so the port is settled and connections queue up
            // as soon as the constructor returns.
            listener.Start();
            // The loop is not awaited. Disposing the listener makes the pending accept fail, and
            // that ends it.
            _ = Serve();
        }

        public Uri Address => new($"http://{listener.LocalEndpoint}/server1/");

        /// <summary>Whether it closes the connection on a greeting that it can't read, instead of answering.</summary>
        public bool HangsUp { get; init; }

        /// <summary>Whether it has been sent anything, and whether that was a request that it could read.</summary>
        public bool WasGreeted { get; private set; }
        public bool WasAsked { get; private set; }

        public void Dispose() => listener.Dispose();

        async Task Serve()
        {
            while (true)
            {
                using var client = await listener.AcceptTcpClientAsync().ConfigureAwait(false);
                var stream = client.GetStream();
                var got = new byte[4096];
                await stream.ReadAsync(got).ConfigureAwait(false);
                // A plain HTTP request begins with these four bytes and an encrypted greeting does
                // not. One read is enough to tell, as the rest of the request is not looked at.
                var isRequest = got.AsSpan().StartsWith("GET "u8);
                (WasAsked, WasGreeted) = (WasAsked || isRequest, true);
                // Going on to the next round disposes the client, which closes the connection
                // without a word.
                if (HangsUp && !isRequest)
                    continue;
                var status = isRequest ? "200 OK" : "400 Bad Request";
                // The answer has no body and announces the close, so the client waits for nothing
                // more.
                await stream
                    .WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: 0\r\nConnection: close\r\n\r\n"))
                    .ConfigureAwait(false);
            }
        }
    }

    /// <summary>The first of four free ports, as a server takes them.</summary>
    static Uri FreeAddress()
    {
        // The ports in use are listed once and numbers are drawn until four in a row are free:
        // 25000 is passed over if 25003 is taken. The draw stays below 30000, so the last port
        // looked at is at most 30002.
        var used = IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners().Select(listener => listener.Port).ToHashSet();
        while (true)
            if (Random.Shared.Next(20_000, 30_000) is var port && !Enumerable.Range(port, 4).Any(used.Contains))
                return new($"http://127.0.0.1:{port}/server1/");
    }

    /// <summary>The player comes back from the chat program.</summary>
    void Return()
    {
        // The focus has to be lost for a moment first, as it is the regaining that makes the game
        // look at the clipboard. The half second afterwards leaves time for a question to open.
        Game.Host.System.Focused = false;
        Game.Advance(0.1f);
        Game.Host.System.Focused = true;
        Game.Advance(0.5f);
    }
}

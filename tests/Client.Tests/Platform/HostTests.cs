/*
 * Runs the game from a fresh start with the desktop host and checks what passes between them:
 * commands and answers, clipboard invitations, links, videos, payments and event batches.
 * FreshStart owns the game and the host, and tests that need a player go through TickAndClick and
 * UntilHall first. Replies and notices are put in through start.Host, and server faults through
 * Game.TestControls. Effects often show only after some game time, so Advance or Until stands
 * between a cause and its check.
 */
using Lumora.Client.Tests.Login;
using Lumora.TableServer;

namespace Lumora.Client.Tests.Platform;

/// <summary>The game with the desktop host.</summary>
public sealed class HostTests : IDisposable
{
    readonly FreshStart start = new();
    OnlineGame Game => start.Game;
    string Clipboard => Game.Host.System.Clipboard;

    public void Dispose() => start.Dispose();

    [Fact]
    public void Every_command_has_its_answer_and_an_unknown_one_is_told()
    {
        // Reflection walks the constants of AndroidType, so a command added there is checked
        // without a change here. The four names in the filter are left out.
        foreach (
            var command in typeof(AndroidType)
                .GetFields()
                .Select(field => (string)field.GetRawConstantValue()!)
                .Where(command => command is not ("SelectImage" or "PlayVideoAd" or "RECALL_PERMISSION" or "Exit"))
        )
            Assert.NotNull(Android.SendToJava(command));
        Assert.DoesNotContain(Game.Warnings, line => line.Contains("desktop host"));
        Assert.Equal("", Android.SendToJava("brew tea"));
        Assert.Contains(Game.Warnings, line => line.Contains("brew tea"));
        Game.Advance(1);
    }

    [Theory]
    [InlineData("com.lumora.cuiling.vivoad", "vivoad")]
    [InlineData("com.lumora.cuiling.nearme.gamecenter", "oppo")]
    [InlineData("somebody.else", "")]
    public void The_package_names_the_channel(string package, string channel)
    {
        // The reply replaces the package name that the host would give, and GetChannel derives the
        // channel from it. An unknown package gives an empty channel.
        start.Host.Replies[AndroidType.getPackageName] = package;
        Assert.Equal(channel, Android.GetChannel());
    }

    [Fact]
    public void An_invitation_goes_to_the_clipboard_and_never_leads_back_to_the_own_room()
    {
        var picture = Convert.ToBase64String([1, 2, 3]);
        WeChatController.Instance.ShareMiniToWX(
            "https://example.com/r?a=1",
            picture,
            "?title=翠岭广东麻将 房号：123456&homeId=123456&type=friendRoom",
            "card",
            "100张 4局",
            "gid",
            "",
            "0"
        );
        Game.Advance(0.1f);
        Assert.StartsWith("翠岭广东麻将 房号：123456，规则：100张 4局。复制整条消息，再打开游戏，就能加入房间。", Clipboard);
        // The picture is passed along with the invitation, but no share file may be left in the
        // data folder.
        Assert.Empty(Directory.GetFiles(start.Data, "share*"));
        // The clipboard still holds the player's own invitation for 123456, so it is passed over
        // and roomId stays 0.
        GameUtils.JoinRoomByClipboard();
        Assert.Equal(0, GameUtils.roomId);

        // A friend's, for another room.
        Game.Host.System.Clipboard = Clipboard.Replace("123456", "654321");
        GameUtils.JoinRoomByClipboard();
        Assert.Equal(654321, GameUtils.roomId);
    }

    [Fact]
    public void An_invitation_that_was_copied_at_a_table_is_followed_in_the_lobby()
    {
        start.TickAndClick();
        start.UntilHall();
        Game.Advance(2);
        App.SceneController.RunScene(SceneConst.Game);
        Game.Until(() => App.SceneController.GetCurSceneKey() == SceneConst.Game, "the table");
        // The text is put on the clipboard while the window is out of focus, as if copied in
        // another program. The return of the focus is what makes the game look at it.
        Game.Host.System.Focused = false;
        Game.Advance(1);
        var room = Game.Server.Endpoints.Normal[0].LowestRoom + 7;
        Game.Host.System.Clipboard = Invitation.Write($"推倒胡 房号：{room}（8局）", "2人", "");
        Game.Host.System.Focused = true;
        Game.Advance(1);
        // At the table the invitation must only be remembered. The request to join goes out once
        // the player is back in the hall.
        Assert.Empty(Game.Road.SentOn("stage.home.join"));
        App.SceneController.EnterHall();
        Game.Until(() => Game.Road.SentOn("stage.home.join").Any(), "the invitation to be followed");
        Assert.Equal(room, Assert.Single(Game.Road.SentOn("stage.home.join")).What.ReqStageHomeJoin.HomeId);
    }

    [Fact]
    public void A_video_pays_once_and_only_when_it_was_seen()
    {
        // Both counters run through the whole test, so each check also shows that an earlier video
        // was not settled a second time.
        int paid = 0,
            failed = 0;
        void Watch() => App.AdManager.ShowRewardVideo(() => paid++, () => failed++);

        start.TickAndClick();
        start.UntilHall();
        Watch();
        Game.Advance(3);
        Assert.Equal((0, 0), (paid, failed));
        // Closed after 3 seconds the video counts as not seen and fails. The next one is left for
        // 5.5 seconds and pays.
        Game.Click("SandboxVideo/closeBtn");
        Game.Advance(0.2f);
        Assert.Equal((0, 1), (paid, failed));

        Watch();
        Game.Advance(5.5f);
        start.Host.Answer(ReceiveType.PlayVideoAdSuccess); // late, and once too often
        Game.Advance(0.2f);
        Assert.Equal((1, 1), (paid, failed));

        Watch();
        // New connections are refused before the present one is cut, otherwise the client could be
        // back before the video ends. The reward is then held back until the connection returns.
        Game.TestControls.RefuseConnections(503);
        Game.TestControls.Close(GameContext.Uid);
        Game.Advance(5.5f);
        Assert.Equal(1, paid);
        Game.TestControls.RefuseConnections(null);
        Game.Until(() => paid == 2, "the reward after the new connection", 60);
    }

    [Fact]
    public void A_payment_is_credited_once_an_order()
    {
        start.TickAndClick();
        start.UntilHall();
        Game.Advance(1); // the lobby asks for the player's record as it opens
        var purse = PlayerInfoMgr.Instance.loginData.userInfo;
        var before = purse.coin;
        PayUtils.CommonPayInfo = new() { Type = 25, Num = 500 };
        // The ledger knows of no such order, and would correct the balance.
        Game.TestControls.Fail("vmr/user/profile", PathFault.Silent);
        // The same order is reported twice, so the purse may grow by 500 and not by 1000.
        foreach (var order in (string[])["a", "a"])
            start.Host.Answer(ReceiveType.PAY_SUCCESS, order);
        Game.Advance(2);
        Assert.Equal(before + 500, purse.coin);
        Assert.Equal("充值成功", Game.Text("ToastWindow/tipsText"));
    }

    [Fact]
    public void Slow_functions_are_reported_up_to_the_daily_quota()
    {
        start.TickAndClick();
        start.UntilHall();
        Game.Advance(1);
        var quota = ConfigCenter.Instance.GetConfig(ConfigConst.AppFunction).FirstItem("data").Int("FuncCollectNum");
        var now = PlayerInfoMgr.Instance.GetServerTime(true) / 1000;
        // The stored text is the time in seconds, an underscore and the count so far. At two below
        // the quota slow-1 and slow-2 still fit, and slow-3 is dropped.
        GameUtils.SetLocalStorage("FuncRunTime", $"{now}_{quota - 2}");
        foreach (var name in (string[])["slow-1", "slow-2", "slow-3"])
            Statistic.FuncRunTime(name, 150, "");
        // The count is full, but its time lies 86,400 seconds back, which is one day. The next
        // report therefore starts a new count, and the text ends in _1.
        GameUtils.SetLocalStorage("FuncRunTime", $"{now - 86_400}_{quota}");
        Statistic.FuncRunTime("slow-next-day", 150, "");
        Assert.EndsWith("_1", GameUtils.GetLocalStorage("FuncRunTime"));
        MWStatistic.Instance.CheckSendEvent(true);
        Game.Advance(1);
        var names = Game.TestControls.Events.SelectMany(batch => JsonNode.Parse(batch)!.AsArray()).Select(record => record.Text("value1"));
        Assert.Equal(["slow-1", "slow-2", "slow-next-day"], names.Where(name => name.StartsWith("slow-", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_link_names_room_and_friend_and_nonsense_in_it_is_nothing()
    {
        // The link is decoded before it is split, so %26 ends the nickname and begins a second
        // roomId, and the later 123456 wins over 1. A clubId that is no number gives -1, and a
        // part without an equals sign is ignored.
        start.Host.OpenLink("lumora://roomId=1&inviteId=178360&nickname=%E9%98%BF%26roomId=123456&clubId=x&empty/");
        Game.Advance(0.1f);
        Assert.Equal(
            (123456, 178360, "阿", -1),
            (PlatformUtils.GetFriendRoomId(), PlatformUtils.GetInviterId(), PlatformUtils.GetInviterName(), PlatformUtils.GetClubInviteId())
        );
        // The number is too large for an int, whose highest value is 2,147,483,647, and gives -1.
        // The inviter of the link before must be forgotten too.
        start.Host.OpenLink("lumora://roomId=99999999999");
        Game.Advance(0.1f);
        Assert.Equal((-1, -1), (PlatformUtils.GetFriendRoomId(), PlatformUtils.GetInviterId()));
    }

    [Fact]
    public void Events_before_the_login_wait_for_the_player_and_go_in_batches()
    {
        start.TickAndClick();
        start.UntilHall();
        Game.Advance(1);
        var records = Game.TestControls.Events.SelectMany(batch => JsonNode.Parse(batch)!.AsArray()).ToList();
        Assert.Equal(["50004", "50005", "30000", "30040", "30001"], records.Take(5).Select(record => (string?)record!["event_id"]));
        // Records made before the login carry the player's id as well, since they wait until it is
        // known.
        Assert.All(records, record => Assert.Equal(GameContext.Uid.ToString(), (string?)record!["user_id"]));

        var sent = Game.TestControls.Events.Count;
        // Empties the queue, so that the count of ten below starts from nothing.
        MWStatistic.Instance.CheckSendEvent(true);
        Game.Advance(0.2f);
        sent = Game.TestControls.Events.Count;
        // Nine events stay in the queue and no batch leaves. The tenth, BigWinShare, fills it, and
        // exactly one more batch arrives.
        for (var i = 0; i < 9; i++)
            Statistic.ChatPlay("1");
        Game.Advance(0.2f);
        Assert.Equal(sent, Game.TestControls.Events.Count);
        Statistic.BigWinShare("1", null);
        Game.Advance(0.2f);
        Assert.Equal(sent + 1, Game.TestControls.Events.Count);
        // A null value is sent as the text null and not left out.
        Assert.Contains("\"value1\":\"1\",\"value2\":\"null\"", Game.TestControls.Events[^1]);
    }
}

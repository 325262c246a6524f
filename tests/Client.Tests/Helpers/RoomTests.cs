/*
 * Exercises the GameUtils helpers around friend rooms: following an invitation from the clipboard,
 * reacting to a disbanded room, and leaving. The disbanding tests build a push with Disbanded,
 * hand it straight to OnDisassembleRoom and then look at the popup, the scene or the model. Two
 * further tests cover what the table reports without a room and the reloading of an avatar frame.
 */
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.Helpers;

public sealed class RoomTests : IDisposable
{
    /// <summary>
    /// The sentence by which a copied text is known as an invitation; a room number without it is
    /// ignored.
    /// </summary>
    const string Mark = "长按复制此消息，加入房间自动识别房间号；";

    readonly TableGame game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// An entry is parked in connectFunc until its server is connected. After a logout
    /// CheckConnectFunc must find nothing to run, or the next connection would start a match nobody
    /// wants.
    /// </summary>
    [Fact]
    public void A_logout_drops_the_entry_that_waited_for_its_server()
    {
        GameUtils.connectFunc = () => GameUtils.StartGoldMatch(1);
        GameUtils.Logout(false);
        Assert.False(GameUtils.CheckConnectFunc());
    }

    /// <summary>
    /// The first text has a valid number but no Mark, the second the Mark but only the number 12;
    /// neither may send a join. The third has both. It is offered twice and joins once, and since
    /// the clipboard is left as it was, the repeat is not prevented by emptying it.
    /// </summary>
    [Fact]
    public void A_copied_invitation_is_followed_once()
    {
        var room = game.Server.Endpoints.Normal[0].LowestRoom + 7;
        game.Host.System.Clipboard = $"推倒胡 房号：{room} (8局)";
        GameUtils.JoinRoomByClipboard();
        game.Host.System.Clipboard = $"房号：12 {Mark}";
        GameUtils.JoinRoomByClipboard();
        game.Advance(0.2f);
        Assert.Empty(game.Road.SentOn("stage.home.join"));

        game.Host.System.Clipboard = $"推倒胡 房号：{room} (8局),规则：4人。{Mark}或打开链接可直接加入该房间";
        var copied = game.Host.System.Clipboard;
        GameUtils.JoinRoomByClipboard();
        GameUtils.JoinRoomByClipboard();
        game.Advance(0.2f);
        Assert.Equal(room, Assert.Single(game.Road.SentOn("stage.home.join")).What.ReqStageHomeJoin.HomeId);
        Assert.Equal(copied, game.Host.System.Clipboard);
    }

    /// <summary>
    /// With results at 0 FinalInfo stays null, which is a room disbanded without a summary.
    /// </summary>
    static PbMessage Disbanded(int type, long by = 0, int results = 0)
    {
        var push = new Push_Home_Disbanded
        {
            HomeId = 5,
            Type = type,
            TriggerUid = by,
        };
        if (results > 0)
        {
            push.FinalInfo = new();
            for (var i = 0; i < results; i++)
                push.FinalInfo.ItemList.Add(new Bean_Desk_FinalItemInfo());
        }
        return new() { PushHomeDisbanded = push };
    }

    /// <summary>
    /// Registered as the result controller, it keeps what message 10007 carries, so a test can see
    /// that the summary was passed on.
    /// </summary>
    sealed class Results : BaseController
    {
        public Bean_Desk_FinalInfo? Shown { get; private set; }

        public override void Init() => RegisterFunc(10007, data => Shown = (Bean_Desk_FinalInfo?)data[0]);
    }

    /// <summary>
    /// Type 2 names the player who was offline too long, but only if he sits at the table: 77 is
    /// known as 张三, while 78 gets the general text. Type 3 says that everybody agreed.
    /// </summary>
    [Theory]
    [InlineData(2, 77, "由于玩家 张三 离线时间过长，房间自动解散")]
    [InlineData(2, 78, "房间已解散")]
    [InlineData(3, 77, "所有玩家已同意解散房间")]
    [InlineData(5, 77, "房间已解散")]
    public void A_disbanded_room_says_why_and_leads_to_its_result(int type, long by, string text)
    {
        App.ControllerManager.Register<Results>(ControllerConst.Result);
        // The name is looked up in the partner list, so the list has to be filled before the push
        // is handled.
        game.Model.ResetPartnerListInfo([new() { Uid = 77, Nickname = "张三" }]);
        GameUtils.OnDisassembleRoom(Disbanded(type, by, results: 1));
        game.Advance(0.1f);
        Assert.Equal(text, game.Text("SmallPopTipsWindow/tipsText"));
        game.Click("SmallPopTipsWindow/sureBtn");
        Assert.Single(App.ControllerManager.GetController<Results>(ControllerConst.Result)!.Shown!.ItemList);
    }

    /// <summary>
    /// While a round is being played the client goes to the hall and drops its room, as no result
    /// could follow. In the Final state it stays and keeps the room.
    /// </summary>
    [Theory]
    [InlineData(RoundStatus.Playing, true)]
    [InlineData(RoundStatus.Final, false)]
    public void A_started_match_disbanded_without_a_summary_leaves_no_dead_table(RoundStatus round, bool leaves)
    {
        game.SitDownWithFriends(GameType.TypeTuiDaoHu);
        game.Model.roundInfo!.RoundStatus = (int)round;
        GameUtils.OnDisassembleRoom(Disbanded(3));
        Assert.Equal((leaves, leaves), (App.SceneController.IsChanging, game.Model.homeInfo == null));
    }

    [Fact]
    public void One_kind_leads_to_the_hall_without_a_word()
    {
        GameUtils.OnDisassembleRoom(Disbanded(10));
        Assert.True(App.SceneController.IsChanging);
        game.Until(() => TableGame.InScene(SceneConst.Hall), "the hall");
        Assert.Null(game.Find("SmallPopTipsWindow"));
    }

    /// <summary>
    /// Type 12 explains itself by a toast in the hall. The wait also covers the end of the scene
    /// change, because the last line checks that a repeated push starts no new one.
    /// </summary>
    [Fact]
    public void A_room_that_a_restart_of_the_server_has_ended_says_so()
    {
        game.SitDownWithFriends(GameType.TypeTuiDaoHu);
        GameUtils.OnDisassembleRoom(Disbanded(12));
        game.Until(() => TableGame.InScene(SceneConst.Hall) && !App.SceneController.IsChanging, "the hall");
        Assert.Equal("房间所在的服务器已重启，对局无法继续", game.Text("ToastWindow/tipsText"));
        GameUtils.OnDisassembleRoom(Disbanded(12));
        Assert.False(App.SceneController.IsChanging);
    }

    /// <summary>The room that the player wanted was full, so the server has made another for him alone.</summary>
    [Fact]
    public void A_room_made_in_place_of_another_can_be_left_at_once()
    {
        MahjongSocketCmd.CreateRoomWithMode(
            new()
            {
                HomeType = (int)HomeType.FriendGame,
                Category = (int)GameType.TypeTuiDaoHu,
                BasicRule = new() { RoundNum = 4, PlayerNum = 4 },
            }
        );
        game.Until(() => TableGame.InScene(SceneConst.Game), "the friend room");
        GameUtils.CheckShowCreateRoomTips(2);
        game.Advance(0.5f);
        // Leaving asks twice in the same window: first whether to quit the new room, then whether
        // to disband it, since the player owns it.
        Assert.Equal("由于该房间人数已满，已为您创建新的房间", game.Text("SmallPopWindow/tipsText"));
        game.Click("SmallPopWindow/退出房间");
        Assert.Equal("确定解散房间吗？", game.Text("SmallPopWindow/tipsText"));
        game.Click("SmallPopWindow/sureBtn");
        game.Until(() => TableGame.InScene(SceneConst.Hall), "the hall");
    }

    /// <summary>
    /// The partner list and the quick flag keep their old values; a null homeInfo alone makes the
    /// answers 0 and false.
    /// </summary>
    [Fact]
    public void Without_a_room_the_table_has_no_players_and_no_quick_mode()
    {
        var model = App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)!;
        model.ResetPartnerListInfo([new() { Uid = 77 }, new() { Uid = 78 }]);
        (model.homeInfo, model.isQuickMode) = (new(), true);
        Assert.Equal((2, true), (GameUtils.GetPlayerCount(), GameUtils.IsQuickMode()));
        model.homeInfo = null;
        Assert.Equal((0, false), (GameUtils.GetPlayerCount(), GameUtils.IsQuickMode()));
    }

    /// <summary>
    /// The first answer is no picture, so loading fails. Setting the same owner again must send a
    /// new request and not rely on the owner having changed.
    /// </summary>
    [Fact]
    public void An_avatar_frame_that_failed_to_load_is_asked_for_again()
    {
        const string Url = "https://pictures/frame.png";
        UserClothMgr.Instance.GetItemById(ClothType.Frame, 0)!.icon = Url;
        var web = game.Stage.Single<Web>();
        var (others, content) = (web.Answer, "no picture"u8.ToArray());
        // The lambda reads content anew at each request, so the later assignment changes the
        // answer. Other addresses go to the previous handler, which was saved before being
        // replaced.
        web.Answer = request => request.Url == Url ? WebAnswer.Of(content) : others?.Invoke(request);
        var avatar = new SceneObject("frame").AddComponent<AvatarFrame>();
        var frame = avatar.frame = avatar.Object.AddComponent<AsyncImage>();
        avatar.SetOwnerUid(GameContext.Uid);
        game.Until(() => frame.LoadFailed, "the failure");
        content = Snapshot.Png(game.Stage, 8, 8, Colour.Red);
        avatar.SetOwnerUid(GameContext.Uid);
        game.Until(() => frame.Texture != null, "the frame");
    }
}

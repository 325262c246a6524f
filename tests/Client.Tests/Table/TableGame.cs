/*
 * Runs the client against an in-memory server for tests of the table. The constructor registers
 * controllers and scenes, signs in and waits for the hall; StartMatch or SitDownWithFriends then
 * leads to a table, and Quickly or Play advances the frames until a condition holds. During Play a
 * SimplePlayer looks at the paper table in each frame and sends the moves. Road keeps the messages
 * passed in both directions, on which PlayedFairly, Reload, AskServer and IsQuiet rest.
 */
using Lumora.TableServer;

namespace Lumora.Client.Tests.Table;

/// <summary>
/// The game with its server, signed in and in the hall, ready to sit down: <c>game.StartMatch(GameType.TypeTuiDaoHu); game.Play(...)</c>.
/// The table that opens is a <see cref="PaperTable"/>.
/// </summary>
public sealed class TableGame : OnlineGame
{
    /// <param name="paper">Use the stub table view instead of the real one.</param>
    public TableGame(int chance = 1, bool paper = true)
        : base(chance: chance)
    {
        // Controllers and scenes are registered before SignIn, because signing in ends in the hall
        // scene and the scene's factory has to be known by then.
        var controllers = App.ControllerManager;
        controllers.Register<GameController>(ControllerConst.Game);
        controllers.Register<PopUpController>(ControllerConst.PopUp);
        controllers.Register<FriendRoomController>(ControllerConst.FriendRoom);
        App.SceneController.Register(SceneConst.Game, ControllerConst.Game);
        Stage.Scenes.Register(
            SceneName.GameScene3D,
            () =>
            {
                if (paper)
                {
                    Build<GameScene3D>(typeof(PaperTable));
                    // The overlay uses the real GameUIView layout with the class PaperOverlay. It
                    // hangs under the canvas, so Build has to run first, as that creates the
                    // canvas.
                    Templates
                        .FromText("PaperOverlay", "<Object use=\"table/GameUIView\" class=\"PaperOverlay\"/>", "paper")!
                        .Instantiate(Stage.FindTag("UICanvas")!.Transform.Find("Ground"));
                }
                else
                    Templates.Instantiate(SceneName.GameScene3D);
            }
        );
        Stage.Scenes.Register(SceneName.NewHallScene, () => Build<PaperHall>());
        SignIn();
        // StartMatch reads the room configuration, so all configurations in the server's list have
        // to be here before the player's data is handled and the hall opens.
        Until(() => ConfigCenter.Instance.serverConfig.All(ConfigCenter.Instance.HasConfig), "the configurations");
        App.ConnManager.isReadyHandlePlayerInfo = true;
        App.ConnManager.CheckHandlePlayerInfo();
        Until(() => InScene(SceneConst.Hall), "the hall");
    }

    static void Build<T>(params Type[] views)
        where T : BaseScene, new()
    {
        // The canvas comes before the scene and the views, so it exists when their components are
        // added.
        Templates.Instantiate("parts/ui-canvas");
        _ = new SceneObject(typeof(T).Name).AddComponent<T>();
        foreach (var view in views)
            new SceneObject(view.Name).AddComponent(view);
    }

    sealed class PaperHall : BaseScene
    {
        public override SceneConst GetSceneKey() => SceneConst.Hall;
    }

    /// <summary>
    /// During a change the key alone isn't enough, so a scene counts as entered once the change is
    /// over.
    /// </summary>
    public static bool InScene(SceneConst scene) => App.SceneController.GetCurSceneKey() == scene && !App.SceneController.IsChanging;

    public GameModel Model => App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)!;
    public GameController Logic => App.ControllerManager.GetController<GameController>(ControllerConst.Game)!;
    /// <summary>
    /// The view is looked up on each access, as it comes and goes with the scene. The exclamation
    /// mark checks nothing at run time, which is why SimplePlayer tests this for null.
    /// </summary>
    public PaperTable Paper => App.ViewManager.GetView<PaperTable>(ViewConst.Game)!;
    public PaperOverlay Overlay => App.ViewManager.GetView<PaperOverlay>(ViewConst.GameUI)!;
    public static long Own => GameContext.Uid;

    /// <summary>Sits down in the cheapest coin room of a game, as the hall does.</summary>
    public BeanHomeDetail StartMatch(GameType game, long coins = 30_000)
    {
        // The server's balance and the client's wallet are separate and must get the same amounts.
        // The default of 30,000 coins goes with 30,000,000 beans.
        TestControls.SetBalance(Own, Currency.Coin, coins);
        TestControls.SetBalance(Own, Currency.Bean, coins * 1000);
        Wallet.Current.Set(RewardType.Coin, coins);
        Wallet.Current.Set(RewardType.Bean, coins * 1000);
        ConfigCenter.Instance.GetHomeConfigByCategory(
            ConfigConst.HomeConfig,
            new CategoryInfo((int)game, (int)game),
            PlayerInfoMgr.Instance.SetHomeConfig
        );
        // Takes the first room in list order that the player may enter, and throws if there is
        // none. The configuration must have been handed to SetHomeConfig by this point.
        var room = PlayerInfoMgr.Instance.homeConfig!.homeList!.First(room =>
            PlayerInfoMgr.Instance.IsCanEnter(room) == HallEnterResult.Success
        );
        PlayerInfoMgr.Instance.EnterGame(room);
        return room;
    }

    /// <summary>Makes a friend room, or joins one of the server's, and waits for the first deal.</summary>
    public void SitDownWithFriends(GameType game, int room = 0)
    {
        if (room == 0)
            MahjongSocketCmd.CreateRoomWithMode(
                new()
                {
                    HomeType = (int)HomeType.FriendGame,
                    Category = (int)game,
                    BasicRule = new()
                    {
                        RoundNum = 4,
                        PlayerNum = 4,
                        SystemCountdownTime = 15,
                        ToolSwitch = true,
                    },
                }
            );
        else
            GameUtils.JoinRoom(room, "");
        Until(() => InScene(SceneConst.Game), "the friend room");
        // Three entries are enough to go on; a room made here then waits until four players are
        // ready.
        Quickly(() => Model.homeInfo is { JoinPlayerMap.Count: >= 3 }, "the others", 60);
        if (room == 0)
        {
            Quickly(
                () => Model.homeInfo!.JoinPlayerMap.Values.Count(player => player.Status == (int)PlayerStatus.PlayerStatusReady) == 4,
                "that all are ready",
                60
            );
            // The maker of the room starts the game, which is sent only after all four are ready.
            // Who joins a room reports being ready instead and waits for the deal.
            MahjongSocketCmd.MultyStart(Model.homeInfo!.HomeId);
        }
        else
            MahjongSocketCmd.ReqFriendRoomReady(room);
        Quickly(() => Model.roundInfo != null, "the first deal", 60);
    }

    /// <summary>Nothing was refused, and the server never had to play on for a player who took too long.</summary>
    public void PlayedFairly()
    {
        // Each refusal is listed with the last request sent up to that time, ticks left out, so
        // that the failure points to the likely cause.
        Assert.Empty(
            Road.Received.Where(heard => heard.What.ResCode != 0)
                .Select(heard =>
                    $"{heard.What.ResCode} after {Road.Sent.Last(sent => sent.Time <= heard.Time && sent.What.ReqGateTick == null).What}"
                )
        );
        Assert.DoesNotContain(
            Road.Received,
            heard => heard.What.PushDeskPlayerInfo is { PartnerInfo: { IsTrust: true } seat } && seat.Uid == Own
        );
        // Without a single discard sent, the two checks above would pass for a game in which the
        // player did nothing.
        Assert.NotEmpty(Road.SentOn("home.desk.putdown"));
    }

    /// <summary>Requests the full state, as after a lost connection, and applies it.</summary>
    public void Reload()
    {
        // Counted before the request, so that a state received earlier isn't taken for the answer.
        var answers = Road.Received.Count(IsState);
        MahjongSocketCmd.GameReload(Model.homeInfo!.HomeId);
        Quickly(() => Road.Received.Count(IsState) > answers, "the table's state");
    }

    static bool IsState(Road.Passed<PbMessage> heard) => heard.What.ResHomeReload != null;

    /// <summary>The server's current snapshot of the table, hidden from the playing client. Null if the table changed meanwhile.</summary>
    public GameModel? AskServer()
    {
        // The present filter is kept to be put back later. The replacement catches the answer and
        // returns false for it, so the playing client never applies it; otherwise the answer would
        // correct the very model that is to be compared.
        var (heard, lets, answer) = (Road.Received.Count, Road.Lets, (Res_Home_Reload?)null);
        Road.Lets = message =>
        {
            // The round's task and the opponents' records follow every reload, and say nothing about the table.
            if (message.ResHomeReload == null)
                return message is { PushAppTask2Info: null, ResHomeUserRecordInfo: null } && lets(message);
            answer = message.ResHomeReload;
            return false;
        };
        MahjongSocketCmd.GameReload(Model.homeInfo!.HomeId);
        Quickly(() => answer != null, "the table's state");
        Road.Lets = lets;
        // The client doesn't see the answer to its request, so the mark of a pending reload is
        // taken back by hand.
        App.SocketMessageHandler.SetIsRequestReload(false);
        // A message let through during the wait may have changed the client's table before or
        // after the snapshot was made. The two can't be compared then, and null tells the caller
        // so.
        if (Road.Received.Count != heard)
            return null;
        // Starts from an empty model, so what it holds comes from the snapshot and not from
        // earlier messages.
        var fresh = new GameModel();
        fresh.Fill(answer!);
        return fresh;
    }

    /// <summary>Every received message has been shown; an added kong's payment is recorded only after its effect.</summary>
    public bool IsQuiet =>
        !App.SocketMessageHandler.GetIsLock()
        && !Road.Received.Any(heard => heard.What.PushDeskCoinUpdate is { Detail: 1 } && heard.Time > Stage.Clock.Time - 4);

    /// <summary>How often the tiles were dealt.</summary>
    public int Deals => Road.Received.Count(heard => heard.What.ResHomeHomePlay != null);

    /// <summary>
    /// Like <see cref="Game.Until"/>, but without pauses: the in-memory server needs none, and a match has a hundred thousand frames.
    /// </summary>
    public void Quickly(Func<bool> reached, string what, float seconds = 60)
    {
        // The limit counts game time and not real time. The condition is tested before the first
        // frame, so nothing moves if it holds already.
        for (var spent = 0f; !reached(); spent += FrameTime)
        {
            Assert.True(spent < seconds, TooLate(what, seconds));
            // Pending web requests are finished outside this loop, so it gives up its time slice
            // to let them get on.
            if (Stage.Single<Web>().Pending > 0)
                Thread.Yield();
            Advance(FrameTime);
        }
    }

    /// <summary>Plays until the condition holds.</summary>
    public void Play(Func<bool> reached, string what, float seconds = 900, Action? eachFrame = null)
    {
        // Each call gets a new player, so the alternation of claims starts over.
        var player = new SimplePlayer(this);
        Quickly(
            () =>
            {
                // The condition comes first, so no move is made once it holds. The callback runs
                // before the player, and so sees the table before the next move is sent.
                if (reached())
                    return true;
                eachFrame?.Invoke();
                player.Act();
                return false;
            },
            what,
            seconds
        );
    }
}

/// <summary>Plays simple legal moves from what the table shows: wins, claims now and then, and keeps what fits together.</summary>
public sealed class SimplePlayer(TableGame game)
{
    /// <summary>
    /// Counts the offers without a win, so that every other one is taken.
    /// </summary>
    int claims;

    public void Act()
    {
        if (!TableGame.InScene(SceneConst.Game) || game.Paper is not { } table)
            return;
        // At most one move is made in a frame. The windows for the exchange and the suit come
        // first, then an open choice between groups, then an offer, and a discard only if nothing
        // else is waiting.
        if (App.WindowManager.IsShow(WindowConst.ScmjChangeCard))
            GiveThree(table);
        else if (App.WindowManager.IsShow(WindowConst.ScmjMissCardType))
            NameSuit();
        else if (table.Groups is [var group, ..])
            Choose(table, group);
        else if (table.Panel != null)
            Answer(table);
        else if (table.MustDiscard)
            Discard(table);
    }

    IEnumerable<Bean_Card_HandCardInfo> Hand => game.Model.handCardMap![GameContext.Uid].HandCardMap.Values;

    void GiveThree(PaperTable table)
    {
        // Act tests the window in every frame, so it is closed here to keep the three tiles from
        // being sent again.
        App.WindowManager.Close(WindowConst.ScmjChangeCard);
        ScmjCmd.ChangeCard(((PaperHand)table.GetFrontHandViewAbility()).Choice.Chosen);
    }

    void NameSuit()
    {
        App.WindowManager.Close(WindowConst.ScmjMissCardType);
        // Names the suit with the fewest tiles. MinBy keeps the first of equals, so counts of 4, 4
        // and 6 give suit 1.
        MahjongSocketCmd.SetMyShortCard(Enumerable.Range(1, 3).MinBy(suit => Hand.Count(tile => tile.Type == suit)));
    }

    static void Choose(PaperTable table, Bean_Desk_SelectCardInfo group)
    {
        var sids = group.SidList.Select(tile => tile.Sid).ToList();
        // For a group of four the first Sid alone is sent, for other groups all of them.
        MahjongSocketCmd.DoLicenceAction(sids.Count == 4 ? sids[..1] : sids);
        table.Answered();
    }

    void Answer(PaperTable table)
    {
        // The second value tells the server whether the offer came with the own draw or with
        // another player's tile.
        var (offers, own) = table.Panel switch
        {
            Push_Desk_ActionPickupInfo draw => (draw.ActionMap, true),
            Push_Desk_ActionPollingInfo claim => (claim.ActionMap, false),
            _ => throw new InvalidOperationException("nothing else is offered"),
        };
        int[] wins = [(int)ActionType.Tumo, (int)ActionType.Ron];
        var choice = wins.FirstOrDefault(offers.ContainsKey);
        // A win is taken whenever it is offered. Otherwise the first, third and fifth offers are
        // accepted with their first key other than 0, and those between are passed by sending 0.
        if (choice == 0 && claims++ % 2 == 0)
            choice = offers.Keys.FirstOrDefault(key => key != 0);
        MahjongSocketCmd.ActionSelect(choice, own);
        table.Answered();
    }

    /// <summary>The legal discard with the fewest neighbours.</summary>
    void Discard(PaperTable table)
    {
        var hand = Hand.ToList();
        // A tile's score is the number of others of its suit at most two away, equal ones
        // included. Of 1, 2, 5 and 9 in one suit, the 5 and the 9 have none, and the 5 goes as the
        // first of them. Ghost tiles get 99 more, so they go only when nothing else may.
        var tile = hand.Where(game.Logic.CheckCanPutDownCard)
            .MinBy(tile =>
                hand.Count(other => other != tile && other.Type == tile.Type && Math.Abs(other.Cid - tile.Cid) <= 2)
                + (game.Model.wallInfo!.GhostList.Contains(tile.Cid) ? 99 : 0)
            );
        // If no tile may go, nothing is sent, and the next frame tries again.
        if (tile == null)
            return;
        // Stops here if the table asks for a discard while the model is in another phase, before a
        // wrong request is sent.
        Assert.Equal(ERoundStatus.ReadyPutdown, game.Model.roundStatus);
        MahjongSocketCmd.Putdown(tile.Sid, game.Model.deskInfo!.HomeId);
        table.Answered();
    }
}

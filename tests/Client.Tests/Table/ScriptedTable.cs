/*
 * Plays the server for a real client table, so that a test can send messages and look at what the
 * client makes of them. The constructor builds the game and picks the results controller; Deal
 * must come next, as it opens the scene and sends the opening messages in order, waiting for
 * animations between them. After that, Tell delivers further messages through the client's own
 * socket handler, while Model, Sent, Toast and Hint show the outcome. PaperResults takes the place
 * of the result windows and notes which functions were called.
 */
namespace Lumora.Client.Tests.Table;

/// <summary>
/// A table whose server is the test: <c>table.Deal(GameType.TypeTuiDaoHu, 21, 22, 45); table.Tell(new() { PushDeskPutdownReady = … });</c>.
/// The local player is the dealer in the East; 1002, 1003 and 1004 sit to the right, opposite and to the left.
/// </summary>
public sealed class ScriptedTable : IDisposable
{
    /// <summary>
    /// Home and Deal both use this id, so the home record and the desk record describe the same
    /// room.
    /// </summary>
    public const int Room = 123456;

    readonly TableGame game;

    /// <param name="paper">Use the stub table view instead of the real one.</param>
    /// <param name="results">With the windows that players see at the end of a round.</param>
    public ScriptedTable(bool paper = true, bool results = false)
    {
        game = new(paper: paper);
        // The choice decides whether Results is usable: a PaperResults is registered only when
        // results is false.
        if (results)
            App.ControllerManager.Register<ResultController>(ControllerConst.Result);
        else
            App.ControllerManager.Register<PaperResults>(ControllerConst.Result);
        game.Road.Lets = _ => false; // what the real server thinks of all this
    }

    public static long Own => GameContext.Uid;
    public GameModel Model => game.Model;
    public GameController Logic => game.Logic;
    public PaperTable Paper => game.Paper;
    public PaperOverlay Overlay => game.Overlay;
    /// <summary>
    /// The cast throws if the view in scmjHuCardView is of another type than PaperRows.
    /// </summary>
    public PaperRows Rows => (PaperRows)Paper.scmjHuCardView!;
    public PaperResults Results => App.ControllerManager.GetController<PaperResults>(ControllerConst.Result)!;
    /// <summary>
    /// Ticks are left out because they are sent regardless of what the test does. Deal clears the
    /// record at its end, so this holds only what was sent since, copied into a new array.
    /// </summary>
    public string[] Sent => [.. game.Road.Routes.Where(route => route != MahjongSocketCmd.Tick)];
    /// <summary>
    /// Skips ticks as Sent does, and throws if nothing else has been sent since the deal.
    /// </summary>
    public PbMessage LastSent => game.Road.Sent.Last(sent => sent.What.ReqGateTick == null).What;
    public TableGame Game => game;

    /// <summary>The words of a notice on the screen, or none.</summary>
    public string? Toast => game.Find("ToastWindow/tipsText")?.GetComponent<Text>()?.Value;
    /// <summary>
    /// Null unless the hint window is showing; otherwise the first text found in it.
    /// </summary>
    public string? Hint =>
        App.WindowManager.IsShow(WindowConst.Hint) ? game.Get("HintWindow").GetComponentsInChildren<Text>()[0].Value : null;

    public void Dispose() => game.Dispose();

    /// <summary>Delivers a message as if it came from the socket.</summary>
    public void Tell(PbMessage message)
    {
        // The message takes the same path as one from the game socket. The short step afterwards
        // lets the client act on it, but does not wait for a longer animation; Deal uses
        // WatchOpening for that.
        App.SocketMessageHandler.Handle(message, GameSocketType.Game);
        game.Advance(0.02f);
    }

    public void Advance(float seconds) => game.Advance(seconds);

    // ---- records ----

    public static Bean_Home_HomeInfo Home(GameType type, HomeType kind, string rules = "") =>
        new()
        {
            HomeId = Room,
            Status = (int)HomeStatus.Doing,
            HomeType = (int)kind,
            Category = (int)type,
            HomeConfig =
                $$"""{"serverId":20001,"category":{{(int)type}},"level":1,"openBeginTime":0,"openEndTime":24,"playerNum":4,"roundNum":8{{rules}}}""",
            JoinUidMap =
            {
                [1] = Own,
                [2] = 1002,
                [3] = 1003,
                [4] = 1004,
            },
            JoinPlayerMap =
            {
                [Own] = new() { Uid = Own, Nickname = "我" },
                [1002] = new() { Uid = 1002, Nickname = "阿明" },
                [1003] = new() { Uid = 1003 },
                [1004] = new() { Uid = 1004 },
            },
        };

    /// <summary>
    /// Builds new records on each call, with winds 1 to 4 in the order right, opposite, left after
    /// the local player. Deal sends them twice, before and at the start of play.
    /// </summary>
    public static Bean_Desk_PartnerInfo[] Seats() =>
        [
            .. new[] { Own, 1002, 1003, 1004 }.Select(
                (uid, i) =>
                    new Bean_Desk_PartnerInfo
                    {
                        Uid = uid,
                        DoorWind = i + 1,
                        Coin = 10_000,
                        BrokenStatus = 1,
                    }
            ),
        ];

    public static int CidOf(int sid) => App.CommonUtils.SidToCid(sid);

    /// <summary>
    /// A uid of 0 means the local player. Type comes from the tens of the cid and stops at 4: a cid
    /// of 25 gives 3, and 45 would give 5 but is held at 4.
    /// </summary>
    public static Bean_Card_HandCardInfo Tile(int sid, long uid = 0) =>
        new()
        {
            Sid = sid,
            Cid = CidOf(sid),
            Type = Math.Min(CidOf(sid) / 10 + 1, 4),
            Wid = sid,
            Uid = uid == 0 ? Own : uid,
        };

    /// <summary>
    /// The uid is stored as given; unlike in Tile, 0 does not become the local player.
    /// </summary>
    public static Bean_Card_RiverCardInfo Discard(int sid, long uid) =>
        new()
        {
            Sid = sid,
            Cid = CidOf(sid),
            Type = CidOf(sid) / 10 + 1,
            Uid = uid,
        };

    /// <summary>
    /// Tiles are keyed by sid, so a sid given twice leaves one tile. They all belong to the local
    /// player.
    /// </summary>
    static Bean_Card_HandCardLineInfo Hand(IEnumerable<int> sids)
    {
        var hand = new Bean_Card_HandCardLineInfo();
        foreach (var sid in sids)
            hand.HandCardMap[sid] = Tile(sid);
        return hand;
    }

    // ---- a round ----

    /// <summary>Opens the table and deals the local player these tiles.</summary>
    public void Deal(GameType type, HomeType kind, params int[] sids) => Deal(Home(type, kind), sids);

    public void Deal(Bean_Home_HomeInfo home, params int[] sids)
    {
        // The game type is set before the scene starts, and the scene must be up before the first
        // message is sent.
        PlayerInfoMgr.Instance.SetGameType((GameType)home.Category, true);
        App.SceneController.RunScene(SceneConst.Game);
        game.Until(() => TableGame.InScene(SceneConst.Game), "the table");
        Tell(new() { PushStageHomeGo = new() { HomeInfo = home } });
        // HomeConfig is the JSON text written by Home. Its rules argument is pasted in right after
        // roundNum, so any extra rules must begin with a comma.
        PlayerInfoMgr.Instance.curServerConfigInfo = Json.Parse<BeanHomeDetail>(home.HomeConfig);
        Tell(new() { PushHomeHomePrePlay = new() { PartnerListInfo = { Seats() } } });
        // The handler is locked while an animation plays, so each further opening message waits
        // for the lock to go.
        WatchOpening();
        Tell(
            new()
            {
                PushDeskDiceInfo = new()
                {
                    DealerUid = Own,
                    OriginCardNum = 136,
                    DiceInfo = new() { Point1 = 2, Point2 = 3 },
                },
            }
        );
        // Stops a failed opening here, before it can show up as a puzzling error in the test
        // itself.
        Assert.Equal(ERoundStatus.Dice, Model.roundStatus);
        WatchOpening();
        // The wall count matches a full deal: 136 - 83 = 53 tiles, four hands of 13 and one more
        // for the dealer. The hands themselves need not match it: the local player gets just the
        // given tiles and the others get empty hands.
        Tell(
            new()
            {
                ResHomeHomePlay = new()
                {
                    WallInfo = new() { OriginCardNum = 136, RemainCardNum = 83 },
                    RoundInfo = new()
                    {
                        DealerUid = Own,
                        RoundNum = 1,
                        RoundStatus = 2,
                    },
                    DeskInfo = new() { HomeId = Room },
                    PartnerListInfo = { Seats() },
                    RiverInfo = new(),
                    HandCardInfo =
                    {
                        [Own] = Hand(sids),
                        [1002] = new(),
                        [1003] = new(),
                        [1004] = new(),
                    },
                },
            }
        );
        Assert.Equal(ERoundStatus.HomePlay, Model.roundStatus);
        // Drops the requests made during the opening, so a test sees only those that follow its
        // own steps.
        game.Road.Sent.Clear();
    }

    /// <summary>The server gives the client time for each step.</summary>
    void WatchOpening() => game.Until(() => !App.SocketMessageHandler.GetIsLock(), "the end of an animation");

    /// <summary>The whole state as the deal left it, to be changed by the test.</summary>
    public Res_Home_Reload State(Action<Res_Home_Reload> change)
    {
        // Needs a finished Deal, because the model's records are taken as present. Cloning keeps
        // the test's changes out of the live model. FuuroInfo starts empty and is not copied.
        var state = new Res_Home_Reload
        {
            HomeInfo = Model.homeInfo!.Clone(),
            DeskInfo = Model.deskInfo!.Clone(),
            RoundInfo = Model.roundInfo!.Clone(),
            WallInfo = Model.wallInfo!.Clone(),
            RiverInfo = Model.riverInfo!.Clone(),
            FuuroInfo = new(),
            PartnerListInfo = { Model.partnerList!.Select(seat => seat.Clone()) },
        };
        foreach (var (uid, hand) in Model.handCardMap!)
            state.HandCardInfo[uid] = hand.Clone();
        // Runs last, so the test can override any part of the copied state.
        change(state);
        return state;
    }
}

/// <summary>Notes which results the logic asks for.</summary>
public sealed class PaperResults : ResultController
{
    /// <summary>
    /// Keeps the order of the calls and any repeats.
    /// </summary>
    public readonly List<int> Asked = [];

    /// <summary>
    /// Does nothing, so the loading in the base class does not run.
    /// </summary>
    public override void LoadCompt(object? obj) { }

    public override void Init()
    {
        // The base Init is not called, so just these five function numbers are registered here.
        // Each handler captures its own number, adds it to Asked and returns null, opening no
        // window.
        foreach (var function in new[] { 3, 10003, 10005, 20003, 20005 })
            RegisterFunc(
                function,
                _ =>
                {
                    Asked.Add(function);
                    return null;
                }
            );
    }
}

/*
 * Feeds hand-built messages to the socket message handler and checks which events come out, in
 * which order and when. The constructor listens to each constant of SocketMsg and appends its name
 * to heard, so heard is the record of what was dispatched. Take passes a message in, and Advance
 * or Frame on the game lets time run so that held messages can leave. The later tests look past
 * the events at what a message leaves behind: a toast, a scene change, the registry of repeated
 * requests, the game model and the player's coins.
 */
namespace Lumora.Client.Tests.Net;

public sealed class PipelineTests : IDisposable
{
    /// <summary>
    /// These three are shared by the tests. In heard they appear as SocketPutdown, SocketInput and
    /// SocketDisassmbleRoom.
    /// </summary>
    static readonly PbMessage discard = new() { PushDeskNewPutdownCardInfo = new() };
    static readonly PbMessage chat = new() { ResHomeInputChat = new() };
    static readonly PbMessage disbanded = new() { PushHomeDisbanded = new() };

    readonly Game game = new();
    readonly List<string> heard = [];

    public PipelineTests()
    {
        // GetRawConstantValue works only on constants, so a public field of SocketMsg that is not
        // a string constant would break this constructor and with it each test here.
        foreach (var name in typeof(SocketMsg).GetFields().Select(field => (string)field.GetRawConstantValue()!))
            App.MessageCenter.AddListener(name, _ => heard.Add(name));
    }

    public void Dispose() => game.Dispose();

    static SocketMessageHandler Pipeline => App.SocketMessageHandler;

    /// <summary>
    /// The handler gets a clone, so whatever it does to a message cannot change the shared static
    /// ones for the next test.
    /// </summary>
    static void Take(PbMessage message) => Pipeline.Handle(message.Clone(), GameSocketType.Game);

    [Fact]
    public void A_whole_state_comes_alone_and_ends_what_waited()
    {
        Pipeline.LockByTime(1);
        Take(discard);
        Take(discard);
        // Two discards are already waiting for the lock. The reload drops them, and the second
        // field of its own message is not dispatched either.
        Take(new() { ResHomeReload = new(), PushDeskHandCardTingInfo = new() });
        game.Advance(2);
        Assert.Equal([SocketMsg.SocketHomeReload], heard);
    }

    [Fact]
    public void The_table_waits_while_it_shows_something_and_talk_does_not()
    {
        Pipeline.LockByTime(1);
        Take(discard);
        Take(chat);
        Assert.Equal([SocketMsg.SocketInput], heard);
        // The discard leaves between 1.05 and 1.15 seconds after a lock of one second, so the end
        // of the lock does not release it at that very moment.
        game.Advance(1.05f);
        Assert.Single(heard);
        game.Advance(0.1f);
        Assert.Equal([SocketMsg.SocketInput, SocketMsg.SocketPutdown], heard);
    }

    [Fact]
    public void A_scene_that_loads_holds_everything_back()
    {
        Pipeline.SetIsLoading(true);
        Take(discard);
        Take(disbanded);
        game.Advance(1);
        Assert.Empty(heard);
        Pipeline.SetIsLoading(false);
        game.Frame();
        // The disbanding was taken after the discard but is heard before it: it overtakes what
        // waits. One frame is enough for both.
        Assert.Equal([SocketMsg.SocketDisassmbleRoom, SocketMsg.SocketPutdown], heard);
    }

    [Fact]
    public void One_message_may_hold_back_the_next()
    {
        Pipeline.Before(PbMessage.PushDeskNewPutdownCardInfoFieldNumber, _ => Pipeline.LockByTime(0.5f));
        // Loading makes both discards wait together. The first one released then sets the lock of
        // half a second through its hook, and the second must sit that out.
        Pipeline.SetIsLoading(true);
        Take(discard);
        Take(discard);
        Pipeline.SetIsLoading(false);
        game.Frame();
        Assert.Single(heard);
        game.Advance(0.7f);
        Assert.Equal(2, heard.Count);
    }

    [Fact]
    public void A_faulty_feature_costs_nobody_else_the_message()
    {
        game.Expect("no such seat");
        Pipeline.Before(PbMessage.PushDeskNewPutdownCardInfoFieldNumber, _ => throw new InvalidOperationException("no such seat"));
        Take(discard);
        Assert.Equal([SocketMsg.SocketPutdown], heard);
        // A field number that Before does not accept, here that of a request, is rejected at
        // registration, not when a message arrives.
        Assert.Throws<ArgumentException>(() => Pipeline.Before(PbMessage.ReqDeskPutdownFieldNumber, _ => { }));
    }

    [Fact]
    public void A_refusal_is_told_and_nothing_else_of_it_counts()
    {
        // The refused join leads to the hall, so there must be scenes to run.
        EmptyScenes.Register(game.Stage);
        Take(new() { ResCode = 2502, ResStageHomeJoin = new() });
        Assert.Equal("房间人数已满", game.Text("ToastWindow/tipsText"));
        game.Until(() => App.SceneController.GetCurSceneKey() == SceneConst.Hall, "the hall");
        Assert.Empty(heard);
        // A code other than zero does not silence every message: with 2414 the change of desk is
        // still dispatched.
        Take(new() { ResCode = 2414, ResStageChangeDesk = new() });
        Assert.Equal([SocketMsg.SocketChangeDesk], heard);
    }

    [Fact]
    public void A_general_code_is_put_into_words_only_for_who_has_just_asked()
    {
        game.Expect("HandleError 2100");
        // The client has sent no request before this, so the code is only logged and no toast
        // appears.
        Take(new() { ResCode = (int)SocketErrno.E_ACTION_NOT_EXISTS });
        Assert.Null(game.Find("ToastWindow"));
    }

    [Theory]
    [InlineData(9, 0, 0)]
    [InlineData(10, 0, 6)]
    [InlineData(0, 5006, 0)]
    public void A_reward_request_is_resent_six_times_unless_paid_or_refused(int payment, int code, int resends)
    {
        GameContext.Uid = 7;
        var registry = SocketRepeatMgr.Instance;
        MahjongSocketCmd.ReqSystemPaid(1, 1);
        registry.ReSend();
        MahjongSocketCmd.ReqSystemPaid(1, 2); // replaces the first, with a fresh count
        Take(
            new()
            {
                ResCode = code,
                PushDeskCoinUpdate = new() { Type = payment },
            }
        );
        // Counts the calls of ReSend that leave the request registered. A result of 6 means that
        // the first six keep it and the seventh finds it used up; had the earlier ReSend still
        // counted, it would be 5. The limit of 10 ends the loop if a request is never dropped.
        var logins = 0;
        for (registry.ReSend(); registry.Count > 0 && logins < 10; registry.ReSend())
            logins++;
        Assert.Equal(resends, logins);
    }

    [Fact]
    public void An_open_hand_is_shown_until_the_next_round()
    {
        App.ControllerManager.Register<GameController>(ControllerConst.Game);
        var model = App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)!;
        (GameContext.loginSuccess, GameContext.Uid) = (true, 7);
        // The player's own Uid is 7, so the hand opened by Uid 7 lies in front.
        model.partnerList = [new() { Uid = 7, DoorWind = 1 }, new() { Uid = 8, DoorWind = 2 }];
        Take(
            new()
            {
                PushDeskMingPaiResult = new() { Uid = 7, HandCardLineInfo = new() },
            }
        );
        Assert.Equal([Direction.Front], model.MingPaiDirList);
        Take(new() { ResHomeHomePlay = new() });
        Assert.Empty(model.MingPaiDirList);
    }

    /// <summary>A large refund once turned into a debt.</summary>
    [Fact]
    public void An_item_card_pays_in_full()
    {
        ConfigCenter.Instance.Init();
        var login = PlayerInfoMgr.Instance.loginData = new();
        Take(
            new()
            {
                PushStageConfigChange = new()
                {
                    ConfigList =
                    {
                        new Bean_Stage_ConfigItem { Name = ConfigConst.ItemConfig, Data = """[{"itemId":9,"awardCoin":2000000}]""" },
                    },
                },
            }
        );
        // Without an Item in the answer nothing is credited, and a warning names the card.
        Take(
            new()
            {
                ResStageUseItemCard = new() { ItemId = 9, Count = 3000 },
            }
        );
        Assert.Equal(0, login.userInfo.coin);
        Assert.Contains(game.Warnings, line => line.Contains("item card 9"));
        Take(
            new()
            {
                ResStageUseItemCard = new()
                {
                    ItemId = 9,
                    Count = 3000,
                    Item = new() { Id = 9, Data = 1 },
                },
            }
        );
        // 3000 cards at 2,000,000 coins make 6,000,000,000, which is more than an int can hold. A
        // 32-bit product would wrap to 1,705,032,704, so the sum must be computed and stored as a
        // long.
        Assert.Equal(6_000_000_000, login.userInfo.coin);
    }
}

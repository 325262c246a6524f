/*
 * Checks how recordings are loaded, stepped through, left and refused. Record builds a small
 * two-player round from the steps that Move and Event make, and PongOfThree is the sample that
 * several tests share. Tests of the player hand a record to ReplayGame.Watch and then look at the
 * window, the views or the model. Tests of the loader go through Changed, Pack and Round, which
 * turn a record into compressed bytes and may damage it on the way.
 */
using System.IO.Compression;
using Google.Protobuf;
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.Records;

/// <summary>The replay player, on small recordings written by hand.</summary>
public sealed class ReplayPlayerTests : IDisposable
{
    readonly ReplayGame replay = new();

    TableGame game => replay.Game;
    static RecordWindow Player => ReplayGame.Player;

    public void Dispose() => replay.Dispose();

    /// <summary>
    /// Gives the four copies of a tile neighbouring ids: Sid(5) is 21 and Sid(5, 3) is 24, while
    /// Sid(6) starts at 25. With copy from 0 to 3 no two tiles share an id.
    /// </summary>
    static int Sid(int cid, int copy = 0) => cid * 4 + 1 + copy;

    /// <summary>
    /// Builds a step with Ht 1, whose details lie in Hi; Event builds the kind with Ht 2, whose
    /// values lie in Os.
    /// </summary>
    static SimHnd Move(int wind, ActionType what, int tile = 0, int count = 0, SimPK? meld = null) =>
        new()
        {
            Up = wind,
            Ht = 1,
            Hi = new()
            {
                Lt = (int)what,
                Vl = tile,
                Rc = count,
                Pk = meld,
            },
        };

    static SimHnd Event(int wind, ActionType what, params int[] values) =>
        new()
        {
            Up = wind,
            Ht = 2,
            Os = new() { Lt = (int)what, Sl = { values } },
        };

    /// <summary>Two strangers. The dealer holds a five of characters, the other one the three others.</summary>
    static SRI Record(params SimHnd[] steps)
    {
        // The dealer gets 1 + 9 + 4 = 14 tiles and the other player 3 + 9 + 1 = 13. From 136 tiles
        // that leaves 109, the number written below and the wall that the dashboard shows before
        // the first draw. The other hand takes copy 1 of 11 to 19, so no id lies in both hands; a
        // change here must keep both rules.
        int[] dealer = [Sid(5, 3), .. Enumerable.Range(11, 9).Concat([21, 22, 23, 24]).Select(cid => Sid(cid))];
        int[] other = [Sid(5), Sid(5, 1), Sid(5, 2), .. Enumerable.Range(11, 9).Append(31).Select(cid => Sid(cid, 1))];
        return new()
        {
            Rb = new()
            {
                Hid = 123456,
                Cid = (int)GameType.TypeTuiDaoHu,
                Did = 11,
                Rn = 2,
                Tn = 6,
                On = 136,
                Rmn = 109,
                Din = { 3, 4 },
                Pl =
                {
                    new SimP { Dw = 1, Uid = 11 },
                    new SimP { Dw = 2, Uid = 12 },
                },
                Hif =
                {
                    [1] = new() { Sid = { dealer } },
                    [2] = new() { Sid = { other } },
                },
            },
            Hi = { steps },
        };
    }

    [Fact]
    public void The_characters_stand_on_the_left_of_a_hand()
    {
        replay.Watch(Record(Move(1, ActionType.Put, Sid(24))));
        var hand = (IFrontHandView)ReplayGame.View.handCardViewMap[Direction.Front];
        // The leftmost card is the one with the smallest local X. After the discard of 24, the
        // five has to stand before 11 to 19 and 21 to 23.
        Assert.Equal(5, hand.Cards.MinBy(card => ((Component)card).Transform.LocalPosition.X)!.GetCardCid());
    }

    /// <summary>
    /// The dealer discards a five, the other player is offered it, melds it with two of the three
    /// fives in hand, discards the third and the dealer draws. The meld step names just the claimed
    /// tile by its Sid, so the player has to find the two others itself.
    /// </summary>
    static SRI PongOfThree() =>
        Record(
            Move(1, ActionType.Put, Sid(5, 3)),
            Event(2, ActionType.ActionMap, (int)ActionType.Pon, (int)ActionType.MinKong),
            Move(2, ActionType.Pon, meld: new() { Rsid = Sid(5, 3) }),
            Move(2, ActionType.Put, Sid(5)),
            Move(1, ActionType.Order, Sid(9), 108)
        );

    [Fact]
    public void Steps_without_a_pause_share_a_frame_and_a_jump_back_undoes_their_marks()
    {
        // Five steps and the two closing parts set below give the indexes 0 to 6. Trust and
        // Offline have no pause of their own and join the draw after them, so the seven fall into
        // five frames.
        var record = Record(
            Move(1, ActionType.Put, Sid(11)),
            Event(2, ActionType.Trust, 1),
            Event(1, ActionType.Offline),
            Move(2, ActionType.Order, Sid(9), 108),
            Event(2, ActionType.ActionMap, 5)
        );
        (record.Re, record.Fi) = (new(), new());
        replay.Watch(record);
        Assert.Equal("0/5", game.Text("progTxt"));
        Assert.StartsWith("2/6", game.Text("roundCountLabel"));
        Assert.Equal(
            [
                [0],
                [1, 2, 3],
                [4],
                [5],
                [6],
            ],
            Enumerable.Range(0, 5).Select(RecordManager.Instance.StepsOf)
        );

        // The first step plays the discard, the second plays frame [1, 2, 3]: both marks appear
        // and the draw lowers the wall from 109 to 108.
        replay.Step();
        replay.Step();
        Assert.NotNull(game.Find("topIcon/imgAuto"));
        Assert.NotNull(game.Find("frontIcon/imgOffline"));
        Assert.Equal(108, ((DashBoard3D)ReplayGame.View.dashBoard!).Look.Wall);

        // Going back from frame 2 to 1 has to take away everything frame 2 did, the marks as well
        // as the draw.
        game.Click("backwardBtn");
        Assert.Equal(("1/5", null, null), (game.Text("progTxt"), game.Find("topIcon/imgAuto"), game.Find("frontIcon/imgOffline")));
        Assert.Equal(109, ((DashBoard3D)ReplayGame.View.dashBoard!).Look.Wall);
    }

    [Fact]
    public void A_pong_of_three_like_tiles_leaves_the_one_that_is_discarded_later()
    {
        // The player with uid 12 comes last in Seen, so the text is compared from the end. One
        // five lies in the river and the meld has the other three, so none may be left in the
        // hand.
        const string after = "Top 0: 11 12 13 14 15 16 17 18 19 31 | 5 | Pong5";
        replay.Watch(PongOfThree());
        for (var i = 0; i < 4; i++)
            replay.Step();
        Assert.EndsWith(after, replay.Seen());
        // A jump to the same frame must build the same table as four single steps.
        replay.Jump(4);
        Assert.EndsWith(after, replay.Seen());
    }

    [Fact]
    public void A_recorded_offer_takes_no_press()
    {
        replay.Watch(PongOfThree());
        // Frame 2 lies just behind the offer, so the button is on show and has not been answered
        // yet.
        replay.Jump(2);
        game.Advance(1);
        var button = game.Get("asPanelTop/PengBtn").Transform.Position;
        game.Click(new System.Numerics.Vector2(button.X, button.Y));
        game.Advance(0.2f);
        // The button must still be there, and nothing may have gone to the server: a replay shows
        // choices that were made long ago.
        Assert.NotNull(game.Find("asPanelTop/PengBtn"));
        Assert.DoesNotContain(game.Road.Routes, route => route.StartsWith("home.desk."));
    }

    [Fact]
    public void The_knob_and_the_line_jump_and_play_keeps_its_pace()
    {
        // Forty steps that do nothing give forty frames, so positions on the line are easy to
        // reckon: its middle is frame 20.
        replay.Watch(Record([.. Enumerable.Repeat(Move(1, ActionType.Unknown), 40)]));
        game.Play("drag progressBtn 615,0");
        Assert.Equal("20/40", game.Text("progTxt"));
        game.Play("click 320,586");
        Assert.Equal("10/40", game.Text("progTxt"));
        game.Play("click progressLine"); // its middle
        Assert.Equal("20/40", game.Text("progTxt"));
        // Playing goes on from frame 20; 3.4 seconds must bring exactly six frames more.
        Player.OnPlayBtn();
        game.Advance(3.4f);
        Assert.Equal(26, Player.curFrame);
    }

    [Fact]
    public void A_step_back_cancels_the_opening_of_the_hands()
    {
        var record = Record(Move(1, ActionType.Put, Sid(11)));
        var end = new Bean_Desk_RoundItemInfo { EndType = (int)EndType.WallEmpty };
        // The end shows a hand of a single tile that the player never held, so an opened hand
        // would change what Seen returns.
        end.HandCardInfoList[12] = new()
        {
            HandCardMap =
            {
                [Sid(1)] = new() { Sid = Sid(1), Cid = 1 },
            },
        };
        record.Re = new() { BeanDeskRoundItemInfo = end };
        replay.Watch(record);
        replay.Step();
        var before = replay.Seen();
        // This step reaches the round's end, which starts the delayed opening of the hands; the
        // step back comes before it is done.
        replay.Step();
        Player.OnBackwardBtn();
        // Eight seconds give anything still pending time to show itself, be it an opened hand or
        // the result window.
        game.Advance(8);
        Assert.Equal(before, replay.Seen());
        Assert.False(App.WindowManager.IsShow(WindowConst.RoundResult));
    }

    [Fact]
    public void Leaving_after_two_loads_restores_the_game_type_from_before()
    {
        // Leaves traces of an earlier game: a category, an open hand and a hint. A replay has to
        // clear the last two and give the category back on leaving.
        PlayerInfoMgr.Instance.curServerConfigInfo = new() { category = 15 };
        game.Model.MingPaiDirList.Add(Direction.Top);
        game.Model.handCardTingInfo = new();
        replay.Watch(PongOfThree());
        Assert.Equal((0, null), (game.Model.MingPaiDirList.Count, game.Model.handCardTingInfo));
        // The second load starts while the first replay's type is in place. It must not be
        // remembered as the type to restore, or 15 would be lost.
        replay.Watch(PongOfThree());
        game.Click("exitBtn");
        game.Until(() => TableGame.InScene(SceneConst.Hall), "the hall");
        Assert.Equal((15, HomeType.None), (PlayerInfoMgr.Instance.curServerConfigInfo.category, GameUtils.GetHomeType()));
    }

    [Fact]
    public void Whoever_sits_down_at_a_table_after_asking_for_a_replay_does_not_come_back_from_one()
    {
        // Stands for a replay that was asked for. Sitting down at a table must drop it, or leaving
        // that table would lead to the records.
        GameUtils.selectReplayInfo = new();
        game.SitDownWithFriends(GameType.TypeTuiDaoHu);
        Assert.Null(App.HistoryRecordManager.TakeReplayReturn());
    }

    static byte[] Pack(byte[] plain)
    {
        // The inner using closes the compressor before the bytes are taken, because ZLibStream
        // writes its last data and checksum on closing. ToArray still works on the closed memory
        // stream.
        using var packed = new MemoryStream();
        using (var stream = new ZLibStream(packed, CompressionLevel.Optimal))
            stream.Write(plain);
        return packed.ToArray();
    }

    /// <summary>
    /// Starts from a fresh record on each call, so one test's damage cannot reach another.
    /// </summary>
    static byte[] Changed(Action<SRI> change)
    {
        var record = PongOfThree();
        change(record);
        return Pack(record.ToByteArray());
    }

    static BattleRoundReplay Round(byte[] packed) => new() { Replay = ByteString.CopyFrom(packed) };

    [Theory]
    [
        InlineData("cut"),
        InlineData("not packed"),
        InlineData("huge"),
        InlineData("no start"),
        InlineData("empty seat"),
        InlineData("no such tile"),
        InlineData("Sichuan")
    ]
    public void A_bad_recording_is_refused_before_anything_changes(string fault)
    {
        // Each fault stops the loading for a different reason. Cutting six bytes removes the
        // four-byte checksum and a little data; 5 << 20 zeros pack small but unpack to over five
        // million bytes; seat 3 and tile 9999 do not exist in the record. The last case is a sound
        // recording of a game type that has no replay, hence its other message.
        var packed = fault switch
        {
            "cut" => Changed(_ => { })[..^6],
            "not packed" => PongOfThree().ToByteArray(),
            "huge" => Changed(record => record.Hi.Add(Event(1, ActionType.ShortCard, new int[5 << 20]))),
            "no start" => Changed(record => record.Rb = null),
            "empty seat" => Changed(record => record.Hi[0].Up = 3),
            "no such tile" => Changed(record => record.Hi[0].Hi.Vl = 9999),
            _ => Changed(record => record.Rb.Cid = (int)GameType.TypeXueZhanDaoDi),
        };
        // Set beforehand so that the null at the end proves that the refusal cleared it.
        GameUtils.selectReplayInfo = new ReplayInfo();
        ReplayLoader.OpenPacked(Round(packed));
        game.Advance(0.5f);
        Assert.Equal(fault == "Sichuan" ? ReplayLoader.NoReplay : ReplayLoader.Damaged, game.Text("ToastWindow/tipsText"));
        Assert.True(TableGame.InScene(SceneConst.Hall));
        Assert.Equal((null, null), (game.Model.homeInfo, GameUtils.selectReplayInfo));
    }

    [Fact]
    public void A_bad_round_picked_in_the_player_leads_back_to_the_records()
    {
        // The first round is good and opens the player; the second is four bytes that cannot be
        // unpacked.
        BattleRoundReplay[] rounds = [Round(Changed(_ => { })), Round([1, 2, 3, 4])];
        RecordManager.Instance.longRecordList = rounds;
        GameUtils.selectReplayInfo = new();
        replay.Watch(() => ReplayLoader.OpenPacked(rounds[0]));
        Player.OnItemClick(1);
        game.Until(() => TableGame.InScene(SceneConst.Hall), "the hall");
        // The way back hands the records window what TakeReplayReturn kept. The message about the
        // damage must still be readable then.
        App.WindowManager.Open(WindowConst.HistoryRecord, App.HistoryRecordManager.TakeReplayReturn());
        game.Advance(0.3f);
        Assert.Equal(ReplayLoader.Damaged, game.Text("ToastWindow/tipsText"));
    }
}

/*
 * Brings up panels and effects over a table that SampleTable seats, builds and deals. Table gives
 * the usual one, with eight discards and one meld for each seat; samples that need another deal
 * call SitDown, Build and Deal in that order. They then set what they need in the shared
 * TableNow.Model or PlayerInfoMgr and trigger the panel by a direct call, a message or the opening
 * of a window. Over and OpenWithConfigs make sure that configurations are loaded before their
 * window opens.
 */
using static Lumora.Client.Samples.SampleTable;

namespace Lumora.Client.Samples;

/// <summary>The table's panels and effects, which stay hidden until play calls for them.</summary>
static class TablePanelSamples
{
    /// <summary>
    /// Overlay seats the players and builds the view, so TableNow.View is there once it returns.
    /// Set values of the model after this call, not before, since SitDown writes the seats, hands
    /// and wall anew.
    /// </summary>
    static GameView Table(GameType game = GameType.TypeTuiDaoHu)
    {
        Overlay(game, HomeType.GoldGame);
        return TableNow.View!;
    }

    [WindowSample("ActionSelectView")]
    static void Claim() => Offer(0, ActionType.Pon, ActionType.MinKong);

    [WindowSample("ActionSelectView", "a win with its preview")]
    static void ClaimOrWin() => Offer(65_536, ActionType.Chii, ActionType.Pon, ActionType.MinKong, ActionType.Ron);

    /// <summary>
    /// The score and the switch are set after the table is built and before the panel is shown.
    /// Each action becomes a key of the map, so naming one twice throws.
    /// </summary>
    static void Offer(int winScore, params ActionType[] actions)
    {
        var table = Table();
        TableNow.Model!.huScore = winScore;
        // The server's switch; without it the classic panel opens.
        PlayerInfoMgr.Instance.loginData.sw = new() { newBattleShow = 10 };
        table.ShowActionSelectPanel(
            new Push_Desk_ActionPollingInfo
            {
                RiverCardInfo = new() { Cid = 5 },
                ActionMap = { actions.ToDictionary(action => (int)action, _ => true) },
            }
        );
    }

    /// <summary>
    /// Each choice holds the two tiles that make a run with the claimed 3: 1-2-3, 2-3-4 and 3-4-5.
    /// </summary>
    [WindowSample("CardsSelectView")]
    static void Chows() => Table().ShowCardsSelectPanel([Choice(1, 2), Choice(2, 4), Choice(4, 5)], new() { Cid = 3 });

    /// <summary>
    /// No tile is claimed here, hence the null. An option of four tiles stands beside one of a
    /// single tile, so both widths can be seen.
    /// </summary>
    [WindowSample("CardsSelectView", "two kongs")]
    static void Kongs() => Table().ShowCardsSelectPanel([Choice(2, 2, 2, 2), Choice(13)], null);

    static Bean_Desk_SelectCardInfo Choice(params int[] cids) =>
        new() { SidList = { cids.Select(cid => new Bean_Desk_SelectCardId { Cid = cid }) } };

    [WindowSample("ClockView")]
    static void LastSeconds() => Table().ShowClockView(3);

    [WindowSample("CardTingPanelNew")]
    static void PaidWaits() => PaidWaits(GameType.TypeTuiDaoHu, (2, 1), (5, 0), (8, 3));

    /// <summary>
    /// Makes eleven waits: tiles 1 to 9 with cid % 4 left of each, so that 4 and 8 have none, then
    /// 42 and 11.
    /// </summary>
    [WindowSample("CardTingPanelNew", "unlimited wins, many tiles")]
    static void ManyPaidWaits() =>
        PaidWaits(GameType.TYPE_CRAZYMJ, [.. Enumerable.Range(1, 9).Select(cid => (cid, cid % 4)), (42, 3), (11, 1)]);

    /// <summary>
    /// Each pair is a tile and how many of it remain; zero is allowed, as in (5, 0), and still
    /// gives an entry.
    /// </summary>
    static void PaidWaits(GameType game, params (int Cid, int Left)[] tiles)
    {
        var waits = new Bean_Card_Ting_List();
        foreach (var (cid, left) in tiles)
            waits.BeanCardTingInfo.Add(
                new Bean_Card_TingInfo
                {
                    Cid = cid,
                    RemainCount = left,
                    Multi = 4,
                }
            );
        // Does the work of Table itself for the sake of sixteen discards, which leave 136 - 3 * 16
        // - 20 = 68 tiles in the wall.
        SitDown(game, HomeType.GoldGame);
        SampleTable.Deal(SampleTable.Build(), discards: 16, melds: 1);
        TableNow.Model!.handCardTingInfo = new() { TingListMap = { [0] = waits } };
        // Replaces the base point of 1000 that Build may have filled in.
        PlayerInfoMgr.Instance.curServerConfigInfo = new() { basePoint = 500 };
        // Swaps the panel before the view opens: the one in place is destroyed first, so that it
        // does not stand beside the paid one.
        var place = Stage.Current.FindComponents<CardTingPanelManager>()[0];
        place.Transform.Find(nameof(CardTingPanel))!.Object.DestroyNow();
        place.paidTemplate.Instantiate(place.Transform);
        App.ViewManager.Open(ViewConst.CardTing, 0);
    }

    [WindowSample("GameUIView", "a great hand becomes ready", At = 0.5f)]
    static void ReadyHand()
    {
        var overlay = SampleTable.Overlay(GameType.TypeTuiDaoHu, HomeType.GoldGame);
        TableNow.Model!.IsPutDown = true;
        overlay.readyHandSweep.CheckSweep(Json.Parse("""{"huEffect":2}"""), end: false, waits: true, showEffect: true);
    }

    /// <summary>
    /// SitDown gives the model a single wild tile, 35, so the pair is handed to the display
    /// directly.
    /// </summary>
    [WindowSample("GameUIView", "two wild tiles")]
    static void WildTiles() => Overlay(GameType.Type100, HomeType.GoldGame).wildTiles.DisplayGhostCard([5, 35]);

    /// <summary>
    /// Three calls start together at three seats; the front seat is left to Win.
    /// </summary>
    [WindowSample("GameAniView", "calls", At = 0.5f)]
    static void Calls()
    {
        var effects = Table().gameAniView!;
        effects.PlayActionTip(Direction.Left, ActionType.Chii, 0, 1);
        effects.PlayActionTip(Direction.Top, ActionType.Pon, 0, 1);
        effects.PlayActionTip(Direction.Right, ActionType.MinKong, 0, 1);
    }

    [WindowSample("GameAniView", "a win", At = 0.7f)]
    static void Win() => Table().gameAniView!.PlayActionTip(Direction.Front, ActionType.Tumo, 0, 1);

    [WindowSample("GameAniView", "sums", At = 0.25f)]
    static void Sums()
    {
        var effects = Table().gameAniView!;
        // The front seat gains exactly what the others lose, 800 + 64,000 + 128,000,000 =
        // 128,064,800, so change these sums together.
        effects.PlayTipScore2(Direction.Front, 128_064_800, -1);
        foreach (
            var (seat, sum) in ((Direction, long)[])[(Direction.Left, -800), (Direction.Top, -64_000), (Direction.Right, -128_000_000)]
        )
            effects.PlayTipScore2(seat, sum, -1);
    }

    [WindowSample("GameUIView", "everybody holds a shield", At = 1)]
    static void Shields()
    {
        Table();
        // Sends one message for each seated player through the MessageCenter, as a push from the
        // server would come, instead of calling the effect as Bell does.
        foreach (var seat in TableNow.Model!.partnerList!)
            App.MessageCenter.Dispatch(
                SocketMsg.PushJinZhongZhaoInfo,
                new PbMessage
                {
                    PushJinZhongZhaoInfo = new() { Uid = seat.Uid, Count = 1 },
                }
            );
    }

    [WindowSample("GameUIView", "the golden bell", At = 1)]
    static void Bell()
    {
        Table();
        GameUtils.ShowJinZhongZhaoByDirection(Direction.Right, 0);
    }

    [WindowSample("GameUIView", "the exchange of three tiles", At = 0.8f)]
    static void Exchange()
    {
        // Seats and deals for itself, because Table would already put out discards and melds.
        SitDown(GameType.TypeXueLiuChengHe, HomeType.GoldGame);
        var table = SampleTable.Build();
        SampleTable.Deal(table, discards: 0, melds: 0);
        table.changeCardAniView!.Play((int)ChangeCardType.NiShizhen, () => { }, true);
    }

    [WindowSample("GameStartWindow", At = 0.8f)]
    static void MatchBegins() => Over(GameType.TypeTuiDaoHu, WindowConst.GameStartWindow);

    [WindowSample("VoiceChatWindow", At = 0.4f)]
    static void Voice() => Over(GameType.TypeTuiDaoHu, nameof(VoiceChatWindow));

    [WindowSample("CzmjFanWindow")]
    static void Patterns() => Over(GameType.TYPE_CRAZYMJ, WindowConst.CzmjFanWindow);

    [WindowSample("CzmjBXPFanWindow")]
    static void ProposedPattern()
    {
        Table(GameType.TYPE_CRAZYMJ_BUXIPAI);
        // SitDown makes the entry for Own, so this has to come after Table, and before the window
        // opens. Over leaves no room between the two, which is why it is not used.
        TableNow.Model!.handCardMap![Own].CardId = 1;
        OpenWithConfigs(WindowConst.CzmjBXPFanWindow);
    }

    [WindowSample("DoubleWindow")]
    static void PackAfterWin() => Over(GameType.TypeTuiDaoHu, WindowConst.DoubleWindow, 12_000f);

    [WindowSample("NoLoseWindow")]
    static void PackAfterLoss() => Over(GameType.TypeTuiDaoHu, WindowConst.NoLoseWindow, 98_760_000f);

    [WindowSample("RecordWindow")]
    static void Replay()
    {
        Table();
        var model = TableNow.Model!;
        // The record repeats the table just built: the room number and players of SitDown, and the
        // 92 tiles that Deal leaves after eight discards, 136 - 3 * 8 - 20.
        var record = new SRI
        {
            Rb = new()
            {
                Hid = 123456,
                Cid = (int)GameType.TypeTuiDaoHu,
                Did = Own,
                Rn = 3,
                Tn = 8,
                On = 136,
                Rmn = 92,
                Pl =
                {
                    model.partnerList!.Select(player => new SimP
                    {
                        Uid = player.Uid,
                        Dw = player.DoorWind,
                        Pt = (int)player.PointNum,
                    }),
                },
            },
            Hi = { Enumerable.Range(0, 64).Select(_ => new SimHnd()) },
        };
        // Parser is handed no record, so Setmsg has to store one first; the views open once it has
        // run.
        RecordManager.Instance.Setmsg(record);
        RecordManager.Instance.recordList = [new() { PlayCode = 1 }, new() { PlayCode = 2 }, new() { PlayCode = 3 }];
        // As for a seek, so that the seated players keep their names.
        RecordManager.Instance.Parser(isBack: true);
        App.ViewManager.Open(ViewConst.GameUI);
        App.WindowManager.Open(WindowConst.Record);
    }

    [WindowSample("GameDebugView")]
    static void Developer()
    {
        Table();
        GameDebugView.Create();
    }

    static void Over(GameType game, string window, params object?[] data)
    {
        Table(game);
        OpenWithConfigs(window, data);
    }

    /// <summary>
    /// CardHelper stands for all three configurations: once it is there, none of them is sent
    /// again. A window that needs a further one must have it added to this Send.
    /// </summary>
    static void OpenWithConfigs(string window, params object?[] data)
    {
        // Once a stage, as in the game, where they arrive at login.
        if (!ConfigCenter.Instance.HasConfig(ConfigConst.CardHelper))
            SampleConfigs.Send(ConfigConst.CrazyFanConfig, ConfigConst.CardHelper, ConfigConst.AppShopConfig);
        App.WindowManager.Open(window, data);
    }
}

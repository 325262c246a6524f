/*
 * Stages the game table and the windows over it, one state for each method marked WindowSample,
 * from made-up data. The table itself comes from Overlay, SitDown, Deal, FillRoom and Open, which
 * the static import takes from SampleTable; a sample picks the game and home type and then lays
 * marks or windows on top. Waiting, OpenWaits and AskToEnd hold the steps that several samples
 * share. Much of the state sits in singletons and in the table model, so a sample sets those first
 * and only then opens the view that shows them.
 */
using static Lumora.Client.Samples.SampleTable;

namespace Lumora.Client.Samples;

/// <summary>What lies over the table, in its busiest moments.</summary>
static class TableSamples
{
    [WindowSample("GameUIView")]
    static void Coins() => Overlay(GameType.TypeTuiDaoHu, HomeType.GoldGame);

    [WindowSample("GameUIView", "friends, long names, every mark")]
    static void Friends()
    {
        // The visit, the host name and the open flag are set before Overlay runs, so whatever
        // reads them while the overlay is built finds them in place.
        Visits.Current.Visit = new(new("http://192.168.1.5:9100"), 123456, "小茶壶");
        PlayerInfoMgr.Instance.loginData.host = "荔湾阿梅不打烊茶楼";
        Stage.Current.Single<OpenGame>().IsOpen = true;
        var overlay = Overlay(GameType.TypeXueZhanDaoDi, HomeType.FriendGame);
        // Each of the four players gets a mark: Own, Own + 1 and Own + 3 are ready, and Own + 2 is
        // offline here and asks to disband below.
        overlay.seatBadges.ShowPartnersReady([Own, Own + 1, Own + 3]);
        overlay.seatBadges.ShowStatus(new() { Uid = Own + 2, Status = (int)PlayerStatus.PlayerStatusOffLine }, true);
        // ShowCountdown is given no arguments, so the uid and the remaining time must be in the
        // game model before it is called.
        App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)!.offlineDisbandInfo = new()
        {
            Uid = Own + 2,
            RemainTime = 61_500,
        };
        overlay.seatBadges.ShowCountdown();
        overlay.wildTiles.DisplayGhostCard([5, 6]);
        var marks = BaseCompt.CreateCompt<ScmjGameUIViewCompt>(overlay.Object);
        marks.hasPlayMyAni = true;
        foreach (var seat in GameUtils.GetDirectionArray())
        {
            // At may return null for a seat, and then that call is skipped; the suit mark below is
            // set by uid and does not depend on it.
            overlay.seats.At(seat)?.ShowDragons(4);
            overlay.seats.At(seat)?.ShowFlowers(12);
            overlay.seats.At(seat)?.ShowWins(2);
            // Turns a direction into a uid and a suit from 1 to 3: a direction of value 1 gives
            // Own and suit 2, value 3 gives Own + 2 and suit 1.
            marks.ShowQueMenMark(Own + (int)seat - 1, (int)seat % 3 + 1);
        }
        overlay.startTips.ShowStartTips("等待房主 <color=#FBA82A> [荔湾阿梅不打烊茶楼]</color> 开始游戏", 27);
        overlay.extendMatch.extendRoundBtn.SetActive(true);
        overlay.extendMatch.StartExtendRoundCd(59_000);
    }

    [WindowSample("GameUIView", "unlimited wins, ready for the next round")]
    static void ManyTimesWon()
    {
        var overlay = Overlay(GameType.TYPE_CRAZYMJ, HomeType.GoldGame);
        foreach (var seat in GameUtils.GetDirectionArray())
        {
            overlay.seats.At(seat)?.ShowWins(8);
            overlay.seats.At(seat)?.ShowReady(ReadyEnum.Readying);
        }
    }

    [WindowSample("GameUIView", "a red dragon laid aside, a win let pass", At = 1)]
    static void LaidAside()
    {
        var overlay = Overlay(GameType.TypeHongZhong, HomeType.GoldGame);
        overlay.seats.At(Direction.Front)?.ShowDragons(2);
        overlay.laidAside.Announce(Direction.Front, 1);
        overlay.passedWins.Show(2);
    }

    [WindowSample("GameUIView", "a room that fills")]
    static void Room() => FillRoom(Own, 3);

    [WindowSample("GameUIView", "a room that fills, open to friends")]
    static void OpenRoom()
    {
        // The flag is set before the room is filled, as in FullRoom, so that the room is built
        // with it.
        Stage.Current.Single<OpenGame>().IsOpen = true;
        FillRoom(Own, 2);
    }

    [WindowSample("GameUIView", "a full room, its owner's view")]
    static void FullRoom()
    {
        Stage.Current.Single<OpenGame>().IsInNewNetwork = true;
        FillRoom(Own, 4);
    }

    [WindowSample("GameUIView", "in the hands of the server")]
    static void AutoPlay() => Overlay(GameType.TypeTuiDaoHu, HomeType.GoldGame).autoPlay.Show(true);

    [WindowSample("GameUIView", "between rounds")]
    static void Between()
    {
        var overlay = Overlay(GameType.TypeTuiDaoHu, HomeType.GoldGame);
        overlay.roundEnd.ShowStartBtn(0);
        overlay.roundEnd.ShowChangeDesk();
    }

    [WindowSample("GameUIView", "the own game is over, others play on")]
    static void Over()
    {
        var overlay = Overlay(GameType.TypeXueZhanDaoDi, HomeType.GoldGame);
        var marks = BaseCompt.CreateCompt<ScmjGameUIViewCompt>(overlay.Object);
        marks.ShowEndState(Direction.Right, EndType.Tumo, 1);
        marks.ShowEndState(Direction.Left, EndType.Ron, 2);
        // The broken seat needs three separate calls: its end state here, then ShowPlayerBroken,
        // then the effect on its open hand.
        marks.ShowEndState(Direction.Top, EndType.Broken, 1);
        marks.ShowEndState(Direction.Front, EndType.Ron, 3);
        marks.ShowCharge(Direction.Left, 12);
        marks.ShowPlayerBroken(Direction.Top);
        overlay.seats.At(Direction.Top)?.openHand.ShowAvatarBrokeEff();
        overlay.openHands.Show([Direction.Front, Direction.Right]);
    }

    [WindowSample("CardTingPanel")]
    static void Waits() => Waiting(GameType.TypeTuiDaoHu, (2, 1, 2), (5, 0, 2), (8, 3, 4));

    /// <summary>
    /// Makes eleven waits: tiles 1 to 9 by formula, then 42 and 11. Tile 4 has 4 % 4 = 0 left and a
    /// multiplier of 4096; tile 9 has 1 left and 9216.
    /// </summary>
    [WindowSample("CardTingPanel", "unlimited wins, many tiles")]
    static void ManyWaits() =>
        Waiting(GameType.TYPE_CRAZYMJ, [.. Enumerable.Range(1, 9).Select(cid => (cid, cid % 4, cid * 1024)), (42, 3, 65536), (11, 1, 8)]);

    [WindowSample("CardTingPanel", "any tile")]
    static void AnyTile()
    {
        // Fills TingAllInfoMap, one summary with a range and a total, where Waiting fills
        // TingListMap with an entry for each tile.
        SitDown(GameType.TypeXueZhanDaoDi, HomeType.GoldGame).handCardTingInfo = new()
        {
            TingAllInfoMap =
            {
                [0] = new()
                {
                    MinMulti = 2,
                    MaxMulti = 16,
                    AllCount = 41,
                },
            },
        };
        OpenWaits();
    }

    /// <summary>
    /// Takes one tuple for each awaited tile: its id, how many are left (0 is allowed, as in Waits)
    /// and its multiplier.
    /// </summary>
    static void Waiting(GameType game, params (int Cid, int Left, int Multi)[] tiles)
    {
        var waits = new Bean_Card_Ting_List
        {
            BeanCardTingInfo =
            {
                tiles.Select(tile => new Bean_Card_TingInfo
                {
                    Cid = tile.Cid,
                    RemainCount = tile.Left,
                    Multi = tile.Multi,
                }),
            },
        };
        // The list is filed under key 0, the same value that OpenWaits passes to the view; AnyTile
        // uses that key too.
        SitDown(game, HomeType.GoldGame).handCardTingInfo = new() { TingListMap = { [0] = waits } };
        OpenWaits();
    }

    [WindowSample("HintWindow", "late in a round")]
    static void LateHint()
    {
        SitDown(GameType.TypeTuiDaoHu, HomeType.GoldGame);
        SampleTable.Deal(SampleTable.Build(), discards: 18, melds: 1);
        GameUtils.PopHint("推倒胡中只能自摸、抢杠胡，不能点炮", 60, true);
    }

    /// <summary>
    /// Last step of the wait samples. The caller must have seated the players and stored
    /// handCardTingInfo, because the view opens at the end of this method.
    /// </summary>
    static void OpenWaits()
    {
        // Replaces the whole server configuration, so its other fields fall back to their
        // defaults.
        PlayerInfoMgr.Instance.curServerConfigInfo = new() { basePoint = 500 };
        SampleTable.Deal(SampleTable.Build(), discards: 16, melds: 1);
        App.ViewManager.Open(ViewConst.CardTing, 0);
    }

    [WindowSample("ScmjMissCardTypeWindow")]
    static void MissingSuit() => Open(WindowConst.ScmjMissCardType);

    [WindowSample("ScmjChangeCardWindow")]
    static void Exchange() => Open(WindowConst.ScmjChangeCard, 15);

    /// <summary>
    /// Seats, deals and opens step by step because it needs its own game type, which the Open calls
    /// above do not pass.
    /// </summary>
    [WindowSample("ScmjChangeCardWindow", "unlimited wins, any suits")]
    static void FreeExchange()
    {
        SitDown(GameType.TYPE_CRAZYMJ, HomeType.GoldGame);
        SampleTable.Deal(SampleTable.Build(), discards: 0, melds: 0);
        App.WindowManager.Open(WindowConst.ScmjChangeCard, 15);
    }

    [WindowSample("GameShowGhost", At = 1)]
    static void WildTile() => Open(WindowConst.ShowGhost);

    [WindowSample("GameShowGhost", "two, from a tile turned up", At = 1)]
    static void WildTiles()
    {
        Overlay(GameType.Type100, HomeType.GoldGame);
        // Needs a table model, so it comes after Overlay; the window is opened last and is handed
        // no data itself. Tile 4 is the one turned up, 5 and 6 are the wild ones.
        TableNow.Model!.wallInfo = new()
        {
            GhostList = { 5, 6 },
            GhostTipInfo = new() { Cid = 4 },
            RemainCardNum = 83,
        };
        App.WindowManager.Open(WindowConst.ShowGhost);
    }

    [WindowSample("StartEffWindow", At = 1)]
    static void Opening()
    {
        var table = SitDown(GameType.TypeTuiDaoHu, HomeType.GoldGame);
        // The brackets make a collection of one element, the partner list itself, so its members
        // are not passed one by one.
        App.WindowManager.Open("StartEffWindow", [table.partnerList]);
    }

    /// <summary>
    /// Only the sender has an entry in the votes, so the own answer is still open; in OwnRequest it
    /// is Own + 1 and Own + 3 who have none.
    /// </summary>
    [WindowSample("DisbandVoteWindow")]
    static void AskedToEnd() => AskToEnd(Own + 1, (Own + 1, true));

    [WindowSample("DisbandVoteWindow", "own request, the others decide")]
    static void OwnRequest() => AskToEnd(Own, (Own, true), (Own + 2, true));

    /// <summary>
    /// Seats the players of a friends' game, then opens the vote with the answers given so far. A
    /// uid that is missing from the votes has not answered; if one came twice, the later answer
    /// would stay.
    /// </summary>
    static void AskToEnd(long sender, params (long Uid, bool Agrees)[] votes)
    {
        SitDown(GameType.TypeTuiDaoHu, HomeType.FriendGame);
        var vote = new Bean_Home_DisbandApplyInfo { Sender = sender, RemainTime = 59_999 };
        foreach (var (uid, agrees) in votes)
            vote.Feedback[uid] = agrees;
        App.WindowManager.Open(WindowConst.DisbandVote, vote);
    }
}

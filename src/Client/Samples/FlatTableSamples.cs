/*
 * Puts the flat table and the classic action panel into fixed states for display. The table
 * samples go through Fill, which seats the players, opens the overlay and the table in one shared
 * ground, deals, and returns the table; each sample then adds its own hands, wins or effects.
 * ClassicPanel takes another path: it builds an overlay through SampleTable and reaches the panel
 * through TableNow, so the overlay must exist first.
 */
namespace Lumora.Client.Samples;

/// <summary>The flat table and the classic action panel, which play never opens by itself.</summary>
static class FlatTableSamples
{
    [WindowSample("FlatGameView")]
    static void Playing()
    {
        var table = Fill(GameType.TypeTuiDaoHu, discards: 11, melds: 1);
        table.dashBoard!.UpdateLicenceOwner(Direction.Front);
        table.dashBoard.StartCountdown(15);
        table.KaimaCard!.SetActive(true);
        table.horseGroups[0].SetData([new(5, DisplayCardEnum.HorseHit), new(17, DisplayCardEnum.HorseLose)]);
    }

    [WindowSample("FlatGameView", "a long Sichuan round, all hands open")]
    static void Over()
    {
        // Each seat gets five winning tiles that alternate between two kinds: 13 + i % 2 * 3
        // yields 13, 16, 13, 16, 13. The seat is passed as both seat arguments here, whereas
        // Effects passes two different seats.
        var table = Fill(GameType.TypeXueLiuChengHe, discards: 19, melds: 2);
        foreach (var (seat, hand) in table.handCardViewMap)
        {
            hand.ShowOpenCards(SampleTable.Hand(8), null, false);
            for (var i = 0; i < 5; i++)
                table.scmjHuCardView!.AddHuCard(seat, new() { Cid = 13 + i % 2 * 3 }, seat, false);
        }
    }

    [WindowSample("FlatGameView", "the dice, and the effects of a win", At = 1)]
    static void Effects()
    {
        var table = Fill(GameType.TypeXueLiuChengHe, discards: 4, melds: 4);
        table.dashBoard!.OnDice(
            new()
            {
                DiceInfo = new() { Point1 = 3, Point2 = 5 },
                DealerUid = SampleTable.Own,
            }
        );
        table.cardRiverViewMap[Direction.Left].AddPaoEffect(true);
        table.scmjHuCardView!.AddHuCard(Direction.Right, new() { Cid = 13 }, Direction.Left, true);
        table.handCardViewMap[Direction.Front].ShowOpenCards(SampleTable.Hand(2), null, true);
    }

    [WindowSample("FlatGameView", "two players, long rivers")]
    static void Two() => Fill(GameType.TypeTuiDaoHu, discards: 46, melds: 1, players: 2);

    [WindowSample("FlatGameView", "three players, long rivers")]
    static void Three() => Fill(GameType.TypeTuiDaoHu, discards: 29, melds: 1, players: 3);

    /// <summary>
    /// Starts from a table without discards or melds. The callback is empty because nothing has to
    /// follow the animation here.
    /// </summary>
    [WindowSample("FlatGameView", "the exchange", At = 1)]
    static void Exchange() =>
        Fill(GameType.TypeXueLiuChengHe, discards: 0, melds: 0).changeCardAniView!.Play((int)ChangeCardType.NiShizhen, () => { }, true);

    [WindowSample("ActionSelectViewOld")]
    static void ClassicPanel()
    {
        // Must come first: the model and the view are read from TableNow right after it, without a
        // null check.
        SampleTable.Overlay(GameType.TypeTuiDaoHu, HomeType.GoldGame);
        TableNow.Model!.huScore = 16;
        var panel = TableNow.View!.actionSelectViewOld!;
        panel.Object.SetActive(true);
        panel.Open([
            new Push_Desk_ActionPollingInfo
            {
                RiverCardInfo = new() { Cid = 5 },
                ActionMap =
                {
                    [(int)ActionType.Chii] = true,
                    [(int)ActionType.Pon] = true,
                    [(int)ActionType.MinKong] = true,
                    [(int)ActionType.Ron] = true,
                },
            },
        ]);
    }

    /// <summary>
    /// Builds the shared scene and hands the table back for further changes. The player count must
    /// not exceed the number SitDown seats, because slicing past the end throws.
    /// </summary>
    static FlatGameView Fill(GameType game, int discards, int melds, int players = 4)
    {
        var model = SampleTable.SitDown(game, HomeType.GoldGame);
        // Cut before the views are created and the tiles dealt, so that all of these steps start
        // from the smaller table.
        model.partnerList = model.partnerList![..players];
        PlayerInfoMgr.Instance.loginData.lastGameData = (int)game; // the cloth shows its name
        var overlay = Templates.Instantiate<GameUIView>("table/GameUIView", SampleCanvas.Ground);
        App.ViewManager.Open(ViewConst.GameUI);
        overlay.ShowLight(Direction.Right);
        var table = Templates.Instantiate<FlatGameView>("table/flat/FlatGameView", SampleCanvas.Ground);
        // The table joined the ground after the overlay, so the overlay is moved behind it in
        // sibling order again; otherwise the table would come last.
        overlay.Transform.SetAsLast();
        SampleTable.Deal(table, discards, melds);
        return table;
    }
}

using Google.Protobuf.Collections;

namespace Lumora.Client.Samples;

/// <summary>The flat table and the classic action panel, which play never opens by itself.</summary>
static class FlatTableSamples
{
    static Transform Ground => Stage.Current.FindTag("UICanvas")!.Transform.Find("Ground")!;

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
        var table = Fill(GameType.TypeXueLiuChengHe, discards: 19, melds: 2);
        foreach (var (seat, hand) in table.handCardViewMap)
        {
            hand.ShowOpenCards(Hand(8), null, false);
            for (var i = 0; i < 5; i++)
                table.scmjHuCardView!.AddHuCard(seat, new() { Cid = 13 + i % 2 * 3 }, seat, false);
        }
    }

    [WindowSample("FlatGameView", "the dice, and the effects of a win")]
    static void Effects()
    {
        var table = Fill(GameType.TypeXueLiuChengHe, discards: 4, melds: 4);
        table.dashBoard!.OnDice(
            new()
            {
                DiceInfo = new() { Point1 = 3, Point2 = 5 },
                DealerUid = TableSamples.Own,
            }
        );
        table.cardRiverViewMap[Direction.Left].AddPaoEffect(true);
        table.scmjHuCardView!.AddHuCard(Direction.Right, new() { Cid = 13 }, Direction.Left, true);
        table.handCardViewMap[Direction.Front].ShowOpenCards(Hand(2), null, true);
    }

    [WindowSample("FlatGameView", "two players, long rivers")]
    static void Two() => Fill(GameType.TypeTuiDaoHu, discards: 46, melds: 1, players: 2);

    [WindowSample("FlatGameView", "three players, long rivers")]
    static void Three() => Fill(GameType.TypeTuiDaoHu, discards: 29, melds: 1, players: 3);

    [WindowSample("FlatGameView", "the exchange")]
    static void Exchange() =>
        Fill(GameType.TypeXueLiuChengHe, discards: 0, melds: 0).changeCardAniView!.Play((int)ChangeCardType.NiShizhen, () => { }, true);

    [WindowSample("ActionSelectViewOld")]
    static void ClassicPanel()
    {
        var model = TableSamples.SitDown(GameType.TypeTuiDaoHu, HomeType.GoldGame);
        model.huScore = 16;
        var panel = Templates.Instantiate<ActionSelectViewOld>("table/ActionSelectViewOld", Ground);
        panel.Object.SetActive(true);
        panel.Open([
            new Push_Desk_ActionPollingInfo
            {
                RiverCardInfo = new() { Cid = 5 },
                ActionMap =
                {
                    [1] = true,
                    [2] = true,
                    [3] = true,
                    [4] = true,
                },
            },
        ]);
    }

    static FlatGameView Fill(GameType game, int discards, int melds, int players = 4)
    {
        var overlay = TableSamples.Overlay(game, HomeType.GoldGame);
        var model = App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)!;
        model.partnerList = model.partnerList![..players];
        App.ViewManager.Open(ViewConst.GameUI);
        var left = Math.Max(4, 136 - (players - 1) * discards - 20 * (5 - players));
        overlay.UpdateRemainCardCount(left);
        var table = Templates.Instantiate<FlatGameView>("table/flat/FlatGameView", Ground);
        overlay.Transform.SetAsLast();
        table.InitCardRiverPos();
        table.InitCardWall(136, TableSamples.Own, false);
        table.UpdateCardWall(136, left, 0, false, false);
        table.dashBoard!.UpdateWindInfo();
        foreach (var seat in model.partnerList.Select(player => model.GetPlayerRelativeDirection(player.Uid)))
        {
            table.handCardViewMap[seat].ResetHandCard(13 - 3 * melds, false);
            for (var i = 0; i < discards; i++)
                table.cardRiverViewMap[seat].NewRiverCard(new() { Cid = (i + (int)seat) % 3 * 10 + i * 4 % 9 + 1, Sid = i });
            for (var i = 0; i < melds; i++)
                table
                    .fuuroViewMap[seat]
                    .NewFuuro(
                        new() { Type = (int)FuuroType.Pong + i, CardList = { new Bean_Card_HandCardInfo { Cid = 21 + i + (int)seat } } },
                        false
                    );
        }
        table.GetIFrontHandView()!.RandomHandCard(Hand(14 - 3 * melds), false, false);
        return table;
    }

    static MapField<int, Bean_Card_HandCardInfo> Hand(int count) =>
        new()
        {
            Enumerable
                .Range(1, count)
                .ToDictionary(
                    sid => sid,
                    sid => new Bean_Card_HandCardInfo
                    {
                        Sid = sid,
                        Type = sid / 6 + 1,
                        Wid = sid,
                        Cid = sid / 6 * 10 + sid % 6 + 1,
                    }
                ),
        };
}

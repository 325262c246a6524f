/*
 * Plays the end of a round on the scripted table from the constructor and checks what the 3D view
 * shows at set moments. One test passes a round-end message to the view and steps the stage clock,
 * following the opened hands, the claimed discard and the call into the result controller. The
 * other hands over a list of horses and checks the tiles and tags that appear. Time passes in
 * these tests through game.Advance, so each assertion belongs to the moment reached by the steps
 * before it.
 */
namespace Lumora.Client.Tests.TableView;

/// <summary>The end of a round: open hands, the result and the horses.</summary>
public sealed partial class PresentationTests
{
    [Fact]
    public void A_won_round_opens_the_winner_first_and_then_the_result()
    {
        foreach (var seat in GameUtils.GetDirectionArray().Skip(1))
            view.handCardViewMap[seat].ResetHandCard(13, false);
        view.DoPutDown(
            new()
            {
                BeanCardRiverCardInfo = new()
                {
                    Cid = 5,
                    Sid = 21,
                    Uid = LeftUid,
                },
            },
            true
        );
        var end = new Push_Desk_RoundEndInfo { BeanDeskRoundItemInfo = new() { EndType = (int)EndType.Ron } };
        var round = end.BeanDeskRoundItemInfo;
        // The winner is entered second, so Top opening before Right cannot come from the order of
        // entry. TopUid counts as the winner because the result list names it.
        foreach (var uid in new[] { RightUid, TopUid })
        {
            round.HandCardInfoList[uid] = new();
            // Every tile gets Cid 25, so finding 25 at index 0 is enough to tell that a hand has
            // been opened.
            for (var i = 0; i < 13; i++)
                round.HandCardInfoList[uid].HandCardMap[100 + i] = new() { Cid = 25, Sid = 100 + i };
        }
        round.ResultList.Add(
            new Bean_Desk_ResultItemInfo
            {
                Uid = TopUid,
                WinCardInfo = new()
                {
                    Cid = 5,
                    Sid = 21,
                    Uid = LeftUid,
                },
            }
        );
        var opened = 0f;
        App.ControllerManager.GetController<ResultController>(ControllerConst.Result)!
            .RegisterFunc(
                10001,
                _ =>
                {
                    // Stores the stage time of the call, so that the delay can be measured from
                    // start and not from the building of the table.
                    opened = game.Stage.Clock.Time;
                    return null;
                }
            );
        var start = game.Stage.Clock.Time;
        view.GetCompt()!.ShowGameEnd(new() { PushDeskRoundEndInfo = end });

        bool IsOpen(Direction seat) => ((BaseHandView3D)view.handCardViewMap[seat]).GetCardWithIndex(0)!.GetCardCid() == 25;
        game.Advance(0.2f);
        Assert.False(IsOpen(Direction.Top));
        game.Advance(0.2f);
        Assert.True(IsOpen(Direction.Top));
        Assert.False(IsOpen(Direction.Right));
        // At 0.4 s the winner's hand is open while the discard it won on still lies in Left's
        // river. By 2.1 s that tile is gone.
        Assert.NotNull(view.cardRiverViewMap[Direction.Left].GetLastCard());
        game.Advance(1.7f);
        Assert.True(IsOpen(Direction.Right));
        Assert.Null(view.cardRiverViewMap[Direction.Left].GetLastCard());
        game.Advance(2.5f);
        // The clock stands at about 4.6 s here, but the call itself must have come 4.2 s after the
        // start, give or take 0.1 s.
        Assert.Equal(4.2f, opened - start, 0.1f);
    }

    [Theory]
    [InlineData(GameType.TypeTuiDaoHu, 2, 0)]
    [InlineData(GameType.TYPE_GUOHU100, 4, 2)]
    public void The_horses_turn_up_and_show_which_hit(GameType type, int shown, int named)
    {
        model.homeInfo!.Category = (int)type;
        var round = new Bean_Desk_RoundItemInfo
        {
            HorseInfo =
            {
                [TopUid] = new() { HorseList = { Enumerable.Range(1, 4).Select(cid => new Bean_Desk_HorseItemInfo { Cid = cid }) } },
            },
            ResultList =
            {
                new Bean_Desk_ResultItemInfo
                {
                    Uid = Own,
                    OpenHorseResult =
                    {
                        new Bean_Desk_HorseWinInfo
                        {
                            SourceUid = TopUid,
                            Cid = 2,
                            Win = true,
                        },
                    },
                },
            },
        };
        view.showKaimaInfo(new() { BeanDeskRoundItemInfo = round });
        var corner = view.KaimaCard!.Transform.Find("TopHorses")!.Object;
        // Checked before time moves and with inactive tiles included, so a tile that has yet to
        // appear must already have its starting rotation.
        Assert.All(corner.GetComponentsInChildren<BaseCard3D>(inactive: true), tile => Assert.Equal(90, tile.Transform.LocalRotation.X));
        game.Advance(2.5f);
        var tiles = corner.GetComponentsInChildren<BaseCard3D>();
        Assert.Equal(shown, tiles.Count);
        // The horses are Cid 1 to 4 and the win entry names Cid 2 from TopUid, so the first tile
        // keeps edge 0 and the second gets edge 1.
        Assert.Equal([0, 1], tiles.Take(2).Select(tile => tile.Edge));
        Assert.Equal(named, view.KaimaCard.GetComponentsInChildren<HorseTag>().Count);
    }
}

using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.TableView;

/// <summary>Tiles travel between wall, hands and table; cut short, they stand at their end.</summary>
public sealed class TravelTests
{
    [Fact]
    public void A_deal_that_is_cut_short_leaves_every_tile_in_its_place()
    {
        using var game = new Game();
        var hand = (BaseHandView3D)new SceneObject("Table").AddComponent<GameView3D>().handCardViewMap[Direction.Right];
        hand.ResetHandCard(13, true);
        game.Advance(0.5f);
        Assert.False(hand.GetCardWithIndex(12)!.Object.Active);
        hand.DoPickup(null);
        for (var i = 0; i < 13; i++)
        {
            var tile = hand.GetCardWithIndex(i)!;
            Assert.Equal((true, hand.GetCardPos(i)), (tile.Object.Active, tile.Transform.LocalPosition));
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void No_tile_jumps_from_the_dice_over_a_whole_round_to_the_next_walls(bool arms)
    {
        using var table = new SolidTable(GameType.TypeTuiDaoHu, chance: 3, arms);
        var film = new TileFilm(table.View);
        Watch(() => table.Model.roundStatus == ERoundStatus.HomePlay, "the deal");
        Go(2.6f);
        table.PlayBySelf();
        Watch(() => table.Model.roundStatus == ERoundStatus.RoundEnd, "the end of the round", 900);
        Watch(() => App.WindowManager.IsShow(WindowConst.NewResult), "the result");
        Go(3);
        table.Game.Click("btnReplay");
        Watch(() => table.Model.roundStatus == ERoundStatus.Dice, "the next dice");
        Go(2);
        Assert.True(film.Jumps.Count == 0, string.Join("\n", film.Jumps.Take(40)));

        void Go(float seconds)
        {
            var end = table.Game.Stage.Clock.Time + seconds;
            Watch(() => table.Game.Stage.Clock.Time >= end, "the time");
        }

        void Watch(Func<bool> reached, string what, float seconds = 60) =>
            table.Game.Quickly(
                () =>
                {
                    film.Look();
                    return reached();
                },
                what,
                seconds
            );
    }
}

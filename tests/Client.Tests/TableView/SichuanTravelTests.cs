/*
 * Plays Sichuan rounds with the server and its robots and asks a TileFilm whether a tile was seen
 * to move without a path. Each test builds a SolidTable, makes a film of its view and lets time
 * pass through Watch, which feeds the film while it waits for a window. The film only collects
 * what it finds, so a test must check Jumps at its end.
 */
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.TableView;

/// <summary>In a Sichuan round, too, no tile jumps, appears out of nothing or vanishes.</summary>
public sealed class SichuanTravelTests
{
    /// <summary>The seeds lead to an exchange across the table, clockwise and counter-clockwise.</summary>
    [Theory]
    [InlineData(2, ChangeCardType.DuiJia)]
    [InlineData(1, ChangeCardType.ShunShizhen)]
    [InlineData(5, ChangeCardType.NiShizhen)]
    public void Exchanged_tiles_travel_from_hand_to_hand(int chance, ChangeCardType way)
    {
        using var table = new SolidTable(GameType.TypeXueLiuChengHe, chance);
        var film = new TileFilm(table.View);
        var taken = 0;
        // Listens before the first wait, so that the server's choice of a way is caught whenever
        // it comes.
        App.MessageCenter.AddListener(
            SocketMsg.CHANGE_CARD_RESULT,
            body => taken = ((PbMessage)body!).PushDeskChangeCardResult.Info.Method
        );
        Watch(table, film, () => App.WindowManager.IsShow(WindowConst.ScmjChangeCard), "the exchange");
        Watch(table, film, () => App.WindowManager.IsShow(WindowConst.ScmjMissCardType), "the choice of a suit");
        // Guards the seed: if it led to another way, the film would be of the wrong exchange.
        Assert.Equal((int)way, taken);
        Assert.True(film.Jumps.Count == 0, string.Join("\n", film.Jumps.Take(40)));
    }

    [Fact]
    public void The_hands_open_without_a_jump_when_the_round_ends()
    {
        using var table = new SolidTable(GameType.TypeXueZhanDaoDi, chance: 2);
        table.Until(() => App.WindowManager.IsShow(WindowConst.ScmjChangeCard), "the exchange");
        table.PlayBySelf();
        table.Game.Quickly(() => table.Model.roundStatus == ERoundStatus.RoundEnd, "the end of the round", 900);
        // Made only now, so the played round is not judged; the first look has no earlier picture
        // to compare with.
        var film = new TileFilm(table.View);
        Watch(table, film, () => App.WindowManager.IsShow(WindowConst.NewResult), "the result");
        Assert.True(film.Jumps.Count == 0, string.Join("\n", film.Jumps.Take(40)));
    }

    /// <summary>
    /// Looks before it asks, so the picture in which the condition comes true is compared as well.
    /// </summary>
    static void Watch(SolidTable table, TileFilm film, Func<bool> reached, string what) =>
        table.Game.Quickly(
            () =>
            {
                film.Look();
                return reached();
            },
            what,
            60
        );
}

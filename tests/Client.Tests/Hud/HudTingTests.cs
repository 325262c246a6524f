/*
 * Checks the panel that lists the tiles a player is waiting for. The Tell helpers send such a list
 * as the server would, a click on Ting opens or closes the panel, and Cells turns its contents
 * into short strings to compare. The tests cover order, size, updates while open or closed,
 * touches, and the special forms of some games.
 */
using System.Numerics;

namespace Lumora.Client.Tests.Hud;

/// <summary>The panel of tiles that would win.</summary>
public sealed class HudTingTests
{
    /// <summary>
    /// Searched anew at each use and also among inactive objects, so a closed panel can still be
    /// examined. It throws if there is none on the stage.
    /// </summary>
    static CardTingPanel Panel => HudTable.Panel<CardTingPanel>();

    /// <summary>
    /// A cell reads as tile, gain, tiles left, for example "5: 2倍 2张". The word lit is added when
    /// the raw text of the gain contains the highlight colour, which Plain does not show.
    /// </summary>
    static string[] Cells =>
        [
            .. Enumerable
                .Range(0, Panel.parentTransForm.ChildCount)
                .Select(i => Panel.parentTransForm.Child(i).Object.GetComponent<TingCardFrame>()!)
                .Select(cell =>
                    $"{cell.tingCard.GetCardCid()}: {cell.timesLabel0.Plain} {cell.countLabel.Plain}{(cell.timesLabel0.Value.Contains($"{Meaning.Gain.OnIvory()}") ? " lit" : "")}"
                ),
        ];

    /// <summary>
    /// Sends a list with update type 0, while the tests of a changing count pass 2.
    /// </summary>
    static void Tell(HudTable hud, params (int Cid, int Left, int Multi)[] waits) => Tell(hud, 0, waits);

    static void Tell(HudTable hud, int updateType, (int Cid, int Left, int Multi)[] waits)
    {
        var list = new Bean_Card_Ting_List
        {
            BeanCardTingInfo =
            {
                waits.Select(wait => new Bean_Card_TingInfo
                {
                    Cid = wait.Cid,
                    RemainCount = wait.Left,
                    Multi = wait.Multi,
                }),
            },
        };
        hud.Tell(
            new()
            {
                PushDeskHandCardTingInfo = new()
                {
                    BeanDeskHandCardTingInfo = new()
                    {
                        IsLastTing = true,
                        UpdateType = updateType,
                        TingListMap = { [0] = list },
                    },
                },
            }
        );
    }

    [Fact]
    public void The_best_tiles_stand_first()
    {
        using var hud = new HudTable();
        Tell(hud, (5, 2, 2), (3, 1, 8), (1, 0, 8));
        hud.Game.Click("Ting");
        // The higher gain comes first, whatever the order of sending. Tile 1 stays in the list and
        // in front although none of it is left.
        Assert.Equal(["1: 8倍 0张 lit", "3: 8倍 1张 lit", "5: 2倍 2张"], Cells);
        Assert.Equal("3", Panel.HuCount.Value);
        Assert.Equal((496, 300), (Panel.Transform.Width, Panel.Transform.Height));
        hud.Game.Click("Ting");
        Assert.False(Panel.Object.Active);
        // Seven waits need more room than three: the panel grows from 300 to 536 in height and
        // keeps its width.
        Tell(hud, [.. Enumerable.Range(1, 7).Select(cid => (cid, 1, 2))]);
        hud.Game.Click("Ting");
        Assert.Equal(
            (496, 536, 300, 516),
            (Panel.Transform.Width, Panel.Transform.Height, Panel.ScrollView.Width, Panel.ScrollView.Height)
        );
        // The wait is over.
        hud.Tell(new() { PushDeskHandCardTingInfo = new() { BeanDeskHandCardTingInfo = new() } });
        Assert.Null(hud.Game.Find("CardTingPanel"));
    }

    /// <summary>Others discard what the player waits on.</summary>
    [Fact]
    public void An_open_panel_counts_down()
    {
        using var hud = new HudTable();
        Tell(hud, (5, 2, 2));
        hud.Game.Click("Ting");
        // The panel is open at this moment. The update has to change its numbers in place, without
        // closing it or needing another click.
        Tell(hud, 2, [(5, 1, 2)]);
        Assert.Equal((true, "1", "5: 2倍 1张"), (Panel.Object.Active, Panel.HuCount.Value, Assert.Single(Cells)));
        hud.Game.Click("Ting");
        // The panel has just been closed by hand, and an update must not open it again.
        Tell(hud, 2, [(5, 0, 2)]);
        Assert.False(Panel.Object.Active);
    }

    [Fact]
    public void A_touch_closes_the_panel_only_from_outside()
    {
        using var hud = new HudTable();
        Tell(hud, (5, 2, 2));
        hud.Game.Click("Ting");
        // CheckTouchTing counts from the corner of the screen, while the panel's position is in
        // the world. Subtracting the place of pixel zero turns the one into the other.
        var inside = Stage.Current.Single<FlatWorld>().ToPlane(Vector2.Zero) * -1 + Panel.bg1!.Transform.Position.AsVector2();
        Panel.CheckTouchTing(inside.X, inside.Y);
        Assert.True(Panel.Object.Active);
        Panel.CheckTouchTing(5, 715);
        Assert.False(Panel.Object.Active);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(4)]
    [InlineData(9)]
    public void Every_tile_lies_within_the_panel(int tiles)
    {
        using var hud = new HudTable();
        Tell(hud, [.. Enumerable.Range(1, tiles).Select(cid => (cid, 1, 2))]);
        hud.Game.Click("Ting");
        // One more frame, so that the cells have been laid out before they are measured.
        hud.Game.Frame();
        var view = Panel.ScrollView;
        for (var i = 0; i < tiles; i++)
        {
            // Relative to the middle of the scroll view, so the distance to an edge is half the
            // width or height. The margins of 41 and 72 leave room for the tile around its centre.
            var place = view.ToLocal(Panel.parentTransForm.Child(i).Position);
            Assert.InRange(MathF.Abs(place.X), 0, view.Width / 2 - 41);
            Assert.InRange(MathF.Abs(place.Y), 0, view.Height / 2 - 72);
        }
    }

    [Fact]
    public void The_unlimited_games_fold_their_flowers_and_add_up_the_gain()
    {
        using var hud = new HudTable(GameType.TYPE_CRAZYMJ);
        PlayerInfoMgr.Instance.curServerConfigInfo!.basePoint = 500;
        Tell(hud, (41, 2, 6), (12, 3, 2), (43, 1, 8));
        hud.Game.Click("Ting");
        // Tiles 41 and 43 become one cell with the sum of what is left, 2 + 1 = 3, and the higher
        // gain, 8.
        Assert.Equal(["41: 8倍 3张 lit", "12: 2倍 3张"], Cells);
        // The sums use the folded cells: 3 × 8 + 3 × 2 = 30 for the gain and 3 + 3 = 6 tiles. At a
        // base of 500 that makes 15,000, written as 1.5万.
        Assert.Equal(("30", "6", "1.5万", "不封顶"), (Panel.Multi.Value, Panel.Sheets.Value, Panel.Profit.Value, Panel.MaxWin.Value));
    }

    [Fact]
    public void Any_tile_has_a_range_and_no_number()
    {
        using var hud = new HudTable();
        // The map of ranges is filled here and the list of tiles is not, so the panel has to build
        // its text from the lowest and highest gain alone.
        hud.Tell(
            new()
            {
                PushDeskHandCardTingInfo = new()
                {
                    BeanDeskHandCardTingInfo = new()
                    {
                        IsLastTing = true,
                        TingAllInfoMap =
                        {
                            [0] = new()
                            {
                                MinMulti = 2,
                                MaxMulti = 4,
                                AllCount = 60,
                            },
                        },
                    },
                },
            }
        );
        hud.Game.Click("Ting");
        Assert.Equal("2~4倍", hud.Game.Get<Text>("CardTingPanel/timesLabel1").Plain);
        Assert.True(Panel.HuImg.Active);
    }
}

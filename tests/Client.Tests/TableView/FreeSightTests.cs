/*
 * Lays out far more open tiles than a usual game, projects them through the table's main camera
 * and compares the pixels with the rectangles of the overlay. Plates and Plate supply those
 * rectangles, converted to pixels from the top so that they share one coordinate system with the
 * camera's picture. Other tests apply the same rectangles to the tile counter, to a raised hand
 * tile with its advice mark, and to the signs of the player's own wins. Each test plays a table up
 * to the player's turn first, and repeats this for several screen shapes.
 */
using System.Numerics;

namespace Lumora.Client.Tests.TableView;

/// <summary>On every shape of screen the player sees each open tile: none beyond the picture's edge, none below a player's plate or a button.</summary>
public sealed class FreeSightTests
{
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(2340, 1080)]
    [InlineData(1024, 768)]
    [InlineData(900, 1000)]
    public void Nothing_open_is_cut_or_covered(int width, int height)
    {
        using var table = new SolidTable(GameType.TypeTuiDaoHu, width: width, height: height);
        table.UntilMyTurn();
        var view = table.View;
        var open = new List<(string What, Transform Tile)>();
        foreach (var seat in GameUtils.GetDirectionArray())
        {
            var melds = view.fuuroViewMap[seat];
            // Emptied first, so that each seat has exactly the four pongs added here, of the kinds
            // 31 to 34.
            melds.Clear();
            for (var i = 0; i < 4; i++)
                melds.NewFuuro(
                    new()
                    {
                        Type = (int)FuuroType.Pong,
                        CardList = { Enumerable.Range(0, 3).Select(_ => new Bean_Card_HandCardInfo { Cid = 31 + i }) },
                    },
                    false
                );
            // The label counts three tiles to a meld: the tiles 0 to 2 belong to meld 1, and tile
            // 7 gives 7 / 3 + 1 = meld 3. It serves the failure message only.
            open.AddRange(
                melds.Object.GetComponentsInChildren<BaseCard3D>().Select((tile, i) => ($"{seat}'s meld {i / 3 + 1}", tile.Transform))
            );
            // Sids run from 0 down to -29, so the thirty tiles of a river differ from one another
            // although they show the same kind.
            for (var i = 0; i < 30; i++)
                open.Add(
                    ($"{seat}'s discard {i + 1}", view.cardRiverViewMap[seat].NewRiverCard(new() { Cid = 1, Sid = -i }).Object.Transform)
                );
            for (var i = 0; i < 30; i++)
                view.scmjHuCardView!.AddHuCard(seat, new() { Cid = 11 }, seat, false);
            open.AddRange(
                view.scmjHuCardView!.Transform.Find($"{seat}HuPai")!
                    .Object.GetComponentsInChildren<BaseCard3D>()
                    .Select(tile => ($"{seat}'s won tile", tile.Transform))
            );
        }
        var overlay = App.ViewManager.GetView<GameUIView>(ViewConst.GameUI)!;
        overlay.Ting!.SetActive(true);
        // The badges with the number of wins and the Ting button are among the measured plates, so
        // they are switched on, and a frame is run before anything is measured.
        foreach (var seat in GameUtils.GetDirectionArray())
            overlay.GetIconByDirection(seat)!.huNumber.Object.SetActive(true);
        table.Game.Frame();
        var lens = view.cameras.mainCamera.ScreenLens;
        var plates = Plates(table).ToArray();
        // Guards the check below: a plate that is empty or turned inside out contains no point,
        // and one outside the picture covers nothing, so the test would pass without having
        // compared anything.
        Assert.All(
            plates,
            plate =>
                Assert.True(plate.From.X < plate.To.X && plate.From.Y < plate.To.Y && plate.From.X >= 0 && plate.To.X <= width, $"{plate}")
        );
        Assert.All(
            open,
            tile =>
            {
                // The corners of the symbol on its face.
                var ink = CardManager.GetCardSize(false) * new Vector3(0.4f, 0.4f, 0.5f);
                // The corners lie 0.4 of the tile's size to either side of its origin, and half
                // its depth up. Only x and y change sign, so all four points stay on the face. The
                // rim outside the symbol may be cut or covered without failing the test.
                foreach (var (x, y) in new[] { (-1, -1), (-1, 1), (1, -1), (1, 1) })
                {
                    var at = lens.ToPicture(tile.Tile.ToWorld(ink * new Vector3(x, y, 1)));
                    Assert.True(at.X > 0 && at.Y > 0 && at.X < width && at.Y < height, $"{tile.What} at {at} is beyond the edge");
                    // The comparisons are strict, so a corner exactly on the border of a plate
                    // does not count as covered.
                    Assert.DoesNotContain(
                        plates,
                        // The marquee comes and goes, and only a pile of thirty won tiles reaches as high.
                        plate =>
                            !(plate.Name == "Object/runHintWindow" && tile.What.EndsWith("won tile", StringComparison.Ordinal))
                            && at.X > plate.From.X
                            && at.X < plate.To.X
                            && at.Y > plate.From.Y
                            && at.Y < plate.To.Y
                    );
                }
            }
        );
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(2340, 1080)]
    [InlineData(1024, 768)]
    public void The_tile_counter_leaves_the_discards_free(int width, int height)
    {
        using var table = new SolidTable(GameType.TypeTuiDaoHu, width: width, height: height);
        table.UntilMyTurn();
        App.WindowManager.Open(WindowConst.CardRecordWindow);
        // The window gets a second to settle before its sheet is measured.
        table.Advance(1);
        var counter = Plate(table, table.Game.Find("CardRecordWindow/sheet")!.Transform);
        var lens = table.View.cameras.mainCamera.ScreenLens;
        foreach (var seat in GameUtils.GetDirectionArray())
            for (var i = 0; i < 21; i++)
            {
                var tile = table.View.cardRiverViewMap[seat].NewRiverCard(new() { Cid = 1, Sid = -i }).Object.Transform;
                // Only the origin of the tile is tested here, not the corners of its symbol, so
                // the sheet may overlap the rim of a discard.
                var at = lens.ToPicture(tile.Position);
                Assert.False(
                    at.X > counter.From.X && at.X < counter.To.X && at.Y > counter.From.Y && at.Y < counter.To.Y,
                    $"{seat}'s discard {i + 1} lies below the counter"
                );
            }
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(2340, 1080)]
    [InlineData(1024, 768)]
    public void No_button_covers_the_raised_tile_or_its_advice_mark(int width, int height)
    {
        using var table = new SolidTable(GameType.TypeTuiDaoHu, width: width, height: height);
        table.UntilMyTurn();
        // Takes the tile furthest to the right in the hand.
        var sid = table.Hand.GetHandCards().Keys.MaxBy(sid => table.PlaceOf(sid).X);
        var tile = (BaseCard3D)table.Hand.GetCardObj(sid)!;
        var rest = tile.Transform.Position;
        table.Tap(sid);
        table.Advance(0.5f);
        // Proves that the tap has raised the tile. Otherwise the mark would be measured above a
        // tile at rest, which is lower than the case in question.
        Assert.NotEqual(rest, tile.Transform.Position);
        var overlay = App.ViewManager.GetView<GameUIView>(ViewConst.GameUI)!;
        overlay.UpdateTingTipsBtn(false, false);
        // Switched on after UpdateTingTipsBtn, so that the outcome of that call does not decide
        // whether the button is there.
        overlay.Ting!.SetActive(true);
        tile.SetTingArrowKind(BestChoose.TING);
        tile.SetTingArrowVisible(true);
        var mark = tile.Object.GetComponentsInChildren<TingArrow>().Single().Transform.Child(0);
        var (one, other) = (Pixel(mark.ToWorld(new(mark.Corner, 0))), Pixel(mark.ToWorld(new(mark.Corner + mark.Size, 0))));
        // World heights grow upwards and picture heights downwards, so the lower left corner does
        // not stay the smaller one. Taking minimum and maximum on each axis gives the upper left
        // and lower right corner in the picture.
        var (from, to) = (Vector2.Min(one, other), Vector2.Max(one, other));
        // Two rectangles overlap only if they do so on both axes, which also catches a button that
        // crosses the mark without containing one of its corners.
        Assert.DoesNotContain(
            Plates(table),
            plate => plate.From.X < to.X && plate.To.X > from.X && plate.From.Y < to.Y && plate.To.Y > from.Y
        );

        // Hand tiles are drawn by the hand camera, so the main camera's lens would give other
        // pixels.
        Vector2 Pixel(Vector3 place) => table.View.cameras.handCamera.ScreenLens.ToPicture(place);
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(2340, 1080)]
    [InlineData(1024, 768)]
    public void The_own_wins_are_told_between_the_own_plate_and_the_hand(int width, int height)
    {
        using var table = new SolidTable(GameType.TypeXueZhanDaoDi, width: width, height: height);
        table.UntilMyTurn();
        var overlay = App.ViewManager.GetView<GameUIView>(ViewConst.GameUI)!;
        overlay.seats.frontIcon.ShowWins(1);
        overlay.endFlags.Show(Direction.Front, EndType.Tumo, 1);
        table.Advance(1);
        // All four seats have parts of the same names. Those that begin in the lower left quarter,
        // at 1280 x 720 left of 640 and below 360, belong to the own seat, and Single fails if
        // that choice is not unique.
        var plates = Plates(table).Where(part => part.From.X < width / 2 && part.From.Y > height / 2).ToList();
        var plate = plates.Single(part => part.Name == "Column/plate");
        var count = plates.Single(part => part.Name == "Column/huNumber");
        var place = overlay.endFlags.endstate[(int)Direction.Front]!.Transform.Position;
        var flag = table.Game.Stage.Single<FlatWorld>().ToPixels(new Vector2(place.X, place.Y));
        // The middle of the symbol's upper edge. The smallest picture height among the hand tiles
        // is then where the hand begins to be readable.
        var symbol = CardManager.GetCardSize(false) * new Vector3(0, 0.4f, 0.5f);
        var hand = table
            .Hand.GetHandCards()
            .Keys.Min(sid => table.View.cameras.handCamera.ScreenLens.ToPicture(table.Hand.GetCardObj(sid)!.Transform.ToWorld(symbol)).Y);
        // The badge may begin one pixel above the plate's lower edge, and has to end before the
        // hand. With the hand at 600 and a badge 40 high, it may begin at 560 at the latest.
        Assert.InRange(count.From.Y, plate.To.Y - 1, hand - (count.To.Y - count.From.Y));
        // ToPixels counts from the bottom, while the plate and the hand count from the top, hence
        // the subtraction.
        Assert.InRange(height - flag.Y, plate.To.Y, hand);
        Assert.InRange(flag.X, plate.From.X, plate.To.X);
    }

    /// <summary>The permanent overlay elements, in pixels from the top.</summary>
    static IEnumerable<(string Name, Vector2 From, Vector2 To)> Plates(SolidTable table)
    {
        var seats = ((string[])["leftIcon", "topIcon", "rightIcon", "frontIcon"])
            .Select(name => table.Game.Find(name)!.Transform)
            .ToArray();
        // Not each table has all of these buttons. A missing one gives null, which OfType drops,
        // whereas a missing seat icon makes the lookup above fail.
        var buttons = ((string[])["liushuiBtn", "ruleBtn", "czmjFanBtn", "AutoPlayBtn", "chatBtn", "VChatBtn", "Ting", "counterBtn"])
            .Select(name => table.Game.Find(name)?.Transform)
            .Append(table.View.runHintWindow!.Transform)
            .OfType<Transform>();
        // Each seat gives three rectangles: the icon itself, its plate and its badge with the
        // number of wins.
        foreach (
            var part in seats
                .Concat(
                    seats.SelectMany(seat =>
                        new[] { seat.Find("Column/plate")!, seat.Object.GetComponent<SeatIcon>()!.huNumber.Object.Transform }
                    )
                )
                .Concat(buttons)
        )
            yield return Plate(table, part);
    }

    /// <summary>
    /// Gives the rectangle with From as its upper left corner. On a screen 720 high, a part that
    /// reaches from 100 to 160 above the bottom becomes 560 to 620 from the top. Two opposite
    /// corners are enough only as long as the part is not rotated. The name joins parent and
    /// object, and tests select plates by that exact text.
    /// </summary>
    static (string Name, Vector2 From, Vector2 To) Plate(SolidTable table, Transform part)
    {
        var world = table.Game.Stage.Single<FlatWorld>();
        var height = table.Game.Host.Screen.Height;
        var low = Pixel(part.Corner);
        var high = Pixel(part.Corner + new Vector2(part.Width, part.Height));
        return ($"{part.Parent!.Object.Name}/{part.Object.Name}", new(low.X, height - high.Y), new(high.X, height - low.Y));

        Vector2 Pixel(Vector2 at)
        {
            var place = part.ToWorld(new(at, 0));
            return world.ToPixels(new Vector2(place.X, place.Y));
        }
    }
}

/*
 * Pins the places of walls, rivers, hands, melds and won tiles to pixel positions, so that a
 * change to a camera or to the layout shows up as a shifted tile. Each test fills one part of the
 * view, takes a tile from it, projects it with Seen and compares the result with Near. The
 * expected numbers hold for the default screen, except in the last test, which sets the size
 * itself.
 */
using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Client.Tests.TableView;

/// <summary>Where everything lies in the picture of a full table, counted from its upper left corner.</summary>
public sealed class PositionTests : IDisposable
{
    readonly Game game = new();
    readonly GameView3D view;

    /// <summary>
    /// The field initializer creates the game before this body runs. The order matters, as the
    /// scene object needs a stage to stand on.
    /// </summary>
    public PositionTests() => view = new SceneObject("Table").AddComponent<GameView3D>();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Own hand tiles lie on a layer with its own camera, and projecting them with the main one
    /// would give wrong pixels.
    /// </summary>
    Vector2 Seen(Transform t) =>
        (t.Object.Layer == LayerTag.Hand ? view.cameras.handCamera : view.cameras.mainCamera).ScreenLens.ToPicture(t.Position);

    /// <summary>
    /// The tolerance is the distance in a straight line: 2 pixels off on both axes is about 2.8 and
    /// passes, 3 on both is about 4.2 and fails.
    /// </summary>
    static void Near(Vector2 expected, Vector2 seen, string what) =>
        Assert.True(Vector2.Distance(expected, seen) <= 3, $"{what}: expected {expected}, seen {seen}");

    [Theory]
    [InlineData(Direction.Front, 972, 534, 308, 534)]
    [InlineData(Direction.Top, 402, 77, 878, 77)]
    [InlineData(Direction.Right, 924, 102, 1017, 490)]
    public void Walls(Direction seat, int x1, int y1, int x18, int y18)
    {
        var wall = view.cardWallViewMap[seat];
        // The wall has to be filled before its pairs are looked up. Pairs count from 1 and the
        // index from 0. The front wall runs from right to left, with 17 steps from 972 to 308,
        // about 39 pixels each.
        wall.SetAvailablePairCnt(18);
        Near(new(x1, y1), Seen(wall.realIndexMap[0].Transform.Find(BaseCardWall3D.Upper)!), "pair 1");
        Near(new(x18, y18), Seen(wall.realIndexMap[17].Transform.Find(BaseCardWall3D.Upper)!), "pair 18");
    }

    [Theory]
    [InlineData(Direction.Front, 1, 558, 380)]
    [InlineData(Direction.Front, 6, 762, 380)]
    [InlineData(Direction.Front, 21, 899, 465)]
    [InlineData(Direction.Top, 1, 710, 201)]
    [InlineData(Direction.Top, 6, 531, 201)]
    [InlineData(Direction.Right, 1, 769, 330)]
    [InlineData(Direction.Right, 6, 757, 201)]
    [InlineData(Direction.Left, 1, 520, 236)]
    public void Rivers(Direction seat, int discard, int x, int y)
    {
        BaseRiverItem? last = null;
        // All discards up to the wanted one are laid, since the place of a tile follows from how
        // many lie there before it.
        for (var i = 0; i < discard; i++)
            last = view.cardRiverViewMap[seat].NewRiverCard(new() { Cid = 1, Sid = i });
        Near(new(x, y), Seen(last!.Object.Transform), $"discard {discard}");
    }

    [Theory]
    [InlineData(Direction.Right, 1110, 484, 1000, 118)]
    [InlineData(Direction.Top, 843, 38, 414, 38)]
    [InlineData(Direction.Left, 279, 122, 168, 490)]
    public void Hands(Direction seat, int x1, int y1, int x14, int y14)
    {
        var hand = (BaseHandView3D)view.handCardViewMap[seat];
        hand.ResetHandCard(14, false);
        Near(new(x1, y1), Seen(hand.GetCardWithIndex(0)!.Transform), "the first tile");
        Near(new(x14, y14), Seen(hand.GetCardWithIndex(13)!.Transform), "the drawn tile");
    }

    /// <summary>
    /// The drawn tile can get its place in two ways, by a draw or by rebuilding the hand with one
    /// tile more. Both must agree, or the tile would jump when a full state arrives. The smaller
    /// counts stand for hands with melds.
    /// </summary>
    [Theory]
    [InlineData(13), InlineData(10), InlineData(1)]
    public void A_rebuilt_hand_has_its_drawn_tile_where_a_draw_puts_it(int others)
    {
        var hand = (BaseHandView3D)view.handCardViewMap[Direction.Right];
        hand.ResetHandCard(others, false);
        hand.DoPickup(null);
        // Kept as pixels, because the rebuild below may replace or move the tile.
        var drawn = Seen(hand.GetCardWithIndex(others)!.Transform);
        hand.ResetHandCard(others + 1, false);
        Near(drawn, Seen(hand.GetCardWithIndex(others)!.Transform), "the drawn tile");
    }

    [Theory]
    [InlineData(Direction.Front, 1159, 637, 1028, 557)]
    [InlineData(Direction.Right, 1074, 142, 988, 88)]
    [InlineData(Direction.Top, 299, 48, 363, 87)]
    [InlineData(Direction.Left, 123, 376, 256, 553)]
    public void Melds_and_won_tiles(Direction seat, int meldX, int meldY, int wonX, int wonY)
    {
        // One card in the record is enough for a pong, and the group still has a middle tile at
        // index 1.
        view.fuuroViewMap[seat]
            .NewFuuro(new() { Type = (int)FuuroType.Pong, CardList = { new Bean_Card_HandCardInfo { Cid = 35 } } }, false);
        Near(new(meldX, meldY), Seen(view.fuuroViewMap[seat].FuuroList[0].Transform.Child(1)), "the meld's middle tile");
        view.scmjHuCardView!.AddHuCard(seat, new() { Cid = 35 }, seat, false);
        Near(new(wonX, wonY), Seen(view.scmjHuCardView.Transform.Find($"{seat}HuPai")!.Child(0)), "the won tile");
    }

    /// <summary>
    /// Both sizes have the same width, so the hand keeps its x values and its distance from the
    /// lower edge: 720 - 659 and 960 - 899 are both 61.
    /// </summary>
    [Theory]
    [InlineData(1280, 720, 57, 659, 1113, 1223)]
    [InlineData(1280, 960, 57, 899, 1113, 1223)]
    public void Own_hand_and_the_middle(int width, int height, int x1, int y, int x13, int x14)
    {
        (game.Host.Screen.Width, game.Host.Screen.Height) = (width, height);
        // The view was built for the former size, so a frame has to run before the cameras fit the
        // new one.
        game.Frame();
        Near(height == 720 ? new(640, 290) : new(640, 391), Seen(view.Transform), "the table's middle");
        Near(
            height == 720 ? new(558, 380) : new(552, 501),
            Seen(view.cardRiverViewMap[Direction.Front].NewRiverCard(new() { Cid = 1 }).Object.Transform),
            "the first discard"
        );
        var hand = (FrontHandView3D)view.handCardViewMap[Direction.Front];
        var tiles = new Google.Protobuf.Collections.MapField<int, Bean_Card_HandCardInfo>();
        // The tiles are of one kind and differ only in Sid and Wid, which both rise from 1 to 14,
        // so the tile looked up by sid is also known by its place in the row.
        for (var i = 1; i <= 14; i++)
            tiles[i] = new()
            {
                Sid = i,
                Cid = 1,
                Wid = i,
            };
        hand.RandomHandCard(tiles, false, false);
        Near(new(x1, y), Seen(hand.GetCardObj(1)!.Transform), "tile 1");
        Near(new(x13, y), Seen(hand.GetCardObj(13)!.Transform), "tile 13");
        // Twelve steps from 57 to 1113 make 88 pixels for each tile. The drawn tile is 110 further
        // on, which leaves a gap of 22.
        Near(new(x14, y), Seen(hand.GetCardObj(14)!.Transform), "the drawn tile");
    }
}

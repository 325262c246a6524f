/*
 * Feeds made-up melds and tiles to the flat table's display classes and compares the pictures and
 * places they end up with. Each test first creates a Game, because the templates are instantiated
 * within it, and disposes of it at the end. Meld builds the input record, and Shown turns the
 * finished group into a short text, so that one comparison covers all four tile places.
 */
namespace Lumora.Client.Tests;

/// <summary>Melds and open tiles drawn as pictures.</summary>
public class FlatTileTests
{
    static Bean_Card_FuuroCardInfo Meld(FuuroType type, params int[] kinds) =>
        new() { Type = (int)type, CardList = { kinds.Select(cid => new Bean_Card_HandCardInfo { Cid = cid }) } };

    /// <summary>
    /// The back is tested before the face, because a face-down place must read "back" whatever its
    /// face picture is. For a face, the part of the sprite name after the last underscore is the
    /// kind: "TileFace_35" would give "35".
    /// </summary>
    static string Shown(BaseFuuroItem group) =>
        string.Join(
            ' ',
            new[] { group.tile1, group.tile2, group.tile3, group.tile4 }.Select(place =>
                !place.ActiveSelf ? "-"
                : place.Transform.Child(2).Object.ActiveSelf ? "back"
                : place.Transform.Child(1).Object.GetComponent<Image>()!.Sprite.Split('_')[^1]
            )
        );

    /// <summary>
    /// The expected text runs from tile1 to tile4, not in the order of the kinds: for 3, 5, 4 the
    /// first kind stands in tile4 and tile3 is hidden. One kind is enough for a pong or kong, as
    /// the group itself fills the other places.
    /// </summary>
    [Theory]
    [InlineData(FuuroType.Chii, new[] { 3, 5, 4 }, "5 4 - 3")]
    [InlineData(FuuroType.Pong, new[] { 17 }, "17 17 - 17")]
    [InlineData(FuuroType.MinKong, new[] { 17 }, "17 17 17 17")]
    [InlineData(FuuroType.AnKong, new[] { 35 }, "back back 35 back")]
    public void A_meld_shows_its_tiles(FuuroType type, int[] kinds, string shown)
    {
        using var game = new Game();
        var group = Templates.Instantiate<FrontFuuroItem>("parts/meld");
        group.SetFuuroInfo(Meld(type, kinds));
        Assert.Equal(shown, Shown(group));
    }

    [Fact]
    public void An_added_kong_takes_the_place_of_its_pong_or_else_a_new_one()
    {
        using var game = new Game();
        var area = new SceneObject("Melds").AddComponent<FrontFuuroView>();
        area.fuuroPrefab = Templates.Get("parts/meld");
        area.NewFuuro(Meld(FuuroType.Pong, 2), true);
        area.NewFuuro(Meld(FuuroType.Pong, 17), true);
        // A pong of 17 lies there, so it grows in place and the list keeps its length. No pong of
        // 9 exists, so the next call has to append a third group.
        area.NewFuuro(Meld(FuuroType.KaKong, 17), true);
        area.NewFuuro(Meld(FuuroType.KaKong, 9), true);

        Assert.Equal(["2 2 - 2", "17 17 17 17", "9 9 9 9"], area.FuuroList.Select(Shown));
        Assert.Equal("FrontFuuroItem2", area.FuuroList[1].skinName);
        Assert.Equal(-368, area.FuuroList[2].Transform.LocalPosition.X);
    }

    [Fact]
    public void The_advice_stands_higher_than_the_plain_arrow()
    {
        using var game = new Game();
        var card = Templates.Instantiate<FrontHandCard>("parts/hand-card");
        card.SetTingArrowKind(BestChoose.TING);
        var advised = card.tingArrow!.Transform.Position.Y;
        card.SetTingArrowKind(BestChoose.NORMAL);
        // The height of the advice was read before the kind changed, since both kinds are measured
        // on the same card.
        Assert.Equal(15, advised - card.tingArrow.Transform.Position.Y, 0.01);
    }

    [Theory]
    [InlineData(6, false, "Prefabs/Card/OpenCard/FrontOpenCard1_35")]
    [InlineData(7, false, "Prefabs/Card/OpenCard/FrontOpenCardv1_35")]
    [InlineData(25, true, "TileFace_35")]
    public void An_open_tile_takes_the_look_of_its_place(int place, bool inWindow, string sprite)
    {
        using var game = new Game();
        var card = Templates.Instantiate<FrontOpenCard>("parts/open-card-front");
        card.SetCardInfo(new() { Cid = 35 }, inWindow, place);
        Assert.Equal(sprite, card.tile.Sprite);
    }
}

/*
 * Taps and drags tiles of the player's hand and checks which tile rises and which discards are
 * requested. xUnit creates the class anew for each test, so each one has its own table, played up
 * to the player's turn by the constructor and disposed of afterwards. Sids picks the tiles, Height
 * tells which one is raised, and Discards reads the requests sent to the server. Requests and the
 * visible hand are checked apart, since the hand changes only after time has advanced.
 */
using System.Numerics;

namespace Lumora.Client.Tests.TableView;

/// <summary>Touch input on the hand, through to the discard on the table.</summary>
public sealed class HandTests : IDisposable
{
    readonly SolidTable table = new(GameType.TypeTuiDaoHu);

    public HandTests() => table.UntilMyTurn();

    public void Dispose() => table.Dispose();

    int[] Discards => [.. table.Game.Road.SentOn("home.desk.putdown").Select(sent => sent.What.ReqDeskPutdown.Sid)];
    /// <summary>
    /// Sorted and read anew at each use, so an index picks the same tile in each run but may mean
    /// another one after a discard or a draw. Tests therefore keep the sid in a variable.
    /// </summary>
    int[] Sids => [.. table.Hand.GetHandCards().Keys.Order()];

    float Height(int sid) => table.Hand.GetCardObj(sid)!.Transform.LocalPosition.Y;

    [Fact]
    public void A_tap_raises_a_tile_and_a_second_one_discards_it_once()
    {
        var (tile, other) = (Sids[3], Sids[5]);
        table.Tap(tile);
        Assert.True(Height(tile) > Height(other) + 0.02f);
        Assert.Empty(Discards);
        // Tapping another tile moves the choice instead of discarding. The first tile has lost its
        // raise, so it needs two more taps.
        table.Tap(other);
        Assert.True(Height(other) > Height(tile) + 0.02f);
        table.Tap(tile);
        table.Tap(tile);
        Assert.Equal([tile], Discards);
        table.Until(
            () => table.View.cardRiverViewMap[Direction.Front].GetLastCard() is { Object.Active: true } last && last.CardInfo.Sid == tile,
            "the tile in the river"
        );
        Assert.DoesNotContain(tile, Sids);
        Assert.Equal(13, table.Hand.GetCardCount());
        Assert.Single(Discards);
    }

    [Fact]
    public void The_second_half_of_a_double_click_plays_no_other_tile()
    {
        var tile = Sids[3];
        table.Tap(tile);
        table.Advance(1);
        // Builds a window with a button right above the raised tile. The first click closes the
        // window, and the second one, at the same spot, reaches the tile behind it.
        var window = new SceneObject("window", Stage.Current.FindTag("UICanvas")!.Transform).AddComponent<BaseWindow>();
        var button = new SceneObject("button", window.Transform).AddComponent<Button>();
        button.Style = "primary";
        button.Transform.SizeDelta = new(200, 60);
        button.Transform.Position = new(Stage.Current.Single<FlatWorld>().ToPlane(table.PlaceOf(tile)), 0);
        button.OnClick.AddListener(() => window.Object.SetActive(false));
        table.Advance(0.1f);
        table.Tap(tile);
        Assert.False(window.Object.Active);
        // This tap follows at once and has to be ignored although the tile is raised. After a
        // second's pause the same tap discards it.
        table.Tap(tile);
        Assert.Empty(Discards);

        table.Advance(1);
        // The position is kept, because the tile leaves the hand and its neighbours may move
        // there. The tap 0.15 seconds after the discard must not raise whichever tile lies at that
        // spot by then.
        var place = table.PlaceOf(tile);
        table.Tap(place);
        Assert.Equal([tile], Discards);
        table.Advance(0.15f);
        table.Tap(place);
        table.Advance(1);
        Assert.Null(table.Hand.UpCard);
    }

    [Fact]
    public void A_drag_out_of_the_row_discards_at_its_end()
    {
        var tile = Sids[2];
        table.Drag(tile, new(0, 60), new(40, 150));
        Assert.Equal([tile], Discards);
    }

    [Fact]
    public void A_slide_along_the_row_raises_one_after_another()
    {
        var (first, second) = (Sids[1], Sids[2]);
        // A single step that ends on the neighbour: the raise has to pass on to it, and the
        // release must not discard.
        table.Drag(first, table.PlaceOf(second) - table.PlaceOf(first));
        Assert.True(Height(second) > Height(first) + 0.02f);
        Assert.Empty(Discards);
    }

    [Fact]
    public void Without_slides_only_taps_play()
    {
        App.LocalStorage.SetBool(LocalStorageKey.SlideOn, false);
        table.Drag(Sids[2], new Vector2(0, 200));
        Assert.Empty(Discards);
        table.Tap(Sids[2]);
        table.Tap(Sids[2]);
        Assert.Single(Discards);
    }

    /// <summary>The time to choose ran out: the server gave other tiles away than those that were chosen.</summary>
    [Fact]
    public void An_exchange_leaves_the_hand_that_the_server_says()
    {
        var before = table.Hand.GetHandCards().Values.OrderBy(tile => tile.Sid).ToArray();
        var after = new Bean_Card_HandCardLineInfo();
        // By the server's account the three lowest sids are gone, while the hand below removes its
        // three highest. ChangeCard therefore has to bring three tiles back and take three others
        // away, besides adding the received ones.
        foreach (var tile in before.Skip(3))
            after.HandCardMap[tile.Sid] = tile;
        int[] received = [105, 107, 111];
        // Four successive sids share a kind: 105 and 107 give 26, and 111 gives 27.
        foreach (var sid in received)
            after.HandCardMap[sid] = new() { Sid = sid, Cid = (sid - 1) / 4 };
        var ability = table.Hand.GetViewAb();
        ability.RemoveCards(before.TakeLast(3).Select(tile => tile.Sid));
        ability.ChangeCard(after, received);
        Assert.Equal(after.HandCardMap.Keys.Order(), table.Hand.Cards.Select(card => card.GetCardInfo()!.Sid).Order());
    }

    [Fact]
    public void The_row_closes_and_stays_in_order()
    {
        var tile = Sids[0];
        table.Tap(tile);
        table.Tap(tile);
        table.Until(() => table.Hand.GetCardCount() == 13, "the discard");
        table.Advance(1);
        var places = Sids.Select(sid => table.PlaceOf(sid).X).ToArray();
        Assert.Equal(places.Order(), places);
        // Neighbours stand 88 pixels apart, give or take one. A gap left by the discarded tile
        // would double one of the distances.
        Assert.All(places.Zip(places.Skip(1)), pair => Assert.Equal(88, pair.Second - pair.First, 1f));
    }

    [Fact]
    public void A_tap_while_the_drawn_tile_comes_in_is_dropped()
    {
        Discard(Sids[0]);
        table.Until(() => table.Hand.GetCardCount() == 14, "the next draw");
        var tile = Sids[4];
        // Tapped as soon as the count reaches 14, while the drawn tile is still on its way. The
        // tap must not be kept for later either, so the hand is checked a second afterwards.
        table.Tap(tile);
        table.Advance(1);
        Assert.Null(table.Hand.UpCard);
        table.Tap(tile);
        Assert.Equal(tile, table.Hand.UpCard?.GetCardInfo()?.Sid);
    }

    [Fact]
    public void Nothing_is_asked_while_another_player_has_to_discard()
    {
        Discard(Sids[0]);
        table.Until(() => table.View.dashBoard!.curLicense != Direction.Front, "another's turn");
        var tile = Sids[4];
        // In the own turn two of these taps would discard. The one request allowed is that of the
        // discard above.
        for (var i = 0; i < 4; i++)
        {
            table.Tap(tile);
            table.Advance(0.2f);
        }
        Assert.Single(Discards);
    }

    /// <summary>With that roll-out the tile follows the pointer; releasing it in the row cancels the drag.</summary>
    [Fact]
    public void A_held_drag_that_ends_in_the_row_only_cancels()
    {
        PlayerInfoMgr.Instance.loginData!.sw!.appPlayCards = 9;
        var (tile, other) = (Sids[2], Sids[6]);
        // The steps add up: 150 up, then sideways and 150 down again, so the pointer is released
        // on the other tile in the row.
        table.Drag(tile, new(0, 150), table.PlaceOf(other) - table.PlaceOf(tile) - new Vector2(0, 150));
        Assert.Empty(Discards);
        // This tap only raises the tile, which shows that the cancelled drag did not leave it
        // raised. Otherwise it would already discard.
        table.Tap(tile);
        Assert.Empty(Discards);
        table.Tap(tile);
        Assert.Equal([tile], Discards);
    }

    /// <summary>
    /// Expects a full hand of 14 with the tile not yet raised. Waiting for 13 matters to callers
    /// that then wait for 14, as that count would otherwise still be true from before the discard.
    /// </summary>
    void Discard(int tile)
    {
        table.Tap(tile);
        table.Tap(tile);
        table.Until(() => table.Hand.GetCardCount() == 13, "the discard");
    }
}

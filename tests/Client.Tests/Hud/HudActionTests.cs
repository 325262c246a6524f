/*
 * Tells the table the server's offers and checks both the buttons that appear and the request a
 * press sends. Claim offers another player's discard and Draw an action on the player's own turn;
 * they use different messages and are answered by different requests. Shown describes the button
 * row, and hud.Sent collects the answers, where Assert.Single also proves that no second one went
 * out. The later tests cover auto play, the layout at several screen sizes and the choice between
 * groups of tiles.
 */
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.Hud;

/// <summary>What the server offers, and the one answer that goes back.</summary>
public sealed class HudActionTests : IDisposable
{
    readonly HudTable hud = new();

    public void Dispose() => hud.Dispose();

    static ActionSelectView Panel => HudTable.Panel<ActionSelectView>();

    /// <summary>
    /// Follows the child order of the button group and skips inactive buttons, so an empty string
    /// means that nothing is offered.
    /// </summary>
    string Shown =>
        string.Join(
            ' ',
            Enumerable
                .Range(0, Panel.btnsGroup.ChildCount)
                .Select(Panel.btnsGroup.Child)
                .Where(button => button.Object.Active)
                .Select(button => $"{button.Object.Name}@{button.LocalPosition.X}")
        );

    void Claim(int cid, params ActionType[] actions)
    {
        var offer = new Push_Desk_ActionPollingInfo
        {
            RiverCardInfo = new()
            {
                Cid = cid,
                Sid = 60,
                Uid = 1002,
            },
            CountdownTimeInfo = new() { TotalCountdownTime = 12_000 },
        };
        foreach (var action in actions)
            offer.ActionMap[(int)action] = true;
        hud.Tell(new() { PushDeskActionPollingInfo = offer });
    }

    /// <summary>
    /// Takes the actions in the order given, which matters where two of them share a button.
    /// </summary>
    void Draw(params ActionType[] actions)
    {
        var offer = new Push_Desk_ActionPickupInfo { CountdownTime = new() { TotalCountdownTime = 12_000 } };
        foreach (var action in actions)
            offer.ActionMap[(int)action] = true;
        hud.Tell(new() { PushDeskActionPickupInfo = offer });
    }

    [Fact]
    public void A_win_shows_its_worth_once_and_is_answered_once()
    {
        // The worth arrives in its own message ahead of the offer and is used up by the next one.
        hud.Tell(new() { PushDeskHuMultiInfo = new() { Multi = 3 } });
        Claim(15, ActionType.Pon, ActionType.Ron);
        // The worth needs room: PengBtn stands at 290 here, against 390 in an offer without it.
        Assert.Equal("PengBtn@290 HuBtn@570 PassBtn@880", Shown);
        Assert.Equal("3倍", Panel.grp1.num.Value);
        Assert.Equal(15, Panel.grp1.card.GetCardCid());
        // The second click lands elsewhere after the answer and must not send anything more.
        hud.Game.Play("click HuBtn\nclick 640,20");
        Assert.Equal((int)ActionType.Ron, Assert.Single(hud.Sent).ReqDeskLicencePutdownActionDo.LicenceType);
        Assert.Equal("", Shown);
        // The same offer without a new worth message must not show the old 3倍 again.
        Claim(15, ActionType.Pon, ActionType.Ron);
        Assert.False(Panel.grp1.Object.Active);
    }

    /// <summary>
    /// The offer may arrive before auto play starts or during it; either way it is hidden while
    /// auto play is on and returns afterwards.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_open_offer_comes_back_when_auto_play_ends(bool offeredFirst)
    {
        if (offeredFirst)
            Claim(15, ActionType.Pon, ActionType.Ron);
        HudTable.Overlay.SetAutoPlayIcon(true);
        if (!offeredFirst)
            Claim(15, ActionType.Pon, ActionType.Ron);
        Assert.Equal("", Shown);
        HudTable.Overlay.SetAutoPlayIcon(false);
        Assert.Contains("HuBtn", Shown);

        // One that was withdrawn meanwhile stays away.
        HudTable.Overlay.SetAutoPlayIcon(true);
        // Withdraws the offer while it is hidden, so ending auto play has nothing to bring back.
        Panel.HideAllBtns();
        HudTable.Overlay.SetAutoPlayIcon(false);
        Assert.Equal("", Shown);
    }

    /// <summary>
    /// Both kinds of kong light the one GangBtn, and the later entry sets its code: concealed then
    /// added sends KaKong, the reverse order sends AnKong.
    /// </summary>
    [Theory]
    [InlineData(ActionType.AnKong, ActionType.KaKong)]
    [InlineData(ActionType.KaKong, ActionType.AnKong)]
    public void Kongs_share_a_button_that_sends_the_last(ActionType first, ActionType last)
    {
        Draw(first, last);
        Assert.Equal("GangBtn@700 PassBtn@880", Shown);
        hud.Game.Click("GangBtn");
        Assert.Equal((int)last, Assert.Single(hud.Sent).ReqDeskLicencePickupActionDo.LicenceType);
    }

    /// <summary>A press would come after the server's own answer.</summary>
    [Fact]
    public void Nothing_is_offered_while_the_server_plays()
    {
        HudTable.Overlay.SetAutoPlayIcon(true);
        Claim(15, ActionType.Pon, ActionType.Ron);
        Assert.Equal("", Shown);
        HudTable.Overlay.SetAutoPlayIcon(false);
        // A new offer after auto play is laid out as usual, here without the room for a worth.
        Claim(15, ActionType.Pon, ActionType.Ron);
        Assert.Equal("PengBtn@390 HuBtn@570 PassBtn@880", Shown);
    }

    /// <summary>The buttons are there in the frame of the offer, above the tiles of the player's own hand.</summary>
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(2340, 1080)]
    [InlineData(1024, 768)]
    public void No_button_covers_the_own_hand(int width, int height)
    {
        (hud.Game.Host.Screen.Width, hud.Game.Host.Screen.Height) = (width, height);
        Claim(15, ActionType.Chii, ActionType.Pon, ActionType.MinKong, ActionType.Ron);
        // One frame is all the layout gets; waiting longer would hide buttons that start in the
        // wrong place.
        hud.Game.Frame();
        var table = App.ViewManager.GetView<GameView3D>(ViewConst.Game)!;
        var hand = (FrontHandView3D)table.handCardViewMap[Direction.Front];
        // The hand is drawn by its own camera, so its tiles go through that camera to screen
        // pixels before they can be compared with the flat buttons.
        var tiles = hand.GetHandCards()
            .Keys.Select(sid => table.cameras.handCamera.WorldToScreen(hand.GetCardObj(sid)!.Transform.Position))
            .ToArray();
        var world = hud.Game.Stage.Single<FlatWorld>();
        foreach (var button in new[] { Panel.btnChii, Panel.btnPong, Panel.btnKong, Panel.btnRon, Panel.btnPass })
        {
            var place = world.ToPixels(new(button.Transform.Position.X, button.Transform.Position.Y));
            Assert.InRange(place.X, 0, width);
            // Converts each tile's screen point back to the flat plane and asks what a click there
            // would hit. Nothing at all is fine, hence the null-conditional; an ActionButton is
            // not.
            Assert.All(tiles, tile => Assert.Null(world.HitTest(world.ToPlane(tile))?.GetComponentInParents<ActionButton>()));
        }
    }

    [Fact]
    public void A_choice_of_tiles_sends_only_its_own()
    {
        // The groups hold just the tiles from the hand; the claimed tile, Cid 5 with Sid 17, comes
        // separately.
        hud.Tell(
            new()
            {
                PushDeskDoingSelectCardListInfo = new()
                {
                    SelectCardList = { Group((3, 9), (4, 13)), Group((4, 13), (6, 21)), Group((6, 21), (7, 25)) },
                    TargetCard = new() { Cid = 5, Sid = 17 },
                    CountdownTime = new() { TotalCountdownTime = 12_000 },
                },
            }
        );
        Assert.Equal("CancelBtn@880", Shown);
        string[] groups =
        [
            .. Enumerable
                .Range(1, 3)
                .Select(n => string.Join('-', hud.Game.Get<SelectGroup>($"Grp{n}").tiles.Select(tile => tile.cardInfo!.Cid))),
        ];
        // The groups are numbered from the end of the message, so Grp1 is the last one sent, and
        // the claimed 5 is sorted into its place in each.
        Assert.Equal(["5-6-7", "4-5-6", "3-4-5"], groups);
        hud.Game.Resize(2340, 1080);
        hud.Advance(0.1f);
        // The cancel button must follow the groups to their new height after the resize.
        Assert.Equal(hud.Game.Get("Grp1").Transform.Position.Y, Panel.btnCancel.Transform.Position.Y, 0.01f);
        hud.Game.Click("Grp1");
        // Grp1 shows 5-6-7 but answers with 21 and 25: the claimed tile's 17 is left out.
        Assert.Equal([21, 25], Assert.Single(hud.Sent).ReqDeskLicenceSelect.SidList);
        Assert.Null(hud.Game.Find("Grp1"));

        static Bean_Desk_SelectCardInfo Group(params (int Cid, int Sid)[] tiles) =>
            new() { SidList = { tiles.Select(tile => new Bean_Desk_SelectCardId { Cid = tile.Cid, Sid = tile.Sid }) } };
    }

    [Fact]
    public void Of_two_kongs_one_tile_each_is_enough()
    {
        hud.Tell(
            new()
            {
                PushDeskDoingSelectCardListInfo = new() { SelectCardList = { Four(3), Four(15) }, CountdownTime = new() },
            }
        );
        hud.Game.Click("Grp2");
        // Grp2 is the first group sent, Cid 3 with Sids 13 to 16, and its first Sid, 13, stands
        // for all four.
        Assert.Equal([3 * 4 + 1], Assert.Single(hud.Sent).ReqDeskLicenceSelect.SidList);

        // Numbers the four copies of a tile from cid * 4 + 1, so Cid 15 has Sids 61 to 64.
        static Bean_Desk_SelectCardInfo Four(int cid) =>
            new() { SidList = { Enumerable.Range(cid * 4 + 1, 4).Select(sid => new Bean_Desk_SelectCardId { Cid = cid, Sid = sid }) } };
    }
}

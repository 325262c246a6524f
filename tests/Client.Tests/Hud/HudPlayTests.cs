/*
 * Plays whole rounds against a simulated table using pointer input, with no direct calls into the
 * game's actions. A pass of the main loop answers one waiting prompt through NextPress and Press
 * or, failing that, taps a tile chosen by Playable, and then lets time run. The round counts as
 * playable when it ends, the server refused nothing and it did not take over the player's seat. A
 * second test looks closely at the exchange of three tiles, with Raised reading the choice from
 * the tiles' heights.
 */
using System.Numerics;
using Lumora.Client.Tests.TableView;

namespace Lumora.Client.Tests.Hud;

/// <summary>A whole round by the mouse alone: what the player sees is enough to play on.</summary>
public sealed class HudPlayTests
{
    /// <summary>
    /// A reloadEach of 0 plays without interruption; 7 reconnects before moves 0, 7, 14 and so on.
    /// </summary>
    [Theory]
    [InlineData(GameType.TypeTuiDaoHu, 0)]
    [InlineData(GameType.TypeXueZhanDaoDi, 0)]
    [InlineData(GameType.TypeTuiDaoHu, 7)]
    [InlineData(GameType.TypeXueZhanDaoDi, 7)]
    public void A_round_by_mouse_alone(GameType type, int reloadEach)
    {
        using var table = new SolidTable(type, chance: 5);
        table.Until(() => table.Model.roundInfo != null, "the deal");
        var pressed = new HashSet<string>();
        for (var moves = 0; table.Model.roundStatus != ERoundStatus.RoundEnd; moves++)
        {
            // Turns a prompt that is never answered into a failure instead of an endless loop.
            Assert.True(moves < 4000, "the round did not end");
            // A pending prompt is shown again when the player reconnects.
            if (reloadEach > 0 && moves % reloadEach == 0)
                table.Game.Reload();
            // Prompts go before discards, because a tap on a tile would not answer them.
            if (NextPress(table) is { } button)
            {
                pressed.Add(button.Name);
                Press(table, button);
            }
            else if (table.IsMyTurn && Playable(table) is { } tile)
                table.Tap(tile); // once raises it, twice plays it
            // Gives the table time to react, so the next pass sees the new state; a discard
            // therefore takes two passes.
            table.Advance(0.2f);
        }
        // A ResCode other than 0 marks a refused request; listing the codes shows them in the
        // failure message.
        Assert.Empty(table.Game.Road.Received.Where(heard => heard.What.ResCode != 0).Select(heard => heard.What.ResCode));
        // IsTrust on the player's own seat would mean that the server had played for him, and the
        // round would prove nothing about the mouse.
        Assert.DoesNotContain(
            table.Game.Road.Received,
            heard => heard.What.PushDeskPlayerInfo is { PartnerInfo: { IsTrust: true } seat } && seat.Uid == GameContext.Uid
        );
        // The first set is the expected subset: the exchange button and a suit must both have been
        // pressed, so these prompts did appear.
        if (type == GameType.TypeXueZhanDaoDi)
            Assert.Superset(new HashSet<string> { "btn", "suits" }, pressed);
    }

    [Fact]
    public void The_three_tiles_to_give_away_stand_out()
    {
        using var table = new SolidTable(GameType.TypeXueZhanDaoDi, chance: 5);
        table.Until(() => App.WindowManager.IsShow(WindowConst.ScmjChangeCard), "the exchange");
        table.Advance(2);
        var choice = table.Hand.GetViewAb().GetScmjAb()!;
        // Compares what the hand logic has chosen with what the player sees raised, both sorted by
        // Sid.
        Assert.Equal(choice.GetChooseCards().Select(card => card.GetCardInfo()!.Sid).Order(), Raised(table));
        var confirm = table.Game.Get<ScmjChangeCardWindow>("ScmjChangeCardWindow").btn;
        Assert.True(confirm.Interactable);
        // A tile of another suit begins a new choice.
        var other = table.Hand.GetHandCards().Values.First(tile => tile.Type != choice.GetChooseCards()[0].GetCardInfo()!.Type).Sid;
        table.Tap(other);
        Assert.Equal([other], Raised(table));
        Assert.False(confirm.Interactable);
    }

    /// <summary>
    /// Measures against the lowest tile, with 0.01 allowed for rounding. At least one tile must lie
    /// flat, or none would count as raised.
    /// </summary>
    static int[] Raised(SolidTable table)
    {
        var low = table.Hand.GetHandCards().Keys.Min(sid => table.Hand.GetCardObj(sid)!.Transform.LocalPosition.Y);
        return
        [
            .. table.Hand.GetHandCards().Keys.Where(sid => table.Hand.GetCardObj(sid)!.Transform.LocalPosition.Y > low + 0.01f).Order(),
        ];
    }

    /// <summary>The first control that is waiting for an answer.</summary>
    static SceneObject? NextPress(SolidTable table)
    {
        var game = table.Game;
        if (game.Find("ScmjChangeCardWindow/btn") is { } confirm)
            return confirm;
        // MaxBy over a bool prefers true, so a suit whose clip starts with "chixu" wins, and
        // without one the first suit is taken.
        if (App.WindowManager.GetWindow<ScmjMissCardTypeWindow>(WindowConst.ScmjMissCardType) is { } suits)
            return suits.suits.MaxBy(suit => suit.Clip.StartsWith("chixu", StringComparison.Ordinal))!.Object;
        if (game.Find("Grp1") is { } group)
            return group;
        // The order is a preference: a win before pung, kong and chow, with pass when nothing else
        // is offered.
        return game.Find("ZiMoBtn")
            ?? game.Find("HuBtn")
            ?? game.Find("PengBtn")
            ?? game.Find("GangBtn")
            ?? game.Find("ChiBtn")
            ?? game.Find("PassBtn");
    }

    /// <summary>
    /// Goes through the host's input like a real mouse, so a covered button would not react. Frames
    /// run until the queued move, press and release are used up.
    /// </summary>
    static void Press(SolidTable table, SceneObject target)
    {
        var world = table.Game.Stage.Single<FlatWorld>();
        var input = table.Game.Host.Input;
        input.MoveTo(world.ToPixels(new Vector2(target.Transform.Position.X, target.Transform.Position.Y)));
        input.Press();
        input.Release();
        while (!input.Idle)
            table.Game.Frame();
    }

    /// <summary>A tile that must be discarded first (Sichuan), else the last tile of the row.</summary>
    static int? Playable(SolidTable table)
    {
        var hand = table.Hand.GetHandCards();
        var missing = table.Model.GetPartnerInfo(GameContext.Uid)?.ShortCard ?? 0;
        // Descending order puts true first, so tiles of the missing suit lead, and the highest Wid
        // decides within them. ShortCard falls back to 0 when the player is unknown; an empty hand
        // gives null.
        return hand.Values.OrderByDescending(tile => tile.Type == missing).ThenByDescending(tile => tile.Wid).FirstOrDefault()?.Sid;
    }
}

/*
 * Checks that overlay widgets stay correct after something around them changes: the window size, a
 * stored setting, new data or a second opening. The tests bring a widget up, note its place or
 * state, make the change and compare. Resize and WaitOnAnyTile are the shared steps, the latter
 * feeding the ready-hand panel its numbers. Positions are compared with a tolerance of one unit.
 */
namespace Lumora.Client.Tests.Hud;

/// <summary>Overlay widgets that must follow a resize, a setting or a second use.</summary>
public sealed class HudRefreshTests
{
    /// <summary>
    /// Puts a single entry under key 0, with the lowest and highest worth that the panel prints as
    /// a range.
    /// </summary>
    static void WaitOnAnyTile(HudTable hud, int least, int most)
    {
        var ting = new Bean_Desk_HandCardTingInfo { IsLastTing = true };
        ting.TingAllInfoMap[0] = new()
        {
            MinMulti = least,
            MaxMulti = most,
            AllCount = 60,
        };
        hud.Tell(new() { PushDeskHandCardTingInfo = new() { BeanDeskHandCardTingInfo = ting } });
    }

    static void Resize(HudTable hud, int width, int height)
    {
        hud.Game.Resize(width, height);
        // Lets the layout settle before positions are read.
        hud.Advance(0.6f);
    }

    [Fact]
    public void A_long_range_shrinks_to_fit_after_a_short_one()
    {
        using var hud = new HudTable();
        WaitOnAnyTile(hud, 2, 4);
        hud.Game.Click("Ting");
        var range = hud.Game.Get<Text>("CardTingPanel/timesLabel1");
        // The label was fetched before this second message, so the check below concerns the same
        // object with its longer text.
        WaitOnAnyTile(hud, 128, 4096);
        hud.Game.Click("Ting");
        // A MinSize above 0 is what lets the text shrink; the content alone would not show that it
        // fits.
        Assert.Equal(("128~4096倍", true), (range.Plain, range.MinSize > 0));
    }

    [Fact]
    public void The_open_ready_hand_panel_stays_above_the_hand_after_a_resize()
    {
        using var hud = new HudTable();
        WaitOnAnyTile(hud, 2, 4);
        hud.Game.Click("Ting");
        var panel = HudTable.Panel<CardTingPanel>().Transform;
        var before = panel.LocalPosition.Y;
        Resize(hud, 1280, 960);
        // From 720 to 960 the height grows by 240, half of it below the middle. Measured from the
        // middle, a panel tied to the bottom edge therefore moves down by 120.
        Assert.Equal(before - 120, panel.LocalPosition.Y, 1f);
    }

    [Fact]
    public void A_speech_bubble_stays_beside_its_player_after_a_resize()
    {
        using var hud = new HudTable();
        HudTable.Overlay.chat.ShowChatBubble(Direction.Front, "打得好", 0, 4, false);
        var bubble = HudTable.Overlay.chat.chatBubble[(int)Direction.Front]!.Transform;
        Resize(hud, 1680, 720);
        // Compares with the seat's place after the resize, not with a stored number, as a wider
        // screen moves the seat itself.
        Assert.Equal(HudTable.Overlay.seats.MiddleOf(Direction.Front).X, bubble.Position.X, 1f);
    }

    [Fact]
    public void The_far_choosing_badge_stays_in_the_middle_after_a_resize()
    {
        using var hud = new HudTable(GameType.TypeXueZhanDaoDi);
        hud.Tell(new() { PushDeskShortCard = new() { Info = new() { RemainTime = 12_000 } } });
        // Single also checks that the far seat carries exactly one such badge.
        var badge = HudTable.Overlay.seats.topIcon.Object.GetComponentsInChildren<ScmjQueMen>().Single().Transform;
        Assert.Equal(0, badge.Position.X, 1f);
        Resize(hud, 1280, 960);
        // X is 0 in the middle of the screen, so a badge placed by a distance from one side would
        // drift here.
        Assert.Equal(0, badge.Position.X, 1f);
    }

    [Fact]
    public void The_open_menu_keeps_its_entries_at_the_top_after_a_resize()
    {
        using var hud = new HudTable();
        App.WindowManager.Open(WindowConst.GameMenuWindow);
        hud.Advance(0.6f);
        var entry = hud.Game.Get<GameMenuWindow>("GameMenuWindow").autoBtn.Transform;
        var before = entry.LocalPosition.Y;
        Resize(hud, 1280, 960);
        // The same 240 of extra height as for the ready-hand panel, but the entry is tied to the
        // top edge and so moves up by 120.
        Assert.Equal(before + 120, entry.LocalPosition.Y, 1f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_pass_button_burns_only_with_effects_on(bool effects)
    {
        using var hud = new HudTable(GameType.TYPE_GUOHU100, rules: ",\"guoHuLimit\":3");
        // Stored before the offer is told, since the offer is what brings up the pass button and
        // its fire.
        App.LocalStorage.SetBool(LocalStorageKey.EffectEnable, effects);
        var offer = new Push_Desk_ActionPickupInfo { CountdownTime = new() { TotalCountdownTime = 12_000 } };
        offer.ActionMap[(int)ActionType.Tumo] = true;
        hud.Tell(new() { PushDeskActionPickupInfo = offer });
        hud.Advance(0.5f);
        Assert.Equal(effects, HudTable.Panel<ActionSelectView>().btnPassFireSpine.Object.Active);
    }

    [Fact]
    public void The_no_shuffle_pattern_list_waits_for_the_next_deal()
    {
        using var hud = new HudTable(GameType.TYPE_CRAZYMJ_BUXIPAI);
        Assert.True(HudTable.Overlay.rules.czmjBXPFanBtn.Active);
        // Hiding and showing the overlay is the second use: the button that was there at first
        // must not return with it.
        HudTable.Overlay.SetVisible(false);
        HudTable.Overlay.SetVisible(true);
        Assert.False(HudTable.Overlay.rules.czmjBXPFanBtn.Active);
    }

    /// <summary>While a level is played, no game type is chosen.</summary>
    [Fact]
    public void The_cloth_of_a_level_names_the_game_of_its_room()
    {
        using var hud = new HudTable(GameType.TypeZhuoPaiTuiDaoHu);
        // With the player's own choice cleared, the name on the cloth has to come from the room's
        // game type.
        PlayerInfoMgr.Instance.ClearGameType();
        var view = App.ViewManager.GetView<GameView>(ViewConst.Game)!;
        view.UpdateTypeLabel();
        Assert.Equal("做牌推倒胡", view.GameTypeName);
    }
}

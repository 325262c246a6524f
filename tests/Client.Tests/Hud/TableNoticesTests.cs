/*
 * Checks that hints, toasts, tips, the marquee and similar notices share the table without
 * covering each other or the controls. Tests add notices of different ranks, and Film samples what
 * is visible while time passes, giving the sequence as one string. Shown joins things visible
 * together with a plus sign, so an overlap would appear in that string.
 */
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.Hud;

/// <summary>One message at a time over the table.</summary>
public sealed class TableNoticesTests : IDisposable
{
    /// <summary>
    /// Has to be created before the marquee field below, whose initializer searches the stage that
    /// this table sets up.
    /// </summary>
    readonly HudTable hud = new();
    readonly RunHintWindow marquee = HudTable.Panel<RunHintWindow>();

    static GameUIView Overlay => HudTable.Overlay;

    public TableNoticesTests() => hud.Advance(8); // what the deal itself has announced

    public void Dispose() => hud.Dispose();

    /// <summary>All that shows now.</summary>
    string Shown =>
        string.Join(
            "+",
            new[]
            {
                hud.Table.Hint,
                hud.Table.Toast,
                Overlay.extendMatch.extendSuccImg.ActiveSelf ? "vote" : null,
                Overlay.rules.YakuAniBubbleObj.ActiveSelf ? "tip" : null,
                marquee.Object.ActiveSelf ? "marquee" : null,
            }.OfType<string>()
        );

    /// <summary>What shows during the next seconds, each thing once.</summary>
    string Film(float seconds)
    {
        var seen = new List<string>();
        for (var time = 0f; time < seconds; time += 0.1f)
        {
            // Empty moments are skipped and a notice is compared just with the last entry. One
            // that returns after another is therefore listed again, as in "说太快了, tip".
            if (Shown is { Length: > 0 } now && now != seen.LastOrDefault())
                seen.Add(now);
            hud.Advance(0.1f);
        }
        return string.Join(", ", seen);
    }

    void Tip() => Overlay.notices.Add("tip", NoticeRank.Tip, 2, Overlay.rules.YakuAniBubbleObj.SetActive);

    [Fact]
    public void They_take_turns_by_rank()
    {
        // The marquee is started first and still comes last. The tip outranks the two round
        // notices, which keep the order in which they were added.
        marquee.PlayBroad("跑马灯", 9);
        Tip();
        Overlay.notices.Say(NoticeRank.Round, "买马");
        Overlay.notices.Say(NoticeRank.Round, "查大叫");
        Assert.Equal("tip, 买马, 查大叫, marquee", Film(9));
    }

    [Fact]
    public void An_answer_to_a_press_interrupts_and_the_rest_comes_back()
    {
        Tip();
        Assert.Equal("tip", Film(0.5f));
        GameUtils.PopHint("暂时不可使用", 1500, true);
        // The hint takes 1.5 of the 2.3 seconds, so the tip has been back for only about 0.8 when
        // the toast interrupts it. That is too short to count as read, and it returns once more.
        Assert.Equal("暂时不可使用, tip", Film(2.3f));
        GameUtils.ToastTips("说太快了", 1);
        hud.Advance(0.1f);
        Assert.Equal("说太快了, tip", Film(6));
    }

    [Fact]
    public void What_has_been_read_does_not_come_back()
    {
        Tip();
        Assert.Equal("tip", Film(0.5f));
        GameUtils.PopHint("暂时不可使用", 1500, true);
        // Here the tip gets about 1.2 seconds after the hint, enough to count as read. The second
        // hint therefore ends it for good.
        Assert.Equal("暂时不可使用, tip", Film(2.7f));
        GameUtils.PopHint("暂时不可使用", 1500, true);
        Assert.Equal("暂时不可使用", Film(6));
    }

    [Theory]
    [InlineData(0.5f, false)]
    [InlineData(1.5f, true)]
    public void Only_what_could_be_read_counts_as_seen(float shown, bool expected)
    {
        var seen = false;
        Overlay.notices.Add("tip", NoticeRank.Tip, 2, Overlay.rules.YakuAniBubbleObj.SetActive, seen: () => seen = true);
        hud.Advance(shown);
        App.WindowManager.Open(WindowConst.GameMenuWindow); // covers it
        hud.Advance(1);
        Assert.Equal(expected, seen);
    }

    [Fact]
    public void While_the_player_decides_they_wait_and_one_without_a_reason_goes()
    {
        var holds = true;
        // An offered action puts the player before a decision, and nothing may be shown until he
        // has answered.
        hud.Tell(new() { PushDeskActionPollingInfo = new() { ActionMap = { [(int)ActionType.Pon] = true } } });
        Overlay.notices.Say(NoticeRank.Round, "出牌", () => holds);
        Tip();
        Assert.Equal("", Film(4));
        // The reason lapses while the notice is still waiting, so after the pass it is dropped
        // unseen and only the tip appears.
        holds = false;
        hud.Game.Click("PassBtn");
        Assert.Equal("tip", Film(6));
    }

    [Fact]
    public void A_tip_waits_for_a_player_who_is_there()
    {
        // With auto play on nobody is taken to be reading, so the tip is kept back and not used
        // up.
        Overlay.autoPlay.Show(true);
        Tip();
        Assert.Equal("", Film(4));
        Overlay.autoPlay.Show(false);
        Assert.Equal("tip", Film(4));
    }

    [Fact]
    public void The_tip_beside_the_own_portrait_goes_when_its_player_speaks()
    {
        var tip = Overlay.newskinTips;
        GameUtils.SetLocalStorage($"skin_room_tips_{GameContext.Uid}", "");
        tip.Show(true);
        hud.Advance(1);
        Assert.True(tip.Object.ActiveSelf);
        // The bubble opens at the front seat, where the tip stands, so the tip has to make way.
        Overlay.chat.ShowChatBubble(Direction.Front, "打得好", 0, 2, false);
        hud.Advance(0.1f);
        Assert.False(tip.Object.ActiveSelf);
    }

    [Fact]
    public void A_dealer_who_can_win_is_not_told_to_discard()
    {
        App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.ShowDealerTip);
        Assert.Equal("您是庄家，请优先出牌", Shown);
        // Being able to win by the own draw makes the advice to discard wrong, so the line has to
        // go at once.
        hud.Tell(new() { PushDeskActionPickupInfo = new() { ActionMap = { [(int)ActionType.Tumo] = true } } });
        hud.Advance(0.1f);
        Assert.Equal("", Shown);
    }

    [Fact]
    public void A_line_covers_neither_the_auto_play_panel_nor_the_buttons()
    {
        GameUtils.PopHint("暂时不可使用", 1500, true);
        hud.Advance(0.1f);
        Overlay.autoPlay.Show(true); // the panel opens under the line
        Assert.True(Foot() >= Overlay.autoPlay.PanelTop.Y);
        Overlay.autoPlay.Show(false);
        hud.Tell(new() { PushDeskActionPollingInfo = new() { ActionMap = { [(int)ActionType.Pon] = true } } });
        // The other order than above: the buttons are there first and the line has to find a place
        // over them.
        GameUtils.PopHint("还不能用", 1500, true);
        var button = hud.Game.Get("PassBtn").Transform;
        Assert.True(Foot() >= button.ToWorld(new(0, button.Height / 2, 0)).Y);

        // Lets a moment pass so that the line can move, then gives its lower edge in world
        // coordinates, where a larger Y is higher up.
        float Foot()
        {
            hud.Advance(0.1f);
            var line = hud.Game.Get("HintWindow/bg").Transform;
            return line.ToWorld(new(0, -line.Height / 2, 0)).Y;
        }
    }
}

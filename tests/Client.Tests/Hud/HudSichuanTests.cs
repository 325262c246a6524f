/*
 * Checks what the Sichuan games add to the table: choosing a suit to give up, exchanging tiles,
 * leaving, going on after a win, and the warning near the end of the wall. The tests share one
 * deal and play the server through HudTable. They look at the windows opened by messages or by the
 * window manager, at the marks on the seats and at the messages the client sends.
 */
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.Hud;

/// <summary>The choices before the first turn of the Sichuan family, and its marks at the seats.</summary>
public sealed class HudSichuanTests
{
    static readonly int[] fours = [5, 9, 13, 17, 45, 49, 53, 57, 85, 89, 93, 97];

    /// <summary>
    /// Gives the hand explicitly, as HudTable would otherwise deal its default one. The caller owns
    /// the table and disposes it.
    /// </summary>
    static HudTable Deal() => new(GameType.TypeXueZhanDaoDi, hand: fours);

    [Fact]
    public void A_suit_goes_out_at_the_press_and_flies_to_the_seat()
    {
        using var hud = Deal();
        hud.Tell(new() { PushDeskShortCard = new() { Info = new() { RemainTime = 12_000 } } });
        hud.Advance(0.6f);
        var suits = hud.Game.Get<ScmjMissCardTypeWindow>("ScmjMissCardTypeWindow").suits;
        Assert.Equal(["chixu-wan", "tanchu-tong", "tanchu-tiao"], suits.Select(suit => suit.Clip));
        // The pointer works in screen pixels, so the suit's position in the world is converted
        // first.
        var place = hud.Game.Stage.Single<FlatWorld>().ToPixels(new(suits[1].Transform.Position.X, suits[1].Transform.Position.Y));
        hud.Game.Host.Input.MoveTo(place);
        hud.Game.Host.Input.Press();
        // The button is still held down during these frames. The request has to be out before
        // Release, which is how the test tells a press from a completed click.
        for (var i = 0; i < 3; i++)
            hud.Game.Frame();
        Assert.Equal(2, Assert.Single(hud.Sent).ReqDeskShortCard.ShortCardType);
        hud.Game.Host.Input.Release();
        hud.Tell(
            new()
            {
                ResDeskShortCard = new() { Uid = HudTable.Own, ShortCardType = 2 },
            }
        );
        // The flight begins with the own answer, before the choices of the others are known.
        Assert.NotNull(hud.Game.Find("FlyingSuit"));
        hud.Tell(
            new()
            {
                PushDeskShortCardResult = new()
                {
                    Result =
                    {
                        [HudTable.Own] = 2,
                        [1002] = 1,
                        [1003] = 3,
                        [1004] = 3,
                    },
                },
            }
        );
        hud.Advance(1.5f);
        Assert.Null(hud.Game.Find("FlyingSuit"));
        // Seats are listed from the front to the right, top and left, and the icon's number is the
        // chosen type: 2, 1, 3, 3. Single also fails if a seat carries two marks or none.
        Assert.Equal(
            ["game_dq_icon_02", "game_dq_icon_01", "game_dq_icon_03", "game_dq_icon_03"],
            HudTable
                .Overlay.GetDirectionArray()
                .Select(seat =>
                    HudTable.Overlay.GetIconByDirection(seat)!.Object.GetComponentsInChildren<ScmjQueMen>().Single().quemen.Sprite
                )
        );
    }

    /// <summary>
    /// The seconds are the window's argument. Zero means no countdown, so the label has no number
    /// from the start.
    /// </summary>
    [Theory]
    [InlineData(15, "确定(15)")]
    [InlineData(5, "确定(5)")]
    [InlineData(0, "确定")]
    public void The_exchange_counts_down_and_sends_nothing_by_itself(int seconds, string first)
    {
        using var hud = Deal();
        App.WindowManager.Open(WindowConst.ScmjChangeCard, seconds);
        Assert.Equal(first, hud.Game.Text("ScmjChangeCardWindow/BtnTxt"));
        // Longer than any of the counts. A running count halts at 1 and the window goes on
        // waiting, with nothing sent for the player.
        hud.Advance(20);
        Assert.Equal(seconds == 0 ? "确定" : "确定(1)", hud.Game.Text("ScmjChangeCardWindow/BtnTxt"));
        Assert.Empty(hud.Sent);
    }

    [Fact]
    public void Who_wants_to_leave_before_the_first_turn_hears_why_not()
    {
        using var hud = Deal();
        HudTable.Overlay.OnExit();
        hud.Advance(0.2f);
        Assert.Equal("正在开局，开始出牌后才能退出", hud.Game.Text("ToastWindow/tipsText"));
        // The refusal takes the place of the question whether to leave, so that window must not
        // open as well.
        Assert.False(App.WindowManager.IsShow(WindowConst.SmallPopWindow));
    }

    [Fact]
    public void Who_has_won_may_go_on_to_another_match()
    {
        using var hud = Deal();
        var marks = (ScmjGameUIViewCompt)HudTable.Overlay.GetCompt()!;
        // The front player has won by his own draw while the round goes on. The 2 selects the skin
        // erzimo.
        marks.ShowEndState(Direction.Front, EndType.Tumo, 2);
        hud.Advance(1);
        Assert.Equal("erzimo", HudTable.Overlay.endFlags.endstate[1]!.figure.Skin);
        Assert.True(HudTable.Overlay.earlyFinish.NextRoundBtn.Active);
        Assert.False(HudTable.Overlay.earlyFinish.QuitBtn.Active);
        Assert.True(HudTable.Overlay.HasXueZhanHu);
        marks.ShowCharge(Direction.Left, 3);
        // A single step takes the charge from 3 to 2, and the label puts the number in brackets.
        marks.UpdateCharge();
        Assert.Equal("(2)", HudTable.Overlay.seats.leftIcon.OnChargeTimeNumber.Value);
    }

    [Fact]
    public void Who_is_not_ready_near_the_end_is_warned_once_a_round_also_after_a_reload()
    {
        using var hud = Deal();
        // Rounds 1, 1, 2, 2 are played in this order: the first visit to a round warns, the second
        // stays silent. Each visit begins with a reload, so the memory of the warning has to
        // survive it and be tied to the round's number.
        Assert.Equal([true, false, true, false], ((int[])[1, 1, 2, 2]).Select(IsWarned));

        bool IsWarned(int round)
        {
            // Puts the wall at 18 tiles, so that the pickup below brings it down to 17 on every
            // visit.
            hud.Tell(
                new() { ResHomeReload = hud.Table.State(state => (state.WallInfo.RemainCardNum, state.RoundInfo.RoundId) = (18, round)) }
            );
            hud.Tell(
                new()
                {
                    PushDeskNewPickupCardInfo = new()
                    {
                        BeanCardHandCardInfo = ScriptedTable.Tile(21),
                        WallInfo = new() { OriginCardNum = 108, RemainCardNum = 17 },
                    },
                }
            );
            hud.Advance(1);
            return HudTable.Overlay.notices.Has("只剩17张牌，未听牌会被查大叫");
        }
    }
}

/*
 * Drives the classic panel by feeding it a server message and reading back its visible buttons or
 * the requests it sent. The constructor sets the login switch so that this panel is the one in
 * use, and a test calls Switch again to hand the offer to the newer panel. Offer then delivers a
 * claim on another player's discard, after which Shown or hud.Sent holds the result.
 */
namespace Lumora.Client.Tests.Hud;

/// <summary>The classic action panel: who gets it, where its buttons stand, and what it answers.</summary>
public sealed class ClassicPanelTests : IDisposable
{
    readonly HudTable hud = new();

    public ClassicPanelTests() => Switch(0);

    public void Dispose() => hud.Dispose();

    static ActionSelectViewOld Panel => HudTable.Panel<ActionSelectViewOld>();

    /// <summary>
    /// Gives the active buttons as name@x, so one string checks presence, order and place together.
    /// </summary>
    static string Shown =>
        string.Join(
            ' ',
            Panel
                .Object.GetComponentsInChildren<ActionButton>()
                .Where(button => button.Object.Active)
                .Select(button => $"{button.Object.Name}@{button.Transform.LocalPosition.X}")
        );

    /// <summary>Sets the login's switch to the last digit of the player's id plus this offset.</summary>
    static void Switch(int above) => PlayerInfoMgr.Instance.loginData!.sw!.newBattleShow = (int)(HudTable.Own % 10) + above;

    /// <summary>
    /// The score is stored before the message is told, because the buttons are laid out when the
    /// offer arrives. Keys 2 and 4 are the offered actions and come back as the answer codes of
    /// PengBtn and HuBtn.
    /// </summary>
    void Offer(int multi = 0)
    {
        hud.Model.huScore = multi;
        hud.Tell(
            new()
            {
                PushDeskActionPollingInfo = new()
                {
                    RiverCardInfo = new()
                    {
                        Cid = 15,
                        Sid = 60,
                        Uid = 1002,
                    },
                    CountdownTimeInfo = new() { TotalCountdownTime = 12_000 },
                    ActionMap = { [2] = true, [4] = true },
                },
            }
        );
    }

    /// <summary>
    /// For an id ending in 2, a switch of 2 selects the classic panel and 3 the newer one. A score
    /// of 2 moves PengBtn 114 to the left, from 372 to 258, while the other buttons stay.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "PengBtn@372 HuBtn@546 PassBtn@880")]
    [InlineData(0, 2, "PengBtn@258 HuBtn@546 PassBtn@880")]
    [InlineData(1, 0, "")]
    public void The_switch_chooses_the_panel_and_a_preview_gets_room(int above, int multi, string buttons)
    {
        Switch(above);
        Offer(multi);
        Assert.Equal(buttons, Shown);
        Assert.Equal(above > 0, HudTable.Panel<ActionSelectView>().Object.Active);
    }

    /// <summary>
    /// Passing is answered too, with code 0, so the server need not wait for the countdown.
    /// </summary>
    [Theory]
    [InlineData("PengBtn", 2)]
    [InlineData("HuBtn", 4)]
    [InlineData("PassBtn", 0)]
    public void A_press_sends_one_answer_and_closes_it(string button, int code)
    {
        Offer();
        hud.Game.Play($"click {button}");
        Assert.Equal(code, Assert.Single(hud.Sent).ReqDeskLicencePutdownActionDo.LicenceType);
        Assert.Equal("", Shown);
    }

    [Fact]
    public void An_offered_win_stays_when_another_player_wins_on_the_same_tile()
    {
        Offer();
        App.ViewManager.GetView<GameView>(ViewConst.Game)!.CheckCloseActionPanel();
        Assert.Contains("HuBtn", Shown);
    }

    [Fact]
    public void Effects_that_are_switched_off_hide()
    {
        // On comes first and off second on the same panel, so animations left from the first offer
        // must be gone in the second.
        foreach (var on in (bool[])[true, false])
        {
            App.LocalStorage.SetBool(LocalStorageKey.EffectEnable, on);
            Offer();
            Assert.Equal(on ? 2 : 0, Panel.Object.GetComponentsInChildren<FrameAnimation>().Count);
        }
    }
}

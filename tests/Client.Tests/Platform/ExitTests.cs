/*
 * Plays Escape and the closing of the window against a signed-in game that stands in the hall. The
 * keyboard feeds a BackKeyFilter, which decides whether the game gets to see Escape, and an
 * ExitQuestion built on that filter decides whether the window may close. Frame changes the key
 * and runs two polls with a game frame after each, and Asking tells whether the question is on the
 * screen. Most tests expect Frame to be false, meaning that the host dealt with the key itself.
 */
using Lumora.Desktop.Host;

namespace Lumora.Client.Tests.Platform;

/// <summary>Escape and the window's close button, as the desktop treats them.</summary>
public sealed class ExitTests : IDisposable
{
    readonly OnlineGame game = new();
    readonly HeadlessInput keyboard = new();
    readonly BackKeyFilter filter;
    readonly ExitQuestion exit;

    public ExitTests()
    {
        game.SignIn();
        game.GoToHall();
        filter = new(keyboard);
        exit = new(filter, game.Server);
    }

    bool Asking => game.Find("HostQuestion") != null;

    public void Dispose() => game.Dispose();

    /// <summary>Two frames of the keyboard; true when the game is given the back key.</summary>
    bool Frame(bool held)
    {
        // Must be read before Hold changes the state. Only the step from up to down counts, so
        // Frame(true) twice in a row strikes the key once.
        var goesDown = held && !keyboard.Held(Key.Escape);
        keyboard.Hold(Key.Escape, held);
        var given = Poll();
        // The strike comes between the two polls, so the filter meets the key first as merely held
        // and only then as pressed.
        if (goesDown)
            keyboard.Strike(Key.Escape);
        return Poll() | given;
    }

    bool Poll()
    {
        filter.Poll();
        game.Frame();
        // The back key may reach the game as a held key or as one in the list of keys, and either
        // counts as given.
        return filter.Held(Key.Escape) || filter.Keys.Contains(Key.Escape);
    }

    [Fact]
    public void Escape_asks_a_second_one_takes_the_question_away_and_only_yes_is_the_back_key()
    {
        // The third round leaves the question open, which the click on hostYes below needs.
        foreach (var asking in new[] { true, false, true })
        {
            // Four calls with the key down are eight polls, yet they may switch the question only
            // once.
            Assert.False(Frame(true) | Frame(true) | Frame(true) | Frame(true) | Frame(false));
            Assert.Equal(asking, Asking);
        }
        game.Click("hostYes");
        // The key is up by now, so a true result can only be the back key that the answer yes has
        // released to the game.
        Assert.True(Frame(false));
    }

    [Fact]
    public void Escape_closes_what_lies_on_top_before_it_asks()
    {
        App.WindowManager.Open(WindowConst.SettingWindow);
        var closed = 0;
        GameUtils.ShowSmallPop(PopUpType.NORMAL, "?", sureCallBack: () => { }, cancelCallBack: () => closed++);
        game.Advance(1);
        // One layer goes with each press: first the pop-up, then the settings window, and the
        // third press finds nothing left to close and asks.
        foreach (var (question, settings, asking) in new[] { (false, true, false), (false, false, false), (false, false, true) })
        {
            Assert.False(Frame(true) | Frame(false));
            game.Advance(1);
            Assert.Equal((question, settings, asking), (game.Find("SmallPopWindow") != null, game.Find("SettingWindow") != null, Asking));
        }
        // Escape counts as the pop-up's cancel button, and the later presses must not call it
        // again.
        Assert.Equal(1, closed);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Escape_presses_the_only_button_of_a_notice_but_asks_before_one_that_quits(bool quits)
    {
        var pressed = false;
        // The notice that quits is given the host's own Quit as its action. Escape then brings up
        // the question, whereas another action is run at once.
        SmallPopWindow.ShowNotice("no server", "again", quits ? game.Stage.Host.System.Quit : () => pressed = true);
        game.Advance(1);
        Assert.False(Frame(true) | Frame(false));
        Assert.Equal((quits, !quits), (Asking, pressed));
    }

    [Fact]
    public void Escape_leaves_a_video_and_refuses_the_position()
    {
        var answers = new List<string>();
        SandboxVideo.Play(seen => answers.Add($"{seen}"));
        Assert.False(Frame(true) | Frame(false));
        LocationPanel.Show(null, fix => answers.Add($"{fix}"));
        Assert.False(Frame(true) | Frame(false));
        // The video answers false because it was not watched to the end. The position answers
        // null, which becomes an empty text when interpolated.
        Assert.Equal(["False", ""], answers);
        Assert.False(Asking);
    }

    [Fact]
    public void Escape_in_a_text_field_goes_to_the_field_once()
    {
        new SceneObject("field", game.Stage.Find("UICanvas")!.Transform).AddComponent<TextInput>().Focus();
        Assert.True(Frame(true));
        // The key is still down from the line before, so this is no new press: the game must not
        // get it again, and no question may appear.
        Assert.False(Frame(true) || Asking);
    }

    [Fact]
    public void Escape_that_an_input_method_has_taken_does_nothing()
    {
        keyboard.Hold(Key.Escape, true); // held, but no key for the game
        Assert.False(Poll() | Poll() || Asking);
    }

    [Fact]
    public void Closing_asks_only_while_play_would_be_lost()
    {
        Assert.True(exit.MayClose());
        App.SceneController.RunScene(SceneConst.Game);
        game.Until(() => App.SceneController.GetCurSceneKey() == SceneConst.Game, "the table");
        // At the table the result display decides: while it is up, closing is free, and once it is
        // gone, MayClose refuses and asks.
        PlayerInfoMgr.Instance.isInResult = true;
        Assert.True(exit.MayClose());
        PlayerInfoMgr.Instance.isInResult = false;
        // Two refused attempts in a row must still leave a single question, which is counted after
        // the next frame.
        Assert.False(exit.MayClose() | exit.MayClose());
        game.Frame();
        Assert.Single(game.Stage.FindComponents<HostQuestion>());
        Assert.False(game.Host.System.HasQuit);
        game.Click("hostYes");
        Assert.True(game.Host.System.HasQuit);
    }
}

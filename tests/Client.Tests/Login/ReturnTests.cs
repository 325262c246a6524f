/*
 * Checks what survives when a signed-in player logs out, restarts, repairs, minimises or presses
 * Escape. The constructor brings each test to the hall with loading finished, so a test begins at
 * the moment of leaving. Again starts the program anew on the same stored data, and Game then has
 * to be read afresh through start. Whether a login needs TickAndClick or reaches the hall by
 * itself is part of what is tested.
 */
namespace Lumora.Client.Tests.Login;

/// <summary>Players who leave and come back, in every way there is.</summary>
public sealed class ReturnTests : IDisposable
{
    readonly FreshStart start = new();
    OnlineGame Game => start.Game;

    public ReturnTests()
    {
        start.TickAndClick();
        start.UntilHall();
        // The hall can show while socket messages are still loading; a test that counts requests
        // must not start before that ends.
        Game.Until(() => !App.SocketMessageHandler.GetIsLoading());
    }

    public void Dispose() => start.Dispose();

    [Fact]
    public void After_a_logout_the_same_player_signs_in_again()
    {
        var uid = GameContext.Uid;
        Game.Advance(2); // the marquee asks for news now
        App.ConnManager.ClearSession();
        GameUtils.Logout(false);
        Assert.Equal(0, GameContext.Uid);
        Game.Advance(25);
        Assert.Null(Game.Find("ToastWindow")); // who signed out has lost no connection
        start.TickAndClick();
        start.UntilHall();
        Assert.Equal(uid, GameContext.Uid);
        // One connection for each sign-in. A third would mean that the client had tried to
        // reconnect while the player was signed out.
        Assert.Equal(2, Game.Road.Tried.Count);
    }

    [Fact]
    public void The_host_signs_in_again_though_it_is_asked_in_the_middle_of_the_way_back()
    {
        GameUtils.Logout(true);
        // So short a step leaves the change to the login screen unfinished when the sign-in is
        // requested. No click follows, so the request itself has to survive that change.
        Game.Advance(0.02f);
        Android.SendToJava(AndroidType.WechatLogin);
        Game.Until(() => App.SceneController.GetCurSceneKey() == SceneConst.Loading, "the login screen");
        start.UntilHall();
    }

    [Fact]
    public void Newer_legal_texts_ask_for_consent_again()
    {
        App.LocalStorage.SetString(LocalStorageKey.GameLegalDate, "2026年1月1日 2026年1月1日");
        start.Again();
        Game.Until(() => Game.Find("LegalCheckWindow") != null, "the reminder");
        Game.Advance(3);
        // Three seconds without leaving the login screen show that the stored session does not
        // sign him in past the reminder.
        Assert.Equal(SceneConst.Loading, App.SceneController.GetCurSceneKey());
        Assert.Equal("协议和政策已更新，请重新阅读并同意", Game.Text("LegalCheckWindow/hint"));
        start.TickAndClick();
        start.UntilHall();
        // This start gets no click: the consent given above must have been stored together with
        // the new date.
        start.Again();
        start.UntilHall();
    }

    [Fact]
    public void The_repair_forgets_everything_but_the_account()
    {
        var uid = GameContext.Uid;
        // The held-back answer keeps the login at its progress display, where the repair button
        // can be clicked.
        start.Again(game => game.TestControls.Delay("server/ios-info", 100_000));
        Game.Until(() => Game.Find("updateProgressNode") != null, "the progress");
        Game.Click("repairBtn");
        Game.Click("SmallPopWindow/cancelBtn");
        Assert.True(App.LocalStorage.GetBool(LocalStorageKey.GameLegalOn));
        Game.Click("repairBtn");
        Game.Click("SmallPopWindow/sureBtn");
        Assert.True(Game.Host.System.HasQuit);
        start.Again();
        Assert.False(App.LocalStorage.GetBool(LocalStorageKey.GameLegalOn));
        start.TickAndClick();
        start.UntilHall();
        Assert.Equal(uid, GameContext.Uid);
    }

    /// <summary>Parameters: seconds minimised, and seconds after the return until the player's state is requested.</summary>
    [Theory]
    [InlineData(0.4f, 0.6f)]
    [InlineData(3, 0)]
    public void Whoever_has_minimised_the_game_is_brought_up_to_date(float away, float wait)
    {
        var asked = Game.Road.SentOn("stage.player.info").Count();
        // Losing the focus alone must request nothing; the count is compared before the window is
        // minimised.
        Game.Host.System.Focused = false; // he looks at another program, beside which he sees the game
        Game.Advance(1);
        Game.Host.System.Focused = true;
        Game.Advance(1);
        Assert.Equal(asked, Game.Road.SentOn("stage.player.info").Count());

        Game.Host.System.Minimised = true;
        Game.Advance(away);
        Game.Host.System.Minimised = false;
        // The request is due one second after minimising, or at once if that has passed: 0.4 away
        // leaves 0.6 to wait, 3 away leaves 0. The extra 0.1 gives it time to be sent.
        Game.Advance(wait + 0.1f);
        var times = Game.Road.SentOn("stage.player.info").Skip(asked).Select(sent => sent.Time).ToList();
        Assert.Single(times);
        Assert.Empty(Game.Road.SentOn("stage.player.background"));
    }

    [Fact]
    public void Escape_ends_the_game_but_while_one_writes_only_the_writing()
    {
        var field = new SceneObject("field", Game.Stage.Find("UICanvas")!.Transform).AddComponent<TextInput>();
        field.Focus();
        Game.Advance(0.1f);
        Game.Host.Input.Hold(Key.Escape, true);
        Game.Host.Input.Strike(Key.Escape);
        Game.Advance(0.1f);
        Assert.False(field.Focused || Game.Host.System.HasQuit);
        // The key has to go up before it counts as a second press; the first one was used up by
        // the text field.
        Game.Host.Input.Hold(Key.Escape, false);
        Game.Host.Input.Hold(Key.Escape, true);
        Game.Advance(0.1f);
        Assert.True(Game.Host.System.HasQuit);
    }
}

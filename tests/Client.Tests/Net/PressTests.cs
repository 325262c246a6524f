/*
 * Checks how Press ties an answer to the player's wish for it. Then runs its action when the
 * answer event arrives while the player still waits in the same place; Ask runs a question at once
 * and repeats it after a lost connection until Take has settled it.
 */
namespace Lumora.Client.Tests.Net;

public sealed class PressTests : IDisposable
{
    const string Answer = HttpMsg.APP_BOARD_GET;

    readonly OnlineGame game = new();

    public PressTests()
    {
        game.SignIn();
        game.GoToHall();
    }

    public void Dispose() => game.Dispose();

    public static TheoryData<string, bool> Meanwhile =>
        new()
        {
            { "nothing", true },
            { "a toast", true },
            { "another window", false },
            { "another scene", false },
            { "a lost answer", false },
        };

    [Theory]
    [MemberData(nameof(Meanwhile))]
    public void What_was_pressed_opens_only_while_the_player_waits_for_it(string meanwhile, bool opens)
    {
        var opened = 0;
        Press.Then(Answer, () => opened++);
        switch (meanwhile)
        {
            case "a toast":
                GameUtils.ToastTips("当前网络不佳");
                break;
            case "another window":
                App.WindowManager.Open(WindowConst.SettingWindow);
                break;
            case "another scene":
                App.SceneController.RunScene(SceneConst.Game);
                game.Until(() => App.SceneController.GetCurSceneKey() == SceneConst.Game, "the table");
                break;
            case "a lost answer":
                // Eleven seconds are longer than a press waits, so the answer then comes too late.
                game.Advance(11);
                break;
        }
        App.MessageCenter.Dispatch(Answer);
        // The second dispatch shows that a press is spent by its first answer: the count stays at
        // 1.
        App.MessageCenter.Dispatch(Answer);
        Assert.Equal(opens ? 1 : 0, opened);
    }

    [Fact]
    public void A_question_that_a_broken_connection_has_lost_is_asked_again()
    {
        Press? press = null;
        var asked = 0;
        Press.Ask(ref press, () => asked++);
        game.TestControls.Close(GameContext.Uid);
        game.Until(() => asked == 2, "the second question");
        // Only the first Take succeeds. It settles the question, which is why the next broken
        // connection leaves asked at 2.
        Assert.True(press!.Take());
        Assert.False(press.Take());
        game.TestControls.Close(GameContext.Uid);
        game.Advance(3);
        Assert.Equal(2, asked);
    }
}

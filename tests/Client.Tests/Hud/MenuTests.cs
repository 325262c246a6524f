/*
 * Plays a match until the player can act, then uses the menu twice: once to hand over to auto
 * play, once to close it by a touch beside it.
 */
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.Hud;

public sealed class MenuTests : IDisposable
{
    readonly TableGame game = new(paper: false);

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_menu_hands_the_game_to_the_robot_and_leaves_when_touched_beside()
    {
        game.StartMatch(GameType.TypeTuiDaoHu);
        // The menu is tried in a running round with nothing else moving, so that a later change
        // comes from the clicks.
        game.Quickly(
            () => game.Model.roundStatus >= ERoundStatus.WaitActionConfirm && game.Logic.GetCanOperate() && game.IsQuiet,
            "a running round",
            60
        );

        App.WindowManager.Open(WindowConst.GameMenuWindow);
        game.Advance(0.1f); // the entries are still on their way in
        game.Click("GameMenuWindow/autoBtn");
        game.Until(() => game.Find("GameMenuWindow") == null && game.Overlay().GetIsAutoPlay(), "the robot at the player's seat");

        App.WindowManager.Open(WindowConst.GameMenuWindow);
        // Long enough for the menu to have arrived, so that the touch meets an open one.
        game.Advance(0.6f);
        game.Click(new System.Numerics.Vector2(200, 60));
        game.Until(() => game.Find("GameMenuWindow") == null, "that the menu has left", 1);
    }
}

static class MenuGame
{
    public static GameUIView Overlay(this TableGame _) => App.ViewManager.GetView<GameUIView>(ViewConst.GameUI)!;
}

/*
 * Takes a signed-in player through the hall into a room and returns from its constructor once the
 * 3D table is there. The order matters: controllers and scenes are registered first, then the room
 * list is fetched and a room entered, and only then can View be used. The members pass time and
 * waiting on to the OnlineGame, which this class owns and disposes.
 */
namespace Lumora.Client.Tests.TableView;

/// <summary>
/// A signed-in player at the real table, with the real server and its robots, on one clock.
/// <code>using var table = new TableGame(GameType.TypeTuiDaoHu); table.UntilMyTurn(); table.Tap(table.Hand[0]);</code>
/// </summary>
public sealed class TableGame : IDisposable
{
    readonly OnlineGame game;

    public TableGame(GameType type, int chance = 1, bool arms = true, int width = 1280, int height = 720)
    {
        game = new(chance: chance);
        (game.Host.Screen.Width, game.Host.Screen.Height) = (width, height);
        game.SignIn();
        App.ControllerManager.Register<GameController>(ControllerConst.Game);
        App.ControllerManager.Register<ResultController>(ControllerConst.Result);
        App.ControllerManager.Register<PopUpController>(ControllerConst.PopUp);
        App.SceneController.Register(SceneConst.Game, ControllerConst.Game);
        App.LocalStorage.SetBool(LocalStorageKey.HandOn, arms);
        game.GoToHall();
        // Registered before a room is entered, so the table can be built from its template when
        // its scene is asked for.
        game.Stage.Scenes.Register(SceneName.GameScene3D, () => Templates.Instantiate(SceneName.GameScene3D));
        BeanHomeInfo? rooms = null;
        // The rooms arrive through a callback, so the result stays null until then and the next
        // line waits for it.
        ConfigCenter.Instance.GetHomeConfigByCategory(ConfigConst.HomeConfig, CategoryInfo.CreateWithCategory((int)type), found => rooms = found);
        game.Until(() => rooms != null, "the rooms");
        // Takes the first room that accepts the player; First throws if none does.
        PlayerInfoMgr.Instance.EnterGame(rooms!.homeList!.First(room => PlayerInfoMgr.Instance.IsCanEnter(room) == HallEnterResult.Success));
        game.Until(() => App.ViewManager.GetView<GameView3D>(ViewConst.Game) != null, "the table", 20);
    }

    public OnlineGame Game => game;
    public GameView3D View => App.ViewManager.GetView<GameView3D>(ViewConst.Game)!;
    public GameModel Model => App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)!;

    public void Advance(float seconds) => game.Advance(seconds);
    public void Until(Func<bool> reached, string what, float seconds = 60) => game.Until(reached, what, seconds);
    /// <summary>
    /// Checks status and light only; tiles may still be moving when it returns.
    /// </summary>
    public void UntilMyTurn() => Until(() => Model.roundStatus == ERoundStatus.ReadyPutdown && View.dashBoard!.curLicense == Direction.Front, "the own turn");

    public void Dispose() => game.Dispose();
}

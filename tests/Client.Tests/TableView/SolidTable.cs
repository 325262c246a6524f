using System.Numerics;
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.TableView;

/// <summary>
/// A player at the real table, with the real server and its robots, on one clock. The finger touches tiles where they are seen.
/// <code>using var table = new SolidTable(GameType.TypeTuiDaoHu); table.UntilMyTurn(); table.Tap(table.Hand.GetCardBySid(sid));</code>
/// </summary>
public sealed class SolidTable : IDisposable
{
    public SolidTable(GameType type, int chance = 1, bool arms = true, int width = 1280, int height = 720)
    {
        Game = new(chance);
        App.ControllerManager.Register<ResultController>(ControllerConst.Result);
        (Game.Host.Screen.Width, Game.Host.Screen.Height) = (width, height);
        App.LocalStorage.SetBool(LocalStorageKey.HandOn, arms);
        Game.Stage.Scenes.Register(SceneName.GameScene3D, () => Templates.Instantiate(SceneName.GameScene3D));
        Game.StartMatch(type);
        Until(() => App.ViewManager.GetView<GameView3D>(ViewConst.Game) != null, "the table");
    }

    public TableGame Game { get; }
    public GameView3D View => App.ViewManager.GetView<GameView3D>(ViewConst.Game)!;
    public FrontHandView3D Hand => (FrontHandView3D)View.handCardViewMap[Direction.Front];
    public GameModel Model => Game.Model;

    public void Advance(float seconds) => Game.Advance(seconds);

    public void Until(Func<bool> reached, string what, float seconds = 60) => Game.Until(reached, what, seconds);

    /// <summary>
    /// Waits until the player must discard and the hand is still. Also cancels auto-play, which starts after a missed choice.
    /// </summary>
    public void UntilMyTurn()
    {
        do
        {
            if (Model.GetPartnerInfo(GameContext.Uid) is { IsTrust: true })
                MahjongSocketCmd.SetAutoPlay(Model.deskInfo!.HomeId, false);
            Until(() => IsMyTurn, "the own turn", 200);
            Advance(1.2f);
        } while (!IsMyTurn);
        foreach (var window in (string[])[WindowConst.GameStartWindow, WindowConst.NewMatchWindow, WindowConst.MatchWindow])
            App.WindowManager.Close(window);
    }

    public bool IsMyTurn =>
        Model.roundStatus == ERoundStatus.ReadyPutdown && View.dashBoard!.curLicense == Direction.Front && Hand.GetCardCount() % 3 == 2;

    /// <summary>The server plays on for the player.</summary>
    public void PlayBySelf() => MahjongSocketCmd.SetAutoPlay(Model.deskInfo!.HomeId, true);

    // ---- pointer input ----

    /// <summary>Where a tile is seen, in pixels as the pointer counts them.</summary>
    public Vector2 PlaceOf(int sid) => View.cameras.handCamera.WorldToScreen(Hand.GetCardObj(sid)!.Transform.Position);

    public void Tap(int sid) => Tap(PlaceOf(sid));

    public void Tap(Vector2 place)
    {
        Game.Host.Input.MoveTo(place);
        Game.Host.Input.Press();
        Game.Host.Input.Release();
        Flush();
    }

    public void Drag(int sid, params ReadOnlySpan<Vector2> way)
    {
        var at = PlaceOf(sid);
        Game.Host.Input.MoveTo(at);
        Game.Host.Input.Press();
        foreach (var step in way)
            Game.Host.Input.MoveTo(at += step);
        Game.Host.Input.Release();
        Flush();
    }

    void Flush()
    {
        while (!Game.Host.Input.Idle)
            Game.Frame();
        Game.Frame();
    }

    public void Dispose() => Game.Dispose();
}

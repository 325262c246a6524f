namespace Lumora.Client.Table;

/// <summary>The parts of a desk that a round is played with: the four sides of the wall and the dashboard.</summary>
public sealed class DeskContainer : Component
{
    readonly Dictionary<Direction, BaseCardWall> walls = [];
    DashBoard3D dashboard = null!;
    Transform wallRoot = null!;

    protected override void OnCreate()
    {
        dashboard = new SceneObject("DashBoard", Transform).AddComponent<DashBoard3D>();
        wallRoot = new SceneObject("Walls", Transform).Transform;
        foreach (var seat in GameUtils.GetDirectionArray())
        {
            walls[seat] = new SceneObject($"{seat}Wall", wallRoot).AddComponent<BaseCardWall3D>();
            walls[seat].direction = seat;
        }
    }

    /// <summary>Hands the parts to the table view.</summary>
    public void InitDesk(GameView3D gameView)
    {
        (gameView.dashBoard, gameView.wallRoot) = (dashboard, wallRoot);
        foreach (var (seat, wall) in walls)
            gameView.cardWallViewMap[seat] = wall;
    }
}

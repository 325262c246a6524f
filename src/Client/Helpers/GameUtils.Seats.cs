using System.Numerics;

namespace Lumora.Client.Helpers;

/// <summary>Directions and names of the seats.</summary>
public static partial class GameUtils
{
    public static Direction[] GetDirectionArray() => [Direction.Front, Direction.Right, Direction.Top, Direction.Left];

    /// <summary>Rotates an offset from the local player's view to another seat, in the table's plane.</summary>
    public static Vector3 GetDirctionDelta(Direction direction, float x, float y) =>
        direction switch
        {
            Direction.Front => new(x, 0, -y),
            Direction.Right => new(y, 0, x),
            Direction.Top => new(-x, 0, y),
            Direction.Left => new(-y, 0, -x),
            _ => Vector3.Zero,
        };

    public static string GetDirectionChn(long uid, long myUid) =>
        Table is { } table ? SeatName(table.GetPlayerRelativeDirection(uid, myUid)) : "unkown";

    /// <summary>A seat as the local player calls it; empty for an unknown one.</summary>
    public static string SeatName(Direction seat) =>
        seat switch
        {
            Direction.Front => "本家",
            Direction.Right => "下家",
            Direction.Top => "对家",
            Direction.Left => "上家",
            _ => "",
        };

    /// <summary>A player's seat as the local player calls it, also in the lines of another player's result.</summary>
    public static string SeatName(long uid) => uid == GameContext.Uid ? "本家" : GetDirectionChn(uid, GameContext.Uid);
}

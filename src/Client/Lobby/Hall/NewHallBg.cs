using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>The scenery behind the lobby. It leans away from the pointer, as it does from a phone that is tilted.</summary>
public sealed class NewHallBg : Component
{
    const float Pace = 3,
        Sway = 10;

    public Backdrop scenery = null!;
    bool still;
    Vector2 tilt;

    protected override void OnCreate()
    {
        still = DisplayManager.IsLowQuality();
        scenery.Moves = !still;
        Dress(SpecialConfigMgr.Instance.GetNewYearSkin());
    }

    public void Dress(bool newYear) => scenery.Scene = newYear ? "new-year" : "lobby";

    protected override void OnFrame()
    {
        if (still)
            return;
        var world = scenery.World;
        var wanted = Vector2.Clamp(world.PointerPosition / (world.Size / 2), -Vector2.One, Vector2.One);
        if (Vector2.Distance(wanted, tilt) < 0.001f)
            return;
        tilt += (wanted - tilt) * MathF.Min(1, Stage.Clock.DeltaTime * Pace);
        scenery.Tilt = -tilt.X;
        if (App.ViewManager.GetView<NewHallView>(ViewConst.Hall) is { } hall)
            hall.Role.LocalPosition = NewHallView.GetRolePos() + new Vector3(-tilt.X, -tilt.Y, 0) * Sway;
    }
}

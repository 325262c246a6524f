using System.Collections;

namespace Lumora.Client.Table;

/// <summary>Turns the table: slowly and without end, or to an angle with a soft stop.</summary>
public sealed class AutoRotate3D : BaseBehaviour
{
    Routine? turning;

    /// <summary>Degrees a second.</summary>
    public float autoRotateSpeed = 180;

    public float Angle
    {
        get => Transform.LocalRotation.Y;
        set => Transform.LocalRotation = new(0, value, 0);
    }

    public void StartRotate()
    {
        StopRotate();
        turning = StartRoutine(Turn());
    }

    public void StopRotate()
    {
        turning?.Stop();
        turning = null;
    }

    /// <summary>It starts at twice the mean speed and slows down evenly. At its end the table's decorations are hidden for the round.</summary>
    public void RotateTo(float time, float rotation)
    {
        StopRotate();
        turning = StartRoutine(TurnTo(time, Angle, rotation));
    }

    IEnumerator Turn()
    {
        while (true)
        {
            Angle = (Angle + Stage.Clock.DeltaTime * autoRotateSpeed) % 360;
            yield return null;
        }
    }

    IEnumerator TurnTo(float time, float from, float to)
    {
        for (var passed = 0f; passed < time; passed += Stage.Clock.DeltaTime)
        {
            Angle = from + (to - from) * Eases.OutQuad(passed / time);
            yield return null;
        }
        App.ViewManager.GetView<GameView3D>(ViewConst.Game)?.HideOptimizeGO();
        Angle = to;
        turning = null;
    }
}

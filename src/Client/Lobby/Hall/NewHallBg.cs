using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>The scenery behind the lobby. Its layers move against the pointer, which stands in for the tilt of a phone.</summary>
public sealed class NewHallBg : Component
{
    const float Pace = 3,
        Sway = 10,
        SmallestStep = 0.15f;

    public Backdrop scenery = null!;

    /// <summary>One for each layer of the scenery. What it overhangs the screen by is how far the layer may move.</summary>
    public Transform[] tagers = [];

    bool isLowQuality;

    /// <summary>Some devices report a stronger tilt than others, so their steps are divided by this.</summary>
    float damping;

    /// <summary>A new lobby finds its layers where the last one left them.</summary>
    sealed class Kept
    {
        public readonly Vector2[] PosList = new Vector2[6];
        public Vector2 Tilt;
    }

    Kept State => Stage.Single<Kept>();

    protected override void OnCreate()
    {
        isLowQuality = DisplayManager.IsLowQuality();
        var model = Stage.Host.System.Model.Trim();
        damping =
            model.StartsWith("ipa", StringComparison.OrdinalIgnoreCase) ? 5
            : model.StartsWith("iph", StringComparison.OrdinalIgnoreCase) ? 3
            : 1;
        scenery.Moves = !isLowQuality;
        scenery.Offsets = State.PosList;
        Dress(SpecialConfigMgr.Instance.GetNewYearSkin());
    }

    public void Dress(bool newYear) => scenery.Scene = newYear ? "new-year" : "lobby";

    // A pointer rests anywhere, a phone rests level: so the pointer's movement is the tilt, not its place.
    protected override void OnFrame()
    {
        if (isLowQuality)
            return;
        var world = scenery.World;
        var lag = Vector2.Clamp(world.PointerPosition / (world.Size / 2), -Vector2.One, Vector2.One) - State.Tilt;
        if (lag.Length() < 0.001f)
            return;
        var step = lag * MathF.Min(1, Stage.Clock.DeltaTime * Pace);
        State.Tilt += step;
        ShowMove(step.X, step.Y);
    }

    /// <summary>Moves each layer by that share of its overhang, slower near the edge, and the figure with them.</summary>
    public void ShowMove(float x, float y)
    {
        var places = State.PosList;
        for (var i = 0; i < tagers.Length; i++)
        {
            var (room, at) = ((tagers[i].Size - Transform.Size) / 2, places[i]);
            var step = -new Vector2(x, y) * room / damping;
            if (step.X * at.X > 0 && NearEdge(at.X + step.X, room.X))
                step.X /= 6;
            if (MathF.Abs(step.X) <= SmallestStep)
                continue;
            if (NearEdge(at.Y + step.Y, room.Y))
                step.Y /= 6;
            places[i] = Vector2.Clamp(at + step, -room, room);
        }
        if (App.ViewManager.GetView<NewHallView>(ViewConst.Hall) is not { } hall)
            return;
        var (rest, reach) = (NewHallView.GetRolePos(), new Vector3(Sway, Sway, 0));
        hall.Role.LocalPosition = Vector3.Clamp(hall.Role.LocalPosition - new Vector3(x, y, 0) * Sway, rest - reach, rest + reach);

        static bool NearEdge(float place, float room) => MathF.Abs(MathF.Abs(place) - room) < room / 5;
    }
}

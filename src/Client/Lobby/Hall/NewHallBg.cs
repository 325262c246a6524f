using System.Collections;
using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>The scenery behind the lobby. Its layers move against the pointer, which stands in for the tilt of a phone.</summary>
public sealed class NewHallBg : Component
{
    /// <summary>The share of the pointer's lead that the scenery makes up in a second.</summary>
    const float Pace = 3;

    /// <summary>How far the figure moves from its place.</summary>
    const float Sway = 10;

    /// <summary>A layer's shorter steps are left out, so that it does not tremble.</summary>
    const float SmallestStep = 0.15f;

    /// <summary>A layer's steps are divided by this near the edge of its way.</summary>
    const float EdgeBrake = 6;
    const int LastSpine = 8;

    static readonly Vector2 designSize = new(GlobalConst.DesignScreenWidth, GlobalConst.DesignScreenHeight);

    /// <summary>The layers, farthest first. A layer may move as far as it overhangs the screen.</summary>
    public Transform[] tagers = [];

    /// <summary>By how much each layer of the template exceeds the design size.</summary>
    Vector2[] margins = [];
    string scene = "";
    bool isLowQuality;

    /// <summary>Some devices report a stronger tilt than others, so their steps are divided by this.</summary>
    float damping;

    /// <summary>Layer positions, kept so that a new lobby starts where the last one left off.</summary>
    sealed class Kept
    {
        public readonly Vector2[] PosList = new Vector2[6];
        public Vector2 Tilt;
    }

    Kept State => Stage.Single<Kept>();

    FlatWorld World => Stage.Single<FlatWorld>();

    static Vector2 Screen => new(App.DeviceManager.GetScreenWidth(), App.DeviceManager.GetScreenHeight());

    protected override void OnCreate()
    {
        isLowQuality = DisplayManager.IsLowQuality();
        var model = Stage.Host.System.Model.Trim();
        damping =
            model.StartsWith("ipa", StringComparison.OrdinalIgnoreCase) ? 5
            : model.StartsWith("iph", StringComparison.OrdinalIgnoreCase) ? 3
            : 1;
        margins = [.. tagers.Select(layer => layer.Size - designSize)];
        FitScreen();
        this.WhenResized(FitScreen);
        SetSeason(SpecialConfigMgr.Instance.GetNewYearSkin());
        if (!isLowQuality)
            StartRoutine(InitSpines());
    }

    /// <summary>Chooses between the everyday pictures and those of the New Year.</summary>
    public void SetSeason(bool newYear)
    {
        scene = newYear ? "new-year" : "lobby";
        // The layers are still inactive while the lobby is being built.
        foreach (var backdrop in Object.GetComponentsInChildren<Backdrop>(inactive: true))
            backdrop.Scene = scene;
    }

    /// <summary>Leaves the scenery undrawn while a window covers all of it.</summary>
    public static void SetCovered(bool covered)
    {
        foreach (var background in Stage.Current.FindComponents<NewHallBg>())
        foreach (var backdrop in background.Object.GetComponentsInChildren<Backdrop>())
            backdrop.Enabled = !covered;
    }

    /// <summary>Loads the animations, one a frame. The last two lie before all layers and ignore the tilt.</summary>
    IEnumerator InitSpines()
    {
        for (var index = 0; index <= LastSpine; index++)
        {
            if (index is not (3 or 6)) // there are none with these numbers
                AssetBundleMgr
                    .Instance.LoadAsset<Template>(AssetBundleName.HallSpine, AssetBundlePath.HallBgSpine + index)
                    ?.Instantiate<Backdrop>(index < tagers.Length ? tagers[index] : Transform).Scene = scene;
            yield return null;
        }
    }

    /// <summary>Scales the layers to the screen's height, and widens them with it.</summary>
    void FitScreen()
    {
        var scale = Screen.Y / designSize.Y;
        foreach (var (i, layer) in tagers.Index())
        {
            layer.SizeDelta = Screen / scale + margins[i];
            layer.LocalScale = new(scale, scale, 1);
            Place(i, State.PosList[i]);
        }
    }

    Vector2 Overhang(int layer) => margins[layer] * tagers[layer].LocalScale.Y / 2;

    void Place(int layer, Vector2 at) =>
        tagers[layer].AnchoredPosition = State.PosList[layer] = Vector2.Clamp(at, -Overhang(layer), Overhang(layer));

    // Use the pointer's movement as the tilt, not its position: unlike a phone, a pointer has no neutral position.
    protected override void OnFrame()
    {
        if (isLowQuality)
            return;
        var lag = Vector2.Clamp(World.PointerPosition / (World.Size / 2), -Vector2.One, Vector2.One) - State.Tilt;
        if (lag.Length() < 0.001f)
            return;
        var step = lag * MathF.Min(1, Stage.Clock.DeltaTime * Pace);
        State.Tilt += step;
        ShowMove(step.X, step.Y);
    }

    /// <summary>Moves each layer by that share of its overhang, slower near the edge, and the figure with them.</summary>
    public void ShowMove(float x, float y)
    {
        for (var i = 0; i < tagers.Length; i++)
        {
            var (room, at) = (Overhang(i), State.PosList[i]);
            var step = -new Vector2(x, y) * room / damping;
            if (step.X * at.X > 0 && NearEdge(at.X + step.X, room.X))
                step.X /= EdgeBrake;
            // A layer rises or sinks only while it moves sideways.
            if (MathF.Abs(step.X) <= SmallestStep)
                continue;
            if (NearEdge(at.Y + step.Y, room.Y))
                step.Y /= EdgeBrake;
            Place(i, at + step);
        }
        if (App.ViewManager.GetView<NewHallView>(ViewConst.Hall) is not { } hall)
            return;
        var (rest, reach) = (NewHallView.GetRolePos(), new Vector3(Sway, Sway, 0));
        hall.Role.LocalPosition = Vector3.Clamp(hall.Role.LocalPosition - new Vector3(x, y, 0) * Sway, rest - reach, rest + reach);

        static bool NearEdge(float place, float room) => MathF.Abs(MathF.Abs(place) - room) < room / 5;
    }
}

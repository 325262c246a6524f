using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>Tells its listeners every frame which way the device turned, sideways (landscape) and up or down (portrait).</summary>
public sealed class GyroManager : Component
{
    /// <summary>A movement starts with this change; the smaller <see cref="mPrecision"/> keeps it going.</summary>
    const float StartingChange = 0.025f;

    /// <summary>The steps that listeners are told for a change of one full gravity.</summary>
    const int StepsPerGravity = 60;

    public float mPrecision = 0.015f;

    Vector2 lastLandscape,
        lastPortrait;
    bool isEnabled;

    public event Action? LandscapeTransToDefault,
        PortraitTransToDefault;
    public event Action<int>? LandscapeTransToAdd,
        LandscapeTransToReduce,
        PortraitTransToAdd,
        PortraitTransToReduce;

    public EGyroType LandscapeEGyroType { get; private set; }
    public EGyroType PortraitEGyroType { get; private set; }
    public int LandscapeGyroDifference { get; private set; }
    public int PortraitGyroDifference { get; private set; }

    /// <summary>A desktop has no gyroscope: the pointer tips a device that lies face up, by up to 30 degrees each way.</summary>
    Vector3 Gravity
    {
        get
        {
            var world = Stage.Single<FlatWorld>();
            var lean = Vector2.Clamp(world.PointerPosition / world.Size, new(-0.5f), new(0.5f));
            return new(lean, -MathF.Sqrt(1 - lean.LengthSquared()));
        }
    }

    protected override void OnStart() => SetGyroEnable(true);

    public void SetGyroEnable(bool on)
    {
        if (on == isEnabled)
            return;
        isEnabled = on;
        ResetLandscape();
        ResetPortrait();
    }

    public void ResetLandscape() => (LandscapeEGyroType, LandscapeGyroDifference, lastLandscape) = (default, 0, new(Gravity.X, Gravity.Z));

    public void ResetPortrait() => (PortraitEGyroType, PortraitGyroDifference, lastPortrait) = (default, 0, Vector2.Zero);

    /// <summary>Whether two readings are too close to count as a movement.</summary>
    public bool IsEquals(float a, float b, bool isLandscape)
    {
        var resting = (isLandscape ? LandscapeEGyroType : PortraitEGyroType) == EGyroType.NoRotate;
        var change = MathF.Abs(a - b);
        return change < mPrecision || resting && change < StartingChange;
    }

    protected override void OnFrame()
    {
        if (isEnabled)
            Read(Gravity);
    }

    /// <summary>Compares a reading with the one before and tells the listeners.</summary>
    public void Read(Vector3 gravity)
    {
        var (landscape, portrait) = (new Vector2(gravity.X, gravity.Z), new Vector2(gravity.Y, gravity.Z));
        (LandscapeEGyroType, LandscapeGyroDifference) = Classify(landscape, lastLandscape, isLandscape: true);
        (PortraitEGyroType, PortraitGyroDifference) = Classify(portrait, lastPortrait, isLandscape: false);
        (lastLandscape, lastPortrait) = (landscape, portrait);

        if (LandscapeEGyroType == EGyroType.NoRotate)
            LandscapeTransToDefault?.Invoke();
        else
            (LandscapeEGyroType == EGyroType.ToRight ? LandscapeTransToAdd : LandscapeTransToReduce)?.Invoke(LandscapeGyroDifference);
        if (PortraitEGyroType == EGyroType.NoRotate)
            PortraitTransToDefault?.Invoke();
        else
            (PortraitEGyroType == EGyroType.ToUp ? PortraitTransToAdd : PortraitTransToReduce)?.Invoke(PortraitGyroDifference);
    }

    /// <summary>X is gravity along the channel's axis; Y is gravity through the screen, below 0 while it faces up.</summary>
    (EGyroType, int) Classify(Vector2 now, Vector2 last, bool isLandscape)
    {
        if (IsEquals(now.X, last.X, isLandscape))
            return (EGyroType.NoRotate, 0);
        var adds =
            now.Y < 0 && last.Y < 0 ? now.X >= last.X
            : now.Y > 0 && last.Y > 0 ? now.X < last.X
            : now.Y < last.Y ? !isLandscape || now.X <= 0
            : isLandscape && now.X >= 0;
        var (add, reduce) = isLandscape ? (EGyroType.ToRight, EGyroType.ToLeft) : (EGyroType.ToUp, EGyroType.ToDown);
        return (adds ? add : reduce, (int)(StepsPerGravity * MathF.Abs(now.X - last.X)));
    }
}

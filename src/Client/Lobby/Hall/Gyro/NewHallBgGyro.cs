namespace Lumora.Client.Lobby;

/// <summary>An alternative to <see cref="NewHallBg"/>: the layers follow the gyroscope and return to their places when it rests.</summary>
public sealed class NewHallBgGyro : Component
{
    public GyroManager mManager = null!;

    /// <summary>One per background layer. A layer may move as far as it extends beyond the screen.</summary>
    public Transform[] tagers = [];

    readonly List<GyroBase> values = [];

    protected override void OnStart()
    {
        foreach (var (i, layer) in tagers.Index())
        {
            var room = (layer.Size - Transform.Size) / 2;
            Log.Debug($"大厅背景 maxValue：{room.X}");
            Follow(room.X, 60 + 10 * i, isLandscape: true, x => App.DisplayUtils.SetLocalPosX(layer, x));
            Follow(room.Y, 20 + 10 * i, isLandscape: false, y => App.DisplayUtils.SetLocalPosY(layer, y));
        }
    }

    protected override void OnDestroy() => values.ForEach(value => value.Clear());

    void Follow(float room, float speed, bool isLandscape, Action<float> place)
    {
        var value = new GyroBase(mManager);
        value.Init(room, 0, speed, 1, isLandscape, place);
        values.Add(value);
    }
}

namespace Lumora.Client.Table;

/// <summary>
/// Tracks how long each seat's animation is still running. In Sichuan games players act in quick succession, so a message about a
/// busy seat waits to avoid overlapping animations.
/// </summary>
public sealed class PartnerActionManager : MonoSingleton<PartnerActionManager>
{
    public float frontTime,
        topTime,
        rightTime,
        leftTime;

    ref float Of(Direction direction)
    {
        switch (direction)
        {
            case Direction.Front:
                return ref frontTime;
            case Direction.Right:
                return ref rightTime;
            case Direction.Top:
                return ref topTime;
            case Direction.Left:
                return ref leftTime;
            default:
                throw new ArgumentOutOfRangeException(nameof(direction));
        }
    }

    /// <summary>Adds the length of an animation that has just begun at the seat.</summary>
    public void LockByTime(Direction direction, float time)
    {
        if (time > 0 && direction is >= Direction.Front and <= Direction.Left)
            Of(direction) += time;
    }

    public float GetLockTime(Direction direction) => direction is >= Direction.Front and <= Direction.Left ? Of(direction) : 0;

    /// <summary>Seconds that the message has to wait for the slowest seat it is about.</summary>
    public float GetActionLockTime(PbMessage message)
    {
        if (TableNow.Model is not { } model)
            return 0;
        return Concerned(message).Select(uid => GetLockTime(model.GetPlayerRelativeDirection(uid))).DefaultIfEmpty().Max();
    }

    static IEnumerable<long> Concerned(PbMessage message) =>
        message switch
        {
            { PushDeskNewPutdownCardInfo: { } discard } => discard.BeanCardRiverCardInfo is { } tile ? [tile.Uid] : [],
            { PushDeskFuuroCardInfo: { } meld } => [meld.Uid],
            { PushDeskHuInfo: { WinType: (int)EndType.Tumo } win } => win.Card is { } tile ? [tile.Uid] : [],
            { PushDeskHuInfo: { WinType: (int)EndType.Ron } win } => win.Winners,
            _ => [],
        };

    public void Clear() => frontTime = topTime = rightTime = leftTime = 0;

    protected override void OnFrame()
    {
        var passed = Stage.Clock.DeltaTime;
        for (var seat = Direction.Front; seat <= Direction.Left; seat++)
            Of(seat) = MathF.Max(Of(seat) - passed, 0);
    }
}

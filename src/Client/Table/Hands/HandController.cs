using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>
/// Pool of the arms that reach over the table. An acting seat gets an idle arm matching its player's gender; arms are created on
/// demand and live as long as the scene.
/// </summary>
public sealed class HandController : BaseBehaviour
{
    const int Most = 10;

    /// <summary>By <see cref="HandGender"/>.</summary>
    readonly List<Hand3D>[] allHand =
    [
        [],
        [],
    ];

    /// <summary>By <see cref="Direction"/>: for how many seconds the seat's arms are still busy.</summary>
    readonly float[] handWaitTime = new float[5];

    /// <summary>Seconds until the arm that carries a discard has let go of it.</summary>
    public float TimeUntilLaid { get; set; }

    /// <summary>Sets how long the seat's arms stay busy; a later action never shortens it.</summary>
    public void SetWaitTime(Direction dir, float time) => handWaitTime[(int)dir] = MathF.Max(handWaitTime[(int)dir], time);

    public float GetWaitTime(Direction dir) => MathF.Max(0, handWaitTime[(int)dir]);

    public static HandGender GetHandGender(Direction direction)
    {
        var sex =
            direction == Direction.Front
                ? PlayerInfoMgr.Instance.loginData?.userInfo.gender
                : TableNow.Model?.GetPartnerInfoByDirection(direction)?.Sex;
        return sex == UserInfo.Male ? HandGender.Male : HandGender.Female;
    }

    /// <summary>An idle, hidden arm for the seat; when ten are busy, the first is taken over.</summary>
    public Hand3D GetHand(Direction direction)
    {
        var gender = GetHandGender(direction);
        var known = allHand[(int)gender];
        var hand = known.FindLast(arm => !arm.GetIsWaiting());
        if (hand == null && known.Count < Most)
        {
            hand = new SceneObject(gender == HandGender.Male ? "male_hand" : "female_hand", Transform).AddComponent<Hand3D>();
            hand.Init(this, gender == HandGender.Male);
            known.Add(hand);
        }
        hand ??= known[0];
        hand.Transform.SetParent(Transform);
        hand.Transform.LocalScale = Vector3.One;
        hand.SetLayer(Hand3D.GetHandTag());
        hand.StopAction();
        return hand;
    }

    /// <summary>Presses a hand open at these points; the first arm is a left one.</summary>
    public float ShowOpenCard(Direction direction, IReadOnlyList<Vector3> poses, float delayTime)
    {
        var wait = 0f;
        for (var i = 0; i < poses.Count; i++)
            wait = GetHand(direction).ShowOpenCard(direction, poses[i], i == 0, delayTime);
        return wait;
    }

    public void StopAllHand()
    {
        TimeUntilLaid = 0;
        foreach (var arms in allHand)
        foreach (var arm in arms)
            arm.StopAction();
    }

    protected override void OnFrame()
    {
        TimeUntilLaid = MathF.Max(0, TimeUntilLaid - Stage.Clock.DeltaTime);
        foreach (ref var wait in handWaitTime.AsSpan())
            if (wait > 0)
                wait -= Stage.Clock.DeltaTime;
    }
}

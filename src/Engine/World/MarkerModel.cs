using System.Numerics;
using Lumora.Engine.Effects;

namespace Lumora.Engine.World;

/// <summary>The rotating golden marker above the last discard. Its object is placed at that tile.</summary>
public sealed class MarkerModel : WorldModel
{
    /// <summary>Seconds between redraws. The motion is slow, and it is all that moves while a player thinks.</summary>
    const float Pace = .03f;

    static readonly Clip Motion = ClipSet.Table["mark"];
    float time,
        shown;

    protected override void OnEnable()
    {
        base.OnEnable();
        time = shown = 0;
    }

    protected override void OnFrame()
    {
        time = (time + Stage.Clock.DeltaTime) % (Motion.Length * 4); // a quarter turn per pass of the clip
        if (MathF.Abs(time - shown) < Pace)
            return;
        shown = time;
        Stage.MarkChanged();
    }

    internal override void Gather(ModelGroup group, WorldFrame frame)
    {
        float round = shown % Motion.Length,
            turn = MathF.Floor(shown / Motion.Length) * 90 + Motion.Value("drop", "turn", round);
        frame.Markers.Add(
            Space.Turn(0, turn, 0)
                * Matrix4x4.CreateTranslation(group.Place(Transform).Translation + new Vector3(0, Motion.Value("drop", "height", round), 0))
        );
    }
}

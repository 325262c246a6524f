using System.Numerics;
using Lumora.Engine.Effects;

namespace Lumora.Engine.World;

/// <summary>
/// A 3D arm that plays an animation clip. Its object is placed where the action happens and rotated to the seat; <see cref="ItemRoot"/>
/// moves with the held item.
/// </summary>
public sealed class Arm : WorldModel
{
    /// <summary>The scale of what the hand holds. What is held at its own size has to be made smaller by as much.</summary>
    const float ItemScale = 2.54f;

    /// <summary>The seconds that a clip lasts which clips.json does not have.</summary>
    const float UnknownLength = 1;

    Clip? clip;
    float time;
    bool man;

    public bool Man
    {
        get => man;
        set => Set(ref man, value);
    }

    /// <summary>Parent of the things held; make it a child of the arm.</summary>
    public Transform? ItemRoot { get; set; }

    /// <summary>Hides the arm but not what it holds.</summary>
    public bool Visible { get; set; } = true;

    public bool Playing { get; private set; }

    public float Time
    {
        get => time;
        set
        {
            time = value;
            PlaceItem();
            Stage.MarkChanged();
        }
    }

    /// <summary>Seconds until the game may continue. An unknown clip gets a default length.</summary>
    public static float Length(string name) => ClipSet.Table.Find(name)?.Length ?? UnknownLength;

    /// <summary>When that moment of a clip comes, in seconds.</summary>
    public static float Moment(string name, string moment) => ClipSet.Table[name].Events[moment];

    public void Play(string name)
    {
        clip = ClipSet.Table.Find(name);
        if (clip == null)
            Stage.Log.Error($"clips.json has no arm clip \"{name}\"");
        Time = 0;
        Playing = true;
    }

    public void Stop() => Playing = false;

    protected override void OnFrame()
    {
        if (Playing)
            Time += Stage.Clock.DeltaTime;
    }

    /// <summary>Moves the held item. Clips assume a face-up item, so it is rotated to the game's face-down or upright tiles.</summary>
    void PlaceItem()
    {
        if (clip == null || ItemRoot == null)
            return;
        Matrix4x4 item = ArmMotion.Item(clip, time);
        ItemRoot.LocalPosition = item.Translation;
        ItemRoot.LocalRotation = Space.Angles(Space.Turn(clip.HoldsUpright ? -90 : 180, 0, 0) * item);
        ItemRoot.LocalScale = new(ItemScale);
    }

    internal override void Gather(ModelGroup group, WorldFrame frame)
    {
        if (clip == null || !Visible)
            return;
        bool own = Object.Layer == WorldLayer.OwnHand;
        Matrix4x4 place = own ? group.Place(Transform) * group.OwnView : group.Place(Transform);
        (own ? frame.OwnArms : frame.Arms).Add(
            ArmMotion.At(ClipSet.Table, clip, time, place, besideTable: !own, man ? ArmKind.Man : ArmKind.Woman)
        );
    }
}

using System.Numerics;
using Lumora.Engine.Ui;
using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>
/// A widget that looks into a little solid world of its own: the models on the objects below it. They count from the
/// widget's middle, where the camera stands, and z leads away from the player. Tiles on the layer
/// <see cref="WorldLayer.OwnHand"/> stand in a friendly light. Without a graphics card a plain drawing stands in.
/// </summary>
public sealed class SolidView : Graphic
{
    SKImage? picture;
    int gathered = -1;

    /// <summary>Vertical, in degrees.</summary>
    public float FieldOfView { get; set; } = 30;

    /// <summary>The backs of loose tiles; a table brings its own.</summary>
    public TileSkin Skin { get; set; }

    internal ModelGroup Group { get; } = new();

    /// <summary>The frame to draw; the same object each time.</summary>
    public WorldFrame Gather()
    {
        if (gathered == Stage.Version && !Group.Unsettled)
            return Group.Frame;
        gathered = Stage.Version;
        Matrix4x4.Invert(Transform.World, out Matrix4x4 from);
        Matrix4x4 camera = Matrix4x4.Identity;
        // Lamp and room are level with the table, so the camera is tilted instead; a room without a table tilts it likewise.
        foreach (WorldModel model in Group.Models)
            if (model is TableModel || model is RoomModel && camera.IsIdentity)
                Matrix4x4.Invert(model.Transform.World * from, out camera);
        Matrix4x4.Invert(camera, out Matrix4x4 view);
        (Group.FromWorld, Group.OwnView) = (from * camera, view);
        Group.Frame.Skin = Skin;
        Group.Gather(null);
        (Group.Frame.Camera, Group.Frame.FieldOfView, Group.Frame.OwnFieldOfView) = (camera, FieldOfView, FieldOfView);
        return Group.Frame;
    }

    /// <summary>Takes what the desktop has drawn of it.</summary>
    public void Show(SKImage drawn)
    {
        picture?.Dispose();
        picture = drawn;
    }

    protected internal override void Paint(SKCanvas canvas, SKRect box, SKPaint paint)
    {
        canvas.Save();
        canvas.ClipRect(box);
        canvas.Translate(box.Left, box.Top);
        if (picture != null)
            canvas.DrawImage(picture, SKRect.Create(box.Width, box.Height), new SKSamplingOptions(SKFilterMode.Linear), paint);
        else
            Stage.Single<Sketch>().Draw(canvas, Gather(), new(box.Width, box.Height));
        var lens = Group.Frame.Lens(new(box.Width, box.Height));
        foreach (WorldModel model in Group.Models)
            if (model is IDrawnOver drawn)
                drawn.Draw(canvas, lens, Group);
        canvas.Restore();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        WorldList.Of(Stage).Views.Add(this);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        WorldList.Of(Stage).Views.Remove(this);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        picture?.Dispose();
        picture = null;
    }
}

using System.Numerics;
using Lumora.Engine.Ui;
using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>
/// A widget that shows its own small 3D scene: the models on its descendants. The camera is at the widget's centre, which is the origin,
/// and z points away from the player. Tiles on the layer <see cref="WorldLayer.OwnHand"/> get the hand's lighting. Without a GPU,
/// <see cref="Sketch"/> draws it.
/// </summary>
public sealed class SolidView : Graphic
{
    SKImage? picture;
    int gathered = -1;

    /// <summary>Vertical, in degrees.</summary>
    public float FieldOfView { get; set; } = 30;

    /// <summary>The tile backs to use when the scene has no table, which has its own skin.</summary>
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
        // The light and the room assume a level table, so the camera is tilted instead. Without a table, the room sets the tilt.
        foreach (WorldModel model in Group.Models)
            if (model is TableModel || model is RoomModel && camera.IsIdentity)
                Matrix4x4.Invert(model.Transform.World * from, out camera);
        Matrix4x4.Invert(camera, out Matrix4x4 view);
        Group.FromWorld = from * camera;
        Group.OwnView = view;
        Group.Frame.Skin = Skin;
        Group.Gather(null);
        Group.Frame.Camera = camera;
        Group.Frame.FieldOfView = FieldOfView;
        Group.Frame.OwnFieldOfView = FieldOfView;
        return Group.Frame;
    }

    /// <summary>Receives the image that the desktop renderer made of this view.</summary>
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

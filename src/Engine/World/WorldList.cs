using System.Numerics;
using Lumora.Engine.Effects;
using Lumora.Engine.Ui;
using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>What stands in the 3D world of a stage, and how it looks in this frame.</summary>
public sealed class WorldList
{
    /// <summary>The picture that effects and layouts are made for.</summary>
    public static readonly Vector2 Design = new(1280, 720);

    readonly List<Camera> cameras = [];
    readonly Func<int, bool> showsLayer,
        showsTable,
        showsOwnHand;
    int gathered = -1;

    public WorldList()
    {
        showsLayer = Shows;
        showsTable = layer => layer != WorldLayer.OwnHand && Shows(layer);
        showsOwnHand = layer => layer == WorldLayer.OwnHand && Shows(layer);
    }

    public static WorldList Of(Stage stage) => stage.Single<WorldList>();

    /// <summary>The camera that makes the picture, or nothing while no solid world is there.</summary>
    public Camera? Main { get; private set; }

    /// <summary>Widgets with a solid world of their own.</summary>
    public List<SolidView> Views { get; } = [];

    internal ModelGroup Group { get; } = new();

    /// <summary>A tile that moved until now will throw a finer shadow in the next picture, though nothing else changes.</summary>
    public bool Unsettled => Group.Unsettled;

    /// <summary>True when a running camera draws that layer.</summary>
    public bool Shows(int layer)
    {
        foreach (Camera camera in cameras)
            if (camera.Sees(layer))
                return true;
        return false;
    }

    /// <summary>The frame to draw, or nothing. It is the same object each time, rewritten only when something has changed.</summary>
    public WorldFrame? Gather(Stage stage)
    {
        if (Main == null)
            return null;
        if (gathered == stage.Version && !Group.Unsettled)
            return Group.Frame;
        gathered = stage.Version;
        Main = First(0)!;
        Camera own = First(WorldLayer.OwnHand)!;
        Matrix4x4.Invert(own.Transform.World, out Matrix4x4 view);
        Group.OwnView = view;
        Group.Gather(showsLayer);
        Group.Frame.Camera = Main.Transform.World;
        (Group.Frame.FieldOfView, Group.Frame.OwnFieldOfView) = (Main.FieldOfView, own.FieldOfView);
        return Group.Frame;
    }

    /// <summary>Draws what is flat in the world, over the 3D picture and below the interface: sheets that stand in it, then effects.</summary>
    public void DrawOver(SKCanvas canvas, Vector2 size)
    {
        if (Main == null)
            return;
        float unit = MathF.Min(size.X / Design.X, size.Y / Design.Y); // clips count in a picture of the design's size
        Lens lens = Main.Lens(size / unit),
            own = First(WorldLayer.OwnHand)!.Lens(size / unit);
        canvas.Save();
        canvas.Translate(Group.Frame.Shake.X * size.X / 2, -Group.Frame.Shake.Y * size.Y / 2);
        canvas.Scale(unit);
        Main.Stage.Single<FlatWorld>().DrawInWorld(canvas, lens, showsTable);
        Main.Stage.Single<FlatWorld>().DrawInWorld(canvas, own, showsOwnHand);
        foreach (WorldModel model in Group.Models)
            if (model is IDrawnOver drawn && Shows(model.Object.Layer))
                drawn.Draw(canvas, model.Object.Layer == WorldLayer.OwnHand ? own : lens, Group);
        canvas.Restore();
    }

    internal void Add(Camera camera)
    {
        cameras.Add(camera);
        Main = First(0);
    }

    internal void Remove(Camera camera)
    {
        cameras.Remove(camera);
        Main = First(0);
    }

    /// <summary>The camera of least depth that sees the layer; failing that, of least depth.</summary>
    Camera? First(int layer)
    {
        Camera? first = null;
        foreach (Camera camera in cameras)
            if (first == null || (camera.Sees(layer), -camera.Depth).CompareTo((first.Sees(layer), -first.Depth)) > 0)
                first = camera;
        return first;
    }
}

/// <summary>Something of the 3D world that is drawn flat over its picture.</summary>
interface IDrawnOver
{
    void Draw(SKCanvas canvas, in Lens lens, ModelGroup group);
}

using System.Numerics;
using Lumora.Engine.Ui;
using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>A stage's 3D scene: its cameras and models, and the frame to render.</summary>
public sealed class WorldList
{
    /// <summary>The design resolution of effects and layouts.</summary>
    public static readonly Vector2 Design = new(FlatWorld.DesignWidth, FlatWorld.DesignHeight);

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

    /// <summary>The camera that renders the scene; null when there is no 3D scene.</summary>
    public Camera? Main { get; private set; }

    /// <summary>The widgets that have their own 3D scene.</summary>
    public List<SolidView> Views { get; } = [];

    internal ModelGroup Group { get; } = new();

    /// <summary>A tile has just moved, so another frame is needed for its baked shadow even if nothing else changes.</summary>
    public bool Unsettled => Group.Unsettled;

    /// <summary>True when a running camera draws that layer.</summary>
    public bool Shows(int layer)
    {
        foreach (Camera camera in cameras)
            if (camera.Sees(layer))
                return true;
        return false;
    }

    /// <summary>The frame to draw, or null. It is the same object each time, rewritten only when something has changed.</summary>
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
        Group.Frame.FieldOfView = Main.FieldOfView;
        Group.Frame.OwnFieldOfView = own.FieldOfView;
        return Group.Frame;
    }

    /// <summary>Draws the 2D content between the 3D image and the UI: world-space canvases, then effects.</summary>
    public void DrawOver(SKCanvas canvas, Vector2 size)
    {
        if (Main == null)
            return;
        float unit = MathF.Min(size.X / Design.X, size.Y / Design.Y); // clip coordinates use the design resolution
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

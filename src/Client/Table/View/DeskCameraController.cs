using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Client.Table;

/// <summary>
/// The table's cameras. The main one stands far away during matching and then flies to the table; the hand camera draws the local
/// hand; the effect camera follows the main one and draws the animation layer's effects.
/// </summary>
public sealed class DeskCameraController : BaseBehaviour
{
    const float FieldOfView = 30,
        HandFieldOfView = 15,
        NarrowLightTilt = 82,
        ShakeTime = 0.1f;

    public float cameraShakeX = 0.05f,
        cameraShakeY = 0.05f;

    public Camera mainCamera = null!,
        handCamera = null!,
        effectCamera = null!;
    public KeyLight deskLight = null!;

    /// <summary>
    /// The hand camera's distance from the hand, for a view of that height. A longer distance keeps the outer tiles from leaning
    /// out of the picture.
    /// </summary>
    public static float HandDistance(float height) => height / 2 / MathF.Tan(HandFieldOfView / 2 * MathF.PI / 180);

    /// <summary>On screens taller than a tablet's, the view extends vertically instead of cropping the sides.</summary>
    static float TableFieldOfView
    {
        get
        {
            const float tablet = 4 / 3f;
            var shape = (float)App.DeviceManager.GetScreenWidth() / App.DeviceManager.GetScreenHeight();
            return 360 / MathF.PI * MathF.Atan(MathF.Tan(FieldOfView / 360 * MathF.PI) * MathF.Max(1, tablet / shape));
        }
    }

    /// <summary>The screen is at least as wide as the design.</summary>
    static bool IsWide => App.DeviceManager.GetMatchWidthOrHeight() != 0;

    public static (Vector3 Position, Vector3 Rotation) FinalPose =>
        IsWide ? (new(0, 2.22f, -2.29f), new(47.09f, 0, 0)) : (new(0, 3, -2.45f), new(53.6f, 0, 0));
    static (Vector3 Position, Vector3 Rotation) StartPose => (new(IsWide ? 1.39f : 1.01f, 1.13785f, -9.8f), new(6.179f, 0, 0));

    protected override void OnCreate()
    {
        mainCamera = Make("mainCamera", 0, ~(1 << LayerTag.Hand | 1 << LayerTag.Effect), FieldOfView);
        handCamera = Make("handCamera", 1, 1 << LayerTag.Hand, HandFieldOfView);
        effectCamera = Make("effectCamera", 2, 1 << LayerTag.Effect, FieldOfView);
        effectCamera.Transform.SetParent(mainCamera.Transform);
        effectCamera.Object.SetActive(false);
        deskLight = new SceneObject("deskLight", Transform).AddComponent<KeyLight>();
        SetMainCameraFinalPos();
        Listen(EventConst.ShakeCamera, ShakeCamera);
        this.WhenResized(OnResized);
    }

    Camera Make(string name, int depth, int mask, float fieldOfView)
    {
        var camera = new SceneObject(name, Transform).AddComponent<Camera>();
        (camera.Depth, camera.Mask, camera.FieldOfView) = (depth, mask, fieldOfView);
        return camera;
    }

    /// <summary>Whether the tiles on the table are seen.</summary>
    public void SetCameraVisible(bool visible) => mainCamera.ShowLayer(LayerTag.Card, visible);

    /// <summary>A point's screen position, as fractions of the width and height.</summary>
    public Vector2 PartOfPicture(Vector3 place)
    {
        var lens = mainCamera.ScreenLens;
        return lens.ToPicture(place) / lens.Size;
    }

    /// <summary>
    /// Where something on the table would be in the row of the local hand: there the hand camera shows it in the same place, of the same
    /// size and from the same side as the main camera does here.
    /// </summary>
    public Matrix4x4 TableToHand(in Matrix4x4 place) =>
        SeenBy(HandFieldOfView, HandDistance(FrontHandView3D.ViewHeight), place) * handCamera.Transform.World;

    /// <summary>
    /// Where something on the table would be before another camera that fills the screen, at that distance from it, to look the same.
    /// </summary>
    public Matrix4x4 SeenBy(float fieldOfView, float depth, in Matrix4x4 place)
    {
        Matrix4x4.Invert(mainCamera.Transform.World, out var view);
        var seen = place * view;
        var at = seen.Translation;
        var scale = depth / at.Z * Half(fieldOfView) / Half(mainCamera.FieldOfView);
        var there = new Vector3(at.X * scale, at.Y * scale, depth);
        seen.Translation = Vector3.Zero;
        seen *= Matrix4x4.CreateScale(scale) * Between(Vector3.Normalize(at), Vector3.Normalize(there));
        seen.Translation = there;
        return seen;
    }

    /// <summary>The reverse, for a tile that has this scale on the table.</summary>
    public Matrix4x4 HandToTable(in Matrix4x4 place, float size)
    {
        Matrix4x4.Invert(handCamera.Transform.World, out var view);
        var there = place * view;
        var at = there.Translation;
        var scale = new Vector3(there.M11, there.M12, there.M13).Length() / size;
        var seen = new Vector3(at.X, at.Y, at.Z * Half(HandFieldOfView) / Half(mainCamera.FieldOfView)) / scale;
        there.Translation = Vector3.Zero;
        there *= Matrix4x4.CreateScale(1 / scale) * Between(Vector3.Normalize(at), Vector3.Normalize(seen));
        there.Translation = seen;
        return there * mainCamera.Transform.World;
    }

    static float Half(float fieldOfView) => MathF.Tan(fieldOfView * MathF.PI / 360);

    /// <summary>The way from the local hand towards the player's eye, that long.</summary>
    public Vector3 TowardsPlayer(float distance) => Vector3.TransformNormal(new(0, 0, -distance), handCamera.Transform.World);

    /// <summary>The turn that leads from one direction to another.</summary>
    static Matrix4x4 Between(Vector3 from, Vector3 to)
    {
        var axis = Vector3.Cross(from, to);
        return axis.Length() < 1e-6f
            ? Matrix4x4.Identity
            : Matrix4x4.CreateFromAxisAngle(Vector3.Normalize(axis), MathF.Acos(Math.Clamp(Vector3.Dot(from, to), -1, 1)));
    }

    public void SetMainCameraStartPos() => Stand(StartPose);

    public void SetMainCameraFinalPos()
    {
        Stand(FinalPose);
        deskLight.Tilt = IsWide ? KeyLight.DefaultTilt : NarrowLightTilt;
    }

    void Stand((Vector3 Position, Vector3 Rotation) pose)
    {
        Put(mainCamera, pose);
        mainCamera.FieldOfView = TableFieldOfView;
        SetOtherCameraPos();
    }

    /// <summary>Puts the hand camera where the main one is during play. It keeps its own, narrower field of view.</summary>
    public void SetOtherCameraPos() => Put(handCamera, FinalPose);

    static void Put(Camera camera, (Vector3 Position, Vector3 Rotation) pose) =>
        (camera.Transform.LocalPosition, camera.Transform.LocalRotation) = pose;

    void OnResized()
    {
        var isSearching = mainCamera.Transform.LocalPosition.Z < (StartPose.Position.Z + FinalPose.Position.Z) / 2;
        if (isSearching)
            SetMainCameraStartPos();
        else
            SetMainCameraFinalPos();
    }

    void ShakeCamera(object? data)
    {
        AddSequence(Stage.Tweens.Play(Tween.Shake(Transform, new(cameraShakeX, cameraShakeY, 0), ShakeTime)));
        GameUtils.Vibrate(true);
    }
}

/*
 * Offers code patches helpers that resize and reorder scene objects, convert positions between
 * coordinate spaces and change layers or alpha. The methods keep no state of their own: they work
 * on the objects passed in and look up the camera and the interface plane on the current stage
 * when a conversion needs them. Conversions between two objects go through the world position, and
 * those from 3D to a widget go through the screen.
 */
using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Client.Framework;

/// <summary>What only code patches call.</summary>
public sealed partial class DisplayUtils
{
    /// <summary>Where the score flow of several wins stood.</summary>
    [CalledByPatches]
    public const float LIUSHUI_MULTI_RECORD_WIN_OFFSET_X = 0,
        LIUSHUI_MULTI_RECORD_WIN_OFFSET_Y = 20;

    /// <param name="axis">0 horizontal, 1 vertical.</param>
    [CalledByPatches]
    public void SetRectTransformSize(Transform? rect, int axis, float size)
    {
        if (rect == null)
            return;
        // Any axis other than 0 sets the height, not just 1.
        if (axis == 0)
            rect.Width = size;
        else
            rect.Height = size;
    }

    [CalledByPatches]
    public void SetRectHeight(SceneObject? obj, float value)
    {
        if (obj != null)
            obj.Transform.SizeDelta = obj.Transform.SizeDelta with { Y = value };
    }

    /// <summary>Keeps the proportions.</summary>
    [CalledByPatches]
    public void ResetRectWidth(SceneObject? obj, float value)
    {
        // A zero width is skipped because the factor divides by it. A size of 200 x 100 with value
        // 50 is scaled by 0.25 to 50 x 25.
        if (obj?.Transform is { SizeDelta: { X: not 0 } size } t)
            t.SizeDelta = size * (value / size.X);
    }

    /// <inheritdoc cref="ResetRectWidth"/>
    [CalledByPatches]
    public void ResetRectHeight(SceneObject? obj, float value)
    {
        if (obj?.Transform is { SizeDelta: { Y: not 0 } size } t)
            t.SizeDelta = size * (value / size.Y);
    }

    /// <summary>Swaps the objects' positions along "x" or "y" so that they ascend in list order.</summary>
    [CalledByPatches]
    public void SortPos(IReadOnlyList<SceneObject> list, string att)
    {
        // Any other axis name, upper case included, leaves the objects where they are.
        if (att is not ("x" or "y"))
            return;
        // The sorted values are copied before the first move, since the loop overwrites the
        // positions they come from. Objects at x 30, 10, 20 end at 10, 20, 30; the other
        // coordinate stays.
        var places = list.Select(o => att == "x" ? o.Transform.LocalPosition.X : o.Transform.LocalPosition.Y).Order().ToArray();
        for (var i = 0; i < places.Length; i++)
            if (att == "x")
                SetLocalPosX(list[i].Transform, places[i]);
            else
                SetLocalPosY(list[i].Transform, places[i]);
    }

    /// <summary>The position of the first object in the local space of the second one's parent.</summary>
    [CalledByPatches]
    public Vector3 CovertPosition(SceneObject? from, SceneObject? to) =>
        from?.Transform is { Parent: not null } source && to?.Transform.Parent is { } space ? space.ToLocal(source.Position) : Vector3.Zero;

    /// <summary>
    /// Expresses the old object's position in the space of the current one's parent, or in world
    /// space if the current one has no parent. An old object that is missing or has no parent gives
    /// zero.
    /// </summary>
    [CalledByPatches]
    public Vector3 CalculateLocalPos(SceneObject curDisObj, SceneObject? oldDisObj) =>
        oldDisObj?.Transform is { Parent: not null } old ? curDisObj.Transform.Parent?.ToLocal(old.Position) ?? old.Position : Vector3.Zero;

    /// <summary>Projects a 3D object's position into the local space of a widget's parent.</summary>
    [CalledByPatches]
    public Vector2 ConvertToUIPos(SceneObject? sourceObj, SceneObject? targetObj)
    {
        // Zero also stands for a missing object, parent or camera, so callers cannot tell it from
        // a real position at the origin.
        if (sourceObj?.Transform.Parent == null || targetObj?.Transform.Parent is not { } space || MainCamera is not { } camera)
            return Vector2.Zero;
        return space.ToFlat(Interface.ToPlane(camera.WorldToScreen(sourceObj.Transform.Position)));
    }

    [CalledByPatches]
    public void SetLayerVisible(Camera camera, int tag, bool visible) => camera.ShowLayer(tag, visible);

    [CalledByPatches]
    public Colour SetColorAlpha(Colour color, float alpha) => color.Fade(alpha);

    [CalledByPatches]
    public void SetImageAlpha(Image img, float alpha) => img.Alpha = alpha;

    [CalledByPatches]
    public void SetTextAlpha(Text txt, float alpha) => txt.Alpha = alpha;

    static FlatWorld Interface => Stage.Current.Single<FlatWorld>();

    /// <summary>
    /// Searched anew on every use; with several cameras the first one found counts.
    /// </summary>
    static Camera? MainCamera => Stage.Current.FindComponents<Camera>().FirstOrDefault();
}

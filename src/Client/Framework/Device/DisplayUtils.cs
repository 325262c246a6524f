using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Client.Framework;

/// <summary>Render layers of the scenes.</summary>
public static class LayerTag
{
    public const int UI = 5,
        PopUp = 8,
        ThreeDCanvas = 9,
        Hand = 10,
        Card = 11,
        WindowCamera = 12,
        Environment = 13,
        Effect = 14;
}

/// <summary>UI helpers for sizes, positions, coordinates and colours. Null objects are ignored.</summary>
public sealed class DisplayUtils
{
    public const float LONG_DEVICE_SCALE_RATIO_X = 1.1f;
    public const float LIUSHUI_MULTI_RECORD_WIN_OFFSET_X = 0,
        LIUSHUI_MULTI_RECORD_WIN_OFFSET_Y = 20;

    // ---- size and position ----

    public void SetRectTransformXSize(Transform? rect, float scaleRation)
    {
        if (rect != null)
            rect.Width *= scaleRation;
    }

    /// <summary>Makes a bar that is stretched across its parent wider by a factor on long screens, and only there.</summary>
    public void WidenOnLongScreen(Transform? bar, float factor)
    {
        if (bar == null)
            return;
        bar.SizeDelta = bar.SizeDelta with { X = 0 };
        if (App.DeviceManager.GetIsLongDevice())
            SetRectTransformXSize(bar, factor);
    }

    /// <param name="axis">0 horizontal, 1 vertical.</param>
    [CalledByPatches]
    public void SetRectTransformSize(Transform? rect, int axis, float size)
    {
        if (rect == null)
            return;
        if (axis == 0)
            rect.Width = size;
        else
            rect.Height = size;
    }

    public void SetLocalPosX(Transform? transform, float pos)
    {
        if (transform != null)
            transform.LocalPosition = transform.LocalPosition with { X = pos };
    }

    public void SetLocalPosY(Transform? transform, float pos)
    {
        if (transform != null)
            transform.LocalPosition = transform.LocalPosition with { Y = pos };
    }

    public void SetRectWidth(SceneObject? obj, float value)
    {
        if (obj != null)
            obj.Transform.SizeDelta = obj.Transform.SizeDelta with { X = value };
    }

    [CalledByPatches]
    public void SetRectHeight(SceneObject? obj, float value)
    {
        if (obj != null)
            obj.Transform.SizeDelta = obj.Transform.SizeDelta with { Y = value };
    }

    public void SetRectSize(SceneObject? obj, float x, float y)
    {
        if (obj != null)
            obj.Transform.SizeDelta = new(x, y);
    }

    /// <summary>Keeps the proportions.</summary>
    [CalledByPatches]
    public void ResetRectWidth(SceneObject? obj, float value)
    {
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
        if (att is not ("x" or "y"))
            return;
        var places = list.Select(o => att == "x" ? o.Transform.LocalPosition.X : o.Transform.LocalPosition.Y).Order().ToArray();
        for (var i = 0; i < places.Length; i++)
            if (att == "x")
                SetLocalPosX(list[i].Transform, places[i]);
            else
                SetLocalPosY(list[i].Transform, places[i]);
    }

    public void RemoveAllChild(SceneObject? obj) => RemoveAllChild(obj?.Transform);

    /// <summary>Detaches all children at once and destroys them.</summary>
    public void RemoveAllChild(Transform? transform)
    {
        while (transform is { ChildCount: > 0 })
        {
            var last = transform.Child(transform.ChildCount - 1);
            if (last.Object.Destroyed)
            {
                last.Object.DestroyNow(); // or it would stay until the end of the frame
                continue;
            }
            last.SetParent(null);
            last.Object.Destroy();
        }
    }

    // ---- coordinate conversion ----

    /// <summary>The position of the first object in the local space of the second one's parent.</summary>
    [CalledByPatches]
    public Vector3 CovertPosition(SceneObject? from, SceneObject? to) =>
        from?.Transform is { Parent: not null } source && to?.Transform.Parent is { } space ? space.ToLocal(source.Position) : Vector3.Zero;

    [CalledByPatches]
    public Vector3 CalculateLocalPos(SceneObject curDisObj, SceneObject? oldDisObj) =>
        oldDisObj?.Transform is { Parent: not null } old ? curDisObj.Transform.Parent?.ToLocal(old.Position) ?? old.Position : Vector3.Zero;

    /// <summary>Projects a 3D object's position into the local space of a widget's parent.</summary>
    [CalledByPatches]
    public Vector2 ConvertToUIPos(SceneObject? sourceObj, SceneObject? targetObj)
    {
        if (sourceObj?.Transform.Parent == null || targetObj?.Transform.Parent is not { } space || MainCamera is not { } camera)
            return Vector2.Zero;
        return space.ToFlat(Interface.ToPlane(camera.WorldToScreen(sourceObj.Transform.Position)));
    }

    /// <summary>Whether a point of the screen lies within the object's rectangle; its border does not count.</summary>
    public bool CheckTouchUIRect(Vector2 touchPos, SceneObject? obj)
    {
        if (obj == null)
            return false;
        var point = obj.Transform.ToFlat(Interface.ToPlane(touchPos));
        return MathF.Abs(point.X) < obj.Transform.Width / 2 && MathF.Abs(point.Y) < obj.Transform.Height / 2;
    }

    public bool CheckTouchUIRect(float x, float y, SceneObject? obj) => CheckTouchUIRect(new(x, y), obj);

    static FlatWorld Interface => Stage.Current.Single<FlatWorld>();
    static Camera? MainCamera => Stage.Current.FindComponents<Camera>().FirstOrDefault();

    // ---- appearance ----

    public void SetGray(SceneObject? obj) => Dye(obj, true);

    public void ClearColorMatrix(SceneObject? obj) => Dye(obj, false);

    static void Dye(SceneObject? obj, bool grey)
    {
        if (obj == null)
            return;
        foreach (var widget in obj.GetComponentsInChildren<Graphic>())
            widget.Grey = grey;
    }

    public void SetLayerRecusively(SceneObject obj, int layer)
    {
        obj.Layer = layer;
        for (var i = 0; i < obj.Transform.ChildCount; i++)
            SetLayerRecusively(obj.Transform.Child(i).Object, layer);
    }

    [CalledByPatches]
    public void SetLayerVisible(Camera camera, int tag, bool visible) => camera.ShowLayer(tag, visible);

    /// <summary>Parses a colour; invalid text gives transparent black.</summary>
    public Colour GetColor(string strColor) => Palette.TryGet(strColor, out var colour) ? colour : Colour.Clear;

    [CalledByPatches]
    public Colour SetColorAlpha(Colour color, float alpha) => color.Fade(alpha);

    [CalledByPatches]
    public void SetImageAlpha(Image img, float alpha) => img.Alpha = alpha;

    [CalledByPatches]
    public void SetTextAlpha(Text txt, float alpha) => txt.Alpha = alpha;

    public static void SetSpriteName(string imgName, Image? img)
    {
        if (img != null && imgName.Length > 0)
            img.Sprite = imgName;
    }
}

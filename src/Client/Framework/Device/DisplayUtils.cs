using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>Sizes, positions and looks of scene objects. A missing object is ignored.</summary>
public sealed partial class DisplayUtils
{
    /// <summary>How much wider a decoration is drawn on a long screen.</summary>
    public const float LONG_DEVICE_SCALE_RATIO_X = 1.1f;

    /// <summary>Makes a bar that is stretched across its parent wider by a factor on long screens, and only there.</summary>
    public void WidenOnLongScreen(Transform? bar, float factor)
    {
        if (bar == null)
            return;
        bar.SizeDelta = bar.SizeDelta with { X = 0 };
        if (App.DeviceManager.GetIsLongDevice())
            SetRectTransformXSize(bar, factor);
    }

    public void SetRectTransformXSize(Transform? rect, float scaleRation)
    {
        if (rect != null)
            rect.Width *= scaleRation;
    }

    public void SetRectWidth(SceneObject? obj, float value)
    {
        if (obj != null)
            obj.Transform.SizeDelta = obj.Transform.SizeDelta with { X = value };
    }

    public void SetRectSize(SceneObject? obj, float x, float y)
    {
        if (obj != null)
            obj.Transform.SizeDelta = new(x, y);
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

    /// <summary>Whether a point of the screen lies within the object's rectangle; its border does not count.</summary>
    public bool CheckTouchUIRect(Vector2 touchPos, SceneObject? obj)
    {
        if (obj == null)
            return false;
        var point = obj.Transform.ToFlat(Interface.ToPlane(touchPos));
        return MathF.Abs(point.X) < obj.Transform.Width / 2 && MathF.Abs(point.Y) < obj.Transform.Height / 2;
    }

    public bool CheckTouchUIRect(float x, float y, SceneObject? obj) => CheckTouchUIRect(new(x, y), obj);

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

    /// <summary>Parses a colour; invalid text gives transparent black.</summary>
    public Colour GetColor(string strColor) => Palette.TryGet(strColor, out var colour) ? colour : Colour.Clear;

    public static void SetSpriteName(string imgName, Image? img)
    {
        if (img != null && imgName.Length > 0)
            img.Sprite = imgName;
    }
}

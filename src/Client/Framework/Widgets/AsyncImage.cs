using System.Numerics;
using SkiaSharp;

namespace Lumora.Client.Framework;

/// <summary>An image loaded from a URL; it keeps its old picture until the new one arrives.</summary>
public class AsyncImage : Image
{
    int imageId = -1;
    Action? asynAction;

    /// <summary>The URL that it should show.</summary>
    public string curUrl { get; private set; } = "";

    /// <summary>The picture of <see cref="curUrl"/> could not be downloaded or decoded.</summary>
    public bool LoadFailed { get; internal set; }

    /// <summary><paramref name="doneAction"/> runs once, when the picture is there. An empty address changes nothing.</summary>
    public virtual void SetAsyncUrl(string url, Action? doneAction = null)
    {
        (curUrl, LoadFailed) = (url, false);
        if (url.Length == 0)
        {
            doneAction?.Invoke();
            return;
        }
        asynAction = doneAction;
        AsyncImageManager.Instance.SetAsyncImage(url, this);
    }

    /// <summary>Removes the loaded picture and cancels a pending load.</summary>
    public void ClearPicture()
    {
        curUrl = "";
        asynAction = null;
        AsyncImageManager.Instance.RemoveAction(this);
        Texture = null;
    }

    public int GetImageId() => imageId >= 0 ? imageId : imageId = Stage.Single<Counter>().Next++;

    public bool CheckSameUrl(string url) => curUrl == url;

    public void ShowDefaultImg() => (Texture, Sprite) = (null, "face-empty");

    internal void Show(Texture picture)
    {
        Texture = picture;
        CheckDoneAction();
    }

    /// <summary>Runs the pending done action, once.</summary>
    public void CheckDoneAction()
    {
        var done = asynAction;
        asynAction = null;
        done?.Invoke();
    }

    /// <summary>Draws nothing without a picture, where a plain image would draw white.</summary>
    protected override void Paint(SKCanvas canvas, SKRect box, SKPaint paint)
    {
        if (Texture != null || Sprite != "")
            base.Paint(canvas, box, paint);
    }

    protected override void OnDestroy()
    {
        App.MessageCenter.Dispatch(EventConst.ClearAsynImage, this);
        base.OnDestroy();
    }

    sealed class Counter
    {
        public int Next;
    }
}

/// <summary>A URL image with rounded corners (see <see cref="Image.Radius"/>). Shows a placeholder until it has loaded.</summary>
public class RoundImage : AsyncImage
{
    public override void SetAsyncUrl(string url, Action? doneAction = null)
    {
        ShowDefaultImg();
        base.SetAsyncUrl(url, doneAction);
    }

    /// <summary>The local rectangle (xMin, yMin, xMax, yMax) that the picture fills; shrunk around the pivot to keep its aspect ratio.</summary>
    public Vector4 GetDrawingDimensions(bool shouldPreserveAspect)
    {
        var (size, picture) = (Transform.Size, NaturalSize);
        if (shouldPreserveAspect && picture is { X: > 0, Y: > 0 })
            size = picture * MathF.Min(size.X / picture.X, size.Y / picture.Y);
        var corner = -Transform.Pivot * size;
        return new(corner.X, corner.Y, corner.X + size.X, corner.Y + size.Y);
    }
}

using SkiaSharp;

namespace Lumora.Client.Framework;

/// <summary>An image loaded from a URL; it keeps its old picture until the new one arrives.</summary>
public class AsyncImage : Image
{
    int imageId = -1;

    /// <summary>Runs once, when the picture is there.</summary>
    Action? asynAction;

    /// <summary>The URL that it should show.</summary>
    public string curUrl { get; private set; } = "";

    /// <summary>The picture of <see cref="curUrl"/> could not be downloaded or decoded.</summary>
    public bool LoadFailed { get; internal set; }

    /// <param name="url">The picture. Without an address the present one stays.</param>
    /// <param name="doneAction">Runs once, when the picture is there; without an address at once.</param>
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

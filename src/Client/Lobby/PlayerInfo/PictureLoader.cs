using System.Collections;

namespace Lumora.Client.Lobby;

/// <summary>Loads one picture into an image without the shared cache, which takes web addresses only. It owns the picture.</summary>
public sealed class PictureLoader : Component
{
    Texture? picture;
    Routine? loading;

    /// <summary>If the load fails, the image keeps what it shows.</summary>
    public static void Load(AsyncImage image, string url)
    {
        // A routine needs an active object, and the image may be hidden.
        var window = image.Object.GetComponentInParents<BaseWindow>()!.Object;
        var loader = window.GetComponent<PictureLoader>() ?? window.AddComponent<PictureLoader>();
        loader.StopRoutine(loader.loading);
        loader.loading = loader.StartRoutine(loader.Fetch(image, url));
    }

    protected override void OnDestroy() => picture?.Dispose();

    IEnumerator Fetch(AsyncImage image, string url)
    {
        // The player's own photograph may be larger than what the web may bring.
        var isOwn = url.StartsWith("file:", StringComparison.Ordinal);
        var request = WebRequest.Get(url).WithLimit(isOwn ? 0 : Pictures.MostBytes).Send();
        yield return request;
        if (request.Fault != WebFault.None)
        {
            Log.Warn($"加载图片错误：{request.Error}");
            yield break;
        }
        var decoding = Pictures.Decode(request.Data, isOwn ? long.MaxValue : Pictures.MostPixels);
        yield return decoding;
        if (decoding.IsFaulted || decoding.Result is not { } loaded)
        {
            Log.Warn("加载图片错误：not a picture");
            yield break;
        }
        image.ClearPicture();
        picture?.Dispose();
        image.Texture = picture = loaded;
    }
}

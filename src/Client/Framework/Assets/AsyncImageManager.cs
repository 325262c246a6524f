using System.Collections;

namespace Lumora.Client.Framework;

/// <summary>
/// Downloads pictures by URL. Each stays in memory for the run; the file cache is cleared at start-up. A widget shows the picture it
/// requested last.
/// </summary>
public sealed class AsyncImageManager : MonoSingleton<AsyncImageManager>
{
    /// <summary>When more pixels are in memory, all are freed: a friend's game may name any number of pictures.</summary>
    public const long MostPixels = 8 * Pictures.MostPixels;

    /// <summary>Which picture each waiting widget has asked for last: the widget's id, and the code of the address.</summary>
    readonly Dictionary<int, int> actionDoneDic = [];

    /// <summary>The pictures by the code of their address.</summary>
    readonly Dictionary<int, Texture> cacheSprite = [];

    /// <summary>Writes to the file cache, one after the other.</summary>
    Task storing = Task.CompletedTask;

    /// <summary>The folder of the picture files.</summary>
    public string path => Stage.Host.DataFolder + "/ImageCache/";

    public bool IsUseFile() => App.DeviceManager.GetRunningPlatform() != RunningPlatform.Windows;

    public override void Init()
    {
        base.Init();
        MakeFolder();
        App.MessageCenter.AddListener(EventConst.ClearAsynImage, OnClearClearAsynImage);
    }

    public void SetAsyncImage(string? url, AsyncImage image)
    {
        if (url == null)
            return;
        var urlCode = CodeOf(url);
        if (cacheSprite.TryGetValue(urlCode, out var known))
        {
            RemoveAction(image);
            image.Show(known);
            return;
        }
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
        {
            // A URL from outside must not be able to read local files.
            Log.Warn("a picture's address does not begin with http:// or https://");
            return;
        }
        var source = url;
        if (IsUseFile() && File.Exists(path + urlCode))
            source = new Uri(path + urlCode).AbsoluteUri;
        Log.Debug($"getting {(source == url ? "net" : "local")} image:{source}");
        StartRoutine(DownloadImage(url, source, image, urlCode));
    }

    /// <summary>Caches a picture file under an address, so that it is not downloaded.</summary>
    public void Preload(string url, string file)
    {
        if (!cacheSprite.ContainsKey(CodeOf(url)))
            cacheSprite[CodeOf(url)] = Texture.Undecoded(File.ReadAllBytes(file));
    }

    public void RemoveAction(AsyncImage image) => actionDoneDic.Remove(image.GetImageId());

    public void OnClearClearAsynImage(object? payload)
    {
        if (payload is AsyncImage image)
            RemoveAction(image);
    }

    /// <summary>Frees the pixels of all pictures, after a scene or window that showed many. The pictures stay usable.</summary>
    public void UnloadPixels()
    {
        foreach (var picture in cacheSprite.Values)
            picture.Unload();
    }

    /// <summary>Empties the file and memory caches; called at start-up.</summary>
    public void CleanFiles()
    {
        try
        {
            GameUtils.DeleteAllFile(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Debug($"old pictures stay: {e.Message}");
        }
        foreach (var picture in cacheSprite.Values)
            picture.Dispose();
        cacheSprite.Clear();
    }

    protected override void OnCreate() => Init();

    protected override void OnDestroy()
    {
        storing.Wait(); // nothing writes into the data folder once the game has ended
        foreach (var picture in cacheSprite.Values)
            picture.Dispose();
        base.OnDestroy();
    }

    IEnumerator DownloadImage(string url, string source, AsyncImage image, int urlCode)
    {
        actionDoneDic[image.GetImageId()] = urlCode;
        var request = WebRequest.Get(source).WithLimit(Pictures.MostBytes).Send();
        yield return request;
        if (request.Fault != WebFault.None)
        {
            Log.Warn($"a picture did not come: {request.Error}");
            image.LoadFailed |= image.CheckSameUrl(url);
            yield break;
        }
        var decoding = Pictures.Decode(request.Data);
        yield return decoding;
        if (decoding.IsFaulted || decoding.Result is not { } picture)
        {
            image.LoadFailed |= image.CheckSameUrl(url);
            yield break;
        }
        // Somebody else's server could fill the disk.
        if (source == url && IsUseFile() && !Stage.Single<ClientSettings>().IsRemote)
            Store(urlCode, request.Data);
        if (!image.IsAlive() || actionDoneDic.GetValueOrDefault(image.GetImageId()) != urlCode || image.curUrl != url)
        {
            picture.Dispose();
            yield break;
        }
        actionDoneDic.Remove(image.GetImageId());
        // Another widget may have brought the same picture meanwhile.
        if (cacheSprite.TryGetValue(urlCode, out var known))
            picture.Dispose();
        else
            known = cacheSprite[urlCode] = picture;
        if (cacheSprite.Values.Sum(each => each.DecodedPixels) > MostPixels)
            UnloadPixels();
        image.Show(known);
    }

    /// <summary>Writes the cache file on a worker thread, so a slow disk does not stall a frame.</summary>
    void Store(int urlCode, byte[] data)
    {
        MakeFolder();
        var file = path + urlCode;
        storing = storing.ContinueWith(_ => Write(file, data), TaskScheduler.Default);
    }

    static void Write(string file, byte[] data)
    {
        try
        {
            WholeFile.Write(file, data); // a widget may read the cache meanwhile
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Without a file the picture is downloaded again when it is next asked for.
        }
    }

    void MakeFolder()
    {
        try
        {
            Directory.CreateDirectory(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Debug($"no folder for pictures: {e.Message}");
        }
    }

    /// <summary>The number by which a picture is known here, also the name of its file.</summary>
    static int CodeOf(string url)
    {
        var code = 17;
        foreach (var c in url)
            code = unchecked(code * 31 + c);
        return code;
    }
}

namespace Lumora.Client.Samples;

/// <summary>Gives the samples, which run without a server, the pictures that the local server would send.</summary>
static class SamplePictures
{
    static readonly string[] faces = ["face-mei", "face-lan", "face-chen", "face-hao"];

    /// <summary>Puts the named picture into the download cache and returns its address.</summary>
    public static string Url(string name)
    {
        var url = $"http://localhost/pictures/{name}.png";
        var file = Path.Combine(Stage.Current.Host.AssetsFolder, "server", "pictures", name + ".png");
        AsyncImageManager.Instance.Preload(url, file);
        return url;
    }

    /// <summary>The address of a portrait, a different one for each seat.</summary>
    public static string Face(int seat = 0) => Url(faces[seat % faces.Length]);
}

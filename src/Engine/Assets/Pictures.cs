using Lumora.Engine.Ui;

namespace Lumora.Engine;

/// <summary>Decodes images on a worker thread, since decoding takes longer than a frame.</summary>
public static class Pictures
{
    /// <summary>
    /// The largest picture that is taken from the web. Its size in pixels says how much memory it needs: a file of some kilobytes can hold a
    /// gigabyte of one colour.
    /// </summary>
    public const int MostBytes = 4 << 20,
        MostPixels = 2048 * 2048;

    /// <summary>Decodes PNG or JPEG; null when the data is not an image.</summary>
    /// <inheritdoc cref="Texture.FromBytes" path="/param"/>
    public static async Task<Texture?> Decode(byte[] data, long mostPixels = MostPixels)
    {
        var web = Stage.Current.Single<Web>();
        web.Pending++;
        try
        {
            return await Task.Run(() => Texture.FromBytes(data, mostPixels));
        }
        finally
        {
            web.Pending--;
        }
    }
}

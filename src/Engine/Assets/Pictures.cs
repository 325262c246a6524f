using Lumora.Engine.Ui;

namespace Lumora.Engine;

/// <summary>Decodes images on a worker thread, since decoding takes longer than a frame.</summary>
public static class Pictures
{
    /// <summary>Decodes PNG or JPEG; null when the data is not an image.</summary>
    public static async Task<Texture?> Decode(byte[] data)
    {
        var web = Stage.Current.Single<Web>();
        web.Pending++;
        try
        {
            return await Task.Run(() => Texture.FromBytes(data));
        }
        finally
        {
            web.Pending--;
        }
    }
}

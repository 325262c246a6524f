using Lumora.Engine.Ui;

namespace Lumora.Engine;

/// <summary>Pictures that come as data. Decoding takes longer than a frame, so it happens beside it.</summary>
public static class Pictures
{
    /// <summary>PNG or JPEG; null when the data holds no picture.</summary>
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

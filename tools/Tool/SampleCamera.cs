using Lumora.Desktop;
using Lumora.Engine.Testing;
using SkiaSharp;

namespace Lumora.Tool;

/// <summary>Takes pictures of samples. Those with 3D content go through the real renderer when there is a display.</summary>
sealed class SampleCamera(int width, int height) : IDisposable
{
    TableCamera? camera;
    bool warned;

    /// <summary>The showcase as a PNG file.</summary>
    public byte[] Take(Showcase showcase)
    {
        if (!showcase.Has3D)
            return showcase.Picture();
        if (!TableCamera.Available)
        {
            if (!warned)
                Console.WriteLine("There is no display, so what is 3D is only sketched. Use xvfb-run -a to see it.");
            warned = true;
            return showcase.Picture();
        }
        camera ??= new(width, height);
        using var picture = camera.Take(showcase.Stage);
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    public void Dispose() => camera?.Dispose();
}

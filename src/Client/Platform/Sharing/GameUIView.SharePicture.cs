using SkiaSharp;

namespace Lumora.Client.TableUi;

/// <summary>The picture on the invitation card.</summary>
public partial class GameUIView
{
    const int SharePictureWidth = 500,
        SharePictureHeight = 400;

    /// <summary>The middle of the screen as a JPEG.</summary>
    public byte[] ScreenShot_ReadPixelsWithCamera()
    {
        using var screen = Snapshot.Screen(Stage);
        using var surface = SKSurface.Create(new SKImageInfo(SharePictureWidth, SharePictureHeight));
        surface.Canvas.DrawImage(
            screen,
            (SharePictureWidth - screen.Width) / 2,
            (SharePictureHeight - screen.Height) / 2,
            default(SKSamplingOptions)
        );
        using var picture = surface.Snapshot();
        using var jpeg = picture.Encode(SKEncodedImageFormat.Jpeg, 75);
        return jpeg.ToArray();
    }
}

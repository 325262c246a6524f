using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>A URL image with rounded corners (see <see cref="Image.Radius"/>). Shows a placeholder until it has loaded.</summary>
public class RoundImage : AsyncImage
{
    public override void SetAsyncUrl(string url, Action? doneAction = null)
    {
        ShowDefaultImg();
        base.SetAsyncUrl(url, doneAction);
    }

    /// <summary>The local rectangle (xMin, yMin, xMax, yMax) that the picture fills; shrunk around the pivot to keep its aspect ratio.</summary>
    [CalledByPatches]
    public Vector4 GetDrawingDimensions(bool shouldPreserveAspect)
    {
        var (size, picture) = (Transform.Size, NaturalSize);
        if (shouldPreserveAspect && picture is { X: > 0, Y: > 0 })
            size = picture * MathF.Min(size.X / picture.X, size.Y / picture.Y);
        var corner = -Transform.Pivot * size;
        return new(corner.X, corner.Y, corner.X + size.X, corner.Y + size.Y);
    }
}

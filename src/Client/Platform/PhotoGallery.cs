using System.Globalization;
using SkiaSharp;

namespace Lumora.Client.Platform;

/// <summary>Saves pictures in the player's pictures folder.</summary>
public static class PhotoGallery
{
    /// <summary>Saves a PNG file under the first free number; false when the folder may not be written.</summary>
    /// <param name="picture">The picture.</param>
    /// <param name="album">The folder below the pictures folder.</param>
    /// <param name="namePattern">The file's name, with {0} for its number.</param>
    public static bool Save(SKImage picture, string album, string namePattern)
    {
        try
        {
            var folder = Directory.CreateDirectory(Path.Combine(Stage.Current.Host.PicturesFolder, album)).FullName;
            var file = Enumerable
                .Range(1, int.MaxValue)
                .Select(number => Path.Combine(folder, string.Format(CultureInfo.InvariantCulture, namePattern, number)))
                .First(name => !File.Exists(name));
            using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(file, png.ToArray());
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"A picture was not saved: {e.Message}");
            return false;
        }
    }
}

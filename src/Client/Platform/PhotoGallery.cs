using System.Globalization;
using SkiaSharp;

namespace Lumora.Client.Platform;

/// <summary>Saves pictures in the player's pictures folder.</summary>
public static class PhotoGallery
{
    /// <summary>Saves a PNG file under the first free number and returns its path; null when the disk is full or refuses it.</summary>
    /// <param name="picture">The picture.</param>
    /// <param name="namePattern">The file's name, with {0} for its number.</param>
    public static string? Save(SKImage picture, string namePattern)
    {
        try
        {
            var folder = Stage.Current.Host.PicturesFolder;
            var file = Enumerable
                .Range(1, int.MaxValue)
                .Select(number => Path.Combine(folder, string.Format(CultureInfo.InvariantCulture, namePattern, number)))
                .First(name => !File.Exists(name));
            using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(file, png.ToArray());
            return file;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"A picture was not saved: {e.Message}");
            return null;
        }
    }
}

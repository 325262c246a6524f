using Lumora.Desktop;
using SkiaSharp;

namespace Lumora.EndToEnd.Tests;

public class TablePictures
{
    private static void Save(SKBitmap picture, string name)
    {
        string? folder = Environment.GetEnvironmentVariable("PICTURES");
        if (folder == null) return;
        Directory.CreateDirectory(folder);
        using SKData data = picture.Encode(SKEncodedImageFormat.Png, 90);
        using FileStream file = File.Create(Path.Combine(folder, name));
        data.SaveTo(file);
    }

    [Fact]
    public void Pictures()
    {
        using var camera = new TableCamera();
        SampleTable table = SampleTable.Playing();
        using SKBitmap play = camera.Take(table.Frame);
        Save(play, "table.png");
        table.LookFromRoom();
        using SKBitmap room = camera.Take(table.Frame);
        Save(room, "room.png");
    }
}

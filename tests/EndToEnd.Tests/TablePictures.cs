/*
 * Renders sample tables to PNG files that a person can look through; no pixel is asserted.
 * Pictures sends each SampleTable through one TableCamera, either alone or several at a time
 * through Sheet, and hands every result to Save. Files appear only where the PICTURES variable
 * names a folder, but the drawing runs in either case, so an exception while drawing still fails
 * the test.
 */
using Lumora.Desktop;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.EndToEnd.Tests;

public class TablePictures
{
    internal static void Save(SKBitmap picture, string name)
    {
        string? folder = Environment.GetEnvironmentVariable("PICTURES");
        if (folder == null) return;
        Directory.CreateDirectory(folder);
        using SKData data = picture.Encode(SKEncodedImageFormat.Png, 90);
        using FileStream file = File.Create(Path.Combine(folder, name));
        data.SaveTo(file);
    }

    private static SKBitmap Sheet(TableCamera camera, int columns, SKRect crop, params SampleTable[] tables)
    {
        // The cell keeps the shape of the crop: with 4 columns and a crop of 480 x 270 it is 400 x
        // 225.
        int width = 1600 / columns, height = (int)(width * crop.Height / crop.Width);
        // Rows are rounded up, so 5 tables in 4 columns would get (5 + 3) / 4 = 2 rows.
        var sheet = new SKBitmap(width * columns, height * ((tables.Length + columns - 1) / columns));
        using var canvas = new SKCanvas(sheet);
        for (int i = 0; i < tables.Length; i++)
        {
            using SKBitmap picture = camera.Take(tables[i].Frame);
            canvas.DrawBitmap(picture, crop, SKRect.Create(i % columns * width, i / columns * height, width, height), new SKSamplingOptions(SKCubicResampler.Mitchell));
        }
        // The caller owns the sheet and disposes it.
        return sheet;
    }

    private static SampleTable With(Action<SampleTable> act, SampleTable? table = null)
    {
        table ??= SampleTable.Playing();
        act(table);
        return table;
    }

    [Fact]
    public void Pictures()
    {
        using var camera = new TableCamera();
        SampleTable table = SampleTable.Playing();
        using SKBitmap play = camera.Take(table.Frame);
        Save(play, "table.png");
        // This changes the table that was just taken, so the view from the seat has to be taken
        // first.
        table.LookFromRoom();
        using SKBitmap room = camera.Take(table.Frame);
        Save(room, "room.png");

        var whole = new SKRect(0, 0, 1280, 720);
        using SKBitmap arms = Sheet(camera, 2, whole,
            With(t => { t.Frame.OwnTiles.RemoveAt(10); SampleArms.Draw(t, .20f, 0); }),
            With(t => SampleArms.Discard(t, Seat.Right, "ss001", .44f, 1)),
            With(t => SampleArms.Discard(t, Seat.Top, "ss001", .43f, 0)),
            With(t => SampleArms.LayOpen(t, Seat.Left, .90f, 1)));
        Save(arms, "arms.png");

        // There are six cloths for skins 0 to 4, so the sixth cloth, "clouds", is shown with skin
        // 0 again.
        string[] cloths = ["bamboo", "lattice", "plum", "sea", "ink", "clouds"];
        using SKBitmap skins = Sheet(camera, 3, whole, [.. cloths.Select((cloth, i) => With(t => (t.Frame.Cloth, t.Frame.Skin) = (cloth, (TileSkin)(i % 5))))]);
        Save(skins, "skins.png");

        float[] times = [.14f, .40f, .86f, .98f, 1.12f, 1.34f, 1.50f, 2.2f];
        using SKBitmap dice = Sheet(camera, 4, new SKRect(400, 160, 880, 430), [.. times.Select(time => With(t => SampleArms.Throw(t, Seat.Right, time, 1)))]);
        Save(dice, "dice.png");
    }
}

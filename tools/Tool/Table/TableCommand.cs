/*
 * Draws named pictures of sample tables and writes each as a PNG. Run walks the list from Sheets,
 * which pairs a name with a function, so only the sheets whose name matches are drawn. Most of
 * these functions build fresh tables through With, have one TableCamera photograph them, and let
 * Compose scale the pictures into a grid. Effect does the same for one clip at twelve times.
 * Bitmaps are handed on: Compose disposes the pictures it is given, and Run disposes the finished
 * sheet.
 */
using System.Numerics;
using Lumora.Desktop;
using Lumora.Engine.Art;
using Lumora.Engine.Effects;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Tool.Table;

/// <summary>Renders contact sheets of the 3D world: the table, its cloths, arms, dice, and every effect over time.</summary>
static class TableCommand
{
    const int Width = 1600;
    static readonly SKRect Whole = new(0, 0, 1280, 720);

    public static int Run(Options options)
    {
        string? word = options.TakeWord();
        string folder = options.Text("out") ?? ".";
        options.End();
        Directory.CreateDirectory(folder);
        using var camera = new TableCamera();
        int made = 0;
        // Without a word every sheet is made. A word is looked for anywhere in the name and in any
        // case, so it can select several sheets.
        foreach (var (name, draw) in Sheets())
        {
            if (word != null && !name.Contains(word, StringComparison.OrdinalIgnoreCase))
                continue;
            string file = Path.Combine(folder, $"table-{name}.png");
            using SKBitmap sheet = draw(camera);
            using SKData data = sheet.Encode(SKEncodedImageFormat.Png, 90);
            File.WriteAllBytes(file, data.ToArray());
            Console.WriteLine(file);
            made++;
        }
        // A word that matches nothing is an error that lists the valid names; listing them draws
        // nothing, as the functions are not called.
        return made > 0
            ? 0
            : throw new ArgumentException(
                $"No sheet has \"{word}\" in its name. There are: {string.Join(", ", Sheets().Select(s => s.Name))}."
            );
    }

    static IEnumerable<(string Name, Func<TableCamera, SKBitmap> Draw)> Sheets()
    {
        yield return ("play", camera => camera.Take(SampleTable.Playing().Frame));
        yield return ("room", camera => camera.Take(With(table => table.LookFromRoom()).Frame));
        yield return (
            "tints",
            camera =>
                camera.Take(
                    SampleTable
                        .Playing(
                            i =>
                                i < 3 ? SampleTable.Masked
                                : i == 7 ? SampleTable.Selected
                                : SampleTable.Normal,
                            raised: 5
                        )
                        .Frame
                )
        );
        yield return (
            "cloths",
            camera =>
                Sheet(
                    camera,
                    3,
                    Whole,
                    new[] { "clouds", "bamboo", "lattice", "plum", "sea", "ink" }.Select(
                        (cloth, i) => With(table => (table.Frame.Cloth, table.Frame.Skin) = (cloth, (TileSkin)(i % 5)))
                    )
                )
        );
        yield return (
            "arms",
            camera =>
                Sheet(
                    camera,
                    2,
                    Whole,
                    [
                        With(table =>
                        {
                            // Playing gives the player eleven tiles, so index 10 is the drawn one,
                            // standing apart at the end of the row.
                            table.Frame.OwnTiles.RemoveAt(10);
                            SampleArms.Draw(table, .20f, ArmKind.Woman);
                        }),
                        With(table => SampleArms.Discard(table, Seat.Right, "ss001", .44f, ArmKind.Man)),
                        With(table => SampleArms.Discard(table, Seat.Top, "ss001", .43f, ArmKind.Woman)),
                        With(table => SampleArms.LayOpen(table, Seat.Left, .90f, ArmKind.Man)),
                    ]
                )
        );
        yield return (
            "dice",
            camera =>
                Sheet(
                    camera,
                    4,
                    new SKRect(400, 160, 880, 430),
                    new[] { .14f, .40f, .86f, .98f, 1.12f, 1.34f, 1.50f, 2.2f }.Select(time =>
                        With(table => SampleArms.Throw(table, Seat.Right, time, ArmKind.Man))
                    )
                )
        );
        // The clip variable is new in each round of the loop, so each function keeps its own clip
        // although it is called later.
        foreach (string name in ClipSet.Table.Names)
            if (ClipSet.Table[name] is { IsEffect: true } clip)
                yield return (name, camera => Effect(camera, clip));
    }

    /// <summary>
    /// Starts from a new table each time, so that changes made for one picture do not show in the
    /// next.
    /// </summary>
    static SampleTable With(Action<SampleTable> act)
    {
        SampleTable table = SampleTable.Playing();
        act(table);
        return table;
    }

    static SKBitmap Sheet(TableCamera camera, int columns, SKRect part, IEnumerable<SampleTable> tables) =>
        Compose(columns, part, [.. tables.Select(table => camera.Take(table.Frame))]);

    /// <summary>
    /// Takes over the pictures: each is disposed once drawn, and callers must not use them
    /// afterwards.
    /// </summary>
    static SKBitmap Compose(int columns, SKRect part, SKBitmap[] pictures)
    {
        // Keeps the shape of the part. Four columns of a 480 by 270 part give cells of 400 by 225;
        // three columns give 533, so that sheet is 1599 wide, not 1600.
        int width = Width / columns,
            height = (int)(width * part.Height / part.Width);
        // Rounds the rows up, so that a last row that is not full still gets its space: 12
        // pictures in 4 columns give (12 + 3) / 4 = 3.
        var sheet = new SKBitmap(width * columns, height * ((pictures.Length + columns - 1) / columns));
        using var canvas = new SKCanvas(sheet);
        for (int i = 0; i < pictures.Length; i++)
        {
            canvas.DrawBitmap(
                pictures[i],
                part,
                SKRect.Create(i % columns * width, i / columns * height, width, height),
                new SKSamplingOptions(SKCubicResampler.Mitchell)
            );
            pictures[i].Dispose();
        }
        return sheet;
    }

    /// <summary>Twelve moments from the beginning to the end.</summary>
    static SKBitmap Effect(TableCamera camera, Clip clip)
    {
        const int moments = 12;
        using var art = new ArtLibrary(Game.Assets, Console.Error.WriteLine);
        var painter = new EffectPainter { Art = art };
        SampleTable table = SampleTable.Playing();
        // Decides the crop below. Effects that stay at the tile are cut out closely; wind, rain
        // and clips with flat, word or flight parts need the whole screen.
        bool onTile =
            clip.Name is not ("wind" or "rain") && clip.Parts.All(part => !part.Is("flat") && part.Kind is not ("word" or "flight"));
        var place = new EffectPlace(table.Frame.Lens(new(1280, 720)))
        {
            // Place 10 is the last tile in Front's river on this table. Its top is at .05564, so
            // .06 puts a hanging clip just above it.
            At = SampleTable.River(Seat.Front, 10) with { Y = clip.Hangs ? .06f : 0 },
            Spot = clip.Name == "coins" ? new(42, 560) : new(640, 320),
            Sources = [new(56, 125), new(1224, 125), new(906, 34)],
        };
        var pictures = Enumerable
            .Range(0, moments)
            .Select(i =>
            {
                // Takes the middle of each of twelve equal slices: the first picture is at 1/24 of
                // the length and the last at 23/24, both after the wait.
                float time = clip.Wait + clip.Length * (i + .5f) / moments;
                return camera.Take(table.Frame, canvas => painter.Draw(canvas, clip, time, place));
            });
        // The pictures are drawn only here, when the sequence is spread into an array. This must
        // happen before the method returns, because art is disposed then.
        return Compose(4, onTile ? SKRect.Create(440, 250, 480, 270) : Whole, [.. pictures]);
    }
}

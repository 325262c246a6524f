using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Nodes;
using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>
/// All pictures of the game by name. A name is the file of a vector picture ("button-primary", "icon/settings@light"),
/// or a line in a sprite table that says how to make it; folders before a name ("Texture/OverTips/…") do not matter.
/// Reading may happen on a worker (<see cref="Warm"/>), drawing on one thread.
/// </summary>
public sealed class ArtLibrary : IDisposable
{
    internal static readonly JsonDocumentOptions Commented = new()
    {
        CommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        AllowDuplicateProperties = false,
    };

    readonly string folder;
    readonly Action<string> logError;
    readonly Dictionary<string, string> files = new(StringComparer.Ordinal);
    readonly ConcurrentDictionary<string, Sprite> sprites = new(StringComparer.Ordinal);
    readonly Dictionary<(string, char), Sprite?> glyphs = [];
    readonly HashSet<string> unknownFigures = [];
    readonly Dictionary<string, JsonNode?> pieces = [];
    readonly Recipes recipes;
    readonly SKRoundRect rounded = new();
    Lazy<FigureBook> figures;
    IReadOnlyDictionary<string, CarriedFile> replaced = new Dictionary<string, CarriedFile>();
    float scale = 1;

    public ArtLibrary(string assetsFolder, Action<string> logError)
    {
        this.logError = logError;
        folder = Path.Combine(assetsFolder, "art");
        var names = new UniqueNames("sprite");
        foreach (var pictures in Directory.GetDirectories(folder))
            AddPictures(
                pictures,
                Path.GetFileName(pictures) switch
                {
                    "icons" => "icon/",
                    "scenes" => "scene/",
                    _ => "",
                },
                names
            );
        AddPictures(Path.Combine(assetsFolder, "table", "faces"), "ink/", names);
        Tokens = new(Json("tokens"));
        Fonts = new(Path.Combine(assetsFolder, "fonts"), logError);
        Words = new(this, Json("words"));
        recipes = new(this, new SpriteTables(Path.Combine(folder, "sprites"), names));
        figures = new(() => ReadFigures([]));
    }

    /// <summary>Device pixels per design unit. Set it when the window is resized: sprites are then rasterised again as they are drawn.</summary>
    public float Scale
    {
        get => scale;
        set
        {
            if (value <= 0 || value == scale)
                return;
            scale = value;
            Rasters.Budget = RasterBudget(scale);
            Forget();
        }
    }

    public Tokens Tokens { get; }

    public Fonts Fonts { get; }

    public Words Words { get; }

    internal RasterCache Rasters { get; } = new() { Budget = RasterBudget(1) };

    /// <summary>The memory used by all cached sprite bitmaps.</summary>
    public long HeldBytes => Rasters.Bytes;

    /// <summary>The sprite of that name. An unknown name gives a labelled placeholder and is logged once.</summary>
    public Sprite Get(string name) => sprites.TryGetValue(name, out var sprite) ? sprite : Enter(name);

    public bool Has(string name) => sprites.TryGetValue(name, out var sprite) ? !sprite.Missing : Find(name) != null;

    /// <summary>One character of a bitmap font ("win_score", "num_y"), or null when the font lacks it.</summary>
    public Sprite? Glyph(string set, char sign)
    {
        if (glyphs.TryGetValue((set, sign), out var glyph))
            return glyph;
        return glyphs[(set, sign)] = Has(set + sign) ? Get(set + sign) : null;
    }

    /// <summary>A figure with clips ("Spines/GameEnd/GameEnd"; folders do not matter), or null with a line in the log.</summary>
    public Puppet? Puppet(string name)
    {
        name = name[(name.LastIndexOf('/') + 1)..];
        if (figures.Value.Find(name) is { } figure)
            return new(this, figures.Value, figure);
        if (unknownFigures.Add(name))
            logError($"No figure is called \"{name}\".");
        return null;
    }

    /// <summary>The names of all figures.</summary>
    public IEnumerable<string> Figures => figures.Value.Names;

    /// <summary>A background that moves: "login", "lobby" or "new-year".</summary>
    public Scenery Scene(string name, int onlyLayer = -1, SceneryPart part = SceneryPart.All) => new(this, name, onlyLayer, part);

    /// <summary>Those of the names that have no sprite.</summary>
    public IReadOnlyList<string> MissingAmong(IEnumerable<string> names) => [.. names.Distinct().Where(n => !Has(n))];

    /// <summary>Every name that has its own file or table entry; wildcard patterns are not expanded.</summary>
    public IEnumerable<string> Names => files.Keys.Concat(recipes.Names);

    /// <summary>Loads and rasterises sprites ahead of their first use; may run on a worker thread.</summary>
    public void Warm(IEnumerable<string> names)
    {
        foreach (var name in names)
            if (Has(name))
                Get(name).Warm();
    }

    /// <summary>Call it once for each scene change: releases the pixels of sprites that the last two scenes did not draw.</summary>
    public void UnloadUnused() => Rasters.Sweep();

    /// <summary>Call it after each drawn frame: sprites that have left the screen may then be evicted.</summary>
    public void EndFrame() => Rasters.EndFrame();

    public void Dispose() => Forget();

    internal FigureBook ReadFigures(IEnumerable<CarriedFile> carried) => new(Path.Combine(folder, "clips"), carried);

    /// <summary>Shows these pictures, by sprite name, and these figures instead of the built-in ones. Earlier replacements end.</summary>
    internal void Replace(IReadOnlyDictionary<string, CarriedFile> pictures, IReadOnlyList<CarriedFile> figureFiles)
    {
        replaced = pictures;
        figures = new(() => ReadFigures(figureFiles));
        glyphs.Clear();
        // Rebuild every sprite, since recipes compose sprites from other sprites and from the fonts.
        foreach (var (name, sprite) in sprites)
            if (!sprite.Missing && Find(name) is { } make)
                sprite.Remake(make);
            else
                sprites.TryRemove(name, out _);
        Forget();
    }

    /// <summary>
    /// The scale to rasterise at for a given on-screen scale. Small changes, such as a button press, reuse the screen scale's bitmap;
    /// only much larger or smaller sizes get their own.
    /// </summary>
    internal float RasterScale(float onScreen)
    {
        var part = onScreen / scale;
        return scale
            * (
                part <= 0.5f ? 0.5f
                : part <= 1.12f ? 1
                : part <= 1.5f ? 1.5f
                : part <= 2.2f ? 2
                : 4
            );
    }

    /// <summary>
    /// The bitmap cache's size in bytes: about nine full screens. With three, a window that was opened again was rasterised again, which
    /// held up its first frame.
    /// </summary>
    static long RasterBudget(float scale) => (long)Math.Clamp(32 * scale * scale, 10, 160) << 20;

    void Forget() => Rasters.Clear();

    internal SKRoundRect Rounded(SKRect box, float radius)
    {
        rounded.SetRect(box, radius, radius);
        return rounded;
    }

    internal JsonNode Json(string name) => ReadJson(Path.Combine(folder, name + ".json"));

    internal static JsonNode ReadJson(string path)
    {
        try
        {
            return JsonNode.Parse(File.ReadAllText(path), documentOptions: Commented)!;
        }
        catch (Exception e) when (e is IOException or JsonException)
        {
            throw new InvalidDataException($"{Path.GetFileName(path)}: {e.Message}", e);
        }
    }

    /// <summary>Registers a folder's SVG files, and their padding and nine-slice margins if it has a pieces.json.</summary>
    void AddPictures(string directory, string prefix, UniqueNames names)
    {
        foreach (var file in Directory.EnumerateFiles(directory, "*.svg"))
        {
            var name = prefix + Path.GetFileNameWithoutExtension(file);
            names.Add(name, file);
            files[name] = file;
        }
        var table = Path.Combine(directory, "pieces.json");
        if (!File.Exists(table))
            return;
        foreach (var (name, cut) in ReadJson(table).AsObject())
        {
            if (!File.Exists(Path.Combine(directory, name + ".svg")))
                throw new InvalidDataException($"{Path.GetFileName(directory)}/pieces.json: there is no {name}.svg in this folder.");
            pieces[prefix + name] = cut;
        }
    }

    Sprite Enter(string name)
    {
        if (Find(name) is { } make)
            return sprites.GetOrAdd(name, new Sprite(this, name, make));
        var missing = new Sprite(this, name, () => MissingMark(name), missing: true);
        if (sprites.TryAdd(name, missing))
            logError($"No art answers the sprite name \"{name}\".");
        return sprites[name];
    }

    Func<Drawing>? Find(string name)
    {
        if (Reader(name) is { } read)
            return () => Piece(name, read(null));
        if (
            name.StartsWith("icon/", StringComparison.Ordinal)
            && name.IndexOf('@') is var at and > 0
            && Reader(name[..at]) is { } readIcon
            && Tokens.TryPair(name[(at + 1)..], out var colours)
        )
            return () => Drawing.Of(readIcon(colours));
        return recipes.Find(name) ?? (name.LastIndexOf('/') is var slash and > 0 ? Find(name[(slash + 1)..]) : null);
    }

    Func<IconColours?, SKPicture>? Reader(string name) =>
        replaced.TryGetValue(name, out var carried) ? colours => VectorPicture.Read(carried, colours)
        : files.TryGetValue(name, out var file) ? colours => VectorPicture.Read(file, colours)
        : null;

    Drawing Piece(string name, SKPicture picture)
    {
        var cut = pieces.GetValueOrDefault(name);
        return Drawing.Of(picture, Margins.Read(cut?["pad"]), Margins.Read(cut?["slice"]), Margins.Read(cut?["inside"]));
    }

    /// <summary>The placeholder for a missing sprite: a magenta cross with the requested name.</summary>
    Drawing MissingMark(string name) =>
        Drawing.Record(
            new(96, 96),
            c =>
            {
                using var paint = new SKPaint { IsAntialias = true, Color = SKColors.Magenta.WithAlpha(70) };
                c.DrawRect(0, 0, 96, 96, paint);
                paint.Color = SKColors.Magenta;
                paint.Style = SKPaintStyle.Stroke;
                paint.StrokeWidth = 3;
                c.DrawRect(1.5f, 1.5f, 93, 93, paint);
                c.DrawLine(0, 0, 96, 96, paint);
                c.DrawLine(96, 0, 0, 96, paint);
                using var letters = Words.Outline(Fonts, FontKind.Bold, name, 20, 0, out var width);
                var fit = MathF.Min(1, 90 / width);
                c.Translate(48, 48);
                c.Scale(fit);
                paint.Color = SKColors.White;
                paint.StrokeWidth = 6;
                c.DrawPath(letters, paint);
                paint.Color = SKColors.Black;
                paint.Style = SKPaintStyle.Fill;
                c.DrawPath(letters, paint);
            }
        );
}

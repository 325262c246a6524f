using System.Xml.Linq;
using Lumora.Engine.Art;
using Lumora.Engine.Effects;
using Lumora.Engine.Ui;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Engine;

/// <summary>
/// Puts the pictures, figures, effects, fonts and templates of downloaded bundles in place of the built-in ones, for the whole
/// game. Most of them are asked for by name and not through their bundle, so opening the bundle would not be enough.
/// </summary>
public sealed class BundleContent
{
    const string Faces = "ink/";

    readonly Stage stage = Stage.Current;
    Dictionary<string, CarriedFile> pictures = [];
    List<CarriedFile> figures = [];
    Dictionary<FontKind, SKTypeface> fonts = [];
    Dictionary<string, XElement> templates = [];
    ClipSet? clips;
    bool anyReplaced;

    public static BundleContent Current => Stage.Current.Single<BundleContent>();

    public TablePictures Table { get; private set; } = TablePictures.BuiltIn;

    /// <summary>The clips that the table's effects play.</summary>
    public ClipSet Clips => clips ?? ClipSet.Table;

    ArtLibrary Art => stage.Single<FlatWorld>().Art;

    /// <summary>Uses the files of exactly these bundles. One that cannot be read is logged, and the built-in asset stays.</summary>
    public void Use(IEnumerable<Bundle> bundles)
    {
        var carried = bundles
            .SelectMany(bundle => bundle.Files.Select(file => (Bundle: bundle, File: file)))
            .Where(found => Path.GetExtension(found.File.Name) is ".svg" or ".json" or ".otf" or ".xml")
            .ToList();
        if (carried.Count == 0 && !anyReplaced)
            return;
        anyReplaced = carried.Count > 0;
        pictures = [];
        figures = [];
        fonts = [];
        templates = new(StringComparer.OrdinalIgnoreCase);
        clips = null;
        Table = TablePictures.BuiltIn;
        foreach (var (bundle, file) in carried)
        foreach (var asset in bundle.AssetsOf(file.Name).DefaultIfEmpty("art/" + Path.GetFileNameWithoutExtension(file.Name)))
        {
            try
            {
                Take(asset, file);
            }
            catch (Exception e) when (e is not OutOfMemoryException) // the readers expect our own files and may throw anything
            {
                stage.Log.Warn($"{file.Name} of the bundle {bundle.Name} is not used: {e.Message}");
            }
        }
        Art.Fonts.Replace(fonts);
        Art.Replace(pictures, figures);
        var library = stage.Single<TemplateLibrary>();
        library.Files.Replaced = templates;
        library.Forget();
        stage.MarkChanged();
    }

    void Take(string asset, CarriedFile file)
    {
        var slash = asset.IndexOf('/');
        var name = asset[(slash + 1)..];
        switch (asset[..(slash + 1)], Path.GetExtension(file.Name))
        {
            case ("art/", ".svg"):
                VectorPicture.Read(file).Dispose();
                pictures[name] = file;
                if (name.StartsWith(Faces, StringComparison.Ordinal))
                    Table = Table.WithFace(name[Faces.Length..], file);
                break;
            case ("table/", ".svg"):
                VectorPicture.Read(file).Dispose();
                Table = Table.WithTexture(name, file);
                break;
            case ("figure/", ".json"):
                Art.ReadFigures([.. figures, file]).Check();
                figures.Add(file);
                break;
            case ("effect/", ".json"):
                clips = Clips.With(file);
                break;
            case ("font/", ".otf"):
                using (var data = SKData.CreateCopy(file.Content))
                    fonts[Enum.Parse<FontKind>(name, ignoreCase: true)] =
                        SKTypeface.FromData(data) ?? throw new InvalidDataException("It is no font.");
                break;
            case ("ui/", ".xml"):
                if (Templates.FromText(name, file.Text, file.Name) != null)
                    templates[name] = TemplateFiles.Parse(new StringReader(file.Text), file.Name, new())!;
                break;
        }
    }
}

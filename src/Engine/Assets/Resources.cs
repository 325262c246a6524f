using Lumora.Engine.Art;
using Lumora.Engine.Ui;
using SkiaSharp;

namespace Lumora.Engine;

/// <summary>
/// Loads built-in assets by path without extension: a <see cref="Template"/>, <see cref="Sprite"/>, <see cref="Texture"/>,
/// <see cref="SoundClip"/>, or the text or bytes of a file below assets/config. The last path segment is enough, in any letter case.
/// </summary>
public sealed class Resources
{
    readonly Stage stage = Stage.Current;
    readonly Lazy<SoundFiles> sounds;
    readonly Lazy<Dictionary<string, string>> files;

    public Resources()
    {
        sounds = new(() => new(stage.Host.AssetsFolder));
        files = new(FindFiles);
    }

    /// <summary>The asset, or null when the game has none of that kind and name.</summary>
    public static T? Load<T>(string path)
        where T : class => Stage.Current.Single<Resources>().Find(path, typeof(T)) as T;

    internal object? Find(string path, Type kind)
    {
        var name = path[(path.LastIndexOf('/') + 1)..];
        if (kind == typeof(Template))
            return Templates.Has(path) ? Templates.Get(path)
                : Art.Figures.Contains(name) ? FigureAlone(name)
                : null;
        if (kind == typeof(Sprite))
            return Art.Has(path) ? Art.Get(path) : null;
        if (kind == typeof(SoundClip))
            return sounds.Value.Find(path) is { } file ? new SoundClip(name, file) : null;
        if (kind == typeof(Texture))
            return Art.Has(path) ? Drawn(Art.Get(path)) : null;
        if (!files.Value.TryGetValue(name, out var text))
            return null;
        return kind == typeof(string) ? File.ReadAllText(text)
            : kind == typeof(byte[]) ? File.ReadAllBytes(text)
            : throw new ArgumentException($"Resources hold no {kind.Name}");
    }

    ArtLibrary Art => stage.Single<FlatWorld>().Art;

    /// <summary>Wraps a figure in a generated template, so that a figure alone needs no template file.</summary>
    Template? FigureAlone(string name) =>
        stage.Single<TemplateLibrary>().FromText(name, $"<Figure source=\"{name}\"/>", "assets/art/clips");

    /// <summary>Rasterises a sprite at its natural size.</summary>
    static Texture Drawn(Sprite sprite)
    {
        using var surface = SKSurface.Create(
            new SKImageInfo((int)MathF.Ceiling(sprite.Size.Width), (int)MathF.Ceiling(sprite.Size.Height))
        );
        sprite.Draw(surface.Canvas, SKRect.Create(sprite.Size));
        return new(surface.Snapshot());
    }

    Dictionary<string, string> FindFiles()
    {
        var found = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        var folder = Path.Combine(stage.Host.AssetsFolder, "config");
        if (Directory.Exists(folder))
            foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
                found[Path.GetFileNameWithoutExtension(file)] = file;
        return found;
    }
}

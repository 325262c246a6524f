using Lumora.Engine.Art;
using SkiaSharp;

namespace Lumora.Tool;

/// <summary>Renders the dress-up art to the PNG files that the local server hands out.</summary>
static class DressPicturesCommand
{
    const float Scale = 2;

    public static int Run()
    {
        var faults = new List<string>();
        using var art = new ArtLibrary(Game.Assets, faults.Add);
        foreach (var file in Directory.EnumerateFiles(Path.Combine(Game.Assets, "art", "dress-items"), "*.svg"))
        {
            var sprite = art.Get(Path.GetFileNameWithoutExtension(file));
            using var surface = SKSurface.Create(new SKImageInfo((int)(sprite.Size.Width * Scale), (int)(sprite.Size.Height * Scale)));
            surface.Canvas.Scale(Scale);
            sprite.Draw(surface.Canvas, SKRect.Create(sprite.Size));
            using var picture = surface.Snapshot();
            using var png = picture.Encode();
            File.WriteAllBytes(Path.Combine(Game.Assets, "server", "pictures", sprite.Name + ".png"), png.ToArray());
        }
        faults.ForEach(Console.Error.WriteLine);
        return faults.Count == 0 ? 0 : 1;
    }
}

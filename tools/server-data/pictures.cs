/*
 * Renders faces, goods, prizes and the gold gift from the SVGs under assets/art to PNGs in
 * assets/server/pictures. Each drawing keeps its proportions, with its longer side at 160 pixels.
 * The folder of the source is dropped from the name, so file names must differ between people and
 * goods, and a face replaces the one that faces.cs wrote.
 */
#:property PublishAot=false
#:project ../../src/Engine/Engine.csproj
// Draws the small pictures that the server hands out by address: dotnet run tools/server-data/pictures.cs
using Lumora.Engine.Art;
using SkiaSharp;

const int Size = 160;
var root = new DirectoryInfo(Environment.CurrentDirectory);
while (root is not null && !File.Exists(Path.Combine(root.FullName, "Lumora.slnx")))
    root = root.Parent;
var assets = Path.Combine(root?.FullName ?? throw new DirectoryNotFoundException("Run this inside the repository."), "assets");
var target = Directory.CreateDirectory(Path.Combine(assets, "server", "pictures")).FullName;

string[] wanted = ["people/face-*", "goods/item-*", "goods/prize-*", "goods/gift-gold"];
foreach (
    var file in wanted.SelectMany(path =>
        Directory.GetFiles(Path.Combine(assets, "art", Path.GetDirectoryName(path)!), Path.GetFileName(path) + ".svg")
    )
)
{
    using var drawing = VectorPicture.Read(file);
    // A drawing of 100 by 50 gets the scale 1.6 and a picture of 160 by 80.
    var scale = Size / Math.Max(drawing.CullRect.Width, drawing.CullRect.Height);
    using var surface = SKSurface.Create(
        new SKImageInfo((int)Math.Ceiling(drawing.CullRect.Width * scale), (int)Math.Ceiling(drawing.CullRect.Height * scale))
    );
    surface.Canvas.Clear(SKColors.Transparent);
    surface.Canvas.Scale(scale);
    // Applies to the drawing before the scale does, so the offset is in the drawing's own units.
    surface.Canvas.Translate(-drawing.CullRect.Left, -drawing.CullRect.Top);
    surface.Canvas.DrawPicture(drawing);
    using var image = surface.Snapshot();
    using var data = image.Encode(SKEncodedImageFormat.Png, 100);
    File.WriteAllBytes(Path.Combine(target, Path.GetFileNameWithoutExtension(file) + ".png"), data.ToArray());
}

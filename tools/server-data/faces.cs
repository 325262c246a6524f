/*
 * Turns each face SVG in assets/art/people into a 160 by 160 PNG of the same name in
 * assets/server/pictures, passing over face-empty. The assets are found by climbing from the
 * working directory to the folder that holds Lumora.slnx. A drawing that does not load stops the
 * run, and the pictures written before it stay.
 */
#:property PublishAot=false
#:package SkiaSharp
#:package SkiaSharp.NativeAssets.Linux.NoDependencies
#:package Svg.Skia
// Draws the players' faces as the small pictures that the server hands out: dotnet run tools/server-data/faces.cs
using SkiaSharp;
using Svg.Skia;

const int Size = 160;
var root = new DirectoryInfo(Environment.CurrentDirectory);
while (root is not null && !File.Exists(Path.Combine(root.FullName, "Lumora.slnx"))) root = root.Parent;
var assets = Path.Combine(root?.FullName ?? throw new DirectoryNotFoundException("Run this inside the repository."), "assets");
var target = Directory.CreateDirectory(Path.Combine(assets, "server", "pictures")).FullName;

foreach (var file in Directory.GetFiles(Path.Combine(assets, "art", "people"), "face-*.svg"))
{
    var name = Path.GetFileNameWithoutExtension(file);
    if (name is "face-empty") continue;
    using var picture = new SKSvg();
    if (picture.Load(file) is not { } drawing) throw new InvalidDataException(file);
    using var surface = SKSurface.Create(new SKImageInfo(Size, Size));
    surface.Canvas.Clear(SKColors.Transparent);
    // Each axis has its own scale, so a drawing that is not square is stretched to fill the
    // picture.
    surface.Canvas.Scale(Size / drawing.CullRect.Width, Size / drawing.CullRect.Height);
    surface.Canvas.Translate(-drawing.CullRect.Left, -drawing.CullRect.Top);
    surface.Canvas.DrawPicture(drawing);
    using var image = surface.Snapshot();
    using var data = image.Encode(SKEncodedImageFormat.Png, 100);
    File.WriteAllBytes(Path.Combine(target, name + ".png"), data.ToArray());
}

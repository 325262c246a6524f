using Lumora.Engine.Art;
using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>The tile faces and textures of the 3D table: built in, or from a downloaded bundle. Immutable, so any thread may read them.</summary>
public sealed class TablePictures
{
    public static readonly TablePictures BuiltIn = new([]);

    readonly Dictionary<string, CarriedFile> replaced;

    TablePictures(Dictionary<string, CarriedFile> replaced) => this.replaced = replaced;

    /// <param name="name">The name of a file in assets/table/faces, without its extension.</param>
    public SKPicture Face(string name) => Read("faces", name);

    /// <param name="name">The name of a file in assets/table/textures, without its extension.</param>
    public SKPicture Texture(string name) => Read("textures", name);

    internal TablePictures WithFace(string name, CarriedFile file) => With($"faces/{name}", file);

    internal TablePictures WithTexture(string name, CarriedFile file) => With($"textures/{name}", file);

    TablePictures With(string key, CarriedFile file) => new(new(replaced) { [key] = file });

    SKPicture Read(string folder, string name) =>
        replaced.TryGetValue($"{folder}/{name}", out var file)
            ? VectorPicture.Read(file)
            : VectorPicture.Read(WorldFiles.Path("table", folder, name + ".svg"));
}

using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Lumora.Engine.Art;
using Lumora.Engine.Ui;

namespace Lumora.Engine;

/// <summary>
/// An asset bundle: one file whose assets are loaded by name and type. The first line is <see cref="Magic"/>. The second is JSON: "parts"
/// gives the lengths of the embedded files that follow, and "links" names built-in assets that belong to the bundle ("ui/Carnival*",
/// "figure/HuSpine", "audio/*"). A built-in bundle has only these two lines; a downloaded one embeds its files.
/// </summary>
public sealed class Bundle
{
    public const string Magic = "LUMORA BUNDLE 1";

    const string SoundFolder = "audio/";

    readonly Stage stage = Stage.Current;
    readonly Dictionary<string, ReadOnlyMemory<byte>> parts = new(StringComparer.OrdinalIgnoreCase);
    readonly List<string> links;
    readonly List<IDisposable> made = [];

    Bundle(string name, List<string> links)
    {
        Name = name;
        this.links = links;
    }

    public string Name { get; }
    public bool Unloaded { get; private set; }

    /// <summary>The built-in assets that belong to the bundle, each as "kind/name".</summary>
    public IReadOnlyList<string> Links => links;

    /// <summary>The embedded files.</summary>
    public IEnumerable<CarriedFile> Files => parts.Select(part => new CarriedFile(part.Key, part.Value.ToArray()));

    /// <summary>The linked assets that an embedded file of this name replaces: "back.svg" gives "art/ink/back".</summary>
    public IEnumerable<string> AssetsOf(string file)
    {
        var name = Path.GetFileNameWithoutExtension(file);
        return links.Where(link => Fits(link, name)).Select(link => link[..(link.LastIndexOf('/') + 1)] + name);
    }

    /// <summary>The bundle in that file, or null when it is missing or no bundle; the log says why.</summary>
    public static Bundle? Open(string file)
    {
        try
        {
            return Open(File.ReadAllBytes(file), Path.GetFileName(file));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Stage.Current.Log.Warn($"The bundle {file} cannot be read: {e.Message}");
            return null;
        }
    }

    /// <inheritdoc cref="Open(string)"/>
    public static Bundle? Open(byte[] content, string name)
    {
        try
        {
            return Read(content, name);
        }
        catch (Exception e) when (e is InvalidDataException or JsonException or InvalidOperationException or FormatException)
        {
            Stage.Current.Log.Warn($"{name} is no bundle: {e.Message}");
            return null;
        }
    }

    /// <summary>Reads the file in the background. A missing one counts as empty, which is no bundle.</summary>
    public static BundleOpening OpenAsync(string file) =>
        new(File.Exists(file) ? File.ReadAllBytesAsync(file) : Task.FromResult<byte[]>([]), Path.GetFileName(file));

    public static BundleOpening OpenAsync(byte[] content, string name) => new(Task.FromResult(content), name);

    /// <summary>The asset of that file name (folders before it do not matter), or null. Kinds are those of <see cref="Resources"/>.</summary>
    public T? Load<T>(string path)
        where T : class
    {
        if (Unloaded)
            return null;
        var name = path[(path.LastIndexOf('/') + 1)..];
        return (Embedded(name, typeof(T)) ?? Linked(path, name, typeof(T))) as T;
    }

    /// <summary>Loads the asset in a later frame.</summary>
    public AssetLoading<T> LoadAsync<T>(string path)
        where T : class
    {
        var loading = new AssetLoading<T>();
        stage.Post(() => loading.End(Load<T>(path)));
        return loading;
    }

    /// <summary>Closes the bundle and disposes of the assets created from its embedded files.</summary>
    public void Unload()
    {
        Unloaded = true;
        foreach (var asset in made)
            asset.Dispose();
        made.Clear();
        parts.Clear();
    }

    /// <summary>Builds a bundle file, for tools and for a server that distributes bundles.</summary>
    public static byte[] Pack(IEnumerable<(string Name, byte[] Content)> files, params string[] links)
    {
        var all = files.ToArray();
        var index = new JsonObject
        {
            ["parts"] = new JsonObject(all.Select(f => KeyValuePair.Create(f.Name, (JsonNode?)f.Content.Length))),
            ["links"] = new JsonArray([.. links.Select(l => (JsonNode?)l)]),
        };
        var head = Encoding.UTF8.GetBytes($"{Magic}\n{index.ToJsonString()}\n");
        return [.. head, .. all.SelectMany(f => f.Content)];
    }

    static Bundle Read(byte[] content, string name)
    {
        var first = Array.IndexOf(content, (byte)'\n');
        var second = first < 0 ? -1 : Array.IndexOf(content, (byte)'\n', first + 1);
        if (second < 0 || Encoding.UTF8.GetString(content, 0, first).TrimEnd('\r') != Magic)
            throw new InvalidDataException("its first line is not a bundle's");
        using var index = JsonDocument.Parse(content.AsMemory(first + 1, second - first - 1));
        var links = index.RootElement.TryGetProperty("links", out var named)
            ? named.EnumerateArray().Select(l => l.GetString() ?? "").ToList()
            : [];
        var bundle = new Bundle(name, links);
        var at = second + 1;
        if (!index.RootElement.TryGetProperty("parts", out var lengths))
            return bundle;
        foreach (var part in lengths.EnumerateObject())
        {
            var length = part.Value.GetInt32();
            if (length < 0 || length > content.Length - at)
                throw new InvalidDataException($"\"{part.Name}\" reaches beyond the end");
            bundle.parts[part.Name] = content.AsMemory(at, length);
            at += length;
        }
        return bundle;
    }

    object? Embedded(string name, Type kind)
    {
        foreach (var (file, content) in parts)
        {
            if (
                !Path.GetFileNameWithoutExtension(file).Equals(name, StringComparison.OrdinalIgnoreCase)
                && !file.Equals(name, StringComparison.OrdinalIgnoreCase)
            )
                continue;
            if (kind == typeof(byte[]))
                return content.ToArray();
            if (kind == typeof(string))
                return Encoding.UTF8.GetString(content.Span);
            if (kind == typeof(Template) && file.EndsWith(".xml", StringComparison.OrdinalIgnoreCase))
                return stage.Single<TemplateLibrary>().FromText(name, Encoding.UTF8.GetString(content.Span), $"{Name}/{file}");
            if (kind == typeof(Texture) && Texture.FromBytes(content.Span) is { } texture)
            {
                made.Add(texture);
                return texture;
            }
            if (kind == typeof(SoundClip) && file.EndsWith(".ogg", StringComparison.OrdinalIgnoreCase))
                return Unpacked(name, content);
        }
        return null;
    }

    object? Linked(string path, string name, Type kind)
    {
        foreach (var link in links)
            if (Fits(link, name) && (kind == typeof(SoundClip) || !link.StartsWith(SoundFolder, StringComparison.Ordinal)))
                return stage.Single<Resources>().Find(path, kind);
        return null;
    }

    /// <summary>Matches a name against a link: "*", "Carnival*" or a full name. The link's folder is ignored.</summary>
    public static bool Fits(string link, string name)
    {
        var pattern = link.AsSpan(link.LastIndexOf('/') + 1);
        return pattern.EndsWith("*")
            ? name.AsSpan().StartsWith(pattern[..^1], StringComparison.OrdinalIgnoreCase)
            : pattern.Equals(name, StringComparison.OrdinalIgnoreCase);
    }

    /// <summary>Writes an embedded sound to disk, because the audio device plays only files.</summary>
    SoundClip? Unpacked(string name, ReadOnlyMemory<byte> content)
    {
        var file = Path.Combine(
            stage.Host.DataFolder,
            "unpacked",
            Convert.ToHexString(System.Security.Cryptography.SHA256.HashData(content.Span))[..24] + ".ogg"
        );
        try
        {
            if (File.Exists(file))
                return new(name, file);
            WholeFile.Write(file, content.ToArray());
            return new(name, file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            stage.Log.Warn($"The sound {name} cannot be unpacked: {e.Message}");
            return null;
        }
    }
}

/*
 * Builds the JSON text of the bundle list by scanning two folders below the assets folder and
 * describing each file by name, size and two checksums. Make only returns the text; FileIn gives
 * the list's path, and writing it is left to the caller.
 */
using System.Security.Cryptography;

namespace Lumora.Client.Framework;

/// <summary>Makes the built-in list "abUpdateConfig" from the bundles that the local server hands out.</summary>
public static class BundleCatalogue
{
    public static string FileIn(string assets) => Path.Combine(assets, "config", "abUpdateConfig.json");

    /// <summary>The path of a changed bundle; it replaces the one in assets/android on the server only.</summary>
    public static string ChangedIn(string assets) => Path.Combine(assets, "server", "bundles");

    public static string Make(string assets)
    {
        // Ordinal order keeps the text the same whatever order the file system or culture gives.
        var files = new SortedDictionary<string, string>(StringComparer.Ordinal);
        // The changed bundles must come second, since a later file replaces an earlier one of the
        // same relative path. A missing folder is skipped.
        foreach (var folder in new[] { Path.Combine(assets, "android"), ChangedIn(assets) }.Where(Directory.Exists))
        foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            files[Path.GetRelativePath(folder, file).Replace('\\', '/')] = file;
        var entries = string.Join(",\n", files.Select(file => Entry(file.Key, File.ReadAllBytes(file.Value)).ToJsonString()));
        return $$"""[{"platform":"test","resPath":"bundles","isAutoBuild":true,"abList":[{{"\n"}}{{entries}}{{"\n"}}]}]{{"\n"}}""";
    }

    static JsonObject Entry(string name, byte[] content) =>
        new()
        {
            [ABJsonKey.NameKey] = name,
            [ABJsonKey.CrcKey] = Crc32(content),
            [ABJsonKey.MD5Key] = Convert.ToHexString(MD5.HashData(content)),
            [ABJsonKey.SizeKey] = content.Length,
        };

    static uint Crc32(byte[] content)
    {
        // Standard reflected CRC-32: the ASCII text 123456789 gives 0xCBF43926, and empty content
        // gives 0.
        var crc = uint.MaxValue;
        foreach (var value in content)
        {
            crc ^= value;
            for (var bit = 0; bit < 8; bit++)
                crc = (crc >> 1) ^ ((crc & 1) * 0xEDB88320);
        }
        return ~crc;
    }
}

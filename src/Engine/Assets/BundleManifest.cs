using System.Text.Json;

namespace Lumora.Engine;

/// <summary>
/// Lists every bundle with its dependencies in load order. It is the text asset "AssetBundleManifest" of the manifest bundle: {"art3d":
/// [], "window/carnival": ["common_font"]}.
/// </summary>
public sealed class BundleManifest
{
    public const string AssetName = "AssetBundleManifest";

    readonly Dictionary<string, string[]> needs = new(StringComparer.OrdinalIgnoreCase);

    BundleManifest(JsonElement json)
    {
        foreach (var bundle in json.EnumerateObject())
            needs[bundle.Name] = [.. bundle.Value.EnumerateArray().Select(n => n.GetString() ?? "")];
    }

    public IReadOnlyCollection<string> Bundles => needs.Keys;

    public IReadOnlyList<string> NeedsOf(string bundle) => needs.GetValueOrDefault(bundle) ?? [];

    /// <summary>The manifest in that bundle, or null.</summary>
    public static BundleManifest? Of(Bundle bundle)
    {
        if (bundle.Load<string>(AssetName) is not { } text)
            return null;
        try
        {
            using var json = JsonDocument.Parse(text);
            return new(json.RootElement);
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            Stage.Current.Log.Warn($"The manifest of the bundles is damaged: {e.Message}");
            return null;
        }
    }
}

using System.Text.Json;
using System.Text.Json.Serialization;

namespace Lumora.Client.Net;

/// <summary>
/// Reads JSON into records whose fields bear the names of the keys. A missing key leaves what the record began with, an unknown
/// one is passed over, and a value of the wrong kind voids the whole. Digits in a text are a number.
/// </summary>
public static class JsonRecord
{
    static readonly JsonSerializerOptions fields = new()
    {
        IncludeFields = true,
        NumberHandling = JsonNumberHandling.AllowReadingFromString,
    };

    public static T? Read<T>(string? text)
        where T : class
    {
        if (text == null)
            return null;
        try
        {
            return JsonSerializer.Deserialize<T>(text, fields);
        }
        catch (Exception e) when (e is JsonException or NotSupportedException)
        {
            // The message names the place in the record; the text itself may hold secrets.
            Log.Debug($"no {typeof(T).Name}: {e.Message}");
            return null;
        }
    }

    /// <summary>A text as a tree, or none.</summary>
    public static JsonNode? Tree(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return null;
        try
        {
            return JsonNode.Parse(text);
        }
        catch (JsonException e)
        {
            Log.Warn($"no JSON: {e.Message}");
            return null;
        }
    }
}

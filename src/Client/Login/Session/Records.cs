using System.Text.Json;

namespace Lumora.Client.Login;

/// <summary>Fills records from others, and from JSON trees in which any key may be missing.</summary>
static class Records
{
    /// <summary>Copies what both have of a common base.</summary>
    public static void Copy<T>(T from, T to) where T : class
    {
        foreach (var field in typeof(T).GetFields()) field.SetValue(to, field.GetValue(from));
    }

    public static bool Has(this JsonNode? node, string key) => node is JsonObject record && record[key] != null;

    /// <summary>A number, also one that comes as a text of digits; what is neither leaves the old value.</summary>
    public static long Long(this JsonNode? node, string key, long old) => (node as JsonObject)?[key] is JsonValue value
        ? value.GetValueKind() switch
        {
            JsonValueKind.Number => (long)value.GetValue<double>(),
            JsonValueKind.String when long.TryParse(value.GetValue<string>(), out var number) => number,
            _ => old,
        }
        : old;

    public static int Int(this JsonNode? node, string key, int old) => (int)Math.Clamp(node.Long(key, old), int.MinValue, int.MaxValue);
    public static string Words(this JsonNode? node, string key, string old) => (node as JsonObject)?[key]?.ToString() ?? old;
}

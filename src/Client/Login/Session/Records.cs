using System.Globalization;

namespace Lumora.Client.Login;

/// <summary>Fills records from others, and from JSON trees in which any key may be missing.</summary>
static class Records
{
    /// <summary>Copies what both have of a common base.</summary>
    public static void Copy<T>(T from, T to)
        where T : class
    {
        foreach (var field in typeof(T).GetFields())
            field.SetValue(to, field.GetValue(from));
    }

    public static bool Has(this JsonNode? node, string key) => node is JsonObject record && record[key] != null;

    /// <summary>A number, also one that comes as a text of digits; what is neither leaves the old value.</summary>
    public static long Long(this JsonNode? node, string key, long old) =>
        (node as JsonObject)?[key] is not JsonValue value ? old
        : long.TryParse(value.ToString(), NumberStyles.Integer, CultureInfo.InvariantCulture, out var whole) ? whole
        : double.TryParse(value.ToString(), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? (long)number
        : old;

    public static int Int(this JsonNode? node, string key, int old) => (int)Math.Clamp(node.Long(key, old), int.MinValue, int.MaxValue);

    public static string Words(this JsonNode? node, string key, string old) => (node as JsonObject)?[key]?.ToString() ?? old;
}

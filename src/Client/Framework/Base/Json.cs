using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Lumora.Client.Framework;

/// <summary>
/// The client's one way to read JSON: <c>Json.Parse(body).Get("data").Int("coin")</c>. Nothing here throws, and every call accepts
/// null. A missing value gives the fallback; so does a value of the wrong kind, with a warning in the log.
/// </summary>
public static class Json
{
    static readonly JsonSerializerOptions recordOptions = new()
    {
        IncludeFields = true,
        NumberHandling = JsonNumberHandling.AllowReadingFromString,
    };

    // A repeated key would otherwise pass the parser and throw at the first look into its object.
    static readonly JsonDocumentOptions treeOptions = new() { AllowDuplicateProperties = false };

    // Some values are read in every frame: each is reported once.
    static readonly ConditionalWeakTable<JsonNode, object?> reported = [];

    static readonly JsonSerializerOptions plainOptions = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    // ---- whole texts ----

    /// <summary>The JSON text with Chinese characters and the like as they are, not as "\u" escapes.</summary>
    public static string ToPlainText(this JsonNode node) => node.ToJsonString(plainOptions);

    /// <summary>Parses a text, such as the body of an event. Null when it is no string, is empty or is not JSON.</summary>
    public static JsonNode? Parse(object? text)
    {
        if (text is not string { Length: > 0 } json)
            return null;
        try
        {
#pragma warning disable RS0030 // The one call of the parser.
            var tree = JsonNode.Parse(json, documentOptions: treeOptions);
#pragma warning restore RS0030
            // Half a surrogate pair passes the parser too, and throws only when its string is read.
            if (json.Contains("\\ud") || json.Contains("\\uD"))
                tree?.ToJsonString();
            return tree;
        }
        catch (Exception e) when (e is JsonException or ArgumentException or InvalidOperationException)
        {
            Log.Warn($"no JSON: {e.Message}");
            return null;
        }
    }

    /// <summary>
    /// The same for a text that some servers escape once more. One that is not escaped is left alone: unescaping it would break a quote
    /// inside one of its strings.
    /// </summary>
    public static JsonNode? ParseEscaped(string text) =>
        Parse(text.StartsWith("{\"", StringComparison.Ordinal) ? text : App.StringUtils.UnescapeStr(text));

    /// <summary>
    /// Parses a text into a record whose fields are named like the keys. A missing key keeps the field's initial value and an
    /// unknown key is ignored. A record is never half filled: one value of the wrong kind makes the result null.
    /// </summary>
#pragma warning disable RS0030 // The only calls of the deserializer.
    public static T? Parse<T>(object? text)
        where T : class => text is string { Length: > 0 } json ? Read(() => JsonSerializer.Deserialize<T>(json, recordOptions)) : null;

    /// <summary>The same for a part of a tree, which can also stay a tree.</summary>
    public static T? To<T>(JsonNode node)
        where T : class => node as T ?? Read(() => node.Deserialize<T>(recordOptions));
#pragma warning restore RS0030

    static T? Read<T>(Func<T?> deserialize)
        where T : class
    {
        try
        {
            return deserialize();
        }
        catch (Exception e) when (e is JsonException or NotSupportedException or ArgumentException)
        {
            // The message names the place in the record; the text itself may hold secrets.
            Log.Warn($"no {typeof(T).Name}: {e.Message}");
            return null;
        }
    }

    // ---- members of an object ----

    /// <summary>The member, of any kind. Use it instead of <c>node[key]</c>, which throws when the node is no object.</summary>
    public static JsonNode? Get(this JsonNode? node, string key) =>
        node is JsonObject members ? members[key] : Fallback<JsonNode?>(node, "an object", null);

    /// <summary>True when the member is there and is not null.</summary>
    public static bool Has(this JsonNode? node, string key) => node.Get(key) != null;

    public static int Int(this JsonNode? node, string key, int fallback = 0) => node.Get(key).AsInt(fallback);

    public static long Long(this JsonNode? node, string key, long fallback = 0) => node.Get(key).AsLong(fallback);

    public static double Double(this JsonNode? node, string key, double fallback = 0) => node.Get(key).AsDouble(fallback);

    public static bool Bool(this JsonNode? node, string key, bool fallback = false) => node.Get(key).AsBool(fallback);

    /// <summary>A string as it is, any other value as its JSON text.</summary>
    public static string Text(this JsonNode? node, string key, string fallback = "") => node.Get(key)?.ToString() ?? fallback;

    /// <summary>The member when it is an object, else null.</summary>
    public static JsonObject? Object(this JsonNode? node, string key) =>
        node.Get(key) as JsonObject ?? Fallback<JsonObject?>(node.Get(key), "an object", null);

    /// <summary>The items of an array member, without nulls; empty when there is no such array.</summary>
    public static IReadOnlyList<JsonNode> Items(this JsonNode? node, string key) => node.Get(key).Items();

    /// <summary>The first item of an array member: many configurations are a table of one row.</summary>
    public static JsonNode? FirstItem(this JsonNode? node, string key) => node.Items(key) is [var first, ..] ? first : null;

    // ---- the node itself ----

    public static IReadOnlyList<JsonNode> Items(this JsonNode? node) =>
        node is JsonArray items ? [.. items.OfType<JsonNode>()] : Fallback<IReadOnlyList<JsonNode>>(node, "an array", []);

    /// <summary>As <see cref="AsLong"/>, held within the range of an int.</summary>
    public static int AsInt(this JsonNode? node, int fallback = 0) => (int)Math.Clamp(node.AsLong(fallback), int.MinValue, int.MaxValue);

    /// <summary>A number, or a string that spells one; a fraction is cut off.</summary>
    public static long AsLong(this JsonNode? node, long fallback = 0) =>
        // Whole numbers do not go through a double, which would round a large id.
        node is JsonValue
        && long.TryParse(node.ToString(), NumberStyles.Integer, CultureInfo.InvariantCulture, out var whole)
            ? whole
        : NumberOf(node) is { } number ? (long)number
        : Fallback(node, "a number", fallback);

    public static double AsDouble(this JsonNode? node, double fallback = 0) => NumberOf(node) ?? Fallback(node, "a number", fallback);

    /// <summary>True or false, also as a string; a number is true unless it is 0.</summary>
    public static bool AsBool(this JsonNode? node, bool fallback = false) =>
        node is JsonValue && bool.TryParse(node.ToString(), out var flag) ? flag
        : NumberOf(node) is { } number ? number != 0
        : Fallback(node, "true or false", fallback);

    /// <summary>
    /// Checks the JSON kind, for the few values that are valid in one kind only (such as a number that must not be a string).
    /// </summary>
    public static bool Is(this JsonNode? node, JsonValueKind kind) => node?.GetValueKind() == kind;

    static double? NumberOf(JsonNode? node) =>
        node is JsonValue
        && double.TryParse(node.ToString(), NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
        && double.IsFinite(number)
            ? number
            : null;

    static T Fallback<T>(JsonNode? found, string expected, T fallback)
    {
        // Log only the path and the kind: the value may be a secret.
        if (found != null && reported.TryAdd(found, null))
            Log.Warn($"JSON at {found.GetPath()}: expected {expected}, found {found.GetValueKind()}");
        return fallback;
    }
}

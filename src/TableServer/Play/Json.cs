using System.Text.Json.Nodes;

namespace Lumora.TableServer.Play;

/// <summary>JSON helpers that read room settings alike, whether they come from a file, a request or code.</summary>
static class Json
{
    public static int Int(this JsonObject from, string key, int otherwise = 0) =>
        from[key] switch
        {
            null => otherwise,
            JsonValue value when value.TryGetValue(out int number) => number,
            JsonValue value when value.TryGetValue(out bool flag) => flag ? 1 : 0,
            JsonValue value when value.TryGetValue(out double number) => (int)number,
            _ => otherwise,
        };

    public static JsonObject Copy(this JsonObject from) => from.DeepClone().AsObject();
}

/*
 * Turns messages into JSON text and back by walking their fields through MessageField. Format
 * calls Write, which recurses through messages, maps and lists and leaves other values to
 * protobuf's JsonFormatter. Parse builds a node tree, and Read recurses through it by the declared
 * types of the fields, ending in ReadScalar. Default values are left out when writing, so a field
 * missing from the text keeps its default when read.
 */
using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Text.Json.Nodes;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Protocol;

/// <summary>
/// Messages as protocol JSON. The text is that of a message's <c>ToString</c>, but no descriptor is built (see <see cref="MessageField"/>).
/// </summary>
public static class MessageJson
{
    /// <param name="isSecret">Selects, by name, the string fields that are written as "***".</param>
    public static string Format(IMessage message, Predicate<string>? isSecret = null)
    {
        var text = new StringWriter(CultureInfo.InvariantCulture);
        Write(text, message, isSecret);
        return text.ToString();
    }

    /// <exception cref="FormatException">A key is no field of its message, or a value does not fit its field.</exception>
    public static T Parse<T>(string json)
        where T : IMessage => (T)Read(typeof(T), JsonNode.Parse(json) ?? new JsonObject());

    static void Write(TextWriter text, object value, Predicate<string>? isSecret)
    {
        // Each recursive call has its own count, so nested values begin their separators anew: a
        // list of 2 and 3 becomes "[ 2, 3 ]", and an empty one "[ ]".
        var count = 0;
        switch (value)
        {
            case IMessage message:
                text.Write('{');
                foreach (var field in MessageField.All(message.GetType()))
                    if (field.GetValue(message) is { } member && !IsDefault(member))
                        WriteItem(field.JsonName, member is string && isSecret?.Invoke(field.JsonName) == true ? "***" : member);
                text.Write(" }");
                break;
            case IDictionary map:
                text.Write('{');
                // Boolean keys are spelled out because .NET's ToString would give "True", while
                // JSON uses "true".
                foreach (DictionaryEntry entry in map)
                    WriteItem(entry.Key is bool flag ? (flag ? "true" : "false") : entry.Key.ToString(), entry.Value!);
                text.Write(" }");
                break;
            case IList list:
                text.Write('[');
                foreach (var item in list)
                    WriteItem(null, item);
                text.Write(" ]");
                break;
            default:
                JsonFormatter.Default.WriteValue(text, value);
                break;
        }

        void WriteItem(string? key, object item)
        {
            text.Write(count++ == 0 ? " " : ", ");
            if (key != null)
            {
                JsonFormatter.Default.WriteValue(text, key);
                text.Write(": ");
            }
            Write(text, item, isSecret);
        }
    }

    /// <summary>
    /// A boxed enum matches none of the number constants, so it needs its own test. A submessage
    /// that is set but empty is no default and is written as "{ }".
    /// </summary>
    static bool IsDefault(object value) =>
        value is 0 or 0L or 0u or 0ul or false or "" or ByteString { IsEmpty: true } or ICollection { Count: 0 }
        || value is Enum && Convert.ToInt32(value) == 0;

    static object Read(Type type, JsonNode node)
    {
        if (!type.IsAssignableTo(typeof(IMessage)))
            return node is JsonValue
                ? ReadScalar(type, node.ToString())
                : throw new FormatException($"{node.GetPath()} is no {type.Name}.");
        var message = (IMessage)Activator.CreateInstance(type)!;
        foreach (var (key, member) in node as JsonObject ?? throw new FormatException($"{node.GetPath()} is no object."))
        {
            // Both spellings are accepted, so "Res_Gate_Tick" and "ResGateTick" find the same
            // field.
            var field =
                MessageField.All(type).FirstOrDefault(field => field.Name == key || field.JsonName == key)
                ?? throw new FormatException($"{type.Name} has no field {key}.");
            // The new message already holds its empty lists and maps, so their current value tells
            // the kind of field, and they are filled in place. The order matters: null keeps the
            // default, and the ICollection case catches only lists and maps whose JSON has the
            // wrong shape.
            switch (field.GetValue(message), member)
            {
                case (_, null):
                    break;
                case (IDictionary map, JsonObject entries):
                    foreach (var (name, value) in entries)
                        map[ReadScalar(field.Type.GenericTypeArguments[0], name)] = Read(field.Type.GenericTypeArguments[1], value!);
                    break;
                case (IList list, JsonArray items):
                    foreach (var item in items)
                        list.Add(Read(field.Type.GenericTypeArguments[0], item!));
                    break;
                case (ICollection, _):
                    throw new FormatException($"{member.GetPath()} does not fit a repeated field or a map.");
                default:
                    field.SetValue(message, Read(field.Type, member));
                    break;
            }
        }
        return message;
    }

    static object ReadScalar(Type type, string text)
    {
        if (type == typeof(ByteString))
            return ByteString.FromBase64(text);
        // The text comes without quotes, so 5 and "5" read alike; this matters because protobuf
        // writes 64-bit integers as strings.
        if (!type.IsEnum)
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        // Enums are written by their schema names, which the generated attribute keeps. Text that
        // matches none must be a number, which may be one that the enum does not declare; anything
        // else throws a FormatException.
        var named = type.GetFields().FirstOrDefault(value => value.GetCustomAttribute<OriginalNameAttribute>()?.Name == text);
        return named?.GetValue(null) ?? Enum.ToObject(type, int.Parse(text));
    }
}

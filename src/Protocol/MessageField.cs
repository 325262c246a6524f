using System.Collections.Concurrent;
using System.Reflection;
using Google.Protobuf;

namespace Protocol;

/// <summary>
/// A field of a message, to read and write by name or number. Use it instead of the generated <c>Descriptor</c>, whose first use
/// builds accessors for all fields of all messages: over 10,000 generic types that are never unloaded.
/// </summary>
public sealed class MessageField
{
    static readonly ConcurrentDictionary<Type, MessageField[]> byMessage = [];

    // Not the property: the runtime compiles a stub for every method that is called through reflection.
    readonly FieldInfo storage;

    MessageField(string name, int number, FieldInfo storage)
    {
        Name = name;
        Number = number;
        this.storage = storage;
        JsonName = string.Concat(
            name.Split('_').Select((word, i) => i > 0 && word != "" ? char.ToUpperInvariant(word[0]) + word[1..] : word)
        );
    }

    /// <summary>The name as the schema spells it.</summary>
    public string Name { get; }
    public string JsonName { get; }
    public int Number { get; }
    public Type Type => storage.FieldType;

    /// <summary>The fields of a message class, in the order of their numbers.</summary>
    public static IReadOnlyList<MessageField> All(Type message) => byMessage.GetOrAdd(message, Read);

    public static MessageField? Find<T>(string name)
        where T : IMessage => All(typeof(T)).FirstOrDefault(field => field.Name == name);

    public object? GetValue(IMessage message) => storage.GetValue(message);

    public void SetValue(IMessage message, object value) => storage.SetValue(message, value);

    static MessageField[] Read(Type message)
    {
        // The compiler stores "Res_Gate_Tick" in "resGateTick_".
        var storage = message
            .GetFields(BindingFlags.Instance | BindingFlags.NonPublic)
            .ToDictionary(field => field.Name.TrimEnd('_'), StringComparer.OrdinalIgnoreCase);
        var fields = new List<MessageField>();
        foreach (var declaration in Schema.FieldsOf(message.Name))
            fields.Add(new(declaration.Name, declaration.Number, storage[declaration.Name.Replace("_", "")]));
        return [.. fields.OrderBy(field => field.Number)];
    }
}

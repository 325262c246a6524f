namespace Lumora.Client.Framework;

/// <summary>
/// Marks a static method of a patch that runs in place of a method of the client. It has the same result and parameters,
/// with the instance first if the replaced method has one.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ReplacesAttribute(Type type, string method) : Attribute
{
    /// <summary>For a type that the patch cannot see, by its full name.</summary>
    public ReplacesAttribute(string typeName, string method)
        : this(typeof(ReplacesAttribute).Assembly.GetType(typeName, throwOnError: true)!, method) { }

    public Type Type => type;
    public string Method => method;
}

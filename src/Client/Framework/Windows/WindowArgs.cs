using System.Diagnostics.CodeAnalysis;

namespace Lumora.Client.Framework;

/// <summary>
/// Unpacks the arguments that a window or view is opened with. A wrong argument is logged as an error that names the window, the
/// position, the expected type and the actual type.
/// </summary>
public readonly struct WindowArgs(string window, object?[] data)
{
    /// <summary>Reads an argument that must be there; logs and returns false if it is missing, null or of another type.</summary>
    public bool Require<T>(int position, [NotNullWhen(true)] out T? value)
    {
        if (data.ElementAtOrDefault(position) is T found)
        {
            value = found;
            return true;
        }
        LogMismatch(position, typeof(T));
        value = default;
        return false;
    }

    /// <summary>Reads an argument that may be missing or null. One of another type is logged and gives the fallback too.</summary>
    [return: NotNullIfNotNull(nameof(fallback))]
    public T? Optional<T>(int position, T? fallback = default) =>
        data.ElementAtOrDefault(position) != null && Require(position, out T? value) ? value : fallback;

    /// <summary>For a window that accepts several types at one position and was given none of them.</summary>
    public void LogMismatch(int position, params Type[] expected)
    {
        var actual =
            position >= data.Length ? "nothing"
            : data[position] is { } value ? NameOf(value.GetType())
            : "null";
        Log.Error($"{window}: argument {position} should be {string.Join(" or ", expected.Select(NameOf))}, but got {actual}.");
    }

    static string NameOf(Type type) =>
        type.IsGenericType ? $"{type.Name.Split('`')[0]}<{string.Join(", ", type.GenericTypeArguments.Select(NameOf))}>" : type.Name;
}

/*
 * Turns text into a value of a requested type, and answers unreadable text with a FormatException
 * that tells the writer what to put instead. Convert checks the types in a fixed order; Many and
 * the nullable case call it again for the inner type. Types without a branch of their own go
 * through a public static Parse(string) found by reflection, and the cache of those lookups is the
 * only state.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using SkiaSharp;

namespace Lumora.Engine;

/// <summary>Converts a template's attribute text to a property's type.</summary>
static class TemplateValues
{
    /// <summary>
    /// A null is stored too, so a type without a fitting Parse is not searched again.
    /// </summary>
    static readonly ConcurrentDictionary<Type, MethodInfo?> parsers = [];

    public static object? Convert(string text, Type type)
    {
        if (type == typeof(string) || type == typeof(object))
            return text;
        // Only a nullable value type reads empty text as null; for int?, "" gives null and "5"
        // goes on as an int.
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return text == "" ? null : Convert(text, inner);
        // Must come before the IsPrimitive branch: bool is primitive too, and ChangeType would
        // reject "yes" and "1".
        if (type == typeof(bool))
            return text.ToLowerInvariant() switch
            {
                "true" or "yes" or "1" => true,
                "false" or "no" or "0" => false,
                _ => throw new FormatException("write true or false"),
            };
        if (type.IsEnum)
            return Enumeration(text, type);
        if (type == typeof(Vector2))
            return new Vector2(Numbers(text, 2));
        if (type == typeof(Vector3))
            return new Vector3(Numbers(text, 3));
        if (type == typeof(Art.Margins))
            return Margins(text);
        if (type == typeof(Colour))
            return Palette.Get(text);
        if (type == typeof(SKColor))
            return (SKColor)Palette.Get(text);
        if (type.IsPrimitive)
            return Number(text, type);
        if (type.IsArray || type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            return Many(text, type);
        var parser = parsers.GetOrAdd(type, t => t.GetMethod("Parse", BindingFlags.Public | BindingFlags.Static, [typeof(string)]));
        if (parser == null)
            throw new FormatException($"a {type.Name} cannot be written in a template; set it in code");
        // Without DoNotWrapExceptions a parser's own exception would arrive inside a
        // TargetInvocationException.
        return parser.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [text], null);
    }

    /// <summary>"8" for all sides, "8 4" for the sides and above and below, or "left top right bottom".</summary>
    public static Art.Margins Margins(string text)
    {
        var n = Floats(text);
        return n.Length switch
        {
            1 => new(n[0], n[0], n[0], n[0]),
            2 => new(n[0], n[1], n[0], n[1]),
            4 => new(n[0], n[1], n[2], n[3]),
            _ => throw new FormatException("write one number, two (sides, above and below) or four (left top right bottom)"),
        };
    }

    public static float Float(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new FormatException("write a number");

    /// <summary>
    /// Empty pieces are dropped, so "1, 2" gives two numbers and empty text an empty array, which
    /// Margins and Numbers reject.
    /// </summary>
    public static float[] Floats(string text) => [.. text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries).Select(Float)];

    /// <summary>Parses a fixed count of numbers; a single number is repeated.</summary>
    static float[] Numbers(string text, int count)
    {
        var numbers = Floats(text);
        if (numbers.Length == 1)
            return [.. Enumerable.Repeat(numbers[0], count)];
        return numbers.Length == count ? numbers : throw new FormatException($"write {count} numbers");
    }

    static object Number(string text, Type type)
    {
        try
        {
            return System.Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException)
        {
            // Overflow ends here as well: "300" for a byte asks for a whole number.
            throw new FormatException(type == typeof(float) || type == typeof(double) ? "write a number" : "write a whole number");
        }
    }

    static object Enumeration(string text, Type type)
    {
        // Lets "top-left" match TopLeft.
        var plain = text.Replace("-", "");
        // TryParse combines names separated by commas, so "bold italic" must become "bold,italic".
        if (type.IsDefined(typeof(FlagsAttribute)))
            plain = plain.Replace(' ', ',');
        // TryParse accepts numbers that no member has, so text starting with a digit must also be
        // a defined value. Empty text fails TryParse first and never reaches plain[0].
        if (Enum.TryParse(type, plain, ignoreCase: true, out var value) && (!char.IsDigit(plain[0]) || Enum.IsDefined(type, value)))
            return value;
        throw new FormatException(TemplateProblems.Nearest(text, Enum.GetNames(type)));
    }

    static object Many(string text, Type type)
    {
        var itemType = type.IsArray ? type.GetElementType()! : type.GetGenericArguments()[0];
        // The strongest separator present wins, which leaves the weaker ones to the items: "1 2, 3
        // 4" as Vector2 items gives (1, 2) and (3, 4), and "a, b|c" as strings gives "a, b" and
        // "c".
        var separator =
            itemType == typeof(string) && text.Contains('|') ? '|'
            : text.Contains(',') ? ','
            : ' ';
        var parts = text.Split(separator, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        var array = Array.CreateInstance(itemType, parts.Length);
        for (var i = 0; i < parts.Length; i++)
            array.SetValue(Convert(parts[i], itemType), i);
        // The variable's type is Array, so it is passed as one constructor argument, from which
        // the list copies its items.
        return type.IsArray ? array : Activator.CreateInstance(type, array)!;
    }
}

using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Lumora.Client.Helpers;

/// <summary>Chinese characters and their "\u" sequences, and numbers in any base.</summary>
public sealed partial class UnicodeUtils : Singleton<UnicodeUtils>
{
    [CalledByPatches]
    public string ToUnicode(string str)
    {
        var text = new StringBuilder(str.Length);
        // The characters that isChinese accepts start at U+4E00, so their hexadecimal form has
        // four digits without padding, as Escape requires.
        foreach (var c in str)
            if (isChinese(c))
                text.Append("\\u").Append(ToString(c, 16));
            else
                text.Append(c);
        return text.ToString();
    }

    [CalledByPatches]
    public string ToChinese(string str) =>
        Escape().Replace(str, m => ((char)ushort.Parse(m.ValueSpan[2..], NumberStyles.HexNumber, CultureInfo.InvariantCulture)).ToString());

    public bool isChinese(char C) => App.StringUtils.IsChinese(C);

    /// <summary>
    /// Puts the lowest digit in front of the text at each step: 255 in base 16 gives "f", then
    /// "ff". Zero and negative numbers give an empty text. The radix must lie between 2 and 36.
    /// </summary>
    public string ToString(int num, int radix)
    {
        var text = "";
        for (; num > 0; num /= radix)
            text = ToChar(num % radix) + text;
        return text;
    }

    public char ToChar(int n) => "0123456789abcdefghijklmnopqrstuvwxyz"[n % 36];

    public int ToInt(char C) => char.IsAsciiDigit(C) ? C - '0' : char.ToLowerInvariant(C) - 'a' + 10;

    /// <summary>
    /// Reads the digits from the left: "4e2d" in base 16 runs 4, 78, 1250, 20013, which is "中".
    /// </summary>
    public char ToChar(string str, int radix) => (char)str.Aggregate(0, (value, digit) => unchecked(value * radix + ToInt(digit)));

    [GeneratedRegex(@"\\u[0-9a-fA-F]{4}", RegexOptions.IgnoreCase)]
    private static partial Regex Escape();
}

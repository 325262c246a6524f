/*
 * Offers patches several names for ConvertToChineseUnit with its default single digit, and a few
 * helpers that measure, wrap and split text. GetStringLength and FormatStringByLength share the
 * widths of ByteWidth, while GetSubStringList counts by a rule of its own, in which characters
 * below U+0100 are narrow.
 */
using System.Text;

namespace Lumora.Client.Helpers;

/// <summary>What only code patches call.</summary>
public sealed partial class StringUtils
{
    // Other names of one text. Their further parameters have no effect.

    [CalledByPatches]
    public string NumberFormat(long value, bool cut = false, int decimals = 0, int digit = 0) => ConvertToChineseUnit(value);

    [CalledByPatches]
    public string LabelIsOverLenght(long num, long fixedNum = 0) => ConvertToChineseUnit(num);

    [CalledByPatches]
    public string LabelIsOverLenght2(long num, long fixedNum = 0) => ConvertToChineseUnit(num);

    [CalledByPatches]
    public string NumNobleFormat(long num, bool isBean = false) => ConvertToChineseUnit(num);

    [CalledByPatches]
    public string LabelNumberInGame(long num) => ConvertToChineseUnit(num);

    [CalledByPatches]
    public string LabelNumberInGame2(long num) => ConvertToChineseUnit(num);

    [CalledByPatches]
    public string EnterNum(long num) => ConvertToChineseUnit(num);

    [CalledByPatches]
    public string Num2chn(long num) => ConvertToChineseUnit(num);

    [CalledByPatches]
    public string Num3chn(long num) => ConvertToChineseUnit(num);

    [CalledByPatches]
    public string Num4chn(long num) => ConvertToChineseUnit(num);

    [CalledByPatches]
    public string Num5chn(long num) => ConvertToChineseUnit(num);

    /// <summary>
    /// Adds up ByteWidth: "a中?" is 1 + 2 + 2 = 5. An emoji made of two surrogates counts as 4.
    /// </summary>
    [CalledByPatches]
    public long GetStringLength(string str) => str.Sum(c => (long)ByteWidth(c));

    /// <summary>Breaks the line before the character that would cross the length.</summary>
    [CalledByPatches]
    public string FormatStringByLength(string str, long length)
    {
        // A negative length turns wrapping off.
        if (length < 0)
            return str;
        var text = new StringBuilder(str.Length + 4);
        long width = 0;
        foreach (var c in str)
        {
            var own = ByteWidth(c);
            // The second half of a surrogate pair never starts a line, since a break there would
            // split the character; such a line may run over the length. With length 3, "ab中"
            // reaches 2 + 2 = 4 at the third character and becomes "ab\n中".
            if (width + own > length && !char.IsLowSurrogate(c))
            {
                text.Append('\n');
                width = 0;
            }
            text.Append(c);
            width += own;
        }
        return text.ToString();
    }

    /// <summary>Cuts a text into lines of about that length and adds them to the list.</summary>
    [CalledByPatches]
    public void GetSubStringList(string str, int length, List<string> list)
    {
        // Goes on while the rest could fill a line if all of it were wide. A length below 2 skips
        // the loop, and the text is added in one piece.
        while (str.Length * 2 >= length && length >= 2)
        {
            // Narrow characters among the next ones take one column each, and the remaining
            // columns are halved for wide ones. For length 6 and "abcd中中", narrow is 4 and take is
            // 4 + 2 / 2 = 5, so "abcd中" is cut off first.
            var narrow = str.Take(length).Count(c => c < '\u0100');
            var take = Math.Min(str.Length, narrow + (length - narrow) / 2);
            if (take == 0)
                break;
            list.Add(str[..take]);
            str = str[take..];
        }
        // The remainder becomes the last line. An empty text adds nothing, and entries already in
        // the list stay.
        if (str.Length > 0)
            list.Add(str);
    }

    // Characters outside the single-byte range become "?", so "?" also counts as two.
    static int ByteWidth(char c) => c < 128 && c != '?' ? 1 : 2;

    [CalledByPatches]
    public string GetFileName(string path)
    {
        Log.Debug($" {new string('-', 59)} AB资源路径：{path}");
        // Without a slash LastIndexOf gives -1, so the cut starts at 0 and the whole path is
        // returned. A path that ends in a slash gives an empty name.
        return path[(path.LastIndexOf('/') + 1)..];
    }
}

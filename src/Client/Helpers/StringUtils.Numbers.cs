using System.Globalization;

namespace Lumora.Client.Helpers;

/// <summary>Writes numbers for the player.</summary>
public sealed partial class StringUtils
{
    static readonly string[] units = ["", "万", "亿", "兆", "京"];

    /// <summary>15000 is 1.5万. What does not fit the digits is cut off and never rounded up.</summary>
    public string ConvertToChineseUnit(decimal value, int digits = 1)
    {
        if (value == 0)
            return "0";
        var size = Math.Abs(value);
        var unit = 0;
        for (; size >= 10000 && unit < units.Length - 1; unit++)
            size /= 10000;
        for (var i = 0; i < digits; i++)
            size *= 10;
        var text = decimal.Truncate(size).ToString("0", CultureInfo.InvariantCulture);
        if (digits > 0)
        {
            text = text.PadLeft(digits + 1, '0');
            text = text.Insert(text.Length - digits, ".").TrimEnd('0').TrimEnd('.');
        }
        return (value < 0 ? "-" : "") + text + units[unit];
    }

    /// <summary>The same for a gain or a loss: +1.5万, -300, 0.</summary>
    public string Signed(decimal change) => (change > 0 ? "+" : "") + ConvertToChineseUnit(change);

    /// <summary>A gain or a loss in full, where the reader may add up the lines: +15000.</summary>
    public string Exact(long change) => change.ToString("+0;-0;0", CultureInfo.InvariantCulture);

    /// <summary>The coin range of a room as text; 0 means no limit on that side.</summary>
    public string ParseRangeDes(long min, long max) =>
        min == 0 ? ConvertToChineseUnit(max) + "以下"
        : max == 0 ? ConvertToChineseUnit(min) + "以上"
        : $"{ConvertToChineseUnit(min)}-{ConvertToChineseUnit(max)}";

    public string Num2Time(long num, string? format) => format == "00:00" ? $"{num / 60:00}:{num % 60:00}" : "";
}

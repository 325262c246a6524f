using System.Globalization;

namespace Lumora.Client.Helpers;

/// <summary>Writes numbers for the player.</summary>
public sealed partial class StringUtils
{
    /// <summary>15000 is 1.5万. What does not fit the digits is cut off and never rounded up.</summary>
    public string ConvertToChineseUnit(decimal value, int digits = 1) => AmountText.Of(value, digits);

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

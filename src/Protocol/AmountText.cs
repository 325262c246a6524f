using System.Globalization;

namespace Protocol;

/// <summary>Writes large amounts as players read them.</summary>
public static class AmountText
{
    static readonly string[] units = ["", "万", "亿", "兆", "京"];

    /// <summary>15000 is 1.5万. What does not fit the digits is cut off and never rounded up.</summary>
    public static string Of(decimal value, int digits = 1)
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

    /// <summary>Tells a player how a match has ended that he did not see to its end.</summary>
    public static string OfLeftMatch(long change, bool isBeans)
    {
        var amount = Of(Math.Abs(change)) + (isBeans ? "金豆" : "金币");
        return "您离开的对局已结束"
            + change switch
            {
                > 0 => "，赢得" + amount,
                < 0 => "，输掉" + amount,
                _ => "",
            };
    }
}

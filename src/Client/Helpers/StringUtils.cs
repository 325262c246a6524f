using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Lumora.Client.Helpers;

/// <summary>Formats numbers and texts for display. In widths a Chinese character counts as two.</summary>
public sealed partial class StringUtils : Singleton<StringUtils>
{
    static readonly string[] units = ["", "万", "亿", "兆", "京"];

    static readonly string[] regions =
    [
        "上海",
        "北京",
        "天津",
        "重庆",
        "黑龙江",
        "吉林",
        "辽宁",
        "山西",
        "河北",
        "安徽",
        "福建",
        "江西",
        "山东",
        "河南",
        "湖北",
        "湖南",
        "广东",
        "海南",
        "四川",
        "贵州",
        "云南",
        "江苏",
        "浙江",
        "陕西",
        "甘肃",
        "青海",
        "西藏",
        "广西",
        "内蒙古",
        "宁夏",
        "新疆",
        "香港",
        "澳门",
        "台湾",
    ];

    /// <summary>Texts of the server's "gameString" configuration by id; none until it was loaded.</summary>
    public Dictionary<string, string>? gameStringDic;

    // ---- numbers ----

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

    // Other names of the same text, for code patches. Their further parameters have no effect.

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

    public string Num4chn(long num) => ConvertToChineseUnit(num);

    [CalledByPatches]
    public string Num5chn(long num) => ConvertToChineseUnit(num);

    /// <summary>The coin range of a room as text; 0 means no limit on that side.</summary>
    public string ParseRangeDes(long min, long max) =>
        min == 0 ? ConvertToChineseUnit(max) + "以下"
        : max == 0 ? ConvertToChineseUnit(min) + "以上"
        : $"{ConvertToChineseUnit(min)}-{ConvertToChineseUnit(max)}";

    public string Num2Time(long num, string? format) => format == "00:00" ? $"{num / 60:00}:{num % 60:00}" : "";

    // ---- widths ----

    public bool IsChinese(char text) => text is >= '\u4e00' and <= '\u9fbb';

    int Width(char c) => IsChinese(c) ? 2 : 1;

    /// <summary>Cuts a name to the display width and appends "..." if it was longer.</summary>
    public string NameReplace(string str, int nums)
    {
        var width = 0;
        for (var i = 0; i < str.Length; i++)
            if ((width += Width(str[i])) > nums)
                // An emoji is two chars; half of one cannot be drawn.
                return str[..(i > 0 && char.IsLowSurrogate(str[i]) ? i - 1 : i)] + "...";
        return str;
    }

    /// <summary>Breaks the line after the character that crosses the width.</summary>
    public string CheckStrChangeLine(string str, int nums)
    {
        var text = new StringBuilder(str.Length + 4);
        var width = 0;
        for (var i = 0; i < str.Length; i++)
        {
            text.Append(str[i]);
            width += Width(str[i]);
            if (width <= nums || i == str.Length - 1 || char.IsHighSurrogate(str[i]))
                continue;
            text.Append('\n');
            width = 0;
        }
        return text.ToString();
    }

    [CalledByPatches]
    public long GetStringLength(string str) => str.Sum(c => (long)ByteWidth(c));

    /// <summary>Breaks the line before the character that would cross the length.</summary>
    public string FormatStringByLength(string str, long length)
    {
        if (length < 0)
            return str;
        var text = new StringBuilder(str.Length + 4);
        long width = 0;
        foreach (var c in str)
        {
            var own = ByteWidth(c);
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

    public void GetSubStringList(string str, int length, List<string> list)
    {
        while (str.Length * 2 >= length && length >= 2)
        {
            var narrow = str.Take(length).Count(c => c < '\u0100');
            var take = Math.Min(str.Length, narrow + (length - narrow) / 2);
            if (take == 0)
                break;
            list.Add(str[..take]);
            str = str[take..];
        }
        if (str.Length > 0)
            list.Add(str);
    }

    // Characters outside the single-byte range become "?", so "?" also counts as two.
    static int ByteWidth(char c) => c < 128 && c != '?' ? 1 : 2;

    // ---- server texts ----

    public string ReplaceStr(int id, params string[] datas)
    {
        if (gameStringDic == null)
            return "";
        if (!gameStringDic.TryGetValue(id.ToString(CultureInfo.InvariantCulture), out var text))
        {
            Log.Error($"缺少游戏文本ID：{id}");
            return "";
        }
        for (var i = 0; i < datas.Length; i++)
            text = text.Replace($"{{{i}}}", datas[i]);
        return text;
    }

    /// <summary>Unescapes quotes, however many times they were escaped.</summary>
    public string ReplaceJsonStr(string sourceStr)
    {
        for (var pass = 0; pass < 101; pass++)
        {
            var plain = sourceStr.Replace("\\\"", "\"");
            if (plain.Length == sourceStr.Length)
                break;
            sourceStr = plain;
        }
        return sourceStr;
    }

    /// <summary>A text with a broken escape comes back as it was.</summary>
    public string UnescapeStr(string sourceStr)
    {
        try
        {
            return Regex.Unescape(sourceStr);
        }
        catch (ArgumentException)
        {
            return sourceStr;
        }
    }

    public string ReplaceUrlStr(string url)
    {
        Log.Debug($"ReplaceUrlStr :  22  : {url}");
        url = url.Replace("\\u0026", "&");
        Log.Debug($"ReplaceUrlStr :  22  : {url}");
        return url;
    }

    [CalledByPatches]
    public string GetFileName(string path)
    {
        Log.Debug($" {Dashes} AB资源路径：{path}");
        return path[(path.LastIndexOf('/') + 1)..];
    }

    /// <summary>The first region that the address names.</summary>
    public string FormatIPAddress(string address) => regions.FirstOrDefault(address.Contains, "");

    const string Dashes = "-----------------------------------------------------------";

    // ---- patterns and wins ----

    public string GetFanDes(int fanId)
    {
        if (Pattern.Find(fanId) is { } pattern)
            return pattern.Name;
        Log.Debug($"番型描述不存在：{fanId}");
        return App.FanDesMgr.GetFanDesById(fanId) is { Length: > 0 } known ? known : "暂无数据";
    }

    public string GetKongDes(int kongId) =>
        (FuuroType)kongId switch
        {
            FuuroType.MinKong => "明杠",
            FuuroType.AnKong => "暗杠",
            FuuroType.KaKong => "补杠",
            _ => "未知杠牌",
        };

    /// <summary>A line of the score flow; <paramref name="other"/> for the crazy family.</summary>
    public string WinDesByWinId(int id, bool other) =>
        id switch
        {
            1 => "吃胡",
            2 => "自摸",
            3 => other ? "明杠" : "刮风",
            4 => other ? "暗杠" : "下雨",
            5 => other ? "查听" : "查大叫",
            6 => "查花猪",
            7 => "退税",
            8 => "补杠",
            9 => "呼叫转移",
            _ => "",
        };
}

using System.Globalization;
using System.Text.RegularExpressions;

namespace Lumora.Client.Helpers;

/// <summary>Texts from the server: their placeholders, escapes and addresses.</summary>
public sealed partial class StringUtils : Singleton<StringUtils>
{
    /// <summary>Texts of the server's "gameString" configuration by id; none until it was loaded.</summary>
    public Dictionary<string, string>? gameStringDic;

    /// <summary>The text of that id with the values in place of {0}, {1} and so on.</summary>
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
        // Each pass removes one level. Only a text that was made to keep the game busy has more of them.
        const int mostLevels = 100;
        for (var pass = 0; pass <= mostLevels; pass++)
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

    /// <summary>The first region that the address names.</summary>
    public string FormatIPAddress(string address) => regions.FirstOrDefault(address.Contains, "");
}

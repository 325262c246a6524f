namespace Lumora.Client.Helpers;

/// <summary>Names of scoring patterns, kongs and payments.</summary>
public sealed partial class StringUtils
{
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

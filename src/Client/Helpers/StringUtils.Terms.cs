/*
 * Turns numbers for patterns, kongs and settlement lines into the words shown to the player.
 * Unknown numbers do not throw: patterns and kongs get a fallback text, settlement lines an empty
 * one.
 */
namespace Lumora.Client.Helpers;

/// <summary>Names of scoring patterns, kongs and payments.</summary>
public sealed partial class StringUtils
{
    public string GetFanDes(int fanId)
    {
        // The pattern table has priority; FanDesMgr is asked only for numbers it lacks.
        if (Pattern.Find(fanId) is { } pattern)
            return pattern.Name;
        Log.Debug($"番型描述不存在：{fanId}");
        // A null and an empty description both lead to the fallback text.
        return App.FanDesMgr.GetFanDesById(fanId) is { Length: > 0 } known ? known : "暂无数据";
    }

    /// <summary>
    /// Expects FuuroType numbers, in which AnKong is 4 and KaKong 5. ActionType has 5 and 6 for the
    /// same names, so its numbers must be converted before the call.
    /// </summary>
    public string GetKongDes(int kongId) =>
        (FuuroType)kongId switch
        {
            FuuroType.MinKong => "明杠",
            FuuroType.AnKong => "暗杠",
            FuuroType.KaKong => "补杠",
            _ => "未知杠牌",
        };

    /// <param name="id">A <see cref="SettlementLine"/>.</param>
    /// <param name="other">In the words of the crazy family, not of the other Sichuan games.</param>
    public string WinDesByWinId(int id, bool other) =>
        (SettlementLine)id switch
        {
            SettlementLine.WinOnDiscard => "吃胡",
            SettlementLine.SelfDrawnWin => "自摸",
            SettlementLine.ExposedKong => other ? "明杠" : "刮风",
            SettlementLine.ConcealedKong => other ? "暗杠" : "下雨",
            SettlementLine.NotReady => other ? "查听" : "查大叫",
            SettlementLine.ThreeSuits => "查花猪",
            SettlementLine.Refund => "退税",
            SettlementLine.AddedKong => "补杠",
            SettlementLine.KongTransfer => "呼叫转移",
            _ => "",
        };
}

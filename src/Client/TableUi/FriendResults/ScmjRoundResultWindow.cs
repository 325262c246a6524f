using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The result of a Sichuan round in a friend room. Several players may have won, so each row lists its payments.</summary>
public sealed class ScmjRoundResultWindow : BaseRoundResultWindow
{
    Bean_Desk_SCMJ_RoundItemInfo info = new();

    protected override int FinalResultFunction => ScmjResultConst.OpenFinalResult;
    protected override int RoundNum => info.RoundNum;

    protected override void ShowRound()
    {
        info = data.BeanDeskSCMJRoundItemInfo ?? new();
        // The wall also runs out in rounds that somebody has won.
        var drawn = info.ResultList.All(result => result.WinCardInfo.Count == 0);
        ShowTitle(drawn, ResultOf(Viewer(info.HandCardInfoList, info.DealerUid))?.ActualCoinIncome ?? 0);
        foreach (var player in Model?.partnerList ?? [])
            if (RowOf(player.Uid) is { } row)
                Fill(row, new(player, ResultOf(player.Uid)));
    }

    Bean_Desk_SCMJ_ResultItemInfo? ResultOf(long uid) => info.ResultList.LastOrDefault(result => result.Uid == uid);

    void Fill(FriendResultRow row, SCMJReusltUserInfo seat)
    {
        var uid = seat.userInfo.Uid;
        var result = seat.resultInfo ?? new();
        row.Show(seat.userInfo, result.ActualCoinIncome, result.WinCardInfo.Count > 0, uid == info.DealerUid);
        row.AddMelds(info.FuuroList.GetValueOrDefault(uid));
        row.AddHand(info.HandCardInfoList.GetValueOrDefault(uid), result.WinCardInfo);
        if (result.WinCardInfo is [.., var last])
            row.ShowBadge(last.Uid == uid ? "wen_zm" : "wen_ch", true);
        else if (info.ResultList.Any(other => other.WinCardInfo.Any(tile => tile.Uid == uid)))
            row.ShowBadge("wen_dp", false);
        row.Detail = string.Join("，", result.ResultPointInfo.GroupBy(line => ScmjScoreLines.Title(line, crazy: false)).Select(Summary));
    }

    /// <summary>
    /// The row has room for two lines, so payments of one kind are added up: 自摸x2(清一色,金钩钓) +24倍. Only a winner's patterns are named,
    /// and the bonuses only of a single win.
    /// </summary>
    static string Summary(IGrouping<string, Bean_Desk_Result_Point_Info_XL> lines)
    {
        var count = lines.Count();
        var wins = lines.Where(line => line.Score > 0).Select(line => line.MutiInfo).ToList();
        var patterns = string.Join(',', wins.Select(win => win?.FanName).Where(name => !string.IsNullOrEmpty(name)).Distinct());
        var worth =
            wins.Count == 1 ? ScmjPaymentText.Worth(wins[0], (int)GameType.TypeXueZhanDaoDi)
            : patterns != "" ? $"({patterns})"
            : "";
        return $"{lines.Key}{(count > 1 ? $"x{count}" : "")}{worth} {lines.Sum(line => (long)line.FanNum):+0;-0}倍";
    }
}

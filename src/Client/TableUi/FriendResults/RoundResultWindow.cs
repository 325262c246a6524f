using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The result of a Guangdong round in a friend room or a replay.</summary>
public sealed partial class RoundResultWindow : BaseRoundResultWindow
{
    /// <summary>Key of the score cap among a replay's room settings.</summary>
    const int ReplayCapKey = 2;

    /// <summary>A setting of some servers. The room option, which the local server sends, is spelt robKongContract.</summary>
    const string RobbedKongPaysAll = "RobKongContract";

    Bean_Desk_RoundItemInfo info = new();
    long myUid;

    protected override int FinalResultFunction => ResultConst.OpenFinalResult;
    protected override int RoundNum => info.RoundNum;

    static GameType Category => (GameType)(Model?.homeInfo?.Category ?? 0);
    static JsonNode? Rules => Json.Parse(Model?.homeInfo?.HomeConfig);

    /// <summary>The most points a hand can score in this room; 0 without a limit.</summary>
    static int ScoreCap =>
        IsReplay ? RecordManager.Instance.Getmsg()?.Rb?.Sfl.GetValueOrDefault(ReplayCapKey) ?? 0 : Rules.Int("maxWinFen");

    protected override void ShowRound()
    {
        info = data.BeanDeskRoundItemInfo ?? new();
        myUid = Viewer(info.HandCardInfoList, info.DealerUid);
        ShowTitle(info.EndType == (int)EndType.WallEmpty, ResultOf(myUid)?.ActualCoinIncome ?? 0);
        foreach (var player in Model?.partnerList ?? [])
            if (RowOf(player.Uid) is { } row)
                Fill(row, new(player, ResultOf(player.Uid)));
        ShowHorses();
    }

    Bean_Desk_ResultItemInfo? ResultOf(long uid) => info.ResultList.LastOrDefault(result => result.Uid == uid);

    void Fill(FriendResultRow row, ReusltUserInfo seat)
    {
        var uid = seat.userInfo.Uid;
        var result = seat.resultInfo;
        var won = result?.WinCardInfo;
        row.Show(seat.userInfo, result?.ActualCoinIncome ?? 0, won != null, uid == info.DealerUid);
        if (result is { ActualCoinIncome: > 0, BaseMultiResult: { } worth } && ScoreCap is > 0 and var cap && worth.TotalBaseMulti >= cap)
            row.ShowCap(cap);

        var winningTile = info.ResultList.Select(each => each.WinCardInfo).FirstOrDefault(tile => tile != null);
        row.AddMelds(info.FuuroList.GetValueOrDefault(uid), winningTile?.Uid == uid ? winningTile.Cid : 0);
        row.AddHand(info.HandCardInfoList.GetValueOrDefault(uid), won != null ? [won] : []);

        var summary = new RoundSummary(info, seat, Category, Rules.Bool(RobbedKongPaysAll));
        row.ShowBadge(summary.Badge, summary.IsWinnersBadge);
        row.Detail = summary.Detail;
    }
}

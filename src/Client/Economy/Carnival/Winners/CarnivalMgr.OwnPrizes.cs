namespace Lumora.Client.Economy;

// The player's own prizes of all periods.
public sealed partial class CarnivalMgr
{
    public readonly List<CarnivalMyRewardRecordData> myRewardRecordDatas = [];
    public int MyTotalRewardRecordNum;

    /// <summary>The position at which the last requested page begins.</summary>
    public int myRewardRecordHistoryQueryIndex;

    /// <summary>The kinds of prize of all periods; null until the history window has loaded them.</summary>
    public List<CarnivalRewardConfig>? CarnivalRewardConfig;

    public CarnivalRewardConfig? GetRewardConfigById(int id) => CarnivalRewardConfig?.Find(item => item.id == id);

    /// <summary>A prize of the current period waits, also if its code was checked before the last start.</summary>
    bool HasClaimablePrize =>
        myRewardRecordDatas.Exists(prize =>
            prize.fid == carnivalInfo?.fid && prize.status is (MyRecordStatus.CHECK or MyRecordStatus.READY)
        );

    /// <summary>Requests the page that follows the records held.</summary>
    public void PullMyRewardRecords()
    {
        myRewardRecordHistoryQueryIndex = myRewardRecordDatas.Count;
        MahjongHttpCmd.CarnivalRewardHistory(myRewardRecordHistoryQueryIndex);
    }

    void OnMyRewardRecords(object? body)
    {
        var page = Json.Parse(body).Get("data");
        // A page that was asked for twice comes twice.
        if (page.Int("fs", -1) == myRewardRecordDatas.Count)
        {
            myRewardRecordDatas.AddRange(page.Items("records").Select(CarnivalMyRewardRecordData.Read));
            MyTotalRewardRecordNum = page.Int("totalNum");
        }
        App.MessageCenter.Dispatch(EventConst.ReceiveMyCarnivalRewardHistory);
        UpdateCarnivalRed();
    }
}

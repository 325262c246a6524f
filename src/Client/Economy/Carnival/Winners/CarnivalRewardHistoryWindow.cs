/*
 * Switches between the winners of a chosen period and the player's own prizes. For the winners,
 * the strip's position is turned into a period number and given to rewardListCompt. The own prizes
 * are drawn from CarnivalMgr.myRewardRecordDatas, which grows page by page: Open empties it and
 * requests the first page, and scrolling near the bottom requests the next. Each answer arrives as
 * an event that redraws the rows if they are in view.
 */
using System.Numerics;

namespace Lumora.Client.Economy;

/// <summary>The winners of every period so far, and the player's own prizes.</summary>
public sealed class CarnivalRewardHistoryWindow : BaseWindow
{
    const int Winners = 0,
        OwnPrizes = 1;

    // One of each for the winners and for the player's own prizes.
    public CarnivalRewardHistoryTab[] LeftTabList = null!;
    /// <summary>
    /// SelectTab walks this array with the indexes of LeftTabList, so both need the same order and
    /// length.
    /// </summary>
    public SceneObject[] ContentList = null!;

    public TabStrip GameTabList = null!;
    public Transform myRecordList = null!;
    public Template myRecordTemplate = null!;
    public CarnivalRewardListCompt rewardListCompt = null!;
    public SceneObject TipsGroup = null!;

    /// <summary>The newest period, which has the first tab.</summary>
    int topTapNum;
    /// <summary>
    /// True from a request until its answer or its error. It keeps repeated scroll events from
    /// asking for the same page again.
    /// </summary>
    bool isRequestMyRewardRecording;

    static CarnivalMgr Manager => CarnivalMgr.Instance;

    public override void Open(object?[] data)
    {
        base.Open(data);
        // The number of records held is the start of the next page, so leftovers from an earlier
        // opening would make the first request skip that many records.
        Manager.myRewardRecordDatas.Clear();
        Listen(EventConst.ReceiveMyCarnivalRewardHistory, OnMyRecords);
        Listen(HttpMsg.HttpError, OnHttpError);
        SelectTab(Winners);
        RequestMyRecords();
    }

    /// <param name="index"><see cref="Winners"/> or <see cref="OwnPrizes"/>.</param>
    public void SelectTab(int index)
    {
        for (var i = 0; i < LeftTabList.Length; i++)
        {
            LeftTabList[i].SetSelect(i == index);
            ContentList[i].SetActive(i == index);
        }
        if (index == Winners)
            BuildStrip();
        else
            FillMyRecords();
    }

    // ---- winners by period ----

    void BuildStrip()
    {
        var entrance = App.WindowManager.GetWindow<CarnivalEntranceWindow>(WindowConst.CarnivalEntranceWindow);
        var notDrawnYet = entrance?.curShowState is CarnivalEntranceShowState.None or CarnivalEntranceShowState.WaitForOpen;
        // A period not drawn yet has no winners and gets no tab: with period 7 waiting to open,
        // the newest tab is 6. If the entrance window is not found, the current period is counted.
        topTapNum = Math.Max(0, (Manager.GetCurrentCarnivalInfo()?.fid ?? 0) - (notDrawnYet ? 1 : 0));
        GameTabList.SetData(Enumerable.Range(0, topTapNum).Select(position => $"第{topTapNum - position}期"));
        GameTabList.Select(0);
        ShowPeriod(0);
    }

    /// <summary>
    /// Tabs run from newest to oldest: with 6 periods, position 0 is period 6 and position 5 is
    /// period 1.
    /// </summary>
    void ShowPeriod(int position) => rewardListCompt.SetFid(topTapNum - position);

    void OnLeft() => GameTabList.Step(-1);

    void onRight() => GameTabList.Step(1);

    // ---- own prizes ----

    void RequestMyRecords()
    {
        isRequestMyRewardRecording = true;
        Manager.PullMyRewardRecords();
    }

    /// <param name="position">1 at the top, 0 at the bottom.</param>
    void OnMyRewardHistoryValueChange(Vector2 position)
    {
        const float NearBottom = 0.1f;
        var hasMore = Manager.myRewardRecordDatas.Count < Manager.MyTotalRewardRecordNum;
        if (position.Y < NearBottom && hasMore && !isRequestMyRewardRecording)
            RequestMyRecords();
    }

    void OnHttpError(object? command)
    {
        // Errors of other commands are ignored, since they say nothing about the page under way.
        if (command is HttpMsg.CarnivalRewardHistory)
            isRequestMyRewardRecording = false;
    }

    void OnMyRecords(object? body)
    {
        isRequestMyRewardRecording = false;
        // When the winners are in front, the redraw can wait, because SelectTab fills the rows on
        // the way back.
        if (ContentList[OwnPrizes].ActiveSelf)
            FillMyRecords();
    }

    void FillMyRecords()
    {
        TipsGroup.SetActive(Manager.myRewardRecordDatas.Count == 0);
        // Rows are built in the callback because initData looks up each prize kind in the list
        // that is stored there first.
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.CarnivalAwardConfig,
            text =>
            {
                Manager.CarnivalRewardConfig = [.. Json.Parse(text).Items("data").Select(CarnivalRewardConfig.Read)];
                // The window may be gone when the configuration arrives; the prize kinds are still
                // kept in the manager, but its rows must not be touched.
                if (!this.IsAlive())
                    return;
                // Clearing here, just before the rows are added, keeps two overlapping fills from
                // showing each record twice.
                App.DisplayUtils.RemoveAllChild(myRecordList);
                foreach (var record in Manager.myRewardRecordDatas)
                    myRecordTemplate.Instantiate<CarnivalMyRecordRender>(myRecordList).initData(record);
            }
        );
    }
}

using System.Numerics;

namespace Lumora.Client.Economy;

/// <summary>The winners of every period so far, and the player's own prizes.</summary>
public sealed class CarnivalRewardHistoryWindow : BaseWindow
{
    const float TabWidth = 174;
    const int TabsInView = 5;

    public CarnivalRewardHistoryTab[] LeftTabList = null!;
    public SceneObject[] ContentList = null!;
    public Transform periodStrip = null!,
        myRecordList = null!;
    public Template tabTemplate = null!,
        myRecordTemplate = null!;
    public CarnivalRewardListCompt rewardListCompt = null!;
    public SceneObject TipsGroup = null!;

    readonly List<SScrollerBarRender> GameTabList = [];

    /// <summary>The newest period listed, and the selected tab counted from it.</summary>
    int topTapNum,
        CurTopTab;
    bool isRequestMyRewardRecording;

    static CarnivalMgr Manager => CarnivalMgr.Instance;

    public override void Open(object?[] data)
    {
        base.Open(data);
        Manager.myRewardRecordDatas.Clear();
        Listen(EventConst.ReceiveMyCarnivalRewardHistory, OnMyRecords);
        Listen(HttpMsg.HttpError, command => isRequestMyRewardRecording &= command is not HttpMsg.CarnivalRewardHistory);
        SelectTab(0);
        RequestMyRecords();
    }

    /// <param name="index">0 for the winners, 1 for the player's own prizes.</param>
    public void SelectTab(int index)
    {
        for (var i = 0; i < LeftTabList.Length; i++)
        {
            LeftTabList[i].SetSelect(i == index);
            ContentList[i].SetActive(i == index);
        }
        if (index == 0)
            BuildStrip();
        else
            FillMyRecords();
    }

    // ---- winners by period ----

    void BuildStrip()
    {
        var entrance = App.WindowManager.GetWindow<CarnivalEntranceWindow>(WindowConst.CarnivalEntranceWindow);
        var notDrawnYet = entrance?.curShowState is CarnivalEntranceShowState.None or CarnivalEntranceShowState.WaitForOpen;
        topTapNum = Math.Max(0, (Manager.GetCurrentCarnivalInfo()?.fid ?? 0) - (notDrawnYet ? 1 : 0));
        App.DisplayUtils.RemoveAllChild(periodStrip);
        GameTabList.Clear();
        var changed = new UiEvent<int>();
        changed.AddListener(index => SelectPeriod(topTapNum - 1 - index));
        for (var index = topTapNum - 1; index >= 0; index--)
        {
            var tab = tabTemplate.Instantiate<SScrollerBarRender>(periodStrip);
            tab.InitWithData(new Dictionary<string, string> { ["des"] = $"第{index + 1}期", ["index"] = $"{index}" }, changed);
            GameTabList.Add(tab);
        }
        SelectPeriod(0);
    }

    void SelectPeriod(int position)
    {
        CurTopTab = position;
        var x = Math.Min(0, TabsInView - (position + 1)) * TabWidth;
        foreach (var (index, tab) in GameTabList.Index())
            tab.SetSelect(index == position);
        AddSequence(Stage.Tweens.Play(Tween.MoveAnchored(periodStrip, periodStrip.AnchoredPosition with { X = x }, 0.5f)));
        rewardListCompt.SetFid(topTapNum - position);
    }

    void OnLeft() => Step(-1);

    void onRight() => Step(1);

    void Step(int by)
    {
        if (topTapNum > 0)
            SelectPeriod((CurTopTab + by + topTapNum) % topTapNum);
    }

    // ---- own prizes ----

    void RequestMyRecords()
    {
        isRequestMyRewardRecording = true;
        Manager.PullMyRewardRecords();
    }

    void OnMyRewardHistoryValueChange(Vector2 position)
    {
        if (position.Y < 0.1f && !isRequestMyRewardRecording && Manager.myRewardRecordDatas.Count < Manager.MyTotalRewardRecordNum)
            RequestMyRecords();
    }

    void OnMyRecords(object? body)
    {
        isRequestMyRewardRecording = false;
        if (ContentList[1].ActiveSelf)
            FillMyRecords();
    }

    void FillMyRecords()
    {
        TipsGroup.SetActive(Manager.myRewardRecordDatas.Count == 0);
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.CarnivalAwardConfig,
            text =>
            {
                Manager.CarnivalRewardConfig = [.. Json.Parse(text).Items("data").Select(CarnivalRewardConfig.Read)];
                if (!this.IsAlive())
                    return;
                App.DisplayUtils.RemoveAllChild(myRecordList);
                foreach (var record in Manager.myRewardRecordDatas)
                    myRecordTemplate.Instantiate<CarnivalMyRecordRender>(myRecordList).initData(record);
            }
        );
    }
}

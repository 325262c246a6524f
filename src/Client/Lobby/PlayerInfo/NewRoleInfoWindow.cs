namespace Lumora.Client.Lobby;

/// <summary>A player's profile and records, as <see cref="RoleInfoManager"/> has fetched them.</summary>
public sealed class NewRoleInfoWindow : BaseWindow
{
    const string ProfileTab = "资 料",
        RecordsTab = "战 绩";

    public RoleInfoTab[] LeftTabList = [];
    public Transform ContentGroup = null!;
    public Text IPTxt = null!;

    RoleInfoComponent? InfoGroup;
    RoleHistoryRecordComponent? RecordGroup;
    long ScoreUid;
    int leftTabIndex;
    bool showRecord;

    static RoleInfoManager Shown => App.RoleInfoManager;
    bool IsOwn => ScoreUid == GameContext.Uid;

    public override void Open(object?[] data)
    {
        base.Open(data);
        ScoreUid = Shown.CurScoreUid;
        showRecord = Shown.CurScene != RoleInfoScene.HistoryRecord;
        leftTabIndex = IsOwn && showRecord ? Shown.myleftTabIndex : 0;
        UpdateLeftTab();
        foreach (var tab in LeftTabList)
            tab.StartSweep();
        InfoGroup ??= Load<RoleInfoComponent>();
        RecordGroup ??= Load<RoleHistoryRecordComponent>();
        RecordGroup.Return = Args(data).Optional<ReplayReturn>(1);
        RecordGroup.InitUI();
        RecordGroup.OnShownPlayer.AddListener(() => OnTab(0));
        InfoGroup.InitData();
        RecordGroup.InitData();
        UpdateContent();
        ConfigCenter.Instance.GetConfigByName(ConfigConst.AppFunction, ShowRegion);
        Statistic.ProfileShown();
    }

    /// <summary>The player's figures and records have arrived.</summary>
    public void ShowAnswers()
    {
        InfoGroup!.ShowPlayer();
        UpdateContent();
    }

    public override void Close(object?[] data)
    {
        if (IsOwn)
            Shown.myleftTabIndex = leftTabIndex;
        InfoGroup?.Close();
        RecordGroup?.Close(data);
        base.Close(data);
        if (Shown.BackToRoleUid > 0 && Shown.BackToRoleUid != ScoreUid)
            Shown.CheckBackToRole();
    }

    public void OnTab(int index)
    {
        if (index == leftTabIndex)
            return;
        Statistic.ProfileTab(index);
        leftTabIndex = index;
        UpdateLeftTab();
        UpdateContent();
    }

    T Load<T>()
        where T : Component
    {
        var content = Templates.Instantiate<T>(typeof(T).Name, ContentGroup);
        content.Object.SetActive(false);
        return content;
    }

    void UpdateLeftTab()
    {
        string[] texts = showRecord ? [ProfileTab, RecordsTab] : [ProfileTab];
        foreach (var (i, tab) in LeftTabList.Index())
        {
            tab.Object.SetActive(i < texts.Length);
            tab.UpdateData(i, texts.ElementAtOrDefault(i) ?? "");
            tab.SetSelect(i == leftTabIndex);
        }
    }

    void UpdateContent()
    {
        var profile = LeftTabList[leftTabIndex].GetTabTxt() == ProfileTab;
        InfoGroup!.Object.SetActive(profile);
        RecordGroup!.Object.SetActive(!profile);
        if (profile)
            InfoGroup.OpenUI();
        else
            RecordGroup.OpenUI();
    }

    void ShowRegion(string config)
    {
        if (!this.IsAlive() || Json.Parse(config).FirstItem("data").Text("showArea").Split(',')[0] != "1")
            return;
        var region =
            IsOwn ? PlayerInfoMgr.Instance.loginData.IPAddress
            : App.WindowManager.IsShow(WindowConst.HistoryRecord) ? ""
            : App.StringUtils.FormatIPAddress(TableNow.Model?.GetPartnerInfo(ScoreUid)?.Area ?? "");
        IPTxt.Value = "IP:" + region;
        IPTxt.Object.SetActive(region != "");
    }
}

/*
 * Shows one player's profile and records in two tabs, whose contents are loaded on the first Open
 * and reused afterwards. Open takes the player from RoleInfoManager, decides whether the records
 * tab is allowed, prepares both contents and shows the chosen one. ShowAnswers refreshes the
 * window once the fetched data is in, and needs Open to have run. Close remembers the player's own
 * tab and may lead back to the profile seen before.
 */
namespace Lumora.Client.Lobby;

/// <summary>A player's profile and records, as <see cref="RoleInfoManager"/> has fetched them.</summary>
public sealed class NewRoleInfoWindow : BaseWindow
{
    /// <summary>The index of the first tab; the records are the other.</summary>
    const int ProfileTab = 0;

    public RoleInfoTab[] LeftTabList = [];
    public Transform ContentGroup = null!;
    public Text IPTxt = null!;

    RoleInfoComponent? InfoGroup;
    RoleHistoryRecordComponent? RecordGroup;
    /// <summary>
    /// The player shown, copied at Open so that Close can still compare him with BackToRoleUid.
    /// </summary>
    long ScoreUid;
    int leftTabIndex;
    bool showRecord;

    static RoleInfoManager Shown => App.RoleInfoManager;
    bool IsOwn => ScoreUid == GameContext.Uid;

    public override void Open(object?[] data)
    {
        base.Open(data);
        ScoreUid = Shown.CurScoreUid;
        // A guest gets nobody else's records from his friend's game.
        showRecord = Shown.CurScene != RoleInfoScene.HistoryRecord && (IsOwn || !Visits.Current.IsGuest);
        // The remembered tab is used only for the player's own profile and only if the records are
        // allowed; otherwise the window starts on the profile.
        leftTabIndex = IsOwn && showRecord ? Shown.myleftTabIndex : ProfileTab;
        UpdateLeftTab();
        foreach (var tab in LeftTabList)
            tab.StartSweep();
        InfoGroup ??= Load<RoleInfoComponent>();
        if (RecordGroup == null)
        {
            RecordGroup = Load<RoleHistoryRecordComponent>();
            // Added only when the content is first loaded. Outside this block, each Open would add
            // another listener.
            RecordGroup.OnShownPlayer.AddListener(() => OnTab(ProfileTab));
        }
        // Set before InitUI and InitData run; null when the window was opened without a second
        // argument.
        RecordGroup.Return = Args(data).Optional<ReplayReturn>(1);
        RecordGroup.InitUI();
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
        // Looking at somebody else must not change the tab remembered for the player's own
        // profile.
        if (IsOwn)
            Shown.myleftTabIndex = leftTabIndex;
        InfoGroup?.Close();
        RecordGroup?.Close(data);
        base.Close(data);
        // Runs after this window has closed, and not when the player to go back to is the one just
        // shown.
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
        // Starts hidden; UpdateContent turns on the content of the selected tab.
        content.Object.SetActive(false);
        return content;
    }

    void UpdateLeftTab()
    {
        string[] texts = showRecord ? ["资 料", "战 绩"] : ["资 料"];
        foreach (var (i, tab) in LeftTabList.Index())
        {
            // With one text the second tab is hidden, and its missing text becomes empty.
            tab.Object.SetActive(i < texts.Length);
            tab.UpdateData(i, texts.ElementAtOrDefault(i) ?? "");
            tab.SetSelect(i == leftTabIndex);
        }
    }

    void UpdateContent()
    {
        var profile = leftTabIndex == ProfileTab;
        InfoGroup!.Object.SetActive(profile);
        RecordGroup!.Object.SetActive(!profile);
        if (profile)
            InfoGroup.OpenUI();
        else
            RecordGroup.OpenUI();
    }

    void ShowRegion(string config)
    {
        // Only the first comma-separated field counts: "1,0" shows the region and "0,1" does not.
        if (!this.IsAlive() || Json.Parse(config).FirstItem("data").Text("showArea").Split(',')[0] != "1")
            return;
        // Another player's region is known only from his seat at the table, and not shown over the records.
        var region =
            IsOwn ? PlayerInfoMgr.Instance.loginData.IPAddress
            : App.WindowManager.IsShow(WindowConst.HistoryRecord) ? ""
            : App.StringUtils.FormatIPAddress(TableNow.Model?.GetPartnerInfo(ScoreUid)?.Area ?? "");
        IPTxt.Value = "IP:" + region;
        // An unknown region hides the whole line, so a bare "IP:" never shows.
        IPTxt.Object.SetActive(region != "");
    }
}

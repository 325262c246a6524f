namespace Lumora.Client.Economy;

/// <summary>Holds the data of the notice window and decides which notice, if any, opens by itself in the lobby.</summary>
public sealed partial class NoticeManager : Singleton<NoticeManager>
{
    public const string VersionTitle = "版本更新";

    /// <summary>Stands in <see cref="Fangchenmi"/> until the configuration has been read.</summary>
    const string NotRead = "0";

    /// <summary>Set by every login; the first notice that opens "after each login" uses it up.</summary>
    public bool checkAfterLogin;

    /// <summary>The anti-addiction notice; empty for none.</summary>
    public string Fangchenmi = NotRead;

    /// <summary>Highest "sort" first; null until the server has answered.</summary>
    public List<CommonBoardData>? boardDataList;

    /// <summary>How far the check for a notice that opens by itself has come.</summary>
    PopState popType = PopState.Reset;

    /// <summary>A check waits for data, whose arrival resumes it.</summary>
    bool isPopCheck;

    enum PopState
    {
        Reset,
        Checking,
        VersionDue,
    }

    public bool HasFangchenmi => Fangchenmi is not ("" or NotRead);

    static bool IsNewPlayer => PlayerInfoMgr.Instance.loginData.isNew;

    /// <summary>Part of stored keys, so it must stay without leading zeros.</summary>
    static string DateStamp => $"{GameUtils.ConvertTimestampToDate(GameUtils.GetTimestamp()):yyyyMd}";

    public void ResetData()
    {
        if (versionInfo != null)
            versionInfo.init = false;
        realNameInfo = null;
        isPopCheck = false;
        popType = PopState.Reset;
    }

    public bool IsShowActivity(ActivityVO vo)
    {
        var now = GameUtils.GetTimestamp() / 1000;
        return vo.channel.Contains(Android.GetChannel())
            && vo.order != 0
            && vo.startTime < now
            && now < vo.endTime
            && vo.gray >= GameContext.Uid % 10
            && (vo.userType == 0 || vo.userType == 1 && IsNewPlayer)
            && (vo.appVersion == "" || GameUtils.CompareVersion(GlobalConst.GetVerClient(), vo.appVersion) >= 0);
    }

    /// <summary>The entries of one type in the configuration's text that apply now, in display order.</summary>
    public List<ActivityVO> Entries(string config, int type) =>
        [
            .. Json.Parse(config)
                .Items("data")
                .Select(node => new ActivityVO(node))
                .Where(vo => vo.type == type && IsShowActivity(vo))
                .Order(),
        ];

    public void UpdateRed()
    {
        App.ViewManager.GetView<LobbyView>(ViewConst.Hall)?.UpdateRed();
        App.WindowManager.GetWindow<NoticeWindow>(WindowConst.NoticeWindow)?.UpdateRed();
    }

    /// <summary>The first board whose text the player has not been shown yet.</summary>
    public CommonBoardData? UnseenBoard => boardDataList?.Find(board => board.IsUnseen);

    /// <summary>Opens the window on what the lobby's red point tells of.</summary>
    public void OpenNoticeWindow(ActivityVO? vo)
    {
        if (boardDataList != null)
        {
            Open();
            return;
        }
        GameUtils.ShowRequstMask();
        GetBoardInfo();
        Press.Then(HttpMsg.APP_BOARD_GET, Open);

        void Open() => GameUtils.OpenNoticeWindow(vo?.title ?? UnseenBoard?.title ?? VersionTitle);
    }

    public void GetBoardInfo()
    {
        App.MessageCenter.AddOnce(HttpMsg.APP_BOARD_GET, OnBoardInfo);
        MahjongHttpCmd.AppBoardGet(Android.GetChannel());
    }

    void OnBoardInfo(object? body)
    {
        var answer = Json.Parse(body);
        var boards = answer.Int("code", -1) == 0 ? answer.Get("data").Items("boards") : [];
        boardDataList = [.. boards.Select(node => new CommonBoardData(node)).OrderByDescending(board => board.sort)];
        UpdateRed();
        if (isPopCheck)
            CheckPopNotice(false);
    }

    /// <summary>
    /// Fetches what is still missing, one piece at a time, and then opens the first notice that is due. The next one comes on the
    /// player's next visit to the lobby.
    /// </summary>
    /// <param name="init">True when the lobby starts the check, false when an answer resumes it.</param>
    public void CheckPopNotice(bool init)
    {
        if (init)
            popType = PopState.Checking;
        isPopCheck = true;
        if (Fangchenmi == NotRead)
            ConfigCenter.Instance.GetConfigByName(ConfigConst.AppFunction, OnAppFunction);
        else if (versionInfo is { init: false })
            CheckVersion();
        else if (boardDataList == null)
            GetBoardInfo();
        else
        {
            isPopCheck = false;
            if (IsNewPlayer || !PopVersionOrBoard(boardDataList))
                ConfigCenter.Instance.GetConfigByName(ConfigConst.ActivityCenter, PopEntry);
        }
    }

    void OnAppFunction(string config)
    {
        var text = Json.Parse(config).FirstItem("data").Text("notice1");
        // Passing on the marker would make the check request the data forever.
        Fangchenmi = text == NotRead ? "" : text;
        if (isPopCheck)
            CheckPopNotice(false);
    }

    /// <returns>False when nothing is due.</returns>
    bool PopVersionOrBoard(List<CommonBoardData> boards)
    {
        var versionDue = popType == PopState.VersionDue;
        popType = PopState.Checking;
        return versionDue && versionInfo is { canUpdate: true } && Once("lastVersion", versionInfo.version ?? "") is { } onShown
            ? Pop(VersionTitle, onShown)
            : PopFirst(boards.Select(board => (board.title, WhenDue(board))));
    }

    void PopEntry(string config) =>
        PopFirst(
            Entries(config, ActivityVO.Activity).Concat(Entries(config, ActivityVO.Notice)).Select(entry => (entry.title, WhenDue(entry)))
        );

    /// <summary>For a board that is due to pop up, what marks it as shown; otherwise null.</summary>
    Action? WhenDue(CommonBoardData board) =>
        board.pop switch
        {
            1 => Once($"CommonBoard_{GameContext.StoredId}_{board.id}"),
            2 => AfterLogin(),
            3 => Once($"CommonBoard_{GameContext.StoredId}_{DateStamp}_{board.id}"),
            _ => null,
        };

    /// <summary>The same for an entry. The values 2 and 3 mean opposite things for activities and for notices.</summary>
    Action? WhenDue(ActivityVO entry) =>
        (entry.type, entry.tabEject) switch
        {
            (_, 1) => Once($"Auto_ActivityId_{entry.id}"),
            (ActivityVO.Activity, 2) or (ActivityVO.Notice, 3) => AfterLogin(),
            (_, 2 or 3) => Once($"Auto_ActivityId_{entry.id}_{DateStamp}"),
            _ => null,
        };

    Action? AfterLogin() => checkAfterLogin ? () => checkAfterLogin = false : null;

    static Action? Once(string key, string value = "1") =>
        GameUtils.GetLocalStorage(key) == value ? null : () => GameUtils.SetLocalStorage(key, value);

    bool PopFirst(IEnumerable<(string Title, Action? OnShown)> notices) =>
        notices.FirstOrDefault(notice => notice.OnShown != null) is (var title, { } onShown) && Pop(title, onShown);

    bool Pop(string title, Action onShown)
    {
        WithNotices(() => App.PopWindowManager.Greet(PopWindowType.NoticeWindow, onShown, title));
        return true;
    }

    /// <summary>Runs the action if the server has not switched off the notices.</summary>
    internal static void WithNotices(Action open) =>
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.AppFunction,
            text =>
            {
                if (Json.Parse(text) is not JsonObject answer)
                    return;
                var shows = answer.FirstItem("data").Get("openAppActivityCenter");
                if (!shows.Is(JsonValueKind.Number) || shows.AsDouble() != 0)
                    open();
            }
        );
}

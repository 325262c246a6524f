namespace Lumora.Client.Economy;

/// <summary>The winners of one period, loaded page by page as the list is scrolled.</summary>
public sealed partial class CarnivalRewardListCompt : BaseBehaviour
{
    /// <summary>Rows of the current period that show before the player's own code has been checked.</summary>
    const int limitShowCount = 20;

    /// <summary>Milliseconds after which names that have not come are asked for again.</summary>
    const int NameRequestPause = 3000;

    /// <summary>How many winners of the top prize stay anonymous, unless the server says otherwise.</summary>
    const int MostHidden = 2;

    /// <summary>The next page is asked for when the list is pulled so far past its end.</summary>
    const float PullDistance = 5;

    public ScrollerList scrollerList = null!;
    public ScrollView scroll = null!;
    public SceneObject tipsGroup = null!;
    public Text tipLabel = null!;

    readonly List<CarnivalRewardListData> datas = [];

    /// <summary>The last page, while it waits for its names.</summary>
    readonly List<CarnivalRewardListData> tempDatas = [];

    /// <summary>The period that is shown.</summary>
    int fid = -1;

    /// <summary>The period of the outstanding page request.</summary>
    int? requestedFid;
    bool hasInit;

    /// <summary>The first page has come; the last one has.</summary>
    bool hasPullData,
        reachEnd;

    /// <summary>The list is cut short until the player has checked his own code.</summary>
    bool isHideUserInfo;
    long lastRequstUserInfoTime;

    static CarnivalMgr Manager => CarnivalMgr.Instance;
    bool IsCurrent => fid == Manager.carnivalInfo?.fid;

    /// <summary>How far the list is scrolled past its end, negative before the end. Null when all rows fit the view.</summary>
    float? PastBottom =>
        scroll.Content.Height - scroll.Transform.Height is > 0 and var range ? scroll.Content.AnchoredPosition.Y - range : null;

    public void SetFid(int fid)
    {
        if (!hasInit)
        {
            hasInit = true;
            Listen(HttpMsg.CarnivalRecord, OnPage);
            Listen(HttpMsg.HttpError, OnHttpError);
            Listen(EventConst.UpdateCarnivalGetUserInfo, _ => HandleTempDatas(pullData: false));
            Listen(EventConst.CarnivalExchangeEnd, OnExchangeEnd);
        }
        if (fid == this.fid)
            return;
        this.fid = fid;
        isHideUserInfo = Manager.CheckHideUserInfo(fid);
        datas.Clear();
        tempDatas.Clear();
        hasPullData = reachEnd = false;
        ResetRecordGroup();
        UpdateData();
        RequestPage();
    }

    // ---- pages ----

    void RequestPage()
    {
        if (requestedFid != null)
            return;
        requestedFid = fid;
        GameUtils.ShowRequstMask();
        MahjongHttpCmd.CarnivalRecord(fid, datas.Count);
    }

    /// <returns>Whether the request was this list's and for the period now shown. A period chosen meanwhile gets its first request here.</returns>
    bool FinishRequest()
    {
        var asked = requestedFid;
        requestedFid = null;
        if (asked != null && asked != fid)
            RequestPage();
        return asked == fid;
    }

    void OnHttpError(object? command)
    {
        if (command is HttpMsg.CarnivalRecord && FinishRequest())
            ShowFailure();
    }

    void ShowFailure() => tipLabel.Value = "名单加载失败，请稍后再试";

    void OnPage(object? body)
    {
        if (!FinishRequest())
            return;
        if (datas.Count == 0)
        {
            scroll.StopMovement();
            scroll.ScrollToTop();
        }
        var answer = Json.Parse(body);
        if (answer.Int("code", -1) == 0 && answer.Object("data") is { } page && page.Int("fid") == fid)
            TakePage(page);
        else
            ShowFailure();
        UpdateRecordGroup();
    }

    void TakePage(JsonObject page)
    {
        hasPullData = true;
        var records = page.Items("records");
        if (records.Count == 0)
        {
            reachEnd = true;
            HandleTempDatas(pullData: false);
            return;
        }
        TakeSummary(page);
        // Not the page that follows the rows held.
        if (datas.Count != page.Int("curIndex") - records.Count)
            return;
        reachEnd = page.Int("curIndex") == page.Int("totalNum");
        tempDatas.Clear();
        tempDatas.AddRange(records.Select(CarnivalRewardListData.Read));
        lastRequstUserInfoTime = 0;
        HandleTempDatas(pullData: true);
    }

    /// <param name="pullData">Look up unknown names first; otherwise their rows show guest names.</param>
    void HandleTempDatas(bool pullData)
    {
        var unknown = tempDatas.Select(entry => entry.uid).Where(uid => Manager.GetUserAvatarByUid(uid) == null).ToList();
        if (!pullData || unknown.Count == 0)
        {
            datas.AddRange(tempDatas);
            tempDatas.Clear();
            UpdateData();
            GameUtils.HideRequstMask();
            return;
        }
        var now = GameUtils.GetTimestamp();
        if (lastRequstUserInfoTime != 0 && now - lastRequstUserInfoTime <= NameRequestPause)
            return;
        lastRequstUserInfoTime = now;
        GameUtils.ShowRequstMask();
        MahjongHttpCmd.CarnivalGetUserInfo(unknown);
    }

    void OnScroll()
    {
        if (isHideUserInfo)
            UpdateRecordGroup();
        if (requestedFid != null || reachEnd && tempDatas.Count == 0 || PastBottom is not > PullDistance)
            return;
        if (tempDatas.Count > 0)
        {
            scroll.StopMovement();
            HandleTempDatas(pullData: true);
        }
        else if (!isHideUserInfo || datas.Count <= limitShowCount)
        {
            scroll.StopMovement();
            RequestPage();
        }
    }

    void OnExchangeEnd(object? body)
    {
        isHideUserInfo = Manager.CheckHideUserInfo(fid);
        UpdateData();
    }

    void OnRecrod() => App.WindowManager.Open(WindowConst.CarnivalRecordWindow, fid);

    // ---- drawing ----

    void UpdateData()
    {
        tipsGroup.SetActive(datas.Count == 0);
        tipLabel.Value = hasPullData && tempDatas.Count == 0 ? "暂无中奖信息" : "";
        var hidden = HiddenCount();
        foreach (var (position, entry) in datas.Index())
        {
            entry.UpdateData();
            entry.index = position + 1;
            entry.hideUserInfo = position < hidden && entry.level == 1 && (isHideUserInfo || IsCurrent && !IsOwn(entry.uid));
        }
        var shown = isHideUserInfo ? datas.Take(limitShowCount).ToList() : datas;
        // The list of a past period ends with an empty row.
        scrollerList.showListCount = IsCurrent ? shown.Count : shown.Count + 1;
        scrollerList.SetData(shown);
        UpdateRecordGroup();
    }

    /// <summary>How many winners at the top of the list stay anonymous: at most half of those with the top prize, or as many as the server says.</summary>
    int HiddenCount()
    {
        var half = datas.Count(entry => entry.level == 1) / 2;
        return Json.Parse(PlayerInfoMgr.Instance.loginData.fc.userGameConfig).Int("HideA", Math.Min(half, MostHidden));
    }

    static bool IsOwn(long uid) => uid == GameContext.Uid || uid == Manager.exchangeInfo?.record?.uid;
}

namespace Lumora.Client.Lobby;

/// <summary>Opens the player-information window and fetches the player's statistics and coin rounds for it.</summary>
public sealed class RoleInfoManager : Singleton<RoleInfoManager>
{
    public const string FetchFailed = "获取玩家信息失败，请稍后再试";

    const int ReturnDelay = 100;

    /// <summary>The player shown and where the window was opened from; then the same for the player to return to.</summary>
    public long CurScoreUid,
        BackToRoleUid;
    public RoleInfoScene CurScene,
        BackToRoleScene;

    /// <summary>Until the answers come, only the shown player's portrait, name and number are known.</summary>
    public bool IsLoading { get; private set; }

    /// <summary>The shown player's coin rounds, newest first.</summary>
    public List<GoldHistoryRecord> CurGoldCacheData = [];

    /// <summary>The tab last shown in the player's own profile.</summary>
    public int myleftTabIndex;

    /// <summary>The tab and day option last chosen in the player's own records. Kept for patches, which alone read them.</summary>
    public int myTab = 1,
        mylastChoose = 1;

    static MessageCenter Events => App.MessageCenter;

    /// <param name="uid">The player.</param>
    /// <param name="scene">Where the window is opened from.</param>
    /// <param name="back">After a replay that was started in this window, the way back to its records.</param>
    public void OpenRoleInfo(long uid, RoleInfoScene scene, ReplayReturn? back = null)
    {
        App.WindowManager.CloseAtOnce(WindowConst.RoleInfoWindow);
        StopListening();
        (CurScoreUid, CurScene, CurGoldCacheData) = (uid, scene, []);
        if (GameUtils.GetHomeType() != HomeType.REPLAY)
            App.HistoryRecordManager.recordType = RecordBackType.None;
        PlayerInfoMgr.Instance.ScoreData = new() { userInfo = Known(uid) };
        IsLoading = true;
        App.WindowManager.Open(WindowConst.RoleInfoWindow, uid, back);
        Events.AddListener(HttpMsg.SCOREINFO, OnScoreInfo);
        Events.AddListener(HttpMsg.HttpError, OnHttpError);
        MahjongHttpCmd.GetScoreInfo(uid);
    }

    /// <summary>What the table knows of a player.</summary>
    static UserInfo Known(long uid)
    {
        var seat = TableNow.Model?.GetPartnerInfo(uid);
        return new()
        {
            uid = (int)uid,
            nickname = seat?.Nickname ?? "",
            avtarUrl = seat?.AvtarUrl ?? "",
            sex = seat?.Sex ?? 0,
        };
    }

    public void OpenSkinInfo() => App.WindowManager.Open(WindowConst.SkinInfoWindow);

    public bool IsMyRoleInfo() => CurScoreUid == GameContext.Uid;

    public void UpdateFriendScoreInfo(string res) =>
        PlayerInfoMgr.Instance.FriendScoreData = HttpManager.ConvertResData<ScoreInfoResult>(res)?.data;

    /// <summary>Reopens the player from whose records the closed window was opened.</summary>
    public void CheckBackToRole() => TimerManager.Instance.doOnce(ReturnDelay, GoBack);

    void GoBack()
    {
        var (uid, scene) = (BackToRoleUid, BackToRoleScene);
        (BackToRoleUid, BackToRoleScene) = (0, RoleInfoScene.None);
        if (uid > 0)
            OpenRoleInfo(uid, scene);
    }

    void OnScoreInfo(object? body)
    {
        if (HttpManager.ConvertResData<ScoreInfoResult>(body)?.data is not { userInfo: { } user } score)
        {
            GiveUp();
            return;
        }
        // A late answer about the player who was asked for before.
        if (user.uid != CurScoreUid)
            return;
        Events.RemoveListener(HttpMsg.SCOREINFO, OnScoreInfo);
        App.RobotInfoManager.Complete(score);
        PlayerInfoMgr.Instance.ScoreData = score;
        Events.AddListener(HttpMsg.HttpGoldHistoryRecord, UpdateGoldData);
        MahjongHttpCmd.GoldHistoryRecord(CurScoreUid);
    }

    void UpdateGoldData(object? body)
    {
        StopListening();
        CurGoldCacheData = GoldHistoryRecord.ListFrom(Json.Parse(body));
        App.WindowManager.GetWindow<NewRoleInfoWindow>(WindowConst.RoleInfoWindow)?.ShowAnswers();
    }

    void OnHttpError(object? request)
    {
        if (request is HttpMsg.SCOREINFO or HttpMsg.HttpGoldHistoryRecord)
            GiveUp();
    }

    void GiveUp()
    {
        StopListening();
        if (!App.WindowManager.IsShow(WindowConst.RoleInfoWindow))
            return; // the player has closed it already
        App.WindowManager.Close(WindowConst.RoleInfoWindow);
        GameUtils.ToastTips(FetchFailed);
    }

    void StopListening()
    {
        IsLoading = false;
        Events.RemoveListener(HttpMsg.SCOREINFO, OnScoreInfo);
        Events.RemoveListener(HttpMsg.HttpGoldHistoryRecord, UpdateGoldData);
        Events.RemoveListener(HttpMsg.HttpError, OnHttpError);
    }
}

using System.Globalization;

namespace Lumora.Client.Economy;

/// <summary>The weekly lottery: holds the current period and opens its entrance. The other files add code checks, claims and dialogs.</summary>
public sealed partial class CarnivalMgr : Singleton<CarnivalMgr>
{
    public const string VisitedKey = "OpenCarnivalEntranceWindow";

    public CarnivalInfo? carnivalInfo;

    /// <summary>The period whose draw the server has reported as done.</summary>
    public int drawEndFid;

    /// <summary>Milliseconds that the developer panel has added to the carnival's clock.</summary>
    public long debugAddTime;

    readonly Dictionary<long, CarnivalUserInfo> userAvatarDic = [];

    /// <summary>The entrance waits for fresh records.</summary>
    Press? entrancePress;

    /// <summary>The held period was asked for before its draw, so it lacks the result.</summary>
    bool isFromBeforeDraw;

    /// <summary>From the draw until the player's prize is claimed, and on a device where nobody has opened the carnival yet.</summary>
    public bool showCarnivalIconRed =>
        GameUtils.GetLocalStorage(VisitedKey) != "1"
        || carnivalInfo is { hasNews: true }
        || CurrentRecord is { IsClaimable: true }
        || HasClaimablePrize;

    static CarnivalEntranceWindow? Entrance => App.WindowManager.GetWindow<CarnivalEntranceWindow>(WindowConst.CarnivalEntranceWindow);

    public void Init()
    {
        var events = App.MessageCenter;
        events.AddListener(HttpMsg.GetCarnivalInfo, OnGetCarnivalInfo);
        events.AddListener(HttpMsg.CarnivalExchangeInfo, OnExchangeInfo);
        events.AddListener(HttpMsg.CarnivalGetUserInfo, OnUserInfo);
        Prize.Listen(this, OnClaimed);
        events.AddListener(HttpMsg.CarnivalRewardHistory, OnMyRewardRecords);
    }

    public void Clear()
    {
        (exchangeInfo, carnivalInfo, receiveTelephoneBillData) = (null, null, null);
        drawEndFid = 0;
        TimerManager.Instance.clearTimer(AskForResult);
        myRewardRecordDatas.Clear();
    }

    // ---- the period ----

    public long GetTimestamp(bool addPastTime) => PlayerInfoMgr.Instance.GetServerTime(addPastTime) + debugAddTime;

    public CarnivalInfo? GetCurrentCarnivalInfo() => carnivalInfo;

    public CarnivalRewardInfo? GetRewardInfoById(int id) => carnivalInfo?.reward.Find(level => level.id == id);

    public CarnivalRewardConfig? GetConfigById(int id) => carnivalInfo?.rewardConfig.Find(item => item.id == id);

    public bool IsCarnivalTimeVaild() =>
        carnivalInfo is { } info && GetTimestamp(true) is var now && info.timeStart <= now && now <= info.timeEnd;

    public bool IsCarnivalVaild() => PlayerInfoMgr.Instance.loginData.sw is { shareOpen: 1 } && IsCarnivalTimeVaild();

    public void PullInfo(bool isForce)
    {
        if (isForce || !IsCarnivalVaild() || isFromBeforeDraw && IsDrawn)
            MahjongHttpCmd.GetCarnivalInfo();
    }

    bool IsDrawn => carnivalInfo is { } info && GetTimestamp(true) >= info.drawStart;

    void AskForResult() => PullInfo(false);

    /// <summary>The draw may be held while the player is in the lobby.</summary>
    void AwaitDraw(CarnivalInfo info)
    {
        TimerManager.Instance.clearTimer(AskForResult);
        isFromBeforeDraw = !IsDrawn;
        if (isFromBeforeDraw)
            TimerManager.Instance.doOnce((int)(info.drawStart - GetTimestamp(true)) + 1000, AskForResult);
    }

    public void UpdateCarnivalRed() => App.MessageCenter.Dispatch(EventConst.ShowCarnivalIconRedPoint);

    void OnGetCarnivalInfo(object? body)
    {
        var answer = Json.Parse(body);
        if (answer.Int("code", -1) == 0 && answer.Get("data").Has("cfg"))
        {
            if (CarnivalInfo.Read(answer.Get("data")) is not { } info)
            {
                Log.Warn("The carnival period lacks one of its times.");
                return;
            }
            carnivalInfo = info;
            AwaitDraw(info);
            if (myRewardRecordDatas.Count == 0)
                PullMyRewardRecords();
            CheckOpenEntance();
            UpdateCarnivalRed();
        }
        if (!IsCarnivalTimeVaild())
            HandleCarnivalEmpty();
        App.MessageCenter.Dispatch(EventConst.UpdateHallLeft);
    }

    // ---- the entrance ----

    public bool NeedPullInfo() => exchangeInfo == null || !IsCarnivalTimeVaild();

    public void OpenCarnivalEntranceWindow()
    {
        if (!NeedPullInfo())
        {
            OpenCanivalEntranceWithInfo();
            return;
        }
        GameUtils.ShowRequstMask();
        entrancePress = new();
        if (!IsCarnivalTimeVaild())
            MahjongHttpCmd.GetCarnivalInfo();
        if (exchangeInfo == null)
            MahjongHttpCmd.CarnivalExchangeInfo("");
    }

    public void OpenCanivalEntranceWithInfo() => App.WindowManager.Open(WindowConst.CarnivalEntranceWindow, carnivalInfo, exchangeInfo);

    void CheckOpenEntance()
    {
        if (entrancePress is { IsCurrent: true } && !NeedPullInfo())
            OpenCanivalEntranceWithInfo();
    }

    void HandleCarnivalEmpty()
    {
        App.MessageCenter.Dispatch(EventConst.UpdateHallLeft);
        var shown = App.WindowManager.IsShow(WindowConst.CarnivalEntranceWindow);
        if (shown)
            App.WindowManager.Close(WindowConst.CarnivalEntranceWindow);
        if (shown || entrancePress is { IsCurrent: true })
            GameUtils.ToastTips("本期活动已结束，请期待下一期的活动");
        entrancePress = null;
    }

    // ---- the winners' names ----

    public CarnivalUserInfo? GetUserAvatarByUid(long uid) => userAvatarDic.GetValueOrDefault(uid);

    /// <summary>The current period's list stays masked until the player's own code has been checked.</summary>
    public bool CheckHideUserInfo(int fid) =>
        CurrentRecord is not ({ IsClaimable: true } or { IsClaimed: true }) && fid == carnivalInfo?.fid;

    /// <summary>Drops emoji and combined characters, and shortens the rest to the width of five Chinese characters.</summary>
    public static string NameReplace(string name)
    {
        var kept = new System.Text.StringBuilder();
        for (int at = 0, length; at < name.Length; at += length)
            if ((length = StringInfo.GetNextTextElementLength(name, at)) == 1)
                kept.Append(name[at]);
        return kept.Length == 0 ? "" : App.StringUtils.NameReplace(kept.ToString(), 10);
    }

    void OnUserInfo(object? body)
    {
        var answer = Json.Parse(body);
        if (answer.Int("code", -1) != 0)
            return;
        foreach (var user in CarnivalUserInfo.ReadAll(answer))
            userAvatarDic[user.uid] = user;
        App.MessageCenter.Dispatch(EventConst.UpdateCarnivalGetUserInfo);
    }
}

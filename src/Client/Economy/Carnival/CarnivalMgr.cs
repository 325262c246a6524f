namespace Lumora.Client.Economy;

/// <summary>
/// The weekly lottery. This file holds the current period; the others enter the carnival, check prize codes, claim prizes, open the
/// carnival's dialogs, and know the winners.
/// </summary>
public sealed partial class CarnivalMgr : Singleton<CarnivalMgr>
{
    /// <summary>Milliseconds to wait after the draw's time, so that the server has certainly passed it too.</summary>
    const int DrawMargin = 1000;

    public CarnivalInfo? carnivalInfo;

    /// <summary>The period whose draw the server has reported as done.</summary>
    public int drawEndFid;

    /// <summary>Milliseconds that the developer panel has added to the carnival's clock.</summary>
    public long debugAddTime;

    /// <summary>The held period was asked for before its draw, so it lacks the result.</summary>
    bool isFromBeforeDraw;

    bool IsDrawn => carnivalInfo is { } info && GetTimestamp(true) >= info.drawStart;

    public void Init()
    {
        var events = App.MessageCenter;
        events.AddListener(HttpMsg.GetCarnivalInfo, OnGetCarnivalInfo);
        events.AddListener(HttpMsg.CarnivalExchangeInfo, OnExchangeInfo);
        events.AddListener(HttpMsg.CarnivalGetUserInfo, OnUserInfo);
        events.AddListener(HttpMsg.CarnivalRewardHistory, OnMyRewardRecords);
        Prize.Listen(this, OnClaimed);
    }

    /// <summary>Forgets at logout what belongs to the account.</summary>
    public void Clear()
    {
        exchangeInfo = null;
        carnivalInfo = null;
        receiveTelephoneBillData = null;
        currentRewardCfg = null;
        needLogExchage = false;
        drawEndFid = 0;
        myRewardRecordDatas.Clear();
        MyTotalRewardRecordNum = 0;
        TimerManager.Instance.clearTimer(AskForResult);
    }

    /// <summary>The carnival's clock, in Unix milliseconds.</summary>
    /// <param name="addPastTime">False for the time of the server's last answer instead of now.</param>
    public long GetTimestamp(bool addPastTime) => PlayerInfoMgr.Instance.GetServerTime(addPastTime) + debugAddTime;

    public CarnivalInfo? GetCurrentCarnivalInfo() => carnivalInfo;

    /// <summary>The current period's prize level that has this prize.</summary>
    public CarnivalRewardInfo? GetRewardInfoById(int id) => carnivalInfo?.reward.Find(level => level.id == id);

    /// <summary>A prize of the current period.</summary>
    public CarnivalRewardConfig? GetConfigById(int id) => carnivalInfo?.rewardConfig.Find(item => item.id == id);

    public bool IsCarnivalTimeVaild()
    {
        var now = GetTimestamp(true);
        return carnivalInfo is { } info && info.timeStart <= now && now <= info.timeEnd;
    }

    /// <summary>Whether the lobby shows the carnival's icon.</summary>
    public bool IsCarnivalVaild() => PlayerInfoMgr.Instance.loginData.sw is { shareOpen: 1 } && IsCarnivalTimeVaild();

    /// <param name="isForce">Also when the held period is still good.</param>
    public void PullInfo(bool isForce)
    {
        if (isForce || !IsCarnivalVaild() || isFromBeforeDraw && IsDrawn)
            MahjongHttpCmd.GetCarnivalInfo();
    }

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

    /// <summary>The draw may be held while the player is in the lobby.</summary>
    void AwaitDraw(CarnivalInfo info)
    {
        TimerManager.Instance.clearTimer(AskForResult);
        isFromBeforeDraw = !IsDrawn;
        if (isFromBeforeDraw)
            TimerManager.Instance.doOnce((int)(info.drawStart - GetTimestamp(true)) + DrawMargin, AskForResult);
    }

    void AskForResult() => PullInfo(false);
}

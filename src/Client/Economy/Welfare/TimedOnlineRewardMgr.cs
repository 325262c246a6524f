using System.Collections;

namespace Lumora.Client.Economy;

/// <summary>The noon and evening rewards: fetches their state, reports which are due, and credits the claims.</summary>
public sealed class TimedOnlineRewardMgr : MonoSingleton<TimedOnlineRewardMgr>
{
    const int MostPulls = 4;

    Routine? pull;
    long receiveDataTime,
        owner;

    /// <summary>How many beginnings and ends of a reward's hours the day has passed.</summary>
    int passed;
    bool hasPoped;

    /// <summary>The check whether the window is due waits for the server's data.</summary>
    bool popsWhenKnown;

    public bool isOpen { get; private set; }

    public List<TimedOnlineRewardData> rewardDatas { get; } = [];

    static long ServerTime => PlayerInfoMgr.Instance.GetServerTime();

    public override void Init()
    {
        base.Init();
        App.MessageCenter.AddListener(SocketMsg.PushOnlineActivityData, OnData);
        App.MessageCenter.AddListener(SocketMsg.ResOnlineActivityGetAward, OnClaimReward);
        TimerManager.Instance.doLoop(1000, FollowClock);
    }

    /// <summary>Redraws whatever shows the rewards when the hours of one begin or end.</summary>
    void FollowClock()
    {
        var now = GetNowTime();
        var count = 0;
        foreach (var reward in rewardDatas)
            count += (reward.startTime <= now ? 1 : 0) + (reward.endTime < now ? 1 : 0);
        if (count == passed)
            return;
        passed = count;
        App.MessageCenter.Dispatch(EventConst.UpdateOnlineRewardData);
    }

    /// <summary>Minutes since midnight in China, by the server's clock.</summary>
    public double GetNowTime() => (ServerTime + GameUtils.GetAreaTime() * DateUtils.HourMs) % (24 * DateUtils.HourMs) / 1000d / 60;

    public bool CheckCanGetAward()
    {
        var now = GetNowTime();
        foreach (var reward in rewardDatas)
            if (reward.CanClaim(now))
                return true;
        return false;
    }

    public bool CheckAllClaimed() => rewardDatas.TrueForAll(reward => reward.state == TimedOnlineRewardState.Claimed);

    /// <summary>Opens the window by itself, once in a run of the program.</summary>
    public void CheckAutoPop()
    {
        popsWhenKnown = rewardDatas.Count == 0;
        if (!PlayerInfoMgr.Instance.loginData.isNew && isOpen && !hasPoped && CheckCanGetAward())
            App.PopWindowManager.Greet(PopWindowType.TimedOnlineRewardWindow, () => hasPoped = true);
    }

    public void OpenRewardWindow()
    {
        hasPoped = true;
        App.PopWindowManager.OpenNow(PopWindowType.TimedOnlineRewardWindow);
    }

    /// <param name="checkTime">Pulls again if the data is stale.</param>
    public void CheckPullData(bool checkTime)
    {
        if (owner != GameContext.Uid)
            rewardDatas.Clear();
        if (rewardDatas.Count == 0 || checkTime && IsStale)
            PullData();
    }

    /// <summary>Asks for the rewards until the server answers, four times at most.</summary>
    public void PullData()
    {
        ClearPullCor();
        pull = StartRoutine(Pull());
    }

    /// <summary>The server's data are taken as up to date within a thousandth of a day, 86.4 s: the comparison takes its milliseconds for seconds.</summary>
    bool IsStale => receiveDataTime != 0 && GameUtils.CheckIsAnotherDay(ServerTime, receiveDataTime, 0);

    public void ClearPullCor()
    {
        StopRoutine(pull);
        pull = null;
    }

    IEnumerator Pull()
    {
        for (var checkTimes = 0; checkTimes < MostPulls; checkTimes++)
        {
            MahjongSocketCmd.ReqOnlineData();
            yield return GetWaitForSeconds(1);
        }
    }

    public void OnData(object? body)
    {
        if (body is not PbMessage { PushOnlineActivityData: { } push } message)
            return;
        ClearPullCor();
        Log.Debug($"TimedOnlineRewardMgr data {push}");
        receiveDataTime = message.ResServerTime;
        owner = GameContext.Uid;
        var config = Json.Parse(push.Cfg);
        // Once open they stay so: a push may carry the states alone.
        isOpen |= config.Int("isopen") == 1;
        if (config.Has("items"))
        {
            rewardDatas.Clear();
            rewardDatas.AddRange(config.Items("items").Select(TimedOnlineRewardData.Read));
        }
        foreach (var reward in rewardDatas)
            if (push.Data.TryGetValue(reward.tid, out var state))
                reward.state = (TimedOnlineRewardState)state;
        App.MessageCenter.Dispatch(EventConst.UpdateOnlineRewardData);
        if (popsWhenKnown)
            CheckAutoPop();
    }

    /// <summary>The states stay as they are: the server follows its answer with a data push.</summary>
    public void OnClaimReward(object? body)
    {
        if (body is not PbMessage { ResOnlineActivityGetAward: { } answer })
            return;
        Log.Debug($"TimedOnlineRewardMgr claim {answer}");
        List<RewardInfo> rewards = [.. answer.MoreAwards.Select(award => new RewardInfo((RewardType)award.Key, award.Value))];
        foreach (var reward in rewards.Where(each => each.itemType is RewardType.Coin or RewardType.Diamond or RewardType.Bean))
            Payout.Credit(reward.itemType, reward.itemNumber);
        Payout.Show(rewards);
        App.WindowManager.Close(WindowConst.TimedOnlineRewardWindow);
        WelfareCenterWindow.Refresh();
        Statistic.WelfareClaimed(Statistic.WelfareActivity.OnlineReward, granted: true);
        App.AlmsMgr.SetAlmsCloseFunc(() => NotificationMgr.Instance.RequestNotificationAuthorization(NotificationMgr.AfterOnlineReward));
        App.MessageCenter.Dispatch(EventConst.UpdateOnlineRewardData);
    }
}

namespace Lumora.Client.Economy;

/// <summary>Coin awards for players who came from the mini-program: one for registering, one a week and one a day.</summary>
public sealed class AppGuideManager : Singleton<AppGuideManager>
{
    /// <summary>Where beginners with few coins play.</summary>
    public const int SafeRoom = SureWinRoom.ServerId;

    public const int Weekly = 1,
        Daily = 2,
        Registration = 3;

    internal static readonly Claim<JsonNode> WeeklyAward = Award(UrlData.GetAppGuideAward, HttpMsg.GetAppGuideAward),
        DailyAward = Award(UrlData.GetAppGuideDayAward, HttpMsg.GetAppGuideDayAward),
        RegistrationAward = Award(UrlData.GetAppGuideRegAward, HttpMsg.GetAppGuideRegAward);

    // What GetAwardType returns.
    const string NothingDue = "0",
        RegistrationDue = "1",
        WeeklyDue = "2",
        DailyDue = "3";

    const string PopTimeKey = "AppGuidePopTime";
    const long PeriodSeconds = 15 * DateUtils.Day;

    /// <summary>The daily check for a pop-up has run since the last reset.</summary>
    bool init;

    public AppGuideData appGuideData { get; private set; } = new();

    /// <summary>The coins for a share have been asked for.</summary>
    [CalledByPatches]
    public bool isReuqstAward { get; private set; }

    public AppGuideManager()
    {
        WeeklyAward.Listen(this, OnWeeklyAward);
        DailyAward.Listen(this, OnDailyAward);
        RegistrationAward.Listen(this, OnRegistrationAward);
    }

    public bool IsRegistered => appGuideData.regtime != 0;

    static Claim<JsonNode> Award(string path, string name) => new(path, name) { Reload = () => App.AppGuideManager.GetAppGuideInfo() };

    public void resetData()
    {
        appGuideData = new();
        init = false;
    }

    public void SetIsRequstAward(bool value) => isReuqstAward = value;

    public bool CheckActivity() => appGuideData.expiretime > 0 && PlayerInfoMgr.ServerSeconds < appGuideData.expiretime;

    public bool ShowAppGuideBtn() => CheckActivity() && appGuideData is { nexttime: >= 0 } or { regtime: >= 0 } or { daytime: >= 0 };

    /// <summary>The caption of the lobby's button; empty when nothing is due.</summary>
    public string GetAwardText() =>
        GetAwardType() switch
        {
            RegistrationDue => "领" + App.StringUtils.ConvertToChineseUnit(appGuideData.regaward),
            WeeklyDue => "领" + App.StringUtils.ConvertToChineseUnit(appGuideData.award),
            DailyDue => "免费领金币",
            _ => "",
        };

    /// <summary>Which award is due, as analytics number them.</summary>
    public string GetAwardType() =>
        !IsRegistered ? RegistrationDue
        : AppGuideData.IsDue(appGuideData.nexttime) ? WeeklyDue
        : AppGuideData.IsDue(appGuideData.daytime) ? DailyDue
        : NothingDue;

    /// <summary>When the awards can be had, for the windows.</summary>
    public string GetExpiretTime()
    {
        var end = appGuideData.expiretime;
        return end <= 0 ? "" : $"活动时间：{Date(end - PeriodSeconds)}至{Date(end)}{GameUtils.ChinaMark(end)}";

        static string Date(long seconds) => $"{GameUtils.InChina(seconds):M月d日}";
    }

    public void GetAppGuideInfo()
    {
        App.MessageCenter.AddOnce(HttpMsg.GetAppGuideInfo, OnInfo);
        MahjongHttpCmd.GetAppGuideInfo();
    }

    void OnInfo(object? answer)
    {
        if (Json.Parse(answer).Object("data") is { } data)
            appGuideData.Read(data);
        if (!init)
            CheckPop();
        init = true;
        UpdateHall();
    }

    void CheckPop()
    {
        // The daily award opens the window only at 0, the server's word for "due", and not when its time has come round.
        var due = !IsRegistered || AppGuideData.IsDue(appGuideData.nexttime) || appGuideData.daytime == 0;
        if (!due || !GameUtils.CheckIsAnotherDay(StoredTime.Get(PopTimeKey, PlayerInfoMgr.ServerSeconds), PlayerInfoMgr.ServerSeconds))
            return;
        StoredTime.Set(PopTimeKey, PlayerInfoMgr.ServerSeconds);
        App.WindowManager.Open(IsRegistered ? WindowConst.AppGuideLoginWindow : WindowConst.AppGuideAwardWindow);
    }

    /// <param name="type"><see cref="Weekly"/>, <see cref="Daily"/> or <see cref="Registration"/>.</param>
    public void GetAppGuideAward(int type)
    {
        switch (type)
        {
            case Weekly:
                MahjongHttpCmd.GetAppGuideAward();
                break;
            case Daily:
                MahjongHttpCmd.GetAppGuideDayAward();
                break;
            case Registration:
                MahjongHttpCmd.GetAppGuideRegAward();
                break;
        }
    }

    void OnWeeklyAward(JsonNode data)
    {
        appGuideData.nexttime = AppGuideData.Time(data, "nexttime", appGuideData.nexttime);
        if (Book(data))
            Statistic.MiniProgramWeeklyAward();
    }

    void OnDailyAward(JsonNode data)
    {
        appGuideData.daytime = AppGuideData.Time(data, "daytime", appGuideData.daytime);
        Book(data);
    }

    void OnRegistrationAward(JsonNode data)
    {
        appGuideData.regtime = -1;
        appGuideData.nexttime = AppGuideData.Time(data, "nexttime", appGuideData.nexttime);
        // In this order, or a waiting pop-up would open between the two.
        App.WindowManager.Open(WindowConst.AppGuideLoginWindow);
        App.WindowManager.Close(WindowConst.AppGuideAwardWindow);
        Book(data);
    }

    /// <summary>False when the answer brought no coins.</summary>
    static bool Book(JsonNode data)
    {
        UpdateHall();
        App.WindowManager.GetWindow<AppGuideLoginWindow>(WindowConst.AppGuideLoginWindow)?.UpdateButtons();
        var coins = data.Int("award");
        if (coins > 0)
            Payout.Coins(coins);
        return coins > 0;
    }

    static void UpdateHall() => App.ViewManager.GetView<LobbyView>(ViewConst.Hall)?.UpdateAppGuide();

    /// <summary>Takes a player with few coins straight to <see cref="SafeRoom"/>; false when that does not apply.</summary>
    public bool BaoyingStart()
    {
        const int FewCoins = 2000;
        var session = PlayerInfoMgr.Instance;
        if (
            session.homeConfig is not { category: (int)GameType.Type100, homeList: { } rooms }
            || session.loginData.userInfo.coin > FewCoins
            || rooms.Find(room => room.serverId == SafeRoom) is not { } safe
        )
            return false;
        session.EnterGame(safe);
        return true;
    }

    /// <summary>Asks for coins that the server still owes for a share; they come as a coin update.</summary>
    public void GetMinGoldPaid() => MahjongSocketCmd.ReqSharePaidApp();

    public void ShowMinGoldPaidAward(long amount)
    {
        GameUtils.ShowReward(RewardType.Coin, amount);
        isReuqstAward = false;
    }
}

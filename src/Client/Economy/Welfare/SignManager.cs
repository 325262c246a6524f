using System.Diagnostics.CodeAnalysis;

namespace Lumora.Client.Economy;

/// <summary>The daily sign-in: keeps the server's state, opens the window once a day and credits the claimed rewards.</summary>
public sealed class SignManager : Singleton<SignManager>
{
    internal static readonly Claim<JsonNode> Reward = new(UrlData.APP_DAILY_SIGNIN_GET_REWARD, HttpMsg.APP_DAILY_SIGNIN_GET_REWARD)
    {
        Failure = "领取失败",
    };

    const string PopTimeKey = "SignPopTime";

    /// <summary>What a sign-in can bring, in the order in which it is shown.</summary>
    internal static readonly RewardType[] displayOrder =
    [
        RewardType.Coin,
        RewardType.Diamond,
        RewardType.Bean,
        RewardType.ItemMsk,
        RewardType.ItemFbk,
        RewardType.ItemJpqj,
        RewardType.ItemJpqt,
    ];

    /// <summary>Null until the server has answered, and after a logout.</summary>
    public SignInfo? signInfo;

    /// <summary>The check whether the window is due today waits for the server's answer.</summary>
    bool popsWhenKnown;

    /// <summary>The server's time, in seconds, of the last lobby entry.</summary>
    long enteredAt;

    [MemberNotNullWhen(true, nameof(signInfo))]
    public bool IsOpen() => GameUtils.isShareOpen() && signInfo is { isopen: true };

    public bool IsRed() => IsOpen() && signInfo.award_num < signInfo.signin_num;

    public WelfareCenterRewardState RewardState() => IsRed() ? WelfareCenterRewardState.canGety : WelfareCenterRewardState.noGet;

    [CalledByPatches]
    public bool IsShowSignBtn() => false;

    public void ResetData() => signInfo = null;

    public void OnGetSignAward() => App.ViewManager.GetView<LobbyView>(ViewConst.Hall)?.UpdateLeft();

    public void ReqSignInfo()
    {
        if (!GameUtils.isShareOpen())
            return;
        App.MessageCenter.AddOnce(HttpMsg.APP_DAILY_SIGNIN_INFO, OnSignInfo);
        MahjongHttpCmd.ReqAppDailySignInfo();
    }

    public void OnSignInfo(object? answer)
    {
        Log.Debug($"签到信息 {answer}");
        var data = Json.Parse(answer).Get("data");
        // Without data, as after a refusal, the sign-in counts as closed until the next answer.
        signInfo = SignInfo.Read(data.Get("active_info"));
        if (data == null)
            return;
        if (popsWhenKnown)
            Pop();
        App.WindowManager.GetWindow<SignWindow>(WindowConst.SignWindow)?.ShowState();
        OnGetSignAward();
    }

    /// <summary>Opens the window at lobby entry, at most once a day on this device.</summary>
    public void CheckPop()
    {
        enteredAt = PlayerInfoMgr.ServerSeconds;
        Pop();
    }

    void Pop()
    {
        popsWhenKnown = signInfo == null;
        if (popsWhenKnown)
            ReqSignInfo();
        if (!IsOpen() || PlayerInfoMgr.Instance.loginData.isNew || !signInfo.fpop)
            return;
        var now = PlayerInfoMgr.ServerSeconds;
        if (!GameUtils.CheckIsAnotherDay(StoredTime.Get(PopTimeKey, now), now))
            return;
        if (
            App.PopWindowManager.IsShowActivity(PopWindowType.NoviceWelfareWindow)
            || App.WindowManager.IsShow(WindowConst.NoviceWelfareWindow)
            // On a slow line the player may have closed it before the answer about the sign-in.
            || StoredTime.Get(LocalStorageKey.NoviceWelfare, now) >= enteredAt
        )
            return;
        App.PopWindowManager.Greet(PopWindowType.SignWindow, () => StoredTime.Set(PopTimeKey, PlayerInfoMgr.ServerSeconds));
    }

    public void OpenSign()
    {
        if (signInfo == null)
        {
            ReqSignInfo();
            Press.Then(HttpMsg.APP_DAILY_SIGNIN_INFO, Open);
        }
        else
            Open();

        void Open()
        {
            if (IsOpen())
                App.PopWindowManager.OpenNow(PopWindowType.SignWindow);
        }
    }

    /// <summary>Claims every day that is due. The answer is credited here, since the window may be closed by then.</summary>
    public void Claim(bool twice)
    {
        // Once: the server repeats its answer to a repeated claim, and only the first is credited.
        App.MessageCenter.AddOnce(HttpMsg.APP_DAILY_SIGNIN_GET_REWARD, OnClaimed);
        MahjongHttpCmd.ReqAppDailySignGetReward(twice);
    }

    void OnClaimed(object? body)
    {
        Log.Debug($"签到奖励 {body}");
        if (Json.Parse(body) is { } answer)
        {
            var granted = answer.Int("code", -1) == 0;
            Statistic.WelfareClaimed(Statistic.WelfareActivity.SignIn, granted);
            if (granted)
                Book(answer.Get("data").Get("active_info").Items("awards"));
        }
        WelfareCenterWindow.Refresh();
    }

    void Book(IReadOnlyList<JsonNode> awards)
    {
        if (signInfo != null)
            signInfo.award_num = signInfo.signin_num;
        // What was paid for each day; and the next cycle may have begun with the last claim.
        ReqSignInfo();
        OnGetSignAward();
        List<RewardInfo> totals = [];
        foreach (var type in displayOrder)
        {
            var total = awards.Where(award => award.Int("type") == (int)type).Sum(award => (long)award.Int("num"));
            if (total > 0 && Payout.Credit(type, total))
                totals.Add(new(type, total));
        }
        Payout.Show(totals);
        App.AlmsMgr.SetAlmsCloseFunc(() => NotificationMgr.Instance.RequestNotificationAuthorization(NotificationMgr.AfterSignIn));
    }
}

using System.Globalization;

namespace Lumora.Client.Lobby;

/// <summary>Small rewards that either lobby hands out itself: for a video, and for players who come back with a code.</summary>
public abstract partial class LobbyView
{
    const int LongestCode = 64;
    const string NoVideo = "无法获取视频，请稍后再试";

    /// <summary>Counts the videos that are left today, where it is shown.</summary>
    protected abstract Text? VideosLeft { get; }

    /// <summary>Whether a video still earns something today; the icon counts what is left.</summary>
    protected bool PaysVideos()
    {
        if (Login.swJson.Int("homeVideoSwitch") != 1)
            return false;
        var (limit, seen) = (Login.swJson.Int("homeVideoDailyLimit"), Login.profileInfo.VideosSeen);
        if (seen > 0 && seen >= limit)
            return false;
        if (VideosLeft is { } left)
            left.Value = (limit - seen).ToString(CultureInfo.InvariantCulture);
        return true;
    }

    static IEnumerable<(int Goods, int Amount)> VideoAwards =>
        (Login.swJson.Object("homeVideoAward") ?? []).Select(pair =>
            (int.TryParse(pair.Key, NumberStyles.Integer, CultureInfo.InvariantCulture, out var id) ? id : -1, pair.Value.AsInt())
        );

    public void OnGetCoinByRewardVideo()
    {
        QuickStartNewMgr.Instance.GetGoldNum = 0;
        QuickStartNewMgr.Instance.enterType = GoldEnterType.None;
        Statistic.ClickVideoReward();
        var (goods, amount) = VideoAwards.LastOrDefault((-1, -1));
        if (!App.AdManager.GetHasVideo())
        {
            GameUtils.ToastTips(NoVideo);
            return;
        }
        GameUtils.ShowRewardVideo(
            () =>
            {
                Statistic.VideoWatched(Statistic.VideoOffer.Lobby);
                MoneyRequests.Handle(HttpMsg.VIDEO_AWARD, TakeVideoReward);
                MahjongHttpCmd.GetVideoReward();
            },
            () =>
            {
                Statistic.VideoBrokenOff(Statistic.VideoOffer.Lobby);
                if (this.IsAlive())
                    OnGetCoinByRewardVideo();
            },
            amount,
            goods
        );
    }

    /// <summary>Static, since the player may sit at a table by the time the reward comes.</summary>
    static void TakeVideoReward(object? obj)
    {
        Log.Debug($"收到看视频领金币返回消息{obj}");
        var answer = Json.Parse(obj);
        var lobby = App.ViewManager.GetView<LobbyView>(ViewConst.Hall);
        if (!GameUtils.CheckHttpResData(answer))
        {
            lobby?.OnVideoReward(granted: false);
            return;
        }
        foreach (var (goods, amount) in VideoAwards)
            GameUtils.ShowReward(goods == (int)RewardType.Diamond ? RewardType.Diamond : RewardType.Coin, amount);
        Log.Debug("成功领取看视频领金币");
        Statistic.GetVideoReward();
        var data = answer.Get("data");
        if (data.Has("userBaseModel"))
            Login.userInfo.SetUserInfoFromServerData(data.Get("userBaseModel"));
        if (data.Has("profileModel"))
            Login.profileInfo.SetUserInfoFromServerData(data.Get("profileModel"));
        lobby?.OnVideoReward(granted: true);
        App.WindowManager.GetWindow<WelfareCenterWindow>(WindowConst.WelfareCenterWindow)?.UpdateShow();
    }

    /// <summary>The server has answered a video that was seen.</summary>
    protected abstract void OnVideoReward(bool granted);

    /// <summary>Plays a video without any reward, to test playback.</summary>
    [CalledByPatches]
    public void TestAwardView()
    {
        if (App.AdManager.GetHasVideo())
            GameUtils.ShowRewardVideo(() => GameUtils.ToastTips("视频播放成功"), () => GameUtils.ToastTips("视频播放失败"), -1, -1);
        else
            GameUtils.ToastTips(NoVideo);
    }

    /// <summary>Offers diamonds for a video if the answer says that some are left today.</summary>
    [CalledByPatches]
    public void OnResDiamondsCount(object? obj)
    {
        var answer = Json.Parse(obj);
        if (GameUtils.CheckHttpResData(answer) && answer.Get("data").Int("count") > 0)
            GameUtils.ShowSmallPop(PopUpType.NORMAL, "是否观看视频领取5个钻石？", sureCallBack: Watch, cancelCallBack: () => { });
        else
            GameUtils.ToastTips("今天的钻石领完啦，明天再来吧");
        Log.Debug($"OnDiamondCount{obj}");

        static void Watch()
        {
            if (App.AdManager.GetHasVideo())
                App.AdManager.ShowRewardVideo(() => { }, null);
            else
                GameUtils.ToastTips("暂时没有视频，请稍后再试");
        }
    }

    // ---- relief code on the clipboard ----

    protected void CheckGetAppGuideCoin() => Stage.Host.System.ReadClipboard(SendAppGuideCode);

    void SendAppGuideCode(string code)
    {
        // Other clipboard text may be private, so it is never sent.
        if (!this.IsAlive() || !IsCode(code) || CopiedTexts.IsSettled(code))
            return;
        ListenOnce(HttpMsg.GetAppGuideCoin, answer => OnGetAppGuide(answer, code));
        MahjongHttpCmd.GetAppGuideCoin(code);
    }

    /// <summary>One word of letters, digits and at least one hyphen.</summary>
    static bool IsCode(string text) =>
        text.Length <= LongestCode && text.Contains('-') && text.All(sign => char.IsAsciiLetterOrDigit(sign) || sign == '-');

    static void OnGetAppGuide(object? msg, string code)
    {
        Log.Debug($"appGuide : code award: {msg}");
        var award = Json.Parse(msg).Get("data").Long("award");
        if (award <= 0)
            return;
        Wallet.Current.Add(RewardType.Coin, award);
        Statistic.GetAppGuideAward(code);
        CopiedTexts.Settle(code);
        App.WindowManager.Open(WindowConst.ClaimReward, new RewardInfo(RewardType.Coin, award, "老玩家专属救济金奖励"));
    }

    protected void OnAppGuide()
    {
        App.WindowManager.Open(App.AppGuideManager.IsRegistered ? WindowConst.AppGuideLoginWindow : WindowConst.AppGuideAwardWindow);
        Statistic.MiniProgramInLobby(App.AppGuideManager.GetAwardType());
    }
}

/*
 * Draws a welfare activity as a card and carries out the click on it. WelfareCenterWindow works
 * out the state and passes it to UpdateShow, which keeps it in data; the click handler later
 * branches on that same data. Signing in, videos and online rewards are handed on to their own
 * managers or views, while relief goes through AskForRelief, a config lookup and ClaimRelief. The
 * relief counts are read from AlmsMgr at each use, so they may be newer than the drawn state.
 */
namespace Lumora.Client.Economy;

/// <summary>One card of the welfare centre; a click starts its activity.</summary>
public sealed class WelfareCenterItem : BaseBehaviour
{
    /// <summary>What tells one kind of card from another.</summary>
    static readonly Dictionary<ActivityType, (string Background, string Animation, string Title)> faces = new()
    {
        [ActivityType.Sign] = ("fl_b1", "meiriqiandao", "每日签到"),
        [ActivityType.FreeGold] = ("fl_b2", "mianfeijinbi", "视频金币"),
        [ActivityType.Relief] = ("fl_b3", "jiujijin", "救济金"),
        [ActivityType.OnlineReward] = ("fl_b4", "dinshilingjiang", "在线奖励"),
    };

    public Image Bg = null!;
    public BaseSpine spine = null!;
    public SceneObject canGet = null!,
        redPoint = null!;
    public Text Txt = null!,
        titleText = null!,
        noteText = null!;

    /// <summary>
    /// Null until the first UpdateShow, so a new card must get its data before WelfareCenterWindow
    /// searches the cards by type.
    /// </summary>
    public WelfareCenterItemData data { get; private set; } = null!;

    static ReliefData? Relief => App.AlmsMgr.reliefData;

    public void UpdateShow(WelfareCenterItemData shown)
    {
        data = shown;
        Object.Name = $"{data.type}Card";
        // For a type without a face the background and animation stay as they were, and the
        // default tuple's null title becomes empty text.
        if (faces.TryGetValue(data.type, out var face))
        {
            Bg.Sprite = face.Background;
            spine.PlaySpine("default", face.Animation, loop: true);
        }
        titleText.Value = face.Title ?? "";
        noteText.Value = Note();
        var due = data.rewardState == WelfareCenterRewardState.canGety;
        canGet.SetActive(due);
        // The red dot marks only what is free: a claim that costs a video shows canGet without it.
        redPoint.SetActive(due && !CostsVideo);
        Txt.Colour = due ? Palette.Get("wood-700") : GetColor();
        Txt.Value = data.rewardState switch
        {
            WelfareCenterRewardState.canGety => "立即领取",
            WelfareCenterRewardState.hasGet => "已领取",
            _ => "暂不可领",
        };
    }

    /// <summary>The colour of the state when there is nothing to claim.</summary>
    public Colour GetColor() => (data.rewardState == WelfareCenterRewardState.hasGet ? Meaning.Done : Meaning.Waiting).OnDark();

    /// <summary>
    /// With no relief data the comparison with null is false, so relief does not count as costing a
    /// video; with Free at 0 it does.
    /// </summary>
    bool CostsVideo => data.type == ActivityType.FreeGold || data.type == ActivityType.Relief && Relief?.Left(beans: false).Free < 1;

    static string ReliefsLeft(ReliefData relief) =>
        relief.Left(beans: false) switch
        {
            { Free: > 0 and var free } => $"今日剩余 {free} 次",
            { Video: > 0 and var videos } => $"看视频还可领 {videos} 次",
            _ => "今日已领完",
        };

    string Note() =>
        data.type switch
        {
            ActivityType.Sign => $"已签到 {App.SignManager.signInfo?.award_num ?? 0} 天\n第 7 天领大奖",
            ActivityType.FreeGold => "看一段视频\n就能领取金币",
            ActivityType.Relief => $"金币低于 {data.minEnterGold} 可领" + (Relief == null ? "" : "\n" + ReliefsLeft(Relief)),
            ActivityType.OnlineReward => string.Join(
                '\n',
                TimedOnlineRewardMgr.Instance.rewardDatas.Take(2).Select(each => $"{each.mainTitle} {each.Hours}")
            ),
            _ => "",
        };

    void OnClickActivity()
    {
        switch (data.type)
        {
            case ActivityType.Sign:
                Statistic.WelfareChosen(Statistic.WelfareActivity.SignIn);
                App.SignManager.OpenSign();
                break;
            // Both canGety and hasGet lead to the video; only noGet reaches the toast in the next
            // case.
            case ActivityType.FreeGold when data.rewardState != WelfareCenterRewardState.noGet:
                Statistic.WelfareChosen(Statistic.WelfareActivity.Video);
                App.ViewManager.GetView<NewHallView>(ViewConst.Hall)?.OnGetCoinByRewardVideo();
                break;
            case ActivityType.FreeGold:
                GameUtils.ToastTips("今天没有可看的视频了，明天再来吧！");
                break;
            case ActivityType.OnlineReward:
                Statistic.WelfareChosen(Statistic.WelfareActivity.OnlineReward);
                TimedOnlineRewardMgr.Instance.OpenRewardWindow();
                break;
            case ActivityType.Relief:
                Statistic.WelfareChosen(Statistic.WelfareActivity.Relief);
                AskForRelief();
                break;
        }
    }

    void AskForRelief()
    {
        var login = PlayerInfoMgr.Instance.loginData;
        // Coins are read at the click and must be strictly below the limit: with a limit of 1000,
        // 1000 is refused and 999 goes on.
        if (login.userInfo.coin >= data.minEnterGold)
            GameUtils.ToastTips($"低于{App.StringUtils.ConvertToChineseUnit(data.minEnterGold)}金币才能领取哦~");
        else if (data.rewardState != WelfareCenterRewardState.canGety)
            GameUtils.ToastTips(Relief == null ? "正在加载，请稍后再试" : "今天的救济金已领完，明天再来吧！");
        else
        {
            // The config is asked for by game, so a lastGame of 0 is replaced by the default
            // quick-start type.
            var game = login.lastGame != 0 ? login.lastGame : (int)QuickStartNewMgr.Instance.GetQuickTypeByDefault();
            ConfigCenter.Instance.GetHomeConfigByCategory(ConfigConst.HomeConfig, CategoryInfo.CreateWithSubType(game), ClaimRelief);
        }
    }

    static void ClaimRelief(BeanHomeInfo rooms)
    {
        var session = PlayerInfoMgr.Instance;
        var quickStart = QuickStartNewMgr.Instance;
        session.SetHomeConfig(QuickStartNewMgr.CutHomeConfig(rooms));
        if (session.GetChujiServerConfig(false) is { } lowest)
            quickStart.serverId = lowest.serverId;
        // Read again because this runs as the lookup's callback; without relief data nothing is
        // claimed, though the home config is already set.
        if (Relief is not { } relief)
            return;
        var (free, videos) = relief.Left(beans: false);
        // Free claims go before videos: (2, 3) claims at once, (0, 3) claims only from the video's
        // callback, and (0, 0) does nothing.
        if (free > 0)
            Claim(false);
        else if (videos > 0 && App.AdManager.GetHasVideo())
            App.AdManager.ShowRewardVideo(() => Claim(true), null);
        else if (videos > 0)
            App.AdManager.ShowNoVideoToast();

        void Claim(bool video)
        {
            quickStart.GetGoldNum = relief.Amount(beans: false, video);
            App.AlmsMgr.GetReliefAwardGold(video ? AlmsMgr.Video : AlmsMgr.Free, "");
        }
    }
}

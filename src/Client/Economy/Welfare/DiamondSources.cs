/*
 * Builds one sentence on what brings diamonds today, the sign-in first and the timed online
 * rewards after it, and shows it as a toast or as a popup whose button opens a window. Both entry
 * points go through WithSources, which waits for the activity configuration and then gathers the
 * sources afresh, so no list is kept between calls. A Source carries its wording, whether it can
 * be claimed now and the window that leads to it.
 */
namespace Lumora.Client.Economy;

/// <summary>Tells a player who lacks diamonds what gives some today, and leads there.</summary>
public static class DiamondSources
{
    const string Shortage = "钻石不足！";

    /// <param name="Words">What it gives, and when.</param>
    sealed record Source(string Words, bool IsDue, string Window);

    /// <summary>In a round this is a short notice, so that it does not lie over the tiles.</summary>
    public static void TellShortage()
    {
        if (App.SceneController.GetCurSceneKey() == SceneConst.Hall || GameUtils.IsResultShow())
            Offer(Shortage + "\n");
        else
            WithSources(sources => GameUtils.ToastTips(Shortage + Describe(sources), 3));
    }

    /// <param name="opening">What comes before the sources.</param>
    public static void Offer(string opening = "") =>
        WithSources(sources =>
        {
            // A source that can be claimed now goes before an earlier one that is only coming up.
            // If none is due the first is offered, and null is left only for an empty list.
            var next = sources.Find(source => source.IsDue) ?? sources.FirstOrDefault();
            GameUtils.ShowSmallPop(
                PopUpType.NORMAL,
                opening + Describe(sources),
                sureCallBack: () =>
                {
                    if (next != null)
                        App.WindowManager.Open(next.Window);
                },
                cancelCallBack: next == null ? null : () => { },
                sureLabel: next switch
                {
                    null => "知道了",
                    { IsDue: true } => "去领取",
                    _ => "去看看",
                }
            );
        });

    static string Describe(List<Source> sources) =>
        sources.Count == 0
            ? "今天的钻石都领过了，以后的签到和在线奖励还会再送。"
            : $"今天{string.Join("，", sources.Select(source => source.Words))}。";

    static void WithSources(Action<List<Source>> then) =>
        ConfigCenter.Instance.GetConfigByName(ConfigConst.AppActivity, text => then([.. SignIn(text), .. OnlineRewards()]));

    static IEnumerable<Source> SignIn(string config)
    {
        // IsRed holds only while the sign-in is open, so signInfo is set by then; the pattern
        // binds it to a name that cannot be null.
        if (!App.SignManager.IsRed() || App.SignManager.signInfo is not { } info)
            yield break;
        // With signin_num 5 and award_num 3, Take keeps the first five days and Skip drops the
        // three claimed ones, which leaves the fourth and fifth.
        var due = SignData.ReadDays(config, "loginAwardNew").Take(info.signin_num).Skip(info.award_num);
        var diamonds = due.SelectMany(day => day).Where(award => award.type == (int)RewardType.Diamond).Sum(award => award.num);
        if (diamonds > 0)
            yield return new($"签到可领{diamonds}钻石", true, WindowConst.SignWindow);
    }

    static IEnumerable<Source> OnlineRewards()
    {
        var manager = TimedOnlineRewardMgr.Instance;
        if (!manager.isOpen)
            yield break;
        var now = manager.GetNowTime();
        foreach (var reward in manager.rewardDatas)
        {
            var diamonds = reward.rewardList.Where(each => each.itemType == RewardType.Diamond).Sum(each => each.itemNumber);
            // A reward whose hours are still ahead is listed too, but it counts as due only if
            // CanClaim agrees, so the popup can point to it without promising a claim.
            if (diamonds > 0 && reward.state != TimedOnlineRewardState.Claimed && now <= reward.endTime)
                yield return new($"{reward.Hours}在线奖励可领{diamonds}钻石", reward.CanClaim(now), WindowConst.TimedOnlineRewardWindow);
        }
    }
}

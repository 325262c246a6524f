/*
 * Fills a card from one reward and shows the bottom node that fits its claim state. SetData keeps
 * the reward and draws all of it; after that UpdateBtnState can be called alone with a newer time,
 * and before it does nothing. A press only sends the request and leaves the card as it is.
 */
namespace Lumora.Client.Economy;

/// <summary>One timed reward: its hours, what it gives, and a claim button while it is due.</summary>
public sealed class TimedOnlineRewardCard : BaseBehaviour
{
    /// <summary>
    /// Positions in downNodes, whose order in the scene has to match.
    /// </summary>
    const int ClaimedMark = 0,
        ClaimButton = 1,
        WaitingText = 2;

    public Text mainTitle = null!,
        timeTitle = null!,
        waitLabel = null!;
    public SceneObject[] downNodes = null!;
    public TimedOnlineRewardItem[] rewardItems = null!;

    TimedOnlineRewardData? reward;

    public void SetData(TimedOnlineRewardData data, double now)
    {
        reward = data;
        mainTitle.Value = data.mainTitle;
        timeTitle.Value = data.Hours;
        // Filled only when the counts agree, so that neither list is read past its end.
        if (data.rewardList.Count == rewardItems.Length)
            for (var i = 0; i < rewardItems.Length; i++)
                rewardItems[i].UpdateData(data.rewardList[i], data.state == TimedOnlineRewardState.Claimed);
        UpdateBtnState(now);
    }

    public void UpdateBtnState(double now)
    {
        if (reward == null)
            return;
        var shown =
            reward.CanClaim(now) ? ClaimButton
            : reward.state == TimedOnlineRewardState.Claimed ? ClaimedMark
            : WaitingText;
        for (var i = 0; i < downNodes.Length; i++)
            downNodes[i].SetActive(i == shown);
        // For a reward that ends at minute 840, minute 840 still gives the first text and 841 the
        // second.
        waitLabel.Value = now <= reward.endTime ? "未到时间" : "时间已过";
    }

    void OnCalimed()
    {
        if (MatchGuard.RefusesNow() || reward == null)
            return;
        Statistic.OnlineRewardClaim(first: reward.tid == 1);
        MahjongSocketCmd.ReqOnlineActivityGetAward(reward.tid);
    }
}

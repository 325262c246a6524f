/*
 * Holds one timed reward, with its hours as minutes of the day, and decides whether it can be
 * claimed at a given minute. Read builds it from a JSON item but does not set state, which keeps
 * its default until assigned.
 */
namespace Lumora.Client.Economy;

/// <summary>A reward for being online during certain hours of the day.</summary>
public sealed class TimedOnlineRewardData
{
    public int tid;

    /// <summary>Minutes after midnight; both ends count.</summary>
    public long startTime,
        endTime;
    public TimedOnlineRewardState state;
    public List<RewardInfo> rewardList = [];
    public string mainTitle = "";

    /// <summary>Such as "12:00-14:00".</summary>
    public string Hours => $"{App.StringUtils.Num2Time(startTime, "00:00")}-{App.StringUtils.Num2Time(endTime, "00:00")}";

    /// <summary>
    /// Completed is enough at any hour. Otherwise an unclaimed reward for 720 to 840 passes at both
    /// 720 and 840, but not at 841.
    /// </summary>
    public bool CanClaim(double now) =>
        state == TimedOnlineRewardState.Completed || state != TimedOnlineRewardState.Claimed && startTime <= now && now <= endTime;

    public static TimedOnlineRewardData Read(JsonNode item, int index)
    {
        // A flat list of kind and amount in turn: four numbers make two rewards. An odd count
        // gives none, because the last chunk would lack its amount and pair[1] would throw.
        var awards = item.Items("moreAwards");
        return new()
        {
            tid = item.Int("id"),
            startTime = item.Int("tstart") * 60L,
            endTime = item.Int("tend") * 60L,
            mainTitle = index switch
            {
                0 => "午间奖励",
                1 => "晚间奖励",
                _ => "",
            },
            rewardList =
                awards.Count % 2 == 0
                    ? [.. awards.Chunk(2).Select(pair => new RewardInfo((RewardType)pair[0].AsInt(), pair[1].AsLong()))]
                    : [],
        };
    }
}

namespace Lumora.Client.Helpers;

/// <summary>Rewards that are larger for a noble.</summary>
public static partial class GameUtils
{
    /// <summary>The source of an award that only nobles get.</summary>
    const int FromNobleRank = 1;

    /// <summary>The rewards that an answer lists, each with the reason for a noble's share.</summary>
    public static List<RewardInfo> ParseNobleAwards(JsonNode? node) =>
        node.Get("data")
            .Items("nobleAwards")
            .Select(award => new RewardInfo(
                (RewardType)award.Int("type"),
                award.Long("num"),
                title: award.Int("from") == FromNobleRank ? "贵族加成" : ""
            ))
            .ToList();

    /// <summary>Shows the rewards that an answer lists; the given one when it lists none.</summary>
    public static void HandleNobleRewards(RewardInfo origin, JsonNode? node)
    {
        var rewards = ParseNobleAwards(node);
        if (rewards.Count == 0)
            rewards.Add(origin);
        else
            rewards[0].desc = origin.desc;
        ShowRewardList(rewards);
    }
}

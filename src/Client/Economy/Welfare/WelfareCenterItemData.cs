namespace Lumora.Client.Economy;

/// <summary>What one card of the welfare centre shows.</summary>
/// <param name="index">Its place in the configured order.</param>
/// <param name="minEnterGold">Relief is for players with fewer coins than this.</param>
public sealed record WelfareCenterItemData(
    int index,
    ActivityType type,
    WelfareCenterRewardState rewardState,
    bool isOpen,
    long minEnterGold
);

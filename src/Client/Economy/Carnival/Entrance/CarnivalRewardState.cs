namespace Lumora.Client.Economy;

/// <summary>What the entrance's lower button does: query a prize code, claim the prize, or show the claimed one.</summary>
public enum CarnivalRewardState
{
    NoReward,
    HasReward,
    RewardClaimed,
}

namespace Lumora.Client.Economy;

/// <summary>Credits and shows rewards granted by the server.</summary>
static class Payout
{
    /// <summary>Adds a reward to the wallet or the bag. False for a kind that neither holds.</summary>
    public static bool Credit(RewardType type, long amount)
    {
        if (type is RewardType.Coin or RewardType.Diamond or RewardType.Bean)
            Wallet.Current.Add(type, amount);
        else if (type is RewardType.ItemMsk or RewardType.ItemFbk or RewardType.ItemJpqt or RewardType.ItemJpqj)
            App.BagManager.SetItemNum((int)type, App.BagManager.GetItemNum((int)type) + amount);
        else
            return false;
        return true;
    }

    /// <summary>Opens the reward window, unless there is nothing to show.</summary>
    public static void Show(List<RewardInfo> rewards)
    {
        if (rewards is [var only])
            App.WindowManager.Open(WindowConst.ClaimReward, only);
        else if (rewards.Count > 1)
            GameUtils.ShowRewardList(rewards);
    }

    /// <summary>Credits coins and shows the reward.</summary>
    public static void Coins(long amount)
    {
        Wallet.Current.Add(RewardType.Coin, amount);
        GameUtils.ShowReward(RewardType.Coin, amount);
    }
}

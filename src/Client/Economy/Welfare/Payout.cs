namespace Lumora.Client.Economy;

/// <summary>Credits and shows rewards granted by the server.</summary>
static class Payout
{
    const int FirstItemCard = 130001,
        LastItemCard = 130004;

    /// <summary>Adds a reward to the wallet or the bag. False for a kind that neither holds.</summary>
    public static bool Credit(RewardType type, long amount)
    {
        if (type is RewardType.Coin or RewardType.Diamond or RewardType.Bean)
            Wallet.Current.Add(type, amount);
        else if ((int)type is >= FirstItemCard and <= LastItemCard and var card)
            App.BagManager.SetItemNum(card, App.BagManager.GetItemNum(card) + amount);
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

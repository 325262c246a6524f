namespace Lumora.Client.Economy;

/// <summary>The cards that refund a lost round or double a won one.</summary>
static class ItemCards
{
    /// <summary>Credits the coins of the cards that were used.</summary>
    public static void Credit(Res_Stage_UseItemCard answer) =>
        App.BagManager.ReqConfig(() =>
        {
            if (
                answer.Item == null
                || App.BagManager.GetItemCfgById(answer.ItemId) is not { } card
                || PlayerInfoMgr.Instance.loginData is not { } login
            )
            {
                Log.Warn($"The answer about item card {answer.ItemId} fits no card.");
                return;
            }
            App.BagManager.SetItemNum(answer.ItemId, answer.Item.Data);
            var coins = (long)answer.Count * card.Int("awardCoin");
            login.wallet.Add(RewardType.Coin, coins);
            GameUtils.ShowReward(RewardType.Coin, coins);
        });
}

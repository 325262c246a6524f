namespace Lumora.Client.Helpers;

/// <summary>Announces changed balances, and reads those that the server sends.</summary>
public static partial class GameUtils
{
    /// <summary>
    /// Shows a changed balance everywhere, also at the player's own seat. <see cref="Wallet"/> calls it after every change, so nobody
    /// else has to.
    /// </summary>
    public static void UpdateCoin()
    {
        App.MessageCenter.Dispatch(EventConst.UpdateCurrency);
        if (Table?.partnerList?.FirstOrDefault(seat => seat.Uid == GameContext.Uid) is not { } own)
            return;
        var balance = IsBeanType(Room?.Category ?? 0) ? Wallet.Current.Beans : Wallet.Current.Coins;
        // The table has written a payment of the round into the seat before, and shows it when its animation has ended.
        if (own.Coin == balance)
            return;
        own.Coin = balance;
        App.ViewManager.GetView<GameUIView>(ViewConst.GameUI)?.seats.ShowBalances();
    }

    /// <summary>Coins come as the new balance, diamonds and tickets as what was granted.</summary>
    public static void UpdateUserItems(Push_Stage_User_Items_Info msg)
    {
        foreach (var item in msg.Items)
            switch ((RewardType)item.Id)
            {
                case RewardType.Coin:
                    Wallet.Current.Set(RewardType.Coin, item.Num);
                    break;
                case RewardType.Diamond or RewardType.Ticket:
                    Wallet.Current.Add((RewardType)item.Id, item.Num);
                    break;
            }
    }
}

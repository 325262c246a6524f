namespace Lumora.Client.Economy;

/// <summary>Offers the free top-up of the fire-power privilege, and claims it.</summary>
public sealed class FirePowerHzslWindow : BaseWindow
{
    /// <summary>The highest coin level of the smaller privilege.</summary>
    const int SmallLevel = 600_000;

    /// <summary>The title of the larger one. The template has that of the smaller.</summary>
    const string LargeTitle = "tc_btz_gxfc";

    public Text descText = null!;
    public Image titleImage = null!,
        heap = null!;

    long supplyCoinNum;
    bool quickStart;

    /// <param name="data">The coins that were missing, the level, and optionally whether a quick start follows.</param>
    public override void Open(object?[] data)
    {
        base.Open(data);
        var totalCoinNum = Args(data).Optional(1, 0);
        quickStart = Args(data).Optional(2, false);
        // The window may have waited in the lobby's queue, so the missing coins are counted again.
        supplyCoinNum = App.FirePowerMgr.CheckRemainTime() ? App.FirePowerMgr.Shortfall : Args(data).Optional(0, 0L);
        // Coins that were spent have lowered the level, but he still owns what he has bought.
        var isLarge = Math.Max(totalCoinNum, App.FirePowerMgr.BoughtCoins) > SmallLevel;
        if (isLarge)
            titleImage.Sprite = LargeTitle;
        heap.Sprite = MoneyPicture.OfCoins(supplyCoinNum);
        var privilege = isLarge ? "恭喜发财" : "红中送礼";
        var gift = App.StringUtils.ConvertToChineseUnit(supplyCoinNum, 2);
        var total = App.StringUtils.ConvertToChineseUnit(totalCoinNum);
        descText.Value = $"您已拥有{Highlighted(privilege)}，本次赠送您{gift}金币，金币总额补足至{total}!";
        Listen(SocketMsg.ResFireSupplyCoin, FireSupplyCoin);
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        App.PopWindowManager.CloseActivity(PopWindowType.FirePowerHzslWindow);
        App.MessageCenter.Dispatch(EventConst.UpdateHallLeft);
    }

    /// <summary>Updates the balance for every answer. If the window has closed by then, the reward is told here.</summary>
    public static void Book(object? message)
    {
        if (message is not PbMessage { ResFireSupplyCoin: { } answer })
            return;
        Wallet.Current.Set(RewardType.Coin, answer.CurCoin);
        if (answer is { Ret: 0, AddCoin: > 0 } && !App.WindowManager.IsShow(WindowConst.FirePowerHzslWindow))
            GameUtils.ShowReward(RewardType.Coin, answer.AddCoin);
    }

    void ReceiveBtnClick() => MahjongSocketCmd.FireSupplyCoin();

    void FireSupplyCoin(object? message)
    {
        if (message is not PbMessage { ResFireSupplyCoin: { } answer })
            return;
        if (answer.Ret == 0)
            App.WindowManager.Open(
                WindowConst.ClaimReward,
                new RewardInfo(RewardType.Coin, supplyCoinNum, quickStart ? RewardInfo.QuickStart : "")
            );
        else
            GameUtils.ToastTips("领取失败");
        App.WindowManager.CloseWindow(this);
    }
}

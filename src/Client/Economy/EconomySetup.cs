namespace Lumora.Client.Economy;

/// <summary>
/// Creates the item and noble models at login, forgets the player's belongings at logout, starts and stops the blessings, and asks for
/// the new day's rewards, free uses and offers.
/// </summary>
sealed class EconomySetup : IFeatureSetup
{
    public void Register(FeatureHooks hooks)
    {
        hooks.UserLoggingIn += () =>
        {
            UIModelManager.Instance.GetModel<ItemModel>();
            UIModelManager.Instance.GetModel<NobleModel>();
        };
        hooks.UserLoggedIn += () =>
        {
            BlessMgr.Instance.Init();
            App.TicketMgr.GetLastFirstConfig(null);
            // After a reconnection: what the server said meanwhile is lost.
            MoneyRequests.ReloadBalances();
        };
        hooks.DayChanged += AskForNewDay;
        hooks.UserLoggedOut += () =>
        {
            App.BagManager.Clear();
            App.FirePowerMgr.Clear();
            App.TicketMgr.Clear();
            ExchangeMgr.Instance.Reset();
            PayUtils.Clear();
            App.AlmsMgr.Clear();
            App.FreeGoldMgr.Clear();
            BlessMgr.Instance.Clear();
        };
    }

    static void AskForNewDay()
    {
        App.SignManager.ResetData();
        App.SignManager.ReqSignInfo();
        TimedOnlineRewardMgr.Instance.PullData();
        App.AlmsMgr.GetReliefInfo();
        App.FreeGoldMgr.GetFreeGoldInfo();
        MahjongHttpCmd.GiftPackage();
        if (App.AppGuideManager.CheckActivity())
            App.AppGuideManager.GetAppGuideInfo();
        // Else the lobby asks when it greets the player.
        if (App.WindowManager.IsShow(WindowConst.NoviceWelfareWindow))
            MahjongHttpCmd.GetNewUserAwardInfo();
        BlessMgr.Instance.RequestBlessInfo();
        CarnivalMgr.Instance.PullInfo(false);
        if (CarnivalTaskMgr.Instance.CheckIsOpen())
            CarnivalTaskMgr.Instance.SendGetTaskInfo();
    }
}

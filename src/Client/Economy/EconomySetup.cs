namespace Lumora.Client.Economy;

/// <summary>Creates the item and noble models at login, forgets the player's belongings at logout, and starts and stops the blessings.</summary>
sealed class EconomySetup : IFeatureSetup
{
    public void Register(FeatureHooks hooks)
    {
        hooks.UserLoggingIn += () =>
        {
            UIModelManager.Instance.GetModel<ItemModel>();
            UIModelManager.Instance.GetModel<NobleModel>();
        };
        hooks.UserLoggedIn += () => BlessMgr.Instance.Init();
        hooks.UserLoggedOut += () =>
        {
            App.BagManager.Clear();
            App.FirePowerMgr.Clear();
            App.TicketMgr.Clear();
            ExchangeMgr.Instance.Reset();
            PayUtils.Clear();
            App.AlmsMgr.Clear();
            App.FreeGoldMgr.Clear();
        };
        hooks.UserLoggedOut += () => BlessMgr.Instance.Clear();
    }
}

namespace Lumora.Client.Economy;

/// <summary>Creates the item and noble models at login, and starts and stops the blessings.</summary>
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
        hooks.UserLoggedOut += () => BlessMgr.Instance.Clear();
    }
}

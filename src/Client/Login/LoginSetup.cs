namespace Lumora.Client.Login;

/// <summary>Shows the bundles' progress on the login's progress bar, and applies the account's choice of voice.</summary>
sealed class LoginSetup : IFeatureSetup
{
    public void Register(FeatureHooks hooks)
    {
        hooks.BundlesUpToDate += () => App.LoginManager.UpdateLoginProgress(LoginProgressType.AssetBundle, 100);
        hooks.BundleDownloadProgress += (downloaded, total, progress) => App.LoginManager.UpdateDownPress(downloaded, total, progress);
        hooks.BundlePreloadProgress += percent => App.LoginManager.UpdateLoginProgress(LoginProgressType.PreloadAssetBundle, percent);
        hooks.UsesNewVoice = () => PlayerInfoMgr.Instance.loginData.fc.newCardSound >= 1;
    }
}

namespace Lumora.Client.Login;

/// <summary>The bundle preload and the configuration step, which run in parallel with the login. The lobby or table opens when both have ended.</summary>
public sealed partial class MainController
{
    ParallelLoginState preloadAbState,
        configState;

    /// <summary>Called when the gates are passed, and again after the HTTP login.</summary>
    public void CheckParallelLoginSteps()
    {
        if (preloadAbState == ParallelLoginState.NotStarted)
        {
            preloadAbState = ParallelLoginState.Doing;
            // Nothing to load, so no callback would come.
            if (!AssetBundleMgr.Instance.CheckPreloadAssetBundle(EndPreload))
                EndPreload();
        }
        else
            Report(LoginProgressType.PreloadAssetBundle, 100);
        if (GameContext.Uid <= 0)
            return;
        if (configState == ParallelLoginState.NotStarted)
            ReqLoginConfig();
        else
            Report(LoginProgressType.GetConfig, 100);
    }

    void EndPreload()
    {
        preloadAbState = ParallelLoginState.End;
        Report(LoginProgressType.PreloadAssetBundle, 100);
        CheckHandlePlayerInfo();
    }

    /// <summary>Ends at once: each feature loads its configuration when it needs it.</summary>
    void ReqLoginConfig()
    {
        Report(LoginProgressType.GetConfig, 100);
        configState = ParallelLoginState.End;
        CheckHandlePlayerInfo();
    }

    void CheckHandlePlayerInfo()
    {
        if (preloadAbState != ParallelLoginState.End || configState != ParallelLoginState.End)
            return;
        App.ConnManager.isReadyHandlePlayerInfo = true;
        App.ConnManager.CheckHandlePlayerInfo();
    }
}

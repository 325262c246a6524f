namespace Lumora.Client.Helpers;

/// <summary>Logging out.</summary>
public static partial class GameUtils
{
    /// <summary>
    /// Signs the player out and returns to the login. <paramref name="ResetGameLegalOn"/> is the new state of the legal consent.
    /// </summary>
    public static void Logout(bool ResetGameLegalOn)
    {
        App.ConnManager.ClearConnectTimeout(GameSocketType.Game);
        App.KillSocket();
        App.ConnManager.SetIsLogined(GameSocketType.Game, false);
        Table?.LeftMatch.Forget();
        DropConnectFunc();
        ClearEnterGameFunc();
        PlayerInfoMgr.ClearInstance();
        UserClothMgr.Instance.ClearData();
        CarnivalTaskMgr.Instance.ClearData();
        GameContext.loginSuccess = false;
        App.SceneController.RunSceneNext(SceneConst.Loading);
        App.LoginManager.loginStep = LoginManager.CheckAccount;
        App.MainController.hasGetServer = false;
        App.LocalStorage.SetBool(LocalStorageKey.GameLegalOn, ResetGameLegalOn);
        // Or the next player to sign in, by whatever way, would come to this account.
        App.LocalStorage.DeleteKey(LocalStorageKey.SessionKey);
        Statistic.Clear();
        UIModelManager.Instance.UserLogout();
        CarnivalMgr.Instance.Clear();
        NewSkinMgr.Instance.ClearData();
        ProtectMgr.Instance.Clear();
    }
}

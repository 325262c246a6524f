namespace Lumora.Client.Login;

/// <summary>The game type that is played or chosen.</summary>
public sealed partial class PlayerInfoMgr
{
    GameType gameType;

    public GameType GetGameType() => gameType;

    /// <summary>Sets the game type and, if asked, announces the change. A server for levels has none.</summary>
    public void SetGameType(GameType type, bool needDispatch)
    {
        if (App.ConnManager.GetCurServerType() != ServerType.Normal)
            return;
        if (type == gameType)
        {
            // The last change may not have been announced, and then the results still follow the rules before it.
            App.ControllerManager.GetController<ResultController>(ControllerConst.Result)?.LoadCompt(null);
            return;
        }
        gameType = type;
        if (needDispatch)
            App.MessageCenter.Dispatch(ComptMsg.LOAD_COMPT);
    }

    /// <summary>Levels have no game type. A leftover Sichuan type would end the level in a Sichuan result window with no way out.</summary>
    public void ClearGameType()
    {
        if (gameType == GameType.TypeNone)
            return;
        gameType = GameType.TypeNone;
        App.MessageCenter.Dispatch(ComptMsg.LOAD_COMPT);
    }
}

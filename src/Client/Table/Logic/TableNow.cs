namespace Lumora.Client.Table;

/// <summary>Shortcuts to the table's model and views. Views live with their scene, so they are looked up at every call.</summary>
static class TableNow
{
    public static GameModel? Model => App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game);
    public static GameView? View => App.ViewManager.GetView<GameView>(ViewConst.Game);
    public static GameUIView? Overlay => App.ViewManager.GetView<GameUIView>(ViewConst.GameUI);
    public static ScmjGameUIViewCompt? SichuanOverlay => Overlay?.GetCompt() as ScmjGameUIViewCompt;
    public static FrontHandViewAbility? OwnHand => View?.GetFrontHandViewAbility();

    public static BeanHomeDetail? Room => PlayerInfoMgr.Instance.curServerConfigInfo;
    public static bool IsFriendRoom => GameUtils.GetHomeType() == HomeType.FriendGame;
    public static bool IsCoinMatch => GameUtils.GetHomeType() == HomeType.GoldGame;
    public static bool IsReplay => GameUtils.GetHomeType() == HomeType.REPLAY;
    public static bool IsLevel => App.ConnManager.GetCurServerType() == ServerType.Level;

    /// <summary>A friend room whose match has not begun.</summary>
    public static bool IsWaitingRoom => Model?.homeInfo is { HomeType: (int)HomeType.FriendGame, Status: (int)HomeStatus.Uninit };

    /// <summary>The match has begun and is not over, so the table keeps the seat of who leaves.</summary>
    public static bool IsMatchOn =>
        Model is { homeInfo: not null and not { Status: (int)HomeStatus.Uninit }, roundInfo: not { RoundStatus: (int)RoundStatus.Final } };

    /// <summary>The players know each other, and play for points.</summary>
    public static bool IsAmongFriends => IsFriendRoom || IsReplay;

    /// <summary>Forgets the waiting tiles that the panel has worked out.</summary>
    public static void ClearTingPanel() => CardTingPanel.Clear();

    public static object? AskResults(int function, params object?[] data) =>
        App.ControllerManager.ApplyFunc(ControllerConst.Result, function, data);

    public static void Close(params ReadOnlySpan<string> windows)
    {
        foreach (var window in windows)
            App.WindowManager.Close(window);
    }

    /// <summary>Tells code patches whether the local player plays with an open hand. The hand itself looks at the model.</summary>
    public static void TellOwnHand(bool isOpen) => App.MessageCenter.Dispatch(EventConst.UpdateHandCardEffect, isOpen ? 3 : 0);

    /// <summary>Refreshes the location map if it is open.</summary>
    public static void RefreshMap() => App.WindowManager.GetWindow<GPSMapNewWindow>(WindowConst.GPSMapNewWindow)?.UpdateView(true);
}

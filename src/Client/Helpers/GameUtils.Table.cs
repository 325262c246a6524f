namespace Lumora.Client.Helpers;

/// <summary>What is played at the open table, and by whom.</summary>
public static partial class GameUtils
{
    public static HomeType GetHomeType() => (HomeType)(Room?.HomeType ?? 0);

    public static bool IsAreaScMj() => Room is { } room && GetPlayType((GameType)room.Category) == PlayType.AreaSc;

    public static bool IsCrazyMj() => Room is { } room && IsCrazyMjType(room.Category);

    public static bool IsWuXianHu() => Room is { } room && IsWuXianHuType(room.Category);

    public static bool IsHongZhongXueLiu() => Room is { } room && IsHongZhongXueLiuType(room.Category);

    public static bool IsQuickMode() => Table is { homeInfo: not null, isQuickMode: true };

    public static int GetPlayerCount() => Table is { homeInfo: not null } table ? table.GetPlayerNums() : 0;

    public static bool GetIsHomeOwner() => Room is { } room && room.OwnerUid == GameContext.Uid;

    /// <summary>The room's rule on who deals next.</summary>
    public static int GetRemainTheDealer() => GetIntFromJson(Json.Parse(Room?.HomeConfig), "remainTheDealer");

    /// <summary>Whether the local player may choose now to play with an open hand.</summary>
    public static bool IsShowMingPai()
    {
        if (
            Table is not { homeInfo: { } room } table
            || (GameType)room.Category
                is not (GameType.TYPE_CRAZYMJ_BUXIPAI or GameType.TYPE_HONGZHONGXUELIU or GameType.TYPE_HONGZHONGXUELIU_BXP)
            || table.MingPaiDirList.Contains(Direction.Front)
        )
            return false;
        // An open hand multiplies its wins by this; below 2 the room has no such rule.
        const int leastMultiple = 2;
        var offered = ConfigCenter
            .Instance.GetConfig(ConfigConst.gold_rule_config)
            .Items("data")
            .Any(rule => rule.Int("serverId") == room.ServerId && rule.Int("mingPai") >= leastMultiple);
        return offered && View?.GetFrontHandViewAbility()?.GetScmjAb() is { hasHuPai: false };
    }

    public static bool IsResultShow() =>
        App.WindowManager.AnyShown(
            WindowConst.BigWinShareWindow,
            WindowConst.Result,
            WindowConst.NewResult,
            WindowConst.Result2Player,
            WindowConst.ScmjResult,
            WindowConst.FinalResult
        );

    /// <summary>At the table, windows stack in the order in which they open: turns off a canvas's own sorting order there.</summary>
    public static void HandeGameoverrideSorting(Canvas canvas)
    {
        if (App.SceneController.GetCurSceneName() == SceneName.GameScene3D)
            canvas.OverrideSorting = false;
    }

    /// <summary>
    /// Called when the table's data is inconsistent: requests the full state, at most once a second, since the pending request also
    /// fixes further errors.
    /// </summary>
    public static void OnDataError()
    {
        if (GetHomeType() == HomeType.REPLAY || Table?.MingPaiDirList.Contains(Direction.Front) == true)
            return;
        const int pause = 1000;
        var now = GetTimestamp();
        if (now - Kept.LastDataErrorTime < pause)
            return;
        Kept.LastDataErrorTime = now;
        MahjongSocketCmd.PlayerInfo();
    }

    static GameModel? Table => App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game);

    static Bean_Home_HomeInfo? Room => Table?.homeInfo;

    static GameView? View => App.ViewManager.GetView<GameView>(ViewConst.Game);
}

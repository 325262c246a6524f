namespace Lumora.Client.Table;

/// <summary>
/// Ids of the table controller's functions, for windows and views: <c>App.ControllerManager.ApplyFunc(ControllerConst.Game,
/// GameConst.NextRound)</c>. Three of the numbers have no function.
/// </summary>
public static class GameConst
{
    public const int GameResize = 1000,
        NextRound = 1001,
        NextRoundBeforEnd = 1002,
        FriendNextRound = 1003,
        AutoPlay = 1004,
        CloseDisbandVote = 1005,
        ShowGhostTip = 1006,
        ShowDealerTip = 1007,
        Chat = 1008,
        ChangeDesk = 1009,
        FriendReplay = 1010,
        RecorderFinishFrame = 1011,
        HomeConfigAndStart = 1012,
        UpgradeRound = 1013,
        ClearResultData = 1014;
}

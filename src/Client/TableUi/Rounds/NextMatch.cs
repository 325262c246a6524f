using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The way from one coin match to the next, for the buttons of the table and of the results.</summary>
static class NextMatch
{
    /// <summary>
    /// Starts the next match at the same room level; a player whose balance is out of range is offered another room, or coins.
    /// </summary>
    /// <param name="enter">What for.</param>
    /// <param name="sameTable">1 with the same players, 0 with others.</param>
    /// <param name="newQuickStart">False for the older windows, whose way to another room is the older one.</param>
    public static void Start(GoldEnterType enter, int sameTable, bool newQuickStart = true)
    {
        if (Room is not { } room)
            return;
        if (PlayerInfoMgr.Instance.IsCanEnter(room) == HallEnterResult.Success)
        {
            App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.UpgradeRound, sameTable);
            return;
        }
        QuickStartNewMgr.Instance.reset(false);
        QuickStartNewMgr.Instance.enterType = enter;
        if (newQuickStart)
            QuickStartNewMgr.Instance.NewGameQuickStartHandler(new CategoryInfo(room), room.serverId);
        else
            QuickStartNewMgr.Instance.GameQuickStartHandler(new CategoryInfo(room), room.serverId);
    }

    /// <summary>Removes what a Sichuan round has left on the table.</summary>
    public static void CloseSichuanResult()
    {
        App.WindowManager.Close(WindowConst.ScmjRoundChaJiao);
        Overlay?.ClearScmj();
    }
}

using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The way from one coin match to the next, for the buttons of the table and of the results.</summary>
static class NextMatch
{
    /// <summary>
    /// Starts the next match at the same room level; a player whose balance is out of range is offered another room, or coins.
    /// </summary>
    /// <param name="enter">Which button was pressed.</param>
    /// <param name="sameTable">With the same players, not with others.</param>
    /// <param name="newQuickStart">False for the older windows, whose way to another room is the older one.</param>
    public static void Start(GoldEnterType enter, bool sameTable, bool newQuickStart = true)
    {
        if (Room is not { } room)
            return;
        if (PlayerInfoMgr.Instance.IsCanEnter(room) == HallEnterResult.Success)
            App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.UpgradeRound, sameTable ? 1 : 0);
        else
            QuickStartNewMgr.Instance.StartFrom(enter, room, orAnother: newQuickStart);
    }

    /// <summary>Removes what a Sichuan round has left on the table.</summary>
    public static void CloseSichuanResult()
    {
        App.WindowManager.Close(WindowConst.ScmjRoundChaJiao);
        Overlay?.endFlags.Reset();
    }
}

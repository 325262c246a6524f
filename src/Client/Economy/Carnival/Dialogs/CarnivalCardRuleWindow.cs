/*
 * Logs each step of the introduction page to analytics under one page constant: Shown on opening,
 * WentOn when the player starts the game, Closed when he taps close. The rules button logs
 * nothing.
 */
namespace Lumora.Client.Economy;

/// <summary>Introduces the game that the carnival's tasks advertise, and starts it.</summary>
public sealed class CarnivalCardRuleWindow : BaseWindow
{
    const Statistic.CarnivalPage Page = Statistic.CarnivalPage.GameIntroduction;

    public override void Open(object?[] data)
    {
        base.Open(data);
        Statistic.CarnivalTasks(Page, Statistic.CarnivalAction.Shown);
    }

    void OnClickRule() => App.WindowManager.Open(WindowConst.GameRuleWindow, (int)CarnivalTaskMgr.AdvertisedGame);

    void OnClickStart()
    {
        // In the cheapest of its rooms.
        QuickStartNewMgr.Instance.isGetMiniConfig = true;
        // Comes after the flag above, so that the flag is already set when the game starts.
        CarnivalTaskMgr.PlayAdvertisedGame();
        Statistic.CarnivalTasks(Page, Statistic.CarnivalAction.WentOn);
    }

    public override void OnClickClose()
    {
        base.OnClickClose();
        Statistic.CarnivalTasks(Page, Statistic.CarnivalAction.Closed);
    }
}

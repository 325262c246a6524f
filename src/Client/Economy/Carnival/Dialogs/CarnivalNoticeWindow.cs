/*
 * Shows one of two pages, chosen by canLevelup, and logs opening and closing under the page that
 * was chosen. The pages handle their own go buttons and log those themselves.
 */
namespace Lumora.Client.Economy;

/// <summary>Announces golden beans won in the carnival, with or without the offer of the tasks.</summary>
public sealed class CarnivalNoticeWindow : BaseWindow
{
    public CarnivalNoticeTask hasTask = null!;
    public CarnivalNoticeNoTask noTask = null!;

    CarnivalAwardNoticeParam? param;

    /// <summary>
    /// Also falls back to the page without tasks while param is null, so closing can log even if
    /// Open found no argument.
    /// </summary>
    Statistic.CarnivalPage Page => param is { canLevelup: true } ? CarnivalNoticeTask.Page : CarnivalNoticeNoTask.Page;

    public override void Open(object?[] data)
    {
        base.Open(data);
        if (!Args(data).Require(0, out param))
            return;
        hasTask.Object.SetActive(param.canLevelup);
        noTask.Object.SetActive(!param.canLevelup);
        if (param.canLevelup)
            hasTask.SetInfo(param);
        else
            noTask.SetInfo(param);
        Statistic.CarnivalTasks(Page, Statistic.CarnivalAction.Shown);
    }

    public override void OnClickClose()
    {
        base.OnClickClose();
        Statistic.CarnivalTasks(Page, Statistic.CarnivalAction.Closed);
    }
}

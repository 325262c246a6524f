namespace Lumora.Client.Economy;

/// <summary>The notice's page with the beans alone.</summary>
public sealed class CarnivalNoticeNoTask : Component
{
    public const Statistic.CarnivalPage Page = Statistic.CarnivalPage.Notice;

    public Image heap = null!;
    public Text name = null!;

    public void SetInfo(CarnivalAwardNoticeParam param) =>
        (name.Value, heap.Sprite) = (App.StringUtils.ConvertToChineseUnit(param.curNum) + "金豆", MoneyPicture.OfBeans(param.curNum));

    void OnClickGo()
    {
        App.WindowManager.Close(WindowConst.CarnivalNoticeWindow);
        QuickStartNewMgr.Instance.OpenNewHallMain(GameType.TYPE_CRAZYMJ_BUXIPAI);
        Statistic.CarnivalTasks(Page, Statistic.CarnivalAction.WentOn);
    }
}

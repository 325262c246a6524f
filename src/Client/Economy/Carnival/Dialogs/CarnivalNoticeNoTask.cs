namespace Lumora.Client.Economy;

/// <summary>The page of <see cref="CarnivalNoticeWindow"/> for a player without tasks: the beans that he has won.</summary>
public sealed class CarnivalNoticeNoTask : Component
{
    public const Statistic.CarnivalPage Page = Statistic.CarnivalPage.Notice;

    public Image heap = null!;
    public Text name = null!;

    public void SetInfo(CarnivalAwardNoticeParam param)
    {
        name.Value = App.StringUtils.ConvertToChineseUnit(param.curNum) + "金豆";
        heap.Sprite = MoneyPicture.OfBeans(param.curNum);
    }

    void OnClickGo()
    {
        App.WindowManager.Close(WindowConst.CarnivalNoticeWindow);
        QuickStartNewMgr.Instance.OpenNewHallMain(CarnivalTaskMgr.AdvertisedGame);
        Statistic.CarnivalTasks(Page, Statistic.CarnivalAction.WentOn);
    }
}

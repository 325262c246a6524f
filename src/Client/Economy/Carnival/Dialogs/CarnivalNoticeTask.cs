/*
 * Fills the notice page that offers membership, and leads from there to the introduction of the
 * advertised game. CarnivalNoticeWindow calls SetInfo only when canLevelup is set.
 */
namespace Lumora.Client.Economy;

/// <summary>The page of <see cref="CarnivalNoticeWindow"/> for a player with tasks: his beans, and the membership on offer.</summary>
public sealed class CarnivalNoticeTask : Component
{
    public const Statistic.CarnivalPage Page = Statistic.CarnivalPage.NoticeWithTasks;

    public Image heap = null!;
    public Text curName = null!,
        levelupName = null!,
        desc = null!;

    public void SetInfo(CarnivalAwardNoticeParam param)
    {
        curName.Value = App.StringUtils.ConvertToChineseUnit(param.curNum) + "金豆";
        heap.Sprite = MoneyPicture.OfBeans(param.curNum);
        // With levelupNum 3 this reads 3天会员, and the line below highlights 会员3天.
        levelupName.Value = $"{param.levelupNum}天会员";
        desc.Value = $"前往无限胡对局可获得升级奖励{HighlightedOnDark($"会员{param.levelupNum}天")}";
    }

    void OnClickGo()
    {
        App.WindowManager.Close(WindowConst.CarnivalNoticeWindow);
        App.WindowManager.Open(WindowConst.CarnivalCardRuleWindow);
        Statistic.CarnivalTasks(Page, Statistic.CarnivalAction.WentOn);
    }
}

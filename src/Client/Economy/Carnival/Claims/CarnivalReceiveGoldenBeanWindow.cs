namespace Lumora.Client.Economy;

/// <summary>
/// Confirms received golden beans and leads to the bean rooms. The game itself tells of beans in <see cref="CarnivalNoticeWindow"/>; only
/// patches open this window.
/// </summary>
public sealed class CarnivalReceiveGoldenBeanWindow : CarnivalDialog
{
    public Image heap = null!;
    public Text RewardNumText = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        if (!Args(data).Require(1, out CarnivalWindowParam? param))
            return;
        RewardNumText.Value = App.StringUtils.ConvertToChineseUnit(param.RewardNum) + "金豆";
        heap.Sprite = MoneyPicture.OfBeans(param.RewardNum);
    }

    public override void OnSure()
    {
        if (IsClosing)
            return;
        base.OnSure();
        CarnivalMgr.Instance.LogClaimAction(Statistic.ClaimStep.BeansPlayed);
        QuickStartNewMgr.Instance.OpenNewHallMain(CarnivalTaskMgr.AdvertisedGame);
    }

    public override void OnClickClose()
    {
        base.OnClickClose();
        CarnivalMgr.Instance.LogClaimAction(Statistic.ClaimStep.BeansClosed);
    }
}

namespace Lumora.Client.Economy;

/// <summary>Confirms received golden beans and links to the bean rooms.</summary>
public sealed class CarnivalReceiveGoldenBeanWindow : CarnivalDialog
{
    public Image heap = null!;
    public Text RewardNumText = null!;

    protected override int ArgumentCount => 2;

    public override void Open(object?[] data)
    {
        base.Open(data);
        if (Args(data).Require(1, out CarnivalWindowParam? param))
            (RewardNumText.Value, heap.Sprite) = (
                App.StringUtils.ConvertToChineseUnit(param.RewardNum) + "金豆",
                MoneyPicture.OfBeans(param.RewardNum)
            );
    }

    public override void OnSure()
    {
        base.OnSure();
        CarnivalMgr.Instance.LogClaimAction(Statistic.ClaimStep.BeansPlayed);
        QuickStartNewMgr.Instance.OpenNewHallMain(GameType.TYPE_CRAZYMJ_BUXIPAI);
    }

    public override void OnClickClose()
    {
        base.OnClickClose();
        CarnivalMgr.Instance.LogClaimAction(Statistic.ClaimStep.BeansClosed);
    }

    public override void OnCloseBkg()
    {
        base.OnCloseBkg();
        if (IsClosing)
            CarnivalMgr.Instance.LogClaimAction(Statistic.ClaimStep.BeansClosed);
    }
}

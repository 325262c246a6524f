namespace Lumora.Client.Economy;

/// <summary>Relief coins for a video.</summary>
public sealed class AlmsWindow : VideoCoinWindow
{
    public override void Open(object?[] datas)
    {
        base.Open(datas);
        Statistic.ReliefWindowShown();
    }

    public override void OnClickClose()
    {
        base.OnClickClose();
        CheckBackToHall();
    }

    protected override void OnVideoStarts() => Statistic.ReliefWindowVideo();
}

/// <summary>The card of <see cref="AlmsWindow"/> that names the amount.</summary>
public sealed class AlmsCard : Component
{
    public Image heap = null!;
    public Text amountText = null!;

    protected override void OnCreate() =>
        (amountText.Value, heap.Sprite) = ($"即领{GlobalConst.VideoAwardCoin}金币", MoneyPicture.OfCoins(GlobalConst.VideoAwardCoin));
}

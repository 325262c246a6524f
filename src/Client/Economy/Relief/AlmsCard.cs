namespace Lumora.Client.Economy;

/// <summary>The card of <see cref="AlmsWindow"/> that names the amount.</summary>
public sealed class AlmsCard : Component
{
    public Image heap = null!;
    public Text amountText = null!;

    protected override void OnCreate()
    {
        amountText.Value = $"即领{GlobalConst.VideoAwardCoin}金币";
        heap.Sprite = MoneyPicture.OfCoins(GlobalConst.VideoAwardCoin);
    }
}

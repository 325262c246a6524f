namespace Lumora.Client.Economy;

/// <summary>Coins for a video. Its one argument chooses the tip: true for free coins, false for a shortage.</summary>
public sealed class GetCoinWindow : VideoCoinWindow
{
    public Image heap = null!;
    public Text tipsText = null!,
        artNumber = null!;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        artNumber.Value = $"x{GlobalConst.VideoAwardCoin}";
        heap.Sprite = MoneyPicture.OfCoins(GlobalConst.VideoAwardCoin);
        if (datas is [bool free])
            tipsText.Value = free ? "观看视频可以获得免费金币哦!" : "您的金币不足啦!快补充一下吧!";
    }
}

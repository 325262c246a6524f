/*
 * Shows the coin amount passed as the first window argument, with a picture chosen by that amount,
 * and reports how the player leaves; it credits nothing itself.
 */
namespace Lumora.Client.Economy;

/// <summary>Announces coins won in the mini-program.</summary>
public sealed class MiniGoldAwardWindow : BaseWindow
{
    public Image heap = null!;
    public Text rewardCount = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        if (Args(data).Require(0, out long coins))
        {
            rewardCount.Value = "x" + App.StringUtils.ConvertToChineseUnit(coins);
            heap.Sprite = MoneyPicture.OfCoins(coins);
        }
        Statistic.AppGuideMiniAwardShow();
    }

    void OnSure() => Leave(confirmed: true);

    void OnCloseBtn() => Leave(confirmed: false);

    /// <summary>
    /// Both ways out close the window alike; only the flag in the statistic differs.
    /// </summary>
    void Leave(bool confirmed)
    {
        OnClickClose();
        Statistic.MiniProgramCoins(confirmed);
    }
}

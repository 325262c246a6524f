/*
 * Shows the registration award with its coins and period, and sends the claim to AppGuideManager.
 * The window does not wait for the answer: on success the manager opens the login window and then
 * closes this one. Closing refreshes the left side of the lobby through an event.
 */
namespace Lumora.Client.Economy;

/// <summary>Offers the one-time award for coming over from the mini-program.</summary>
public sealed class AppGuideAwardWindow : BaseWindow
{
    public Image heap = null!;
    public Text DescTxt = null!,
        GoldTxt = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        DescTxt.Value = App.AppGuideManager.GetExpiretTime();
        var coins = App.AppGuideManager.appGuideData.regaward;
        GoldTxt.Value = App.StringUtils.ConvertToChineseUnit(coins) + "金币";
        heap.Sprite = MoneyPicture.OfCoins(coins);
        Statistic.MiniProgramRegistrationShown();
    }

    public override void Close(object?[] data)
    {
        base.Close(data);
        App.MessageCenter.Dispatch(EventConst.UpdateHallLeft);
    }

    void OnAward()
    {
        // A registration time of 0 means the award is still open; any other value ends here with a
        // message and no request. The click is counted in both cases.
        if (App.AppGuideManager.IsRegistered)
        {
            GameUtils.ToastTips("奖励错误");
            OnClickClose();
        }
        else
            App.AppGuideManager.GetAppGuideAward(AppGuideManager.Registration);
        Statistic.MiniProgramRegister();
    }

    void OnCloseBtn()
    {
        Statistic.MiniProgramClosed();
        OnClickClose();
    }
}

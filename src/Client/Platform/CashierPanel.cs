namespace Lumora.Client.Platform;

/// <summary>
/// The sandbox cashier, which stands in for a payment app. It is not a game window: it is drawn above everything, survives scene
/// changes, and takes all clicks and the back key.
/// </summary>
public sealed class CashierPanel : BaseBehaviour
{
    public Text priceText = null!,
        grantsText = null!,
        orderText = null!,
        statusText = null!,
        cancelText = null!;
    public Button payBtn = null!,
        cancelBtn = null!;

    public event Action? PayPressed,
        CancelPressed;

    public static CashierPanel Show(int yuan, string orderId)
    {
        var panel = Templates.Instantiate<CashierPanel>("host/CashierPanel");
        panel.Object.KeepOnLoad();
        (panel.priceText.Value, panel.orderText.Value) = ($"￥{yuan}", orderId);
        App.MainController.BackKeyHandler = panel.OnCancel;
        return panel;
    }

    /// <summary>Lists what the server will grant, by goods id.</summary>
    public void ShowGrants(IEnumerable<(int Goods, long Amount)> grants) =>
        grantsText.Value = string.Join(
            "、",
            grants
                .Where(grant => grant.Amount > 0)
                .Select(grant => $"{NameOf(grant.Goods)}×{App.StringUtils.ConvertToChineseUnit(grant.Amount, 2)}")
        );

    /// <param name="leave">The caption of the exit button; null disables it.</param>
    public void ShowStatus(string status, bool canPay, string? leave)
    {
        (statusText.Value, payBtn.Interactable, cancelBtn.Interactable) = (status, canPay, leave != null);
        cancelText.Value = leave ?? cancelText.Value;
    }

    public void Close()
    {
        App.MainController.BackKeyHandler = null;
        Object.Destroy();
    }

    static string NameOf(int goods) =>
        App.BagManager.GetItemCfgById(BagManager.BagIdOf(goods)).Text("desc", RewardInfo.GetName((RewardType)goods));

    void OnPay() => PayPressed?.Invoke();

    void OnCancel()
    {
        if (cancelBtn.Interactable)
            CancelPressed?.Invoke();
    }
}

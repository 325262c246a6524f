/*
 * Picks the entries of type PayKind.FirePower from the configuration and hands them to two cells,
 * which start the payments themselves. A payment-success event closes the window and records the
 * product held in CommonPayInfo as paid.
 */
namespace Lumora.Client.Economy;

/// <summary>Sells the two fire-power packs after a round.</summary>
public sealed class FirePowerWindow : BaseWindow
{
    public FirePowerItemRender leftItemRender = null!,
        rightItemRender = null!;

    /// <summary>Explains the privilege.</summary>
    public SceneObject confirmView = null!;

    /// <param name="data">The entries of the app-shop configuration.</param>
    public override void Open(object?[] data)
    {
        base.Open(data);
        Listen(EventConst.CommonPaySuccess, OnCommonPaySuccess);
        var shopList = Args(data).Optional<JsonNode>(0).Items().Where(entry => entry.Int("type") == PayKind.FirePower).ToList();
        // Exactly two entries must match, and the first goes left; with none, one or three the
        // window closes without filling a cell.
        if (shopList is not [var left, var right])
        {
            App.WindowManager.CloseWindow(this);
            return;
        }
        leftItemRender.SetData(left);
        rightItemRender.SetData(right);
    }

    void OnCommonPaySuccess(object? msg)
    {
        OnClickClose();
        if (PayUtils.CommonPayInfo is { } product)
            Statistic.FirePower(Statistic.OfferStep.Paid, product.ProductId);
    }

    void OnClickBtnClick() => confirmView.SetActive(true);

    void OnConfirmBtnClick() => confirmView.SetActive(false);
}

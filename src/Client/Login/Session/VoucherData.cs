/*
 * Takes the voucher balance from server data and then dispatches UpdateCurrency; a null node
 * changes and announces nothing.
 */
namespace Lumora.Client.Login;

/// <summary>The player's voucher balance.</summary>
public sealed class VoucherData
{
    public int balance;

    public void SetVoucherInfoFromServerData(JsonNode? data)
    {
        if (data == null)
            return;
        balance = data.Int("balance");
        App.MessageCenter.Dispatch(EventConst.UpdateCurrency);
    }
}

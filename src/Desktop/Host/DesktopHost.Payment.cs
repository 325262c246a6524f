using System.Text.Json.Nodes;
using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Login;

namespace Lumora.Desktop.Host;

/// <summary>The command "Pay": hands an order to the sandbox cashier, where no real money moves.</summary>
public sealed partial class DesktopHost
{
    static readonly string[] orderKeys =
    [
        "orderId",
        "productId",
        "productName",
        "price",
        "count",
        "uid",
        "nickname",
        "lv",
        "balance",
        "serverName",
        "pType",
    ];

    SandboxPayment? payment;

    /// <summary>Null when playing on a remote server, where payments are not possible.</summary>
    public CashierLink? Cashier { get; set; }

    /// <summary>The order's "notifyUrl" is ignored: the cashier speaks only to its own server.</summary>
    void Pay(JsonNode? param)
    {
        if (Cashier == null)
            GameUtils.ToastTips("联机到他人的服务器时无法充值");
        else if (param is not JsonObject order || !orderKeys.All(order.Has) || order.Long("uid") != GameContext.Uid)
            GameUtils.ToastTips("订单无效，无法支付");
        else if (payment is not { IsShown: true })
        {
            payment = new(Cashier, order);
            payment.Open();
        }
    }
}

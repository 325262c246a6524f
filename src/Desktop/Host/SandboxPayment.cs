using System.Text.Json.Nodes;
using Lumora.Client.Framework;
using Lumora.Client.Helpers;
using Lumora.Client.Login;
using Lumora.Client.Net;
using Lumora.Client.Platform;

namespace Lumora.Desktop.Host;

/// <summary>
/// One order at the sandbox cashier. It counts as paid only when the server's ledger confirms it after the player pressed the button;
/// the game is then notified once. A cancelled order is not reported.
/// </summary>
sealed class SandboxPayment(CashierLink ledger, JsonObject order)
{
    const float PollInterval = 2;
    const int LimitReached = 1401,
        DeliveryTries = 5;

    readonly string id = order.Text("orderId");

    /// <summary>The login that placed the order. Only it is notified; a later login's balances already include the payment.</summary>
    readonly (long Uid, string Session) buyer = Player;
    CashierPanel? panel;
    bool payPressed,
        wasUnknown,
        ended;

    /// <summary>Its panel is on the screen.</summary>
    public bool IsShown => panel != null;

    static (long, string) Player => (GameContext.Uid, PlayerInfoMgr.Instance.loginData.session);

    public void Open()
    {
        // The panel comes before the server's answer, so that a second click cannot reach the game.
        panel = CashierPanel.Show(order.Int("price"), id);
        panel.PayPressed += Pay;
        panel.CancelPressed += Leave;
        panel.ShowStatus("正在创建订单…", canPay: false, "取消");
        ledger.Post("open", new() { ["order"] = order.DeepClone() }, OnOpened);
    }

    void OnOpened(JsonNode? answer)
    {
        if (answer.Int("code", -1) == 0)
        {
            var grants = answer.Get("data").Object("grants") ?? [];
            panel?.ShowGrants(grants.Select(grant => (int.Parse(grant.Key), grant.Value.AsLong())));
            panel?.ShowStatus("", canPay: true, "取消");
        }
        else if (!ended)
            End(
                answer == null ? "无法连接收银台，请稍后再试"
                : answer.Int("code") == LimitReached ? "该商品已达购买上限"
                : "订单无效，无法支付"
            );
    }

    void Pay()
    {
        payPressed = true;
        panel?.ShowStatus("正在支付…", canPay: false, leave: null);
        Settle("pay");
    }

    /// <summary>A payment whose result is unknown is still followed up after the panel has gone.</summary>
    void Leave()
    {
        ClosePanel();
        ended = !payPressed;
        if (ended)
            Settle("cancel");
    }

    void Settle(string act) => ledger.Post("settle", new() { ["orderId"] = id, ["act"] = act }, OnState);

    void OnState(JsonNode? answer)
    {
        var state = answer.Get("data").Text("state");
        if (state == "paid")
            TellGame();
        else if (ended)
            return;
        else if (state == "open" && !IsShown)
            Settle("cancel");
        else if (state == "open")
        {
            payPressed = false;
            panel!.ShowStatus("尚未支付，请重试", canPay: true, "取消");
        }
        else if (state == "" && answer.Int("code") == 0)
        {
            wasUnknown = true;
            panel?.ShowStatus("结果未知，正在查询…", canPay: false, "关闭");
            Later(() => ledger.Post("state", new() { ["orderId"] = id }, OnState));
        }
        else
            End("订单已失效，未支付");
    }

    void TellGame()
    {
        End();
        if (Player == buyer)
            App.MainController.ReceiveJava(new JsonObject { ["type"] = ReceiveType.PAY_SUCCESS, ["param"] = id }.ToJsonString());
        ReportDelivery(DeliveryTries);
    }

    /// <summary>The server sends the new totals only now, after the game has added its own part.</summary>
    void ReportDelivery(int tries) =>
        ledger.Post(
            "delivered",
            new() { ["orderId"] = id },
            answer =>
            {
                if (answer == null && tries > 1)
                    Later(() => ReportDelivery(tries - 1));
                // While the result was unknown the game may have loaded balances that already counted the payment.
                else if ((wasUnknown || Player != buyer) && GameContext.Uid == buyer.Uid)
                    MoneyRequests.ReloadBalances();
            }
        );

    void End(string? reason = null)
    {
        ended = true;
        ClosePanel();
        if (reason != null)
            GameUtils.ToastTips(reason);
    }

    void ClosePanel()
    {
        panel?.Close();
        panel = null;
    }

    static void Later(Action work) => App.MainController.InvokeLater(work, PollInterval);
}

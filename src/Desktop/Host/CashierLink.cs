using System.Text.Json.Nodes;
using Lumora.Client.Framework;
using Lumora.Engine;

namespace Lumora.Desktop.Host;

/// <summary>The cashier's direct connection to the local server's payment ledger, separate from the game's request queue.</summary>
/// <param name="token">Proves to the server that a request comes from this program.</param>
public sealed class CashierLink(Uri server, string token)
{
    const float TimeOut = 5;

    /// <param name="answered">Gets the whole answer, or null when none came.</param>
    public void Post(string step, JsonObject body, Action<JsonNode?> answered) =>
        WebRequest
            .Post($"{server}sandbox/pay/{step}?token={token}", body.ToJsonString())
            .WithTimeOut(TimeOut)
            .Send()
            .Then(request => answered(request.Fault == WebFault.None ? Json.Parse(request.Text) : null));
}

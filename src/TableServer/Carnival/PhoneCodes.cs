using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Carnival;

/// <summary>Stands in for SMS codes. No message is sent: once requested, the code is the number's last four digits, as the claim forms say.</summary>
sealed class PhoneCodes(AccountStore accounts) : IFeature
{
    const int Pause = 60_000,
        Lifetime = 600_000;
    const int BadNumber = 101,
        TooSoon = 252;

    // In memory only: a phone number is not stored until it is used in a claim.
    readonly Dictionary<long, (string Phone, long Time)> requested = [];

    public void Register(Paths paths, Routes routes, Hooks hooks) => paths.On("vmr/phone-msg/get-code", Request);

    public bool IsRight(long uid, string phone, string code) =>
        requested.TryGetValue(uid, out var last) && last.Phone == phone && accounts.Now - last.Time < Lifetime && code == phone[^4..];

    JsonObject Request(WebRequest request)
    {
        var phone = request["phone"];
        if (phone.Length != 11 || !phone.All(char.IsAsciiDigit))
            return Paths.Refuse(BadNumber);
        if (requested.TryGetValue(request.Uid, out var last) && last.Phone == phone && accounts.Now - last.Time is >= 0 and < Pause)
            return Paths.Refuse(TooSoon);
        requested[request.Uid] = (phone, accounts.Now);
        return Paths.Ok();
    }
}

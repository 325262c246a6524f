/*
 * Redeems a code made of a fixed word and the current period's number for days of membership.
 * Redeem checks account, form, age and earlier use in that order, then records the period before
 * granting.
 */
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Lobby;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Carnival;

/// <summary>Each period's secret code, redeemable once per player for some days of membership.</summary>
sealed class SecretCodes(Database database, Draws draws, Memberships memberships) : IFeature
{
    const string Word = "嘉年华";

    /// <summary>The client's number for days of membership among awards.</summary>
    const string MembershipDays = "10013";
    const int Days = 7;
    const int Expired = 3006,
        Used = 3007,
        Unknown = 3010,
        WrongAccount = 3014;

    readonly AccountState<Redeemed> redeemed = database.AccountState<Redeemed>("carnival-secrets");

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/user/mini-uid", request => Paths.Ok(new JsonObject { ["muid"] = request.Uid }));
        paths.On("vmr/exchange-code/got", Redeem);
    }

    JsonObject Redeem(WebRequest request)
    {
        var code = request["code"].Trim();
        var current = draws.CurrentPeriod().Fid;
        if (request.Number("tuid") != request.Uid)
            return Paths.Refuse(WrongAccount);
        // In period 12, the word followed by 12 passes, 11 is expired, and 0 or 13 is unknown.
        if (!code.StartsWith(Word, StringComparison.Ordinal) || !int.TryParse(code[Word.Length..], out var fid) || fid < 1 || fid > current)
            return Paths.Refuse(Unknown);
        if (fid < current)
            return Paths.Refuse(Expired);
        // One stored number is enough, because codes of older periods were refused above.
        if (redeemed.Get(request.Uid).Fid == fid)
            return Paths.Refuse(Used);
        redeemed.Update(request.Uid, it => it.Fid = fid);
        memberships.Add(request.Uid, Days);
        return Paths.Ok(new JsonObject { ["awards"] = new JsonObject { [MembershipDays] = Days } });
    }

    internal sealed class Redeemed
    {
        /// <summary>
        /// The last period redeemed; the initial 0 matches no code, since periods count from 1.
        /// </summary>
        public int Fid;
    }
}

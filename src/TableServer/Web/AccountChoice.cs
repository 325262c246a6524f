using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;

namespace Lumora.TableServer.Web;

/// <summary>
/// The account check before a login, and the choice between two accounts. Here an identity has one account, so the choice comes
/// only after the lever "secondAccount" has given its player another.
/// </summary>
sealed class AccountChoice(AccountStore accounts, Database database) : IFeature
{
    /// <summary>The other account of a player who has two.</summary>
    readonly Dictionary<long, long> second = [];

    /// <summary>Pending choices by their ticket, which only the owner of the identity has received.</summary>
    readonly Dictionary<string, (long First, long Second)> offers = [];

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.OnAnybody("wechat/check-wechat-accounts", Check, forGuests: true);
        paths.OnAnybody("wechat/check-wechat-accounts2", Check, forGuests: true);
        paths.OnAnybody("wechat/bind-wechat-accounts", Bind);
    }

    [Lever("secondAccount", "gives the player a second account, between which the next login asks him to choose")]
    void AddSecond(LeverCommand command) => second[command.Uid] = accounts.Enter(NewSecret(), out _).Uid;

    static string NewSecret() => Convert.ToHexString(RandomNumberGenerator.GetBytes(16));

    JsonNode Check(WebRequest request)
    {
        var uid = accounts.OwnerOf(LoginPaths.IdentityOf(request.Number("tto"), request["code"]));
        if (!second.TryGetValue(uid, out var other))
            return Paths.Ok();
        var ticket = NewSecret();
        offers[ticket] = (uid, other);
        return Paths.Ok(new JsonObject { ["sel"] = 1, ["ret"] = new JsonArray(Row(uid, ticket), Row(other, ticket)) });
    }

    /// <summary>"sel" 1 keeps the first account, 0 the second.</summary>
    JsonNode Bind(WebRequest request)
    {
        if (request["sel"] is not ("0" or "1") || !offers.Remove(request["identifier"], out var offer) || !second.Remove(offer.First))
            return Paths.Refuse();
        if (request["sel"] == "0")
            database.Run("UPDATE identities SET uid = $1 WHERE uid = $2", offer.Second, offer.First);
        return Paths.Ok();
    }

    JsonObject Row(long uid, string ticket)
    {
        var account = accounts.Find(uid)!;
        return new()
        {
            ["userid"] = uid,
            ["nickname"] = account.Nickname,
            ["coin"] = account.Coin.ToString(CultureInfo.InvariantCulture),
            ["createtime"] = Answers.Time(account.Created),
            ["avtarUrl"] = account.Avatar,
            ["identifier"] = ticket,
        };
    }
}

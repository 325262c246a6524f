/*
 * Pays coins once per account for each newest version, over two paths: one only reports whether
 * the reward is due, the other pays it. Both ask IsDue, so report and payment follow the same
 * rule. The claim stores the version in an account note, which makes a repeated claim answer with
 * success false and pay nothing.
 */
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>The reward for the first login with the newest version.</summary>
sealed class UpdateReward(AccountStore accounts, Configurations configurations, Cashier cashier) : IFeature
{
    public const int Coins = 5000;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/app/can-get-update-award", request => Paths.Ok(new JsonObject { ["success"] = IsDue(request) }));
        paths.On("vmr/app/update-award", Claim);
    }

    /// <summary>
    /// The note holds a version, not a flag: an account that claimed for another version is due
    /// again.
    /// </summary>
    static bool IsDue(WebRequest request) =>
        request["version"] == LoginPaths.Version && request.Player!.Note("updateReward", "") != LoginPaths.Version;

    JsonNode Claim(WebRequest request)
    {
        // Includes the balances, since the answer to the successful claim may have been lost.
        if (!IsDue(request))
            return Paths.Ok(new JsonObject { ["success"] = false, ["userInfo"] = UserInfo(request.Uid) });
        accounts.SetNote(request.Uid, "updateReward", LoginPaths.Version);
        cashier.Give(request.Uid, Cashier.Coins, Coins, "update");
        return Paths.Ok(
            new JsonObject
            {
                ["success"] = true,
                ["awards"] = new JsonArray(new JsonObject { [$"{Cashier.Coins}"] = Coins }),
                ["userInfo"] = UserInfo(request.Uid),
            }
        );
    }

    JsonObject UserInfo(long uid) => Answers.UserInfo(accounts.Find(uid)!, configurations);
}

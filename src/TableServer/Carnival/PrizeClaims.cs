/*
 * Turns a checked prize of the current period into a claimed one and pays out what the server can
 * grant. Claim validates everything first, then stores the new status, then grants, and reads the
 * remaining task days last. PrizeCodes must have marked the prize as checked before, and
 * PhoneCodes must have issued a code for prizes that need a phone number.
 */
using System.Text.Json.Nodes;
using Lumora.TableServer.Lobby;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Carnival;

/// <summary>Claims of lottery prizes. Golden beans and membership are granted; other prizes are only marked: nothing is sent or topped up.</summary>
sealed class PrizeClaims(
    Draws draws,
    Configurations configurations,
    Cashier cashier,
    Memberships memberships,
    PhoneCodes phoneCodes,
    TaskLadder tasks
) : IFeature
{
    // Values of "receive_type" in festival_award_config.json.
    const int ByPost = 1,
        TopUp = 2;

    // Values of "type" there.
    const int MembershipType = 3,
        BeanType = 7;
    const int LongestDetails = 200;
    const int NotClaimable = 5212,
        InvalidClaim = 5213,
        WrongPhoneCode = 5214;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/festiva/get-award", Claim);
        // Claimed prizes can hold a phone number and an address, so the draws must hear of deleted
        // accounts.
        hooks.OnAccountDeletion(draws.DeleteAddresses);
    }

    JsonObject Claim(WebRequest request)
    {
        // Refuses alike when there is no prize, when its code is unchecked and when it is already
        // claimed.
        if (draws.PrizesOf(draws.CurrentPeriod().Fid).Find(prize => prize.Uid == request.Uid) is not { Status: PrizeStatus.Checked } prize)
            return Paths.Refuse(NotClaimable);
        // Throws when no row has the prize's id, so keep a row as long as its prizes can be
        // claimed.
        var item = configurations[Lottery.Awards].First(row => (int)row!["id"]! == prize.Award)!;
        var kind = (int)item["receive_type"]!;
        var amount = (long)item["num"]!;
        var details = request["data"];
        // Needs exactly three non-empty parts: "a|b|c" passes, "a||c" and "a|b|c|d" do not.
        if (kind == ByPost && (details.Length > LongestDetails || details.Split('|') is not [not "", not "", not ""]))
            return Paths.Refuse(InvalidClaim);
        if (kind is ByPost or TopUp)
        {
            // Checked before the prize is touched, so a refused claim leaves it unchanged.
            if (!phoneCodes.IsRight(request.Uid, request["phone"], request["code"]))
                return Paths.Refuse(WrongPhoneCode);
            prize.Mobile = request["phone"];
            prize.Details = kind == ByPost ? details : "";
        }
        prize.Status = PrizeStatus.Claimed;
        // Saved before granting, so a repeated request finds the prize claimed and cannot be paid
        // twice.
        draws.Save(prize);
        if ((int)item["type"]! == BeanType)
            cashier.Give(request.Uid, Cashier.Beans, amount, "carnival");
        else if ((int)item["type"]! == MembershipType)
            memberships.Add(request.Uid, amount);
        // After a prize the client offers the tasks, with the days of membership that they can still bring.
        var days = tasks.DaysLeft(request.Uid);
        // ActivityCfg is a string that itself contains JSON, not a nested object.
        return Paths.Ok(
            new JsonObject
            {
                ["awardItem"] = new JsonObject { ["id"] = prize.Award, ["num"] = amount },
                ["ActivityOpen"] = days > 0,
                ["ActivityCfg"] = new JsonObject { ["awardDesc"] = new JsonObject { ["num"] = days } }.ToJsonString(),
            }
        );
    }
}

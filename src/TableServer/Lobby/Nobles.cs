/*
 * Turns payments into experience and experience into a rank, which scales other rewards and
 * unlocks one gift for each level. Paid adds to the experience note of the account, and LevelOf
 * derives the rank from that note whenever it is needed, so no stored rank has to be kept in step.
 * Value reads a privilege from the configuration row of that rank, while Claim checks the rank and
 * a bit mask of claimed levels before it grants a gift.
 */
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>Noble (VIP) ranks, earned by paying, with their privileges and gifts.</summary>
sealed class Nobles(AccountStore accounts, Configurations configurations, Cashier cashier) : IFeature
{
    /// <summary>The account notes with the experience and with the gifts that were claimed, one bit for each level.</summary>
    const string Experience = "nobleExperience",
        Claimed = "nobleGifts";

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On(
            "vmr/noble/info",
            request => new JsonObject { ["code"] = 0, ["data"] = new JsonArray(Info(request.Player!)) },
            forGuests: true
        );
        paths.On("vmr/noble/get", Claim);
    }

    /// <summary>The rank's multiplier for a privilege; for <see cref="Privilege.ReliefTimes"/>, the number of extra claims.</summary>
    public int Value(Account player, Privilege privilege)
    {
        // The neutral value, also used when the row lacks the privilege: 0 adds no claims, and 1
        // leaves a multiplied amount unchanged.
        var least = privilege == Privilege.ReliefTimes ? 0 : 1;
        var key = ((int)privilege).ToString();
        var level = LevelOf(player);
        var row = configurations["noble_level_config"].First(row => (int)row!["level"]! == level)!;
        return Math.Max(
            least,
            row["privilege"]!.AsArray().Select(entry => (int?)entry![key]).FirstOrDefault(value => value is not null) ?? least
        );
    }

    /// <param name="cents">The amount paid in hundredths of a yuan; each earns one experience point.</param>
    public void Paid(long uid, int cents) => accounts.SetNote(uid, Experience, accounts.Find(uid)!.Note(Experience, 0L) + cents);

    /// <summary>
    /// Max throws on an empty sequence, so the table needs a row whose exp is 0 for players without
    /// experience.
    /// </summary>
    int LevelOf(Account player) =>
        configurations["noble_level_config"]
            .Where(row => (long)row!["exp"]! <= player.Note(Experience, 0L))
            .Max(row => (int)row!["level"]!);

    JsonObject Info(Account player) =>
        new()
        {
            ["level"] = LevelOf(player),
            ["cur_exp"] = player.Note(Experience, 0L),
            ["sum_exp"] = player.Note(Experience, 0L),
            ["gotapp"] = player.Note(Claimed, 0),
        };

    JsonNode Claim(WebRequest request)
    {
        var level = (int)request.Number("level");
        var claimed = request.Player!.Note(Claimed, 0);
        // Level n owns bit n - 1: a mask of 5 means that levels 1 and 3 are claimed. Testing for
        // levels below 1 first keeps the shift count from being negative.
        if (level < 1 || level > LevelOf(request.Player) || (claimed & 1 << level - 1) != 0)
            return Paths.Refuse("这份礼包已经领过，或等级还不够");
        accounts.SetNote(request.Uid, Claimed, claimed | 1 << level - 1);
        var row = configurations["noble_level_config"].First(row => (int)row!["level"]! == level)!;
        // Each gift entry maps goods ids to amounts. Lower levels are not included and need their
        // own claims.
        foreach (var (goods, amount) in row["gift"]!.AsArray().SelectMany(gift => gift!.AsObject()))
            cashier.Give(request.Uid, int.Parse(goods), (long)amount!, "noble gift");
        var player = accounts.Find(request.Uid)!;
        return Paths.Ok(
            new JsonObject
            {
                ["nobleInfo"] = Info(player),
                ["userInfo"] = Answers.UserInfo(player, configurations),
                ["bean"] = player.Bean,
            }
        );
    }
}

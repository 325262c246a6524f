using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>
/// The daily sign-in. A day counts when the client requests the status on that day. The cycle restarts after seven days, but not before
/// all of them are claimed: what was offered shortly before midnight is still paid after it.
/// </summary>
sealed class SignIn(AccountStore accounts, Configurations configurations, Cashier cashier, DailyCounters days) : IFeature
{
    const int Cycle = 7;

    /// <summary>The account notes: the last day that counted, and the days of this cycle that count and that are claimed.</summary>
    const string SignedOn = "signedOn",
        SignedDays = "signedDays",
        ClaimedDays = "claimedDays";

    /// <summary>The notes with how often each claimed day was paid, and with the answer to the last claim.</summary>
    const string TimesNote = "claimedTimes",
        LastClaim = "lastSignIn";

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/active/app-daily-signin-info", Info);
        paths.On("vmr/active/app-daily-signin-get-award", Claim);
    }

    JsonNode Info(WebRequest request)
    {
        // This answer includes the last claim, so the client will not retry it and the saved reply can go.
        if (request.Player!.Notes[LastClaim] is not null)
            accounts.SetNote(request.Uid, LastClaim, null);
        return Paths.Ok(new JsonObject { ["active_info"] = CountToday(request.Player) });
    }

    /// <summary>Counts the day, unless that is done, and describes the cycle.</summary>
    JsonObject CountToday(Account player)
    {
        if (!configurations.IsOpen("signIn"))
            return new JsonObject { ["isopen"] = false };
        var (signed, claimed) = (player.Note(SignedDays, 0), player.Note(ClaimedDays, 0));
        var finished = signed >= Cycle && claimed >= Cycle;
        if (player.Note(SignedOn, 0L) != days.Today && (signed < Cycle || finished))
        {
            if (finished)
                (signed, claimed) = (0, 0);
            signed++;
            accounts.SetNote(player.Uid, SignedOn, days.Today);
            accounts.SetNote(player.Uid, SignedDays, signed);
            accounts.SetNote(player.Uid, ClaimedDays, claimed);
            if (claimed == 0)
                accounts.SetNote(player.Uid, TimesNote, null);
        }
        return new JsonObject
        {
            ["tid"] = 1,
            ["signin_num"] = signed,
            ["award_num"] = claimed,
            // For each claimed day, 2 if its reward was doubled.
            ["award_times"] = ClaimedTimes(accounts.Find(player.Uid)!, claimed),
            ["fpop"] = claimed < signed,
            ["isopen"] = true,
        };
    }

    /// <summary>Days that were claimed before this was stored count once.</summary>
    static JsonArray ClaimedTimes(Account player, int claimed)
    {
        var times = player.Notes[TimesNote]?.DeepClone().AsArray() ?? [];
        while (times.Count < claimed)
            times.Insert(0, 1);
        return times;
    }

    JsonNode Claim(WebRequest request)
    {
        // The client retries when an answer is late. It gets the same answer, and nothing is paid twice.
        if (request.Player!.Notes[LastClaim] is JsonObject last && (long)last["day"]! == days.Today)
            return Answers.Awards(last["awards"]!.DeepClone());
        CountToday(request.Player);
        var player = accounts.Find(request.Uid)!;
        var (signed, claimed) = (player.Note(SignedDays, 0), player.Note(ClaimedDays, 0));
        if (claimed >= signed)
            return Paths.Refuse("今天的签到奖励已经领过了");
        var rewards = JsonNode.Parse((string)configurations["app_activity"][0]!["loginAwardNew"]!)!["awards"]!.AsArray();
        var times = request["video"] == "true" ? 2 : 1;
        var awards = new JsonArray(
            Enumerable
                .Range(claimed, signed - claimed)
                .SelectMany(day => rewards[day]!.AsArray())
                .Select(reward => (JsonNode?)new JsonObject { ["type"] = (int)reward!["type"]!, ["num"] = (long)reward["num"]! * times })
                .ToArray()
        );
        var allTimes = ClaimedTimes(player, claimed);
        for (var day = claimed; day < signed; day++)
            allTimes.Add(times);
        accounts.SetNote(player.Uid, ClaimedDays, signed);
        accounts.SetNote(player.Uid, TimesNote, allTimes);
        accounts.SetNote(player.Uid, LastClaim, new JsonObject { ["day"] = days.Today, ["awards"] = awards.DeepClone() });
        cashier.Give(player.Uid, awards, "sign-in");
        return Answers.Awards(awards);
    }
}

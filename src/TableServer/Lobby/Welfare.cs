using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>
/// Login rewards: the daily sign-in, the newcomer's week, the rewards for an update and for a real name.
/// "open" in login.json switches each on; each enabled one opens its own window in the lobby.
/// </summary>
sealed class Welfare(AccountStore accounts, Configurations configurations, Cashier cashier, DailyCounters days) : IFeature
{
    const int Cycle = 7,
        NoviceDays = 10;
    const int RealNameCoins = 5000;

    /// <summary>For the first login with the newest version.</summary>
    public const int UpdateCoins = 5000;

    bool newAllDay;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/active/app-daily-signin-info", SignInInfo);
        paths.On("vmr/active/app-daily-signin-get-award", ClaimSignIn);
        paths.On("vmr/active/app-new-user-award-info", request => Paths.Ok(new JsonObject { ["active_info"] = Novice(request.Player!) }));
        paths.On("vmr/active/app-new-user-award-get", ClaimNovice);
        paths.On("vmr/app/can-get-update-award", request => Paths.Ok(new JsonObject { ["success"] = CanClaimUpdate(request) }));
        paths.On("vmr/app/update-award", ClaimUpdate);
        paths.On("vmr/user-id-card/check", request => Paths.Ok(RealName(request.Player!)));
        paths.On("vmr/user-id-card/bind2", BindRealName);
        paths.On("vmr/user-id-card/award", ClaimRealName);
        hooks.OnLoginAnswer(
            (account, data) =>
            {
                if (newAllDay && LocalDay.Of(account.Created) == days.Today)
                    data["isNew"] = true;
            }
        );
    }

    [Lever("new-all-day [on]", "counts players as new on their whole first day, so that no welfare window opens by itself after a restart")]
    void SetNewAllDay(LeverCommand command) => newAllDay = command.Flag("on");

    // Daily sign-in: a day counts when the client requests the status on that day. The cycle restarts after seven days, but not
    // before all of them are claimed: what was offered shortly before midnight is still paid after it.

    JsonNode SignInInfo(WebRequest request)
    {
        // This answer includes the last claim, so the client will not retry it and the saved reply can go.
        if (request.Player!.Notes["lastSignIn"] is not null)
            accounts.SetNote(request.Uid, "lastSignIn", null);
        return Paths.Ok(new JsonObject { ["active_info"] = SignIn(request.Player) });
    }

    JsonObject SignIn(Account player)
    {
        if (!configurations.IsOpen("signIn"))
            return new JsonObject { ["isopen"] = false };
        var (signed, claimed) = (player.Note("signedDays", 0), player.Note("claimedDays", 0));
        var finished = signed >= Cycle && claimed >= Cycle;
        if (player.Note("signedOn", 0L) != days.Today && (signed < Cycle || finished))
        {
            if (finished)
                (signed, claimed) = (0, 0);
            signed++;
            accounts.SetNote(player.Uid, "signedOn", days.Today);
            accounts.SetNote(player.Uid, "signedDays", signed);
            accounts.SetNote(player.Uid, "claimedDays", claimed);
            if (claimed == 0)
                accounts.SetNote(player.Uid, "claimedTimes", null);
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
        var times = player.Notes["claimedTimes"]?.DeepClone().AsArray() ?? [];
        while (times.Count < claimed)
            times.Insert(0, 1);
        return times;
    }

    JsonNode ClaimSignIn(WebRequest request)
    {
        // The client retries when an answer is late. It gets the same answer, and nothing is paid twice.
        if (request.Player!.Notes["lastSignIn"] is JsonObject last && (long)last["day"]! == days.Today)
            return Given(last["awards"]!.DeepClone());
        SignIn(request.Player);
        var player = accounts.Find(request.Uid)!;
        var (signed, claimed) = (player.Note("signedDays", 0), player.Note("claimedDays", 0));
        if (claimed >= signed)
            return Paths.Refuse(1, "今天的签到奖励已经领过了");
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
        accounts.SetNote(player.Uid, "claimedDays", signed);
        accounts.SetNote(player.Uid, "claimedTimes", allTimes);
        accounts.SetNote(player.Uid, "lastSignIn", new JsonObject { ["day"] = days.Today, ["awards"] = awards.DeepClone() });
        Give(player.Uid, awards, "sign-in");
        return Given(awards);
    }

    // New-player rewards: one for each day played. The tenth day after the registration is the last to claim them.

    JsonObject Novice(Account player)
    {
        // A game that is left running over midnight does not log in again.
        if (LocalDay.Of(player.LastLogin) != days.Today)
            player = accounts.Return(player.Uid);
        var claimed = player.Notes["noviceDays"] as JsonArray ?? [];
        var reached = Math.Min(Cycle, player.ActiveDays);
        var open = configurations.IsOpen("novice") && claimed.Count < Cycle && days.Today - LocalDay.Of(player.Created) <= NoviceDays;
        return new JsonObject
        {
            ["isopen"] = open,
            ["day"] = reached,
            // The client writes it as a date.
            ["expire"] = LocalDay.EndOf(player.Created, NoviceDays),
            ["res"] = new JsonArray([
                reached,
                .. Enumerable.Range(1, Cycle).Select(day => (JsonNode?)(claimed.Any(done => (int)done! == day) ? 1 : 0)),
            ]),
        };
    }

    JsonNode ClaimNovice(WebRequest request)
    {
        var day = (int)request.Number("day");
        var info = Novice(request.Player!);
        if (day is >= 1 and <= Cycle && (int)info["res"]![day]! == 1)
            return Paths.Refuse(1, "这一天的奖励已经领过了");
        if (!(bool)info["isopen"]! || day is < 1 or > Cycle)
            return Paths.Refuse(1, "新手福利已经结束");
        if (day > (int)info["day"]!)
            return Paths.Refuse(1, $"登录满{day}天才能领取这份奖励");
        var reward = JsonNode.Parse((string)configurations["app_activity"][0]!["newUserloginAward"]!)!["awards"]![day - 1]![0]!;
        var awards = new JsonArray(new JsonObject { ["type"] = (int)reward["type"]!, ["num"] = (long)reward["num"]! });
        var claimed = request.Player!.Notes["noviceDays"]?.DeepClone().AsArray() ?? [];
        claimed.Add((JsonNode)day);
        accounts.SetNote(request.Uid, "noviceDays", claimed);
        Give(request.Uid, awards, "novice");
        return Given(awards);
    }

    static bool CanClaimUpdate(WebRequest request) =>
        request["version"] == LoginPaths.Version && request.Player!.Note("updateReward", "") != LoginPaths.Version;

    JsonNode ClaimUpdate(WebRequest request)
    {
        // Includes the balances, since the answer to the successful claim may have been lost.
        if (!CanClaimUpdate(request))
            return Paths.Ok(new JsonObject { ["success"] = false, ["userInfo"] = UserInfo(request.Uid) });
        accounts.SetNote(request.Uid, "updateReward", LoginPaths.Version);
        cashier.Give(request.Uid, Cashier.Coins, UpdateCoins, "update");
        return Paths.Ok(
            new JsonObject
            {
                ["success"] = true,
                ["awards"] = new JsonArray(new JsonObject { [$"{Cashier.Coins}"] = UpdateCoins }),
                ["userInfo"] = UserInfo(request.Uid),
            }
        );
    }

    // Real-name check: only the format of the ID number is validated. Neither the name nor the number is stored.

    static JsonObject RealName(Account player) =>
        new()
        {
            ["verifyState"] = player.Note("verifyState", 2),
            ["awardState"] = player.Note("realNameReward", 1),
            ["idCardAward"] = $"{Cashier.Coins}:{RealNameCoins}",
            ["idCardPop"] = 0,
        };

    JsonNode BindRealName(WebRequest request)
    {
        const int WrongData = 2543;
        var (number, name) = (request["idcard"], request["name"].Trim());
        if (name.Length is < 2 or > 30 || !IsIdentityNumber(number))
            return Paths.Refuse(WrongData);
        accounts.SetNote(request.Uid, "verifyState", 2);
        // Only the first binding of an account earns the reward.
        if (request.Player!.Notes["realNameReward"] is null)
            accounts.SetNote(request.Uid, "realNameReward", 0);
        return Paths.Ok(new JsonObject { ["verifyState"] = 2 });
    }

    JsonNode ClaimRealName(WebRequest request)
    {
        if (request.Player!.Note("verifyState", 2) != 2 || request.Player.Note("realNameReward", 1) != 0)
            return Paths.Refuse(1);
        accounts.SetNote(request.Uid, "realNameReward", 1);
        cashier.Give(request.Uid, Cashier.Coins, RealNameCoins, "real name");
        return Paths.Ok(
            new JsonObject
            {
                ["ret"] = 0,
                ["awards"] = new JsonArray(new JsonObject { [$"{Cashier.Coins}"] = RealNameCoins }),
                ["userInfo"] = UserInfo(request.Uid),
            }
        );
    }

    /// <summary>Validates a Chinese ID number: seventeen digits and their check character.</summary>
    static bool IsIdentityNumber(string number)
    {
        int[] weights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2];
        return number.Length == 18
            && number[..17].All(char.IsAsciiDigit)
            && "10X98765432"[weights.Select((weight, i) => weight * (number[i] - '0')).Sum() % 11] == char.ToUpperInvariant(number[17]);
    }

    void Give(long uid, JsonArray awards, string reason)
    {
        foreach (var award in awards)
            cashier.Give(uid, (int)award!["type"]!, (long)award["num"]!, reason);
    }

    static JsonObject Given(JsonNode awards) => Paths.Ok(new JsonObject { ["active_info"] = new JsonObject { ["awards"] = awards } });

    JsonObject UserInfo(long uid) => Answers.UserInfo(accounts.Find(uid)!, configurations);
}

using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>The newcomer's week: a reward for each day played. The tenth day after the registration is the last to claim them.</summary>
sealed class NoviceRewards(AccountStore accounts, Configurations configurations, Cashier cashier, DailyCounters days) : IFeature
{
    const int Rewards = 7,
        LastDay = 10;

    /// <summary>The account note with the days that were claimed.</summary>
    const string Note = "noviceDays";

    bool newAllDay;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/active/app-new-user-award-info", request => Paths.Ok(new JsonObject { ["active_info"] = Info(request.Player!) }));
        paths.On("vmr/active/app-new-user-award-get", Claim);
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

    /// <param name="Reached">For how many days the player has come, of those that have a reward.</param>
    /// <param name="Claimed">The days whose rewards he has claimed.</param>
    sealed record Week(bool IsOpen, int Reached, int[] Claimed);

    /// <summary>The player's week up to today, which counts as a day played from now on.</summary>
    Week WeekOf(Account player)
    {
        // A game that is left running over midnight does not log in again.
        var present = LocalDay.Of(player.LastLogin) == days.Today ? player : accounts.Return(player.Uid);
        int[] claimed = [.. (present.Notes[Note] as JsonArray ?? []).Select(day => (int)day!)];
        return new(
            configurations.IsOpen("novice") && claimed.Length < Rewards && days.Today - LocalDay.Of(present.Created) <= LastDay,
            Math.Min(Rewards, present.ActiveDays),
            claimed
        );
    }

    JsonObject Info(Account player)
    {
        var week = WeekOf(player);
        return new JsonObject
        {
            ["isopen"] = week.IsOpen,
            ["day"] = week.Reached,
            // The client writes it as a date.
            ["expire"] = LocalDay.EndOf(player.Created, LastDay),
            ["res"] = new JsonArray([
                week.Reached,
                .. Enumerable.Range(1, Rewards).Select(day => (JsonNode?)(week.Claimed.Contains(day) ? 1 : 0)),
            ]),
        };
    }

    JsonNode Claim(WebRequest request)
    {
        var day = (int)request.Number("day");
        var week = WeekOf(request.Player!);
        if (week.Claimed.Contains(day))
            return Paths.Refuse("这一天的奖励已经领过了");
        if (!week.IsOpen || day is < 1 or > Rewards)
            return Paths.Refuse("新手福利已经结束");
        if (day > week.Reached)
            return Paths.Refuse($"登录满{day}天才能领取这份奖励");
        var reward = JsonNode.Parse((string)configurations["app_activity"][0]!["newUserloginAward"]!)!["awards"]![day - 1]![0]!;
        var awards = new JsonArray(new JsonObject { ["type"] = (int)reward["type"]!, ["num"] = (long)reward["num"]! });
        accounts.SetNote(request.Uid, Note, new JsonArray([.. week.Claimed.Append(day).Select(claimed => (JsonNode)claimed)]));
        cashier.Give(request.Uid, awards, "novice");
        return Answers.Awards(awards);
    }
}

using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>The newcomer's week: a reward for each day played. The tenth day after the registration is the last to claim them.</summary>
sealed class NoviceRewards(AccountStore accounts, Configurations configurations, Cashier cashier, DailyCounters days) : IFeature
{
    const int Rewards = 7,
        LastDay = 10;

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

    JsonObject Info(Account player)
    {
        // A game that is left running over midnight does not log in again.
        if (LocalDay.Of(player.LastLogin) != days.Today)
            player = accounts.Return(player.Uid);
        var claimed = player.Notes["noviceDays"] as JsonArray ?? [];
        var reached = Math.Min(Rewards, player.ActiveDays);
        var open = configurations.IsOpen("novice") && claimed.Count < Rewards && days.Today - LocalDay.Of(player.Created) <= LastDay;
        return new JsonObject
        {
            ["isopen"] = open,
            ["day"] = reached,
            // The client writes it as a date.
            ["expire"] = LocalDay.EndOf(player.Created, LastDay),
            ["res"] = new JsonArray([
                reached,
                .. Enumerable.Range(1, Rewards).Select(day => (JsonNode?)(claimed.Any(done => (int)done! == day) ? 1 : 0)),
            ]),
        };
    }

    JsonNode Claim(WebRequest request)
    {
        var day = (int)request.Number("day");
        var info = Info(request.Player!);
        if (day is >= 1 and <= Rewards && (int)info["res"]![day]! == 1)
            return Paths.Refuse(1, "这一天的奖励已经领过了");
        if (!(bool)info["isopen"]! || day is < 1 or > Rewards)
            return Paths.Refuse(1, "新手福利已经结束");
        if (day > (int)info["day"]!)
            return Paths.Refuse(1, $"登录满{day}天才能领取这份奖励");
        var reward = JsonNode.Parse((string)configurations["app_activity"][0]!["newUserloginAward"]!)!["awards"]![day - 1]![0]!;
        var awards = new JsonArray(new JsonObject { ["type"] = (int)reward["type"]!, ["num"] = (long)reward["num"]! });
        var claimed = request.Player!.Notes["noviceDays"]?.DeepClone().AsArray() ?? [];
        claimed.Add((JsonNode)day);
        accounts.SetNote(request.Uid, "noviceDays", claimed);
        cashier.Give(request.Uid, awards, "novice");
        return Answers.Awards(awards);
    }
}

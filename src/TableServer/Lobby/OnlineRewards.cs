using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>The rewards at noon and in the evening for players who are online.</summary>
sealed class OnlineRewards(AccountStore accounts, Configurations configurations, Cashier cashier, DailyCounters days) : IFeature
{
    const int Refused = 5006;

    /// <summary>The protocol's states of a reward. The client knows by the hours when one is due.</summary>
    const int NotClaimed = 0,
        Claimed = 2;

    /// <param name="From">The hour (UTC+8) at which it is due.</param>
    /// <param name="Until">The hour at which it ends.</param>
    sealed record Reward(int Id, int From, int Until, (int Goods, long Amount)[] Awards);

    static readonly Reward[] rewards =
    [
        new(1, 12, 14, [(Cashier.Coins, 5000), (Cashier.Diamonds, 5)]),
        new(2, 19, 22, [(Cashier.Coins, 8000), (Cashier.Diamonds, 8)]),
    ];

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        routes.On("stage.player.get_online_activity_data", (player, _) => player.Send(Describe(player.Uid)), forGuests: true);
        routes.On("stage.player.get_online_activity_awards", Claim);
    }

    bool IsOpen => configurations.IsOpen("onlineRewards");

    /// <summary>The name under which the claims of a day are counted.</summary>
    static string Counter(Reward reward) => "online" + reward.Id;

    PbMessage Describe(long uid)
    {
        var player = accounts.Find(uid)!;
        var items = new JsonArray(
            rewards
                .Select(reward =>
                    (JsonNode?)
                        new JsonObject
                        {
                            ["id"] = reward.Id,
                            ["tstart"] = reward.From,
                            ["tend"] = reward.Until,
                            ["moreAwards"] = new JsonArray(
                                reward.Awards.SelectMany(award => new JsonNode?[] { award.Goods, award.Amount }).ToArray()
                            ),
                        }
                )
                .ToArray()
        );
        var push = new Push_OnlineActivity_Data { Cfg = new JsonObject { ["isopen"] = IsOpen ? 1 : 0, ["items"] = items }.ToJsonString() };
        foreach (var reward in rewards)
            push.Data[reward.Id] = days.Count(player, Counter(reward)) > 0 ? Claimed : NotClaimed;
        return new PbMessage { PushOnlineActivityData = push };
    }

    /// <summary>The last minute counts too, as it does in the client.</summary>
    bool IsDue(Reward reward)
    {
        var minute = (int)LocalDay.TimeOf(accounts.Now).TimeOfDay.TotalMinutes;
        return IsOpen && minute >= reward.From * 60 && minute <= reward.Until * 60;
    }

    void Claim(IPlayerLink player, PbMessage message)
    {
        var reward = Array.Find(rewards, reward => reward.Id == message.ReqOnlineActivityGetAward?.Tid);
        if (reward is null || !IsDue(reward) || !days.Use(accounts.Find(player.Uid)!, Counter(reward), 1))
        {
            player.Send(new PbMessage { ResCode = Refused });
            return;
        }
        var answer = new Res_OnlineActivity_GetAward();
        foreach (var (goods, amount) in reward.Awards)
        {
            cashier.Give(player.Uid, goods, amount, "online");
            answer.MoreAwards[goods] = amount;
        }
        player.Send(new PbMessage { ResOnlineActivityGetAward = answer });
        // The client does not mark the reward as claimed by itself.
        player.Send(Describe(player.Uid));
    }
}

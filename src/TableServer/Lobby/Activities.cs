/*
 * Answers the socket requests for the online rewards, the paid blessings and the carnival, which
 * is reported as closed. What a player has claimed or said is kept in the daily counters, under
 * "online" or "blessing" followed by the id; the claims, the prices and the status answers read
 * the same keys. Payments go through the cashier. A chat blessing is charged first and then handed
 * back to the routes under another command, which says it at the table.
 */
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>Socket requests of the activities: noon and evening online rewards, blessings and the carnival.</summary>
sealed class Activities(AccountStore accounts, Configurations configurations, Cashier cashier, DailyCounters days) : IFeature
{
    const int Refused = 5006;
    const string Blessing = "blessing";

    /// <summary>
    /// The values go to the client as the numbers 0 to 2, so reordering them changes what it is
    /// told.
    /// </summary>
    enum RewardState
    {
        NotYet,
        Due,
        Claimed,
    }

    /// <summary>From which hour until which, and what for.</summary>
    static readonly (int Id, int From, int Until, (int Goods, long Amount)[] Awards)[] online =
    [
        (1, 12, 14, [(Cashier.Coins, 5000), (Cashier.Diamonds, 5)]),
        (2, 19, 22, [(Cashier.Coins, 8000), (Cashier.Diamonds, 8)]),
    ];

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        // Said at a table like any other phrase, once it is paid for.
        routes.On(
            "stage.player.shortcut",
            (player, request) =>
            {
                if (!PayBlessing(player, request.ReqHomeShortcutText ?? new()))
                    return;
                // Under its old command the request would come back to this handler and be charged
                // again.
                request.ReqCmd = "home.home.shortcut";
                routes.Handle(player, request);
            }
        );
        routes.On("stage.player.get_online_activity_data", (player, _) => player.Send(OnlineRewards(player.Uid)));
        routes.On("stage.player.get_online_activity_awards", Claim);
        routes.On("stage.player.prayinfo", (player, _) => player.Send(new PbMessage { ResHomePlayerPrayInfo = Blessings(player.Uid) }));
        routes.On("stage.player.festival_gameinfo", (player, _) => player.Send(Carnival(player.Uid)));
        // Asked at every entry of the lobby; there is nothing to tell.
        routes.On("stage.player.union_share_paid_app", (_, _) => { });
    }

    bool IsOpen(string what) => (bool?)configurations.Login["open"]?[what] ?? false;

    PbMessage OnlineRewards(long uid)
    {
        var player = accounts.Find(uid)!;
        var items = new JsonArray(
            online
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
        var push = new Push_OnlineActivity_Data
        {
            Cfg = new JsonObject { ["isopen"] = IsOpen("onlineRewards") ? 1 : 0, ["items"] = items }.ToJsonString(),
        };
        // The key must match the one in Claim, or a reward already paid would not show as claimed.
        foreach (var reward in online)
            push.Data[reward.Id] = (int)(days.Count(player, "online" + reward.Id) > 0 ? RewardState.Claimed : RewardState.NotYet);
        return new PbMessage { PushOnlineActivityData = push };
    }

    void Claim(IPlayerLink player, PbMessage message)
    {
        var id = message.ReqOnlineActivityGetAward?.Tid ?? 0;
        // Minutes since midnight at UTC+8, from a clock in milliseconds: 04:30 UTC gives 270 + 480
        // = 750, half past twelve.
        var minute = (accounts.Now / 60_000 + 8 * 60) % (24 * 60);
        var reward = online.FirstOrDefault(reward => reward.Id == id);
        // An unknown id finds the default tuple, whose Awards are null, hence that test. Both ends
        // count: reward 1 is open from minute 720 through minute 840, so until 14:00:59.
        var due = IsOpen("onlineRewards") && reward.Awards is not null && minute >= reward.From * 60 && minute <= reward.Until * 60;
        // The counter is touched only when the reward is due, so a claim at the wrong hour does
        // not use up the day's single one.
        if (!due || !days.Use(accounts.Find(player.Uid)!, "online" + id, 1))
        {
            player.Send(new PbMessage { ResCode = Refused });
            return;
        }
        var answer = new Res_OnlineActivity_GetAward();
        foreach (var (goods, amount) in reward.Awards!)
        {
            cashier.Give(player.Uid, goods, amount, "online");
            answer.MoreAwards[goods] = amount;
        }
        player.Send(new PbMessage { ResOnlineActivityGetAward = answer });
        // The client changes no state by itself.
        player.Send(OnlineRewards(player.Uid));
    }

    Res_Home_PlayerPrayInfo Blessings(long uid)
    {
        var player = accounts.Find(uid)!;
        var answer = new Res_Home_PlayerPrayInfo();
        foreach (var id in configurations["pray_emotion"].Select(row => (int)row!["id"]!))
        {
            answer.PrayItems[id] = days.Count(player, Blessing + id);
            if (answer.PrayItems[id] > 0)
                answer.UsedItems.Add(id);
        }
        return answer;
    }

    /// <summary>The first of a kind may be free each day; the price grows with how many were said.</summary>
    bool PayBlessing(IPlayerLink link, Req_Home_ShortcutText said)
    {
        const int ChatBlessing = 5;
        if (said.Type != ChatBlessing)
            return true;
        // A count or id that fails here drops the phrase without a charge or an answer.
        if (said.SendNum is < 1 or > 99 || configurations["pray_emotion"].FirstOrDefault(row => (int)row!["id"]! == said.Id) is not { } row)
            return false;
        var used = days.Count(accounts.Find(link.Uid)!, Blessing + said.Id);
        // The price is a list of unit:limit pairs. The first tier whose limit covers the next
        // blessing sets the unit for the whole batch; beyond the last limit the last tier stays.
        // With "10:5,20:50" and 5 already said, a batch of two costs 20 each.
        var tiers = ((string)row["price"]!).Split(',').Select(tier => tier.Split(':').Select(int.Parse).ToArray()).ToList();
        var unit = (tiers.Find(tier => tier[1] >= used + 1) ?? tiers[^1])[0];
        // Free ones are deducted only while none has been counted. With firstFree 1, a unit of 10
        // and 3 sent, the price is (3 - 1) * 10 = 20.
        var price = Math.Max(0, said.SendNum - (used == 0 ? (int)row["firstFree"]! : 0)) * unit;
        if (accounts.Balance(link.Uid, Currency.Ticket) < price)
        {
            link.Send(new PbMessage { ResCode = Refused });
            return false;
        }
        cashier.Give(link.Uid, Cashier.Tickets, -price, "blessing");
        // Counted one by one with no practical limit, since this counter sets the price and does
        // not cap the number.
        for (var i = 0; i < said.SendNum; i++)
            days.Use(accounts.Find(link.Uid)!, Blessing + said.Id, int.MaxValue);
        var balance = new Push_Stage_User_Items_Info();
        balance.Items.Add(new UserItemInfo { Id = Cashier.Tickets, Num = accounts.Balance(link.Uid, Currency.Ticket) });
        link.Send(new PbMessage { PushStageUserItemsInfo = balance });
        return true;
    }

    static PbMessage Carnival(long uid) =>
        new()
        {
            PushDeskFestivalGameInfo = new() { Cfg = """{"isopen":0,"items":[]}""", SrcUid = uid },
        };
}

using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>Blessings: use counts, prices and payment. The first of each kind may be free each day; later ones cost more.</summary>
sealed class Blessings(
    AccountStore accounts,
    Configurations configurations,
    Cashier cashier,
    DailyCounters days,
    Tables tables,
    UnfinishedRounds unfinished
) : IFeature
{
    const int Refused = 5006;
    const int MostTimes = 10;
    const string Counter = "blessing";

    /// <summary>Each covers the others' table for some seconds, and a guest is not held back by a price.</summary>
    readonly Pace<long> free = new(atOnce: 3, pause: 4000);

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/qifu-info/get", request => Paths.Ok(JsonNode.Parse(MessageJson.Format(Info(request.Uid, request.Entrance)))));
        routes.On(
            "stage.player.prayinfo",
            (player, _) => player.Send(new PbMessage { ResHomePlayerPrayInfo = Info(player.Uid, player.Entrance) }),
            forGuests: true
        );
        routes.On(
            "stage.player.shortcut",
            (player, request) =>
            {
                if (request.ReqHomeShortcutText is { Type: (int)ChatType.Blessing } said)
                    Bless(player, said);
                else
                {
                    // Phrases and emotions cost nothing: the table relays them.
                    request.ReqCmd = "home.home.shortcut";
                    routes.Handle(player, request);
                }
            },
            forGuests: true
        );
    }

    Res_Home_PlayerPrayInfo Info(long uid, Entrance entrance)
    {
        var player = accounts.Find(uid)!;
        var answer = new Res_Home_PlayerPrayInfo { RoundNum = tables.RoomWhereSeated(uid)?.RoundBlessedAfter(uid) ?? 0 };
        foreach (var id in configurations["pray_emotion"].Select(row => (int)row!["id"]!))
        {
            answer.PrayItems[id] = days.Count(player, Counter + id);
            if (answer.PrayItems[id] > 0)
                answer.UsedItems.Add(id);
            if (IsFree(entrance))
                answer.FreeItems[id] = MostTimes;
        }
        return answer;
    }

    /// <summary>Guests can buy nothing here, so they give theirs for nothing.</summary>
    static bool IsFree(Entrance entrance) => entrance == Entrance.Guests;

    /// <summary>On the final result the room no longer exists; the blessing is still charged and only the sender sees it.</summary>
    void Bless(IPlayerLink link, Req_Home_ShortcutText said)
    {
        var room = tables.RoomWhereSeated(link.Uid);
        var row = configurations["pray_emotion"].FirstOrDefault(row => (int)row!["id"]! == said.Id);
        if (
            row == null
            || said.SendNum is < 1 or > MostTimes
            || room?.TakesBlessing(link.Uid, said.Id) == false
            || !(IsFree(link.Entrance) ? free.Take(link.Uid, tables.Loop.Uptime) : Charge(link, row, said, room))
        )
        {
            link.Send(new PbMessage { ResCode = Refused });
            return;
        }
        accounts.AfterCommit(() => room?.Bless(link.Uid, said.Id, said.SendNum));
    }

    bool Charge(IPlayerLink link, JsonNode row, Req_Home_ShortcutText said, Room? room)
    {
        var player = accounts.Find(link.Uid)!;
        var used = days.Count(player, Counter + said.Id);
        var isFirstFree = used == 0 && (int)row["firstFree"]! > 0;
        var price = (isFirstFree ? said.SendNum - 1 : said.SendNum) * PriceAfter(used, (string)row["price"]!);
        if (accounts.Balance(link.Uid, Currency.Ticket) < price)
            return false;
        cashier.Give(link.Uid, Cashier.Tickets, -price, "blessing");
        days.Add(player, Counter + said.Id, said.SendNum);
        // Between two rounds only one for the next deal is still to come.
        if (room?.IsInRound == true || room?.WaitsForDeal(said.Id) == true)
        {
            unfinished.NoteSpent(room, link.Uid, Cashier.Tickets, price);
            unfinished.NoteCounted(room, link.Uid, Counter + said.Id, said.SendNum);
        }
        link.Send(Cashier.ItemPush(Cashier.Tickets, accounts.Balance(link.Uid, Currency.Ticket)));
        return true;
    }

    /// <summary>What one costs when so many have been used today.</summary>
    /// <param name="prices">"2:3,5:10" stands for 2 tickets each until three are used, then 5.</param>
    static int PriceAfter(int used, string prices)
    {
        var steps = prices.Split(',').Select(step => step.Split(':').Select(int.Parse).ToArray()).ToList();
        return (steps.Find(step => used < step[1]) ?? steps[^1])[0];
    }
}

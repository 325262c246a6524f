using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Gate;
using Lumora.TableServer.Lobby;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Map;

/// <summary>The location check of friend rooms: network addresses, the robots' places, and the cards that unlock the full check.</summary>
sealed class LocationCheck(
    AccountStore accounts,
    Memberships memberships,
    Tables tables,
    Gateway gate,
    Gazetteer gazetteer,
    ServerLoop loop,
    UnfinishedRounds unfinished
) : IFeature
{
    /// <summary>The account note with the Unix second at which a timed protection card ends.</summary>
    const string TimedCardEnd = "protectionEnd";

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/card/info", request => Paths.Ok(new JsonObject { ["cardInfo"] = CardInfo(request.Player!) }));
        routes.On(
            "stage.player.play_more_list",
            (player, _) => player.Send(new() { PushStagePlayMoreList = new() { IsOpenCard = IsUnlocked(player.Uid) } }),
            forGuests: true
        );
        tables.FriendSeated += Place;
        tables.FriendMatchStarting += SpendCards;
    }

    [Lever("round-cards count", "sets how many protection cards for one match the player has")]
    void SetCards(LeverCommand command) => SetCards(command.Uid, command.Number("count"));

    static JsonObject CardInfo(Account account) =>
        new()
        {
            ["uid"] = account.Uid,
            ["beginTime"] = 0,
            ["endTime"] = account.Note(TimedCardEnd, 0L),
        };

    /// <summary>Members and owners of a timed card pay for no match.</summary>
    bool IsFree(long uid) => memberships.IsMember(uid) || accounts.Find(uid)!.Note(TimedCardEnd, 0L) > loop.Now / 1000;

    bool IsUnlocked(long uid) => tables.RoomWhereSeated(uid)?.Find(uid) is { UsesCard: true } || IsFree(uid);

    /// <summary>A person gets the address of the connection and reports the position later. A robot always sits in the same city.</summary>
    void Place(Player player)
    {
        if (!player.IsRobot)
        {
            player.Ip = gate.Find(player.Uid).Address;
            return;
        }
        var cities = gazetteer.Cities.Where(area => area.Location is not null).ToArray();
        var city = cities[player.Uid % cities.Length];
        // There are more robots than cities: those that share one sit a few kilometres apart.
        var shift = player.Uid / cities.Length % 3 * 0.03;
        // One for each robot: players with the same address are suspected of sitting together.
        player.Ip = $"10.{player.Uid % 250}.{player.Uid / 250 % 250}.1";
        player.Position = Configurations.Write(
            new JsonObject
            {
                ["latitude"] = Math.Round(city.Location![0] + shift, 3),
                ["longitude"] = city.Location[1],
                ["add"] = gazetteer.ProvinceOf(city).Fullname + city.Fullname,
            }
        );
    }

    /// <summary>Spends one card for each human player for the whole match, unless it is free for that player.</summary>
    void SpendCards(Room room)
    {
        var covered = accounts.InTransaction(() =>
            room.Players.Where(player => !player.IsRobot && (IsFree(player.Uid) || SpendCard(room, player))).ToList()
        );
        // At once rather than after the commit: the messages that start the match are built in this same step.
        foreach (var player in covered)
            player.UsesCard = true;
    }

    bool SpendCard(Room room, Player player)
    {
        if (!accounts.ChangeItem(player.Uid, Cashier.RoundCard, -1))
            return false;
        unfinished.NoteSpent(room, player.Uid, Cashier.RoundCard, 1);
        SendCount(player.Uid);
        room.Tell(player, new() { PushStageAntiCheatInfo = new() { Uid = player.Uid } });
        return true;
    }

    void SetCards(long uid, int count)
    {
        accounts.SetItem(uid, Cashier.RoundCard, count);
        SendCount(uid);
    }

    void SendCount(long uid) => gate.Find(uid).Send(Cashier.ItemPush(Cashier.RoundCard, accounts.Item(uid, Cashier.RoundCard)));
}

using System.Globalization;
using System.Text.Json.Nodes;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>Invitations: the address of the share pages, the short keys of copied rooms, and the pages that a friend opens.</summary>
sealed class Sharing(GameServer server, Tables tables) : IFeature
{
    const int RememberedKeys = 1000;

    /// <summary>The room behind each short key, oldest first. Rooms do not outlive the process, so neither do the keys.</summary>
    readonly OrderedDictionary<string, int> roomByKey = [];

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.OnAnybody(
            "server/share-domain",
            request => Paths.Ok(new JsonObject { ["domain"] = AddressFor(request).GetLeftPart(UriPartial.Authority) }),
            forGuests: true
        );
        paths.On("wechat/get-activity-id", Activity, forGuests: true);
        paths.On("home/share-info", KeepRoom);
        // The client names another page for each kind of invitation; here all are alike.
        foreach (var page in (int[])[1, 2, 3, 4, 6])
            paths.OnPage($"share/share_{page}.html", Page, forGuests: true);
    }

    /// <summary>An invitation must name an address that leads here from elsewhere, which the owner's own does not.</summary>
    Uri AddressFor(WebRequest request) => (request.Entrance == Entrance.Private ? server.OpenAddress : null) ?? server.BaseAddress;

    JsonNode Activity(WebRequest request) =>
        tables.RoomOf(request.Uid).Number is > 0 and var room && room == request.Number("homeId")
            ? Paths.Ok(
                new JsonObject
                {
                    ["homeId"] = room,
                    ["activityId"] = $"room{room}",
                    ["groupId"] = 0,
                }
            )
            : Paths.Refuse();

    /// <summary>Creates a short key for the room that the player sits in; the room named in the request is ignored.</summary>
    JsonNode KeepRoom(WebRequest request)
    {
        var room = tables.RoomOf(request.Uid).Number;
        if (roomByKey.FirstOrDefault(pair => pair.Value == room).Key is not { } key)
        {
            // The keys of closed rooms go first, or a player who opens one after the other would take the keys of all.
            if (roomByKey.Count >= RememberedKeys)
                roomByKey.Remove(roomByKey.FirstOrDefault(pair => tables.Find(pair.Value) is null).Key ?? roomByKey.GetAt(0).Key);
            roomByKey[key = Guid.NewGuid().ToString("N")[..12]] = room;
        }
        return Paths.Ok(new JsonObject { ["strkey"] = key });
    }

    /// <summary>The invitation page. The query is untrusted, so only numbers are taken from it.</summary>
    string Page(WebRequest request)
    {
        var room = roomByKey.TryGetValue(request["key"], out var kept) ? kept : request.Number("roomId");
        var link = room > 0 ? Invariant($"lumora://roomId={room}") : Invariant($"lumora://inviteId={request.Number("invite_uid")}");
        var command = System.Net.WebUtility.HtmlEncode($"./play --server {server.BaseAddress} {link}");
        var words = room > 0 ? Invariant($"好友邀请您加入房间 {room}") : "好友邀请您一起打麻将";
        var way =
            room > 0 ? "复制整条邀请，再打开游戏，就能过来。" : "好友开好房间，会从牌桌上发来邀请：复制那条消息，再打开游戏，就能过来。";
        return $"""
            <!doctype html>
            <html lang="zh"><meta charset="utf-8"><title>翠岭广东麻将</title>
            <body style="font-family:sans-serif;text-align:center;background:#0f4a42;color:#fdf5e4;padding:4em">
            <h1>翠岭广东麻将</h1><p>{words}</p>
            <p>{way}也可以在游戏的文件夹里运行：</p><p><code>{command}</code></p><p>（Windows 上以 play 代替 ./play）</p>
            </body></html>
            """;
    }

    static string Invariant(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);
}

using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Gate;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>
/// The notice boards, and the marquee that tells everybody of big wins. Two levers speak to all who are online:
/// "marquee" (text, scene) scrolls a line, "announce" (text) opens a dialog.
/// </summary>
sealed class Notices(AccountStore accounts, Configurations configurations, Gateway gate) : IFeature
{
    const string Boards = "notice_boards";

    /// <summary>A win of so many multiples is told to everybody.</summary>
    const int BigWinMultiple = 8;

    /// <summary>What happened longer ago is no news, and the client would not show it.</summary>
    const int FreshSeconds = 299;

    sealed record Message(int Id, long Uid, long Second, string Text);

    // In memory only: a message is worthless after five minutes.
    readonly List<Message> messages = [];
    readonly Dictionary<long, int> lastFetched = [];
    int lastId;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        configurations.Load(Boards);
        paths.On("vmr/notice/app-board-get", request => Paths.Ok(new JsonObject { ["boards"] = BoardsOf(request["channel"]) }));
        paths.On("vmr/marquee/get-msg", request => Paths.Ok(new JsonObject { ["message"] = Fetch(request.Uid) }), forGuests: true);
        hooks.OnRoundEnd(NoteBigWins);
    }

    [Lever("marquee text [scene]", "runs a text across every screen, or only the lobby (1) or the table (2)")]
    void SendMarquee(LeverCommand command) => TellAll(new() { PushMessage = Marquee(command.Text("text"), (int?)command["scene"] ?? 0) });

    [Lever("announce text", "shows everybody a text in a window")]
    void Announce(LeverCommand command) => TellAll(new() { PushShowMessage = new() { Str = { command.Text("text") } } });

    /// <summary>A board without a channel is shown on every channel.</summary>
    JsonArray BoardsOf(string channel) =>
        [
            .. configurations[Boards]
                .Where(board => (string?)board!["channel"] is var own && (own is null or "" || own == channel))
                .Select(board => board!.DeepClone()),
        ];

    static Push_Message Marquee(string text, int scene) =>
        new()
        {
            PushType = (int)PushType.Notice,
            NoticeScene = scene,
            PushMessageNotice = { new Push_Message_Notice { Notice = text } },
        };

    void TellAll(PbMessage message)
    {
        foreach (var player in gate.Online.ToList())
            player.Send(message.Clone());
    }

    void NoteBigWins(PlayedRound round)
    {
        if (round.HomeType != (int)RoomKind.Coin)
            return;
        foreach (var seat in round.Seats.Where(seat => seat is { Won: true, Multiple: >= BigWinMultiple }))
        {
            if (seat.Uid < AccountStore.FirstPerson || accounts.Find(seat.Uid) is not { } winner)
                continue;
            // The marquee renders markup, so angle brackets in the nickname are replaced.
            var name = winner.Nickname.Replace('<', '＜').Replace('>', '＞');
            var text = $"恭喜 <font color=0xFFE28A>{name}</font> 胡出 <font color=0xFFE28A>{seat.Multiple}倍</font> 大牌！";
            accounts.AfterCommit(() => messages.Add(new(++lastId, seat.Uid, accounts.Now / 1000, text)));
        }
    }

    /// <summary>The fresh messages that this player has not fetched yet.</summary>
    JsonArray Fetch(long uid)
    {
        messages.RemoveAll(message => accounts.Now / 1000 - message.Second > FreshSeconds);
        var seen = lastFetched.GetValueOrDefault(uid);
        lastFetched[uid] = lastId;
        return
        [
            .. messages
                .Where(message => message.Id > seen)
                .Select(message => new JsonObject
                {
                    ["info"] = message.Text,
                    ["tipsId"] = message.Id,
                    ["uid"] = $"{message.Uid}",
                    ["stime"] = message.Second,
                }),
        ];
    }
}

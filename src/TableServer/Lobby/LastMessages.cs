using Lumora.TableServer.Accounts;
using Lumora.TableServer.Gate;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>
/// What a room that is gone may still have to tell a player whose connection was down: a level's result, how his match has ended, or
/// that the server was restarted, which no room survives. He is told with his next login.
/// </summary>
sealed class LastMessages(Database database, AccountStore accounts, Tables tables, Gateway gate) : IFeature
{
    /// <summary>The account note with a text for the player. A guest may not be back for many starts of this server.</summary>
    const string TextNote = "toRead";

    /// <summary>Milliseconds until a player has read a text that waits for the windows before it.</summary>
    const int TimeToRead = 20_000;

    readonly Dictionary<long, PbMessage> messages = [];

    /// <summary>Players who have just started the game, and when they were last heard before that.</summary>
    readonly Dictionary<long, long> starts = [];

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        database.Migrate("taken-seats", "CREATE TABLE taken_seats (uid INTEGER PRIMARY KEY, room INTEGER NOT NULL)");
        foreach (var (uid, room) in database.All("SELECT uid, room FROM taken_seats", row => (row.GetInt64(0), row.GetInt32(1))))
            messages[uid] = new()
            {
                PushHomeDisbanded = new() { HomeId = room, Type = (int)DisbandReason.ServerRestart },
            };
        database.InTransaction(() => database.Run("DELETE FROM taken_seats"));
        tables.SeatChanged = NoteSeat;
        // Kept although it was sent: nobody knows yet whether the connection still stood.
        tables.NoteForLater = Keep;
        tables.LastMessageSent = (uid, message) => messages[uid] = message;
        hooks.OnLoginAnswer((account, _) => starts[account.Uid] = gate.Find(account.Uid).LastSign);
        hooks.OnSocketLogin(player =>
        {
            if (messages.Remove(player.Uid, out var message))
                player.Send(message);
        });
    }

    /// <summary>
    /// Call when a player who is back has been told where he sits: that may take him to another scene, which a text before it would not outlast.
    /// </summary>
    public void SendText(IPlayerLink player)
    {
        if (starts.Remove(player.Uid, out var left))
            tables.TellKeptText(player.Uid, left);
        if (accounts.Find(player.Uid)!.Note(TextNote, "") is not { Length: > 0 } text)
            return;
        accounts.SetNote(player.Uid, TextNote, null);
        player.Send(new() { PushShowMessage = new() { Str = { text } } });
    }

    /// <summary>The player reads the text at once, or when he is back.</summary>
    public void Tell(long uid, string text)
    {
        if (gate.Find(uid) is not { Online: true } player || tables.IsEnding)
        {
            Keep(uid, text);
            return;
        }
        player.Send(new() { PushShowMessage = new() { Str = { text } } });
        tables.KeepText(uid, TimeToRead, text);
    }

    /// <summary>The player reads the text in the lobby or at a table, whichever he opens next.</summary>
    public void Keep(long uid, string text) =>
        accounts.InTransaction(() =>
            accounts.SetNote(uid, TextNote, accounts.Find(uid)!.Note(TextNote, "") is { Length: > 0 } unread ? $"{unread}\n{text}" : text)
        );

    void NoteSeat(long uid, int room) =>
        database.InTransaction(() =>
        {
            database.Run("DELETE FROM taken_seats WHERE uid = $1", uid);
            if (room == 0)
                return;
            database.Run("INSERT INTO taken_seats VALUES ($1, $2)", uid, room);
            messages.Remove(uid);
        });
}

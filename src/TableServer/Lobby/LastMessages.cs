using Lumora.TableServer.Accounts;
using Lumora.TableServer.Gate;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>
/// What a room that is gone may still have to tell a player whose connection was down: a level's result, how his match has ended, or
/// that the server was restarted, which no room survives. He is told with his next login.
/// What he must not miss is also stored as a text, until his client reports that he has seen the result or read the text.
/// </summary>
sealed class LastMessages(Database database, AccountStore accounts, Tables tables, Gateway gate) : IFeature
{
    readonly AccountState<List<Unread>> unread = database.AccountState<List<Unread>>("unread");

    readonly Dictionary<long, PbMessage> messages = [];

    /// <summary>What the players' clients show by themselves, or have been sent over this connection.</summary>
    readonly HashSet<(long Uid, long Id)> known = [];

    long lastId;

    /// <param name="Id">The number of the room whose result the text stands for, or a time, which is larger.</param>
    public sealed record Unread(long Id, string Text);

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        database.Migrate("taken-seats", "CREATE TABLE taken_seats (uid INTEGER PRIMARY KEY, room INTEGER NOT NULL)");
        foreach (var (uid, room) in database.All("SELECT uid, room FROM taken_seats", row => (row.GetInt64(0), row.GetInt32(1))))
            messages[uid] = new()
            {
                PushHomeDisbanded = new() { HomeId = room, Type = (int)DisbandReason.ServerRestart },
            };
        database.InTransaction(() => database.Run("DELETE FROM taken_seats"));
        database.Migrate(
            "unread",
            """
            INSERT OR IGNORE INTO state SELECT 'unread', uid, json_array(json_object('Id', 1, 'Text', notes ->> 'toRead'))
                FROM accounts WHERE notes ->> 'toRead' IS NOT NULL
            """
        );
        tables.SeatChanged = NoteSeat;
        tables.NoteForLater = Keep;
        // Kept although it was sent: nobody knows yet whether the connection still stood.
        tables.LastMessageSent = (uid, message) => messages[uid] = message;
        tables.ResultKept = KeepResult;
        hooks.OnLoginAnswer((account, _) => ForgetKnown(account.Uid));
        hooks.OnSocketLogin(player =>
        {
            if (messages.Remove(player.Uid, out var message))
                player.Send(message);
            else
                ForgetKnown(player.Uid);
        });
        paths.On(
            "vmr/unread/seen",
            request =>
            {
                var ids = request["ids"].Split(',');
                // On the tables' loop, which waits while the disk is full.
                tables.Loop.Post(() => NoteSeen(request.Uid, text => ids.Contains($"{text.Id}")));
                return Paths.Ok();
            }
        );
    }

    /// <summary>
    /// Call when a player who is back has been told where he sits: that may take him to another scene, which a text before it would not outlast.
    /// </summary>
    public void SendText(IPlayerLink player)
    {
        // At the table where he sits he sees the result itself.
        var room = tables.RoomOf(player.Uid).Number;
        var due = unread.Get(player.Uid).FindAll(text => text.Id != room && known.Add((player.Uid, text.Id)));
        if (due.Count > 0)
            player.Send(
                new()
                {
                    PushShowMessage = new()
                    {
                        Str = { string.Join('\n', due.Select(text => text.Text)) },
                        Num = { due.Select(text => text.Id) },
                    },
                }
            );
        // Another computer's game may be too old to report anything.
        if (player.Entrance != Entrance.Private)
            Forget(player.Uid);
    }

    /// <summary>The player reads the text at once, or when he is back.</summary>
    public void Tell(long uid, string text)
    {
        Keep(uid, text);
        if (gate.Find(uid) is { Online: true } player && !tables.IsEnding)
            SendText(player);
    }

    /// <summary>The player reads the text in the lobby or at a table, whichever he opens next.</summary>
    public void Keep(long uid, string text) => Keep(uid, new Unread(lastId = Math.Max(accounts.Now, lastId + 1), text));

    /// <summary>The player has read elsewhere what is kept for him.</summary>
    public void Forget(long uid) => NoteSeen(uid, _ => true);

    void Keep(long uid, Unread text) =>
        database.InTransaction(() => unread.Set(uid, [.. unread.Get(uid).Where(other => other.Id != text.Id), text]));

    void KeepResult(long uid, int room, string text)
    {
        Keep(uid, new Unread(room, text));
        // His client shows the result by itself, perhaps after its next connection.
        if (gate.Find(uid).Online || messages.ContainsKey(uid))
            known.Add((uid, room));
    }

    void NoteSeen(long uid, Predicate<Unread> what)
    {
        var texts = unread.Get(uid);
        if (texts.RemoveAll(what) > 0)
            unread.Set(uid, texts);
    }

    void ForgetKnown(long uid) => known.RemoveWhere(text => text.Uid == uid);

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

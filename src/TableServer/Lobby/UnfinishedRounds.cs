using Lumora.TableServer.Accounts;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>
/// Records what players gain and lose by rounds that still run: payments at the table, cards spent in it, relief for what it has cost.
/// A round that a crash has cut off was never played, so the next start undoes all of that, and tells the players.
/// </summary>
sealed class UnfinishedRounds(
    Database database,
    AccountStore accounts,
    DailyCounters days,
    LastMessages lastMessages,
    PaidShields shields,
    Tables tables
) : IFeature
{
    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        database.Migrate(
            "fees",
            "CREATE TABLE open_fees (room INTEGER NOT NULL, uid INTEGER NOT NULL, currency INTEGER NOT NULL, fee INTEGER NOT NULL)",
            // A row holds either goods or the name of a daily counter.
            $"""
            CREATE TABLE round_changes (
                room INTEGER NOT NULL, uid INTEGER NOT NULL, goods INTEGER NOT NULL, counter TEXT NOT NULL, change INTEGER NOT NULL,
                PRIMARY KEY (room, uid, goods, counter));
            INSERT INTO round_changes
                SELECT room, uid, CASE currency WHEN {(int)Currency.Bean} THEN {Cashier.Beans} ELSE {Cashier.Coins} END, '', -sum(fee)
                FROM open_fees GROUP BY 1, 2, 3;
            DROP TABLE open_fees;
            """,
            // A friend match may cost nothing, but who has played it should know why it is gone.
            "CREATE TABLE friend_matches (room INTEGER NOT NULL, uid INTEGER NOT NULL)",
            PaidShields.Table
        );
        database.InTransaction(Undo);
        tables.StakesMoved = (table, changes) =>
            database.InTransaction(() =>
            {
                foreach (var (uid, change) in changes)
                    Note(table.Id, uid, Cashier.GoodsOf(table.Level.Currency), "", change);
            });
        tables.RoundSettled = room =>
            database.InTransaction(() =>
            {
                var isOver = room.State == RoomState.Over;
                // A protection card is for the whole match.
                database.Run("DELETE FROM round_changes WHERE room = $1 AND ($2 OR goods <> $3)", room.Id, isOver, Cashier.RoundCard);
                if (isOver)
                    database.Run("DELETE FROM friend_matches WHERE room = $1", room.Id);
                shields.RoundSettled(room);
            });
        tables.ShieldsPaid = shields.Add;
        tables.ShieldsKept = shields.Return;
        tables.FriendMatchStarting += room =>
            database.InTransaction(() =>
            {
                foreach (var player in room.Players.Where(player => !player.IsRobot))
                    database.Run("INSERT INTO friend_matches VALUES ($1, $2)", room.Id, player.Uid);
            });
    }

    /// <summary>A player has spent something in this room's round, or for the one that it plays next.</summary>
    public void NoteSpent(Room room, long uid, int goods, long count) => Note(room.Id, uid, goods, "", -count);

    /// <summary>What he has done there was counted for today.</summary>
    public void NoteCounted(Room room, long uid, string counter, int times) => Note(room.Id, uid, 0, counter, times);

    /// <summary>A player has got money because he had too little. If a running round has taken it from him, the help belongs to the round.</summary>
    public void NoteHelp(long uid, int goods, long amount, string counter = "")
    {
        if (Cashier.CurrencyOf(goods) is not { } currency || tables.TableWithStake(uid, currency) is not { IsInRound: true } table)
            return;
        Note(table.Id, uid, goods, "", amount);
        if (counter.Length > 0)
            NoteCounted(table, uid, counter, 1);
    }

    /// <summary>Gives back the items of one kind that were spent in this room, and returns whose they are.</summary>
    public IReadOnlyList<long> Return(Room room, int item)
    {
        var spent = database.All(
            "SELECT uid, -change FROM round_changes WHERE room = $1 AND goods = $2",
            row => (Uid: row.GetInt64(0), Count: row.GetInt64(1)),
            room.Id,
            item
        );
        database.Run("DELETE FROM round_changes WHERE room = $1 AND goods = $2", room.Id, item);
        foreach (var (uid, count) in spent)
            accounts.ChangeItem(uid, item, count);
        return [.. spent.Select(player => player.Uid)];
    }

    void Note(int room, long uid, int goods, string counter, long change) =>
        database.Run(
            """
            INSERT INTO round_changes VALUES ($1, $2, $3, $4, $5)
            ON CONFLICT (room, uid, goods, counter) DO UPDATE SET change = change + excluded.change
            """,
            room,
            uid,
            goods,
            counter,
            change
        );

    void Undo()
    {
        var changes = database.All(
            "SELECT uid, goods, counter, sum(change) FROM round_changes GROUP BY uid, goods, counter HAVING sum(change) <> 0",
            row => (Uid: row.GetInt64(0), Goods: row.GetInt32(1), Counter: row.GetString(2), Change: row.GetInt64(3))
        );
        var players = database.All("SELECT uid FROM friend_matches", row => row.GetInt64(0)).Concat(changes.Select(change => change.Uid));
        var shielded = shields.Keep();
        foreach (var uid in players.Where(uid => uid >= AccountStore.FirstPerson).Distinct())
            lastMessages.Keep(
                uid,
                "上次游戏意外中断，没打完的一局不算，输赢和用掉的道具都已还原"
                    + (shielded.Contains(uid) ? "；复活时买的金钟罩，下一局血流、血战或无限胡里继续有效" : "")
            );
        foreach (var (uid, goods, counter, change) in changes)
        {
            if (counter.Length > 0)
                days.TakeBack(accounts.Find(uid)!, counter, (int)change);
            else if (Cashier.CurrencyOf(goods) is { } currency)
                ((IBank)accounts).Settle(currency, new Dictionary<long, long> { [uid] = -change }, "unfinished round");
            else
                accounts.ChangeItem(uid, goods, -change);
        }
        database.Run("DELETE FROM round_changes");
        database.Run("DELETE FROM friend_matches");
    }
}

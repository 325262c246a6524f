using Lumora.TableServer.Accounts;
using Lumora.TableServer.Gate;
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
    Tables tables,
    Gateway gate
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
        tables.FriendMatchCutOff = (room, reason) => database.InTransaction(() => GiveBack(room, reason));
        tables.FriendMatchStarting += room =>
            database.InTransaction(() =>
            {
                foreach (var player in room.Players.Where(player => !player.IsRobot))
                    database.Run("INSERT INTO friend_matches VALUES ($1, $2)", room.Id, player.Uid);
            });
    }

    /// <summary>Players whose last round a crash has cut off.</summary>
    public HashSet<long> CutOff { get; } = [];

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

    /// <summary>
    /// Gives back what was paid for in a friend match and cannot come any more: between two rounds what was bought for the next one, and the
    /// cards for the whole match, unless the players themselves have ended it.
    /// </summary>
    void GiveBack(Room room, DisbandReason reason)
    {
        const string Lost = "FROM round_changes WHERE room = $1 AND iif(goods = $2, $3, $4)";
        object[] which = [room.Id, Cashier.RoundCard, reason != DisbandReason.ByVote, !room.IsInRound];
        var changes = Changes(Lost, which);
        database.Run("DELETE " + Lost, which);
        Undo(changes);
        foreach (var (uid, goods, counter, _) in changes)
            if (counter.Length == 0)
                gate.Find(uid)
                    .Send(
                        Cashier.ItemPush(
                            goods,
                            Cashier.CurrencyOf(goods) is { } currency ? accounts.Balance(uid, currency) : accounts.Item(uid, goods)
                        )
                    );
        foreach (var uid in changes.Select(change => change.Uid).Distinct())
            lastMessages.Tell(uid, "好友房提前结束，没用上的道具已退回");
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
        var changes = Changes("FROM round_changes");
        var friends = database.All("SELECT uid FROM friend_matches", row => row.GetInt64(0));
        var shielded = shields.Keep();
        CutOff.UnionWith(friends.Concat(changes.Select(change => change.Uid)).Where(uid => uid >= AccountStore.FirstPerson));
        foreach (var uid in CutOff)
        {
            // A friend match may have been between two rounds.
            var undone = friends.Contains(uid)
                ? "好友房提前结束，只算打完的局，没用上的道具已退回"
                : "没打完的一局不算，输赢和用掉的道具都已还原";
            var kept = shielded.Contains(uid) ? "；复活时买的金钟罩，下一局血流、血战或无限胡里继续有效" : "";
            lastMessages.Keep(uid, $"上次游戏意外中断，{undone}{kept}");
        }
        Undo(changes);
        database.Run("DELETE FROM round_changes");
        database.Run("DELETE FROM friend_matches");
    }

    List<(long Uid, int Goods, string Counter, long Change)> Changes(string source, params object[] values) =>
        database.All(
            $"SELECT uid, goods, counter, sum(change) {source} GROUP BY uid, goods, counter HAVING sum(change) <> 0",
            row => (row.GetInt64(0), row.GetInt32(1), row.GetString(2), row.GetInt64(3)),
            values
        );

    void Undo(IEnumerable<(long Uid, int Goods, string Counter, long Change)> changes)
    {
        foreach (var (uid, goods, counter, change) in changes)
        {
            if (counter.Length > 0)
                days.TakeBack(accounts.Find(uid)!, counter, (int)change);
            else if (Cashier.CurrencyOf(goods) is { } currency)
                ((IBank)accounts).Settle(currency, new Dictionary<long, long> { [uid] = -change }, "unfinished round");
            else
                accounts.ChangeItem(uid, goods, -change);
        }
    }
}

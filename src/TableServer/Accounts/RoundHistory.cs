/*
 * Keeps played rounds in three SQLite tables: rounds has a row for each round, seats a row for
 * each player in it with what he gained or lost, and scores the running totals by player, room
 * type and category. The constructor brings the schema up to date, corrects times and drops old
 * rounds before the last battle id is read. NewBattle gives a match its id, and Write then stores
 * a finished round and adds it to the totals. Queries for lists go through Rounds, which builds
 * each KeptRound from both tables. Since totals are counted as rounds come in, they outlast the
 * records that DeleteOld removes.
 */
using System.Text.Json;
using Google.Protobuf;
using Lumora.TableServer.Play;
using Microsoft.Data.Sqlite;
using Protocol;

namespace Lumora.TableServer.Accounts;

/// <summary>Stores finished rounds, their replays and the statistics derived from them.</summary>
public sealed partial class RoundHistory : IRoundHistory
{
    readonly Database database;
    /// <summary>
    /// Its Now is Unix time in milliseconds, the unit of the started and ended columns; battle ids
    /// use whole seconds.
    /// </summary>
    readonly ServerLoop loop;
    readonly AccountStore accounts;
    /// <summary>
    /// The highest id that NewBattle takes from the clock. It leaves some 147 million ids to count
    /// up through before a signed 32-bit number overflows.
    /// </summary>
    const long LastFromClock = 2_000_000_000;

    /// <summary>
    /// The highest id known so far, so that ids rise even when the clock falls back. With
    /// 1,700,000,500 here and the clock at second 1,700,000,200, the next id is 1,700,000,501.
    /// </summary>
    long lastBattle;

    /// <summary>
    /// The order of the SQL steps matters: later ones alter tables that the first creates, and
    /// CorrectTimes needs the "moved" column of the last. The step that recounts wins works within
    /// two bounds. With 10 rounds, 6 wins, 5 losses and one kept draw, at most 10 - 5 - 1 = 4 can
    /// be wins, so 4 is stored, unless the kept records alone show more.
    /// </summary>
    internal RoundHistory(Database database, ServerLoop loop, AccountStore accounts)
    {
        (this.database, this.loop, this.accounts) = (database, loop, accounts);
        // "IF NOT EXISTS" adopts files from before schema versions.
        database.Migrate(
            "history",
            """
            CREATE TABLE IF NOT EXISTS rounds (
                battle INTEGER NOT NULL, round INTEGER NOT NULL, home INTEGER NOT NULL, home_type INTEGER NOT NULL, category INTEGER NOT NULL,
                server INTEGER NOT NULL, owner INTEGER NOT NULL, started INTEGER NOT NULL, ended INTEGER NOT NULL,
                home_config TEXT NOT NULL, fan_config TEXT NOT NULL, replay BLOB NOT NULL, coin_record BLOB NOT NULL, PRIMARY KEY (battle, round));
            CREATE TABLE IF NOT EXISTS seats (
                battle INTEGER NOT NULL, round INTEGER NOT NULL, uid INTEGER NOT NULL, change INTEGER NOT NULL, PRIMARY KEY (uid, battle, round));
            CREATE INDEX IF NOT EXISTS seats_battle ON seats (battle, round);
            CREATE TABLE IF NOT EXISTS scores (
                uid INTEGER NOT NULL, home_type INTEGER NOT NULL, category INTEGER NOT NULL, rounds INTEGER NOT NULL, wins INTEGER NOT NULL,
                losses INTEGER NOT NULL, best INTEGER NOT NULL, fan INTEGER NOT NULL, ghosts TEXT NOT NULL, win_tile INTEGER NOT NULL,
                hand TEXT NOT NULL, PRIMARY KEY (uid, home_type, category));
            """,
            "ALTER TABLE seats ADD COLUMN journal BLOB NOT NULL DEFAULT x''",
            "CREATE INDEX rounds_home ON rounds (home)",
            // A round with a win that cost coins in the end has counted as won. Only the kept records tell which rounds those are, so what
            // was counted before them stays.
            """
            UPDATE scores SET wins = max(
                (SELECT count(*) FROM seats JOIN rounds AS kept USING (battle, round)
                    WHERE uid = scores.uid AND home_type = scores.home_type AND category = scores.category AND change > 0),
                min(wins, rounds - losses - (SELECT count(*) FROM seats JOIN rounds AS kept USING (battle, round)
                    WHERE uid = scores.uid AND home_type = scores.home_type AND category = scores.category AND change = 0)))
            """,
            "ALTER TABLE rounds ADD COLUMN moved INTEGER NOT NULL DEFAULT 0"
        );
        database.InTransaction(() =>
        {
            // Must come before DeleteOld, which goes by the same times. If the clock had run ahead
            // to days 1000 to 1002 and now shows day 100, the limit would otherwise be counted
            // from day 1000, and the rounds up to day 100 would be deleted.
            CorrectTimes();
            DeleteOld();
        });
        // Read from the stored rounds, so that a restart goes on above their ids.
        lastBattle = database.Number("SELECT max(battle) FROM rounds");
    }

    /// <summary>
    /// Ids follow the clock's seconds, so they never repeat even when a match was not stored. The protocol has 32 bits for them, so from
    /// 2033 on they only count up.
    /// </summary>
    public long NewBattle() => lastBattle = Math.Max(lastBattle + 1, Math.Min(loop.Now / 1000, LastFromClock));

    /// <summary>
    /// One transaction covers the round, its seats and the totals, so that no reader finds a round
    /// without its seats or a total that lacks it.
    /// </summary>
    public void Write(PlayedRound round) =>
        database.InTransaction(() =>
        {
            // The values go by column position, since no columns are named: a column added to the
            // table needs a value here too. The final 0 is "moved", as a new round has its time
            // straight from the game.
            database.Run(
                "INSERT OR REPLACE INTO rounds VALUES ($1, $2, $3, $4, $5, $6, $7, $8, $9, $10, $11, $12, $13, 0)",
                round.BattleId,
                round.RoundNumber,
                round.HomeId,
                round.HomeType,
                round.Category,
                round.ServerId,
                round.OwnerUid,
                round.Started,
                round.Ended,
                round.HomeConfig,
                round.FanConfig,
                round.Replay,
                round.CoinRecord
            );
            foreach (var seat in round.Seats)
            {
                database.Run(
                    "INSERT OR REPLACE INTO seats VALUES ($1, $2, $3, $4, $5)",
                    round.BattleId,
                    round.RoundNumber,
                    seat.Uid,
                    seat.Change,
                    seat.Journal
                );
                Count(round, seat);
                // Robots get seats and totals like everybody else, but only people, whose ids
                // start at FirstPerson, are noted as having played, and only for coin rooms.
                if (round.HomeType == (int)RoomKind.Coin && seat.Uid >= AccountStore.FirstPerson)
                    accounts.NotePlayed(seat.Uid, round.Category);
            }
        });

    /// <summary>
    /// One entry for each room type and category played, in no set order; empty for a player
    /// without rounds. The reader's indexes follow the order of the selected columns.
    /// </summary>
    public IReadOnlyList<Score> Scores(long uid) =>
        database.All(
            "SELECT home_type, category, rounds, wins, losses, best, fan, ghosts, win_tile, hand FROM scores WHERE uid = $1",
            row => new Score(
                row.GetInt32(0),
                row.GetInt32(1),
                row.GetInt32(2),
                row.GetInt32(3),
                row.GetInt32(4),
                row.GetInt32(5),
                row.GetInt32(6),
                row.GetString(7),
                row.GetInt32(8),
                row.GetString(9)
            ),
            uid
        );

    /// <summary>The rounds a player took part in, newest first.</summary>
    public IReadOnlyList<KeptRound> RoundsOf(long uid, int homeType, long from, long until, int limit) =>
        Rounds(
            """
            JOIN seats USING (battle, round) WHERE uid = $1 AND home_type = $2 AND ended BETWEEN $3 AND $4
            ORDER BY ended DESC, battle DESC, round DESC LIMIT $5
            """,
            uid,
            homeType,
            from,
            until,
            limit
        );

    /// <summary>All rounds that a player took part in, newest first, of the friend matches that ended in this time.</summary>
    public IReadOnlyList<KeptRound> FriendMatchesOf(long uid, long from, long until) =>
        Rounds(
            """
            JOIN seats USING (battle, round) WHERE uid = $1 AND battle IN (
                SELECT battle FROM seats JOIN rounds USING (battle, round) WHERE uid = $1 AND home_type = $2
                GROUP BY battle HAVING max(ended) BETWEEN $3 AND $4)
            ORDER BY ended DESC, battle DESC, round DESC
            """,
            uid,
            (int)RoomKind.Friend,
            from,
            until
        );

    /// <summary>The round that a player ended last.</summary>
    public KeptRound? LastRoundOf(long uid, int homeType) =>
        Rounds("JOIN seats USING (battle, round) WHERE uid = $1 AND home_type = $2 ORDER BY battle DESC, round DESC LIMIT 1", uid, homeType)
            .FirstOrDefault();

    /// <summary>All rounds of a match in their order.</summary>
    public IReadOnlyList<KeptRound> Battle(long battleId) => Rounds("WHERE battle = $1 ORDER BY round", battleId);

    /// <summary>The match with a round that began in that room in that second; 0 when there is none.</summary>
    public long BattleAt(long homeId, long startSecond) =>
        database
            .All("SELECT battle FROM rounds WHERE home = $1 AND started / 1000 = $2", row => row.GetInt64(0), homeId, startSecond)
            .FirstOrDefault();

    /// <summary>
    /// Null when the round was not stored or has been deleted for its age.
    /// </summary>
    public byte[]? Replay(long battleId, int roundNumber) =>
        database
            .All("SELECT replay FROM rounds WHERE battle = $1 AND round = $2", row => (byte[])row[0], battleId, roundNumber)
            .FirstOrDefault();

    /// <summary>A coin round's result with one player's score journal; null if that player was not in it.</summary>
    public byte[]? CoinRecord(long battleId, int roundNumber, long uid) =>
        database
            .All<byte[]>(
                "SELECT coin_record, journal FROM rounds JOIN seats USING (battle, round) WHERE battle = $1 AND round = $2 AND uid = $3",
                // Two serialized messages of one type, joined, parse as one with the fields of both.
                row => [.. (byte[])row[0], .. (byte[])row[1]],
                battleId,
                roundNumber,
                uid
            )
            .FirstOrDefault();

    /// <summary>
    /// Deletes a player's rounds. Those with other people at the table are their records too: they stay without his name and journal.
    /// </summary>
    public void DeletePlayer(long uid)
    {
        // Has to run while the seats still exist, since they tell which rounds were his. A round
        // with three robots goes; one with a second person at the table stays, because that
        // person's id is at least FirstPerson and not his own.
        database.Run(
            """
            DELETE FROM rounds WHERE (battle, round) IN (SELECT battle, round FROM seats WHERE uid = $1)
            AND NOT EXISTS (SELECT 1 FROM seats WHERE battle = rounds.battle AND round = rounds.round AND uid >= $2 AND uid <> $1)
            """,
            uid,
            AccountStore.FirstPerson
        );
        // Clears the seats of the rounds just deleted, the robots' included. His seats in shared
        // rounds stay, so that the others still see the whole result.
        database.Run(
            """
            DELETE FROM seats WHERE (battle, round) IN (SELECT battle, round FROM seats WHERE uid = $1)
            AND NOT EXISTS (SELECT 1 FROM rounds WHERE battle = seats.battle AND round = seats.round)
            """,
            uid
        );
        database.Run("UPDATE seats SET journal = x'' WHERE uid = $1", uid);
        // Only shared rounds still have a seat of his, so this finds just those whose coin record
        // must lose his name. The name is inside a serialized message, out of SQL's reach, so each
        // one is parsed, changed and written back.
        var shared = database.All(
            "SELECT battle, round, coin_record FROM rounds JOIN seats USING (battle, round) WHERE uid = $1",
            row => (Battle: row.GetInt64(0), Round: row.GetInt32(1), Record: Game_Coin_Record.Parser.ParseFrom((byte[])row[2])),
            uid
        );
        foreach (var (battle, round, record) in shared)
        {
            // Matched by id, so the other players in the record keep their names.
            foreach (var player in record.PartnerListInfo.Where(player => player.Uid == uid))
                player.Nickname = AccountStore.DeletedName;
            database.Run("UPDATE rounds SET coin_record = $3 WHERE battle = $1 AND round = $2", battle, round, record.ToByteArray());
        }
    }

    /// <summary>
    /// The condition is joined to the SQL as it stands, so it must be text from this class, with
    /// what callers pass given as numbered values. It may hold joins, order and limit. Each round
    /// found costs one more query for its changes.
    /// </summary>
    IReadOnlyList<KeptRound> Rounds(string condition, params object?[] values) =>
        database
            .All(
                "SELECT battle, round, home, home_type, category, server, owner, started, ended, home_config, fan_config FROM rounds "
                    + condition,
                Read,
                values
            )
            .Select(round => round with { Changes = Changes(round.BattleId, round.RoundNumber) })
            .ToList();

    /// <summary>
    /// Maps each player's id to his gain or loss, robots included. The primary key of seats allows
    /// a player once in a round, so no key can occur twice.
    /// </summary>
    Dictionary<long, long> Changes(long battle, int round) =>
        database
            .All("SELECT uid, change FROM seats WHERE battle = $1 AND round = $2", row => (row.GetInt64(0), row.GetInt64(1)), battle, round)
            .ToDictionary(row => row.Item1, row => row.Item2);

    /// <summary>
    /// Adds one seat's result to its totals. A change of 0 raises only the number of rounds: after
    /// +300, 0 and -200 there are 3 rounds, 1 win and 1 loss.
    /// </summary>
    void Count(PlayedRound round, PlayedSeat seat)
    {
        // No ghosts are stored as an empty JSON list, because the column may not be null.
        var ghosts = JsonSerializer.Serialize(seat.Ghosts ?? []);
        // The first round of a kind creates the row with its own hand as the best; later ones
        // raise only the three counters.
        database.Run(
            """
            INSERT INTO scores VALUES ($1, $2, $3, 1, $4, $5, $6, $7, $8, $9, $10)
            ON CONFLICT (uid, home_type, category) DO UPDATE SET rounds = rounds + 1, wins = wins + $4, losses = losses + $5
            """,
            seat.Uid,
            round.HomeType,
            round.Category,
            seat.Change > 0 ? 1 : 0,
            seat.Change < 0 ? 1 : 0,
            seat.Multiple,
            seat.Fan,
            ghosts,
            seat.WinTile,
            seat.Hand
        );
        // Replaces the best hand as a whole, so that fan, ghosts, winning tile and hand come from
        // one round. An equal multiple keeps the earlier hand: with a best of 8, another 8 changes
        // nothing and 16 replaces it. A round with more fan but a lower multiple does not count as
        // better.
        database.Run(
            """
            UPDATE scores SET best = $4, fan = $5, ghosts = $6, win_tile = $7, hand = $8
            WHERE uid = $1 AND home_type = $2 AND category = $3 AND best < $4
            """,
            seat.Uid,
            round.HomeType,
            round.Category,
            seat.Multiple,
            seat.Fan,
            ghosts,
            seat.WinTile,
            seat.Hand
        );
    }

    /// <summary>
    /// The indexes follow the column list in Rounds; change both together.
    /// </summary>
    static KeptRound Read(SqliteDataReader row) =>
        new(
            row.GetInt64(0),
            row.GetInt32(1),
            row.GetInt32(2),
            row.GetInt32(3),
            row.GetInt32(4),
            row.GetInt32(5),
            row.GetInt64(6),
            row.GetInt64(7),
            row.GetInt64(8),
            row.GetString(9),
            row.GetString(10),
            new Dictionary<long, long>() // Rounds reads the changes afterwards, since they are in another table
        );
}

using System.Globalization;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;

namespace Lumora.TableServer.Accounts;

/// <summary>
/// All accounts. Changing an account throws outside a transaction: request handlers run in one, and a timer
/// opens one with <see cref="InTransaction(Action)"/>.
/// </summary>
public sealed partial class AccountStore : IBank
{
    /// <summary>Human players' ids start here; robots' ids are lower.</summary>
    public const long FirstPerson = 178_359;

    /// <summary>The balances of a new account.</summary>
    public const long StartCoins = 30_000,
        StartBeans = 30_000_000,
        StartDiamonds = 100;

    /// <summary>From so many ids the one of a server's first player is drawn, so that they all keep six digits.</summary>
    const int FirstIds = 800_000;

    const string Columns = "uid, nickname, avatar, sex, robot, coin, bean, diamond, ticket, created, last_login, active_days, notes";

    /// <summary>What others read where a deleted player's name stood.</summary>
    internal const string DeletedName = "已注销";
    internal const string DeletedNote = "deleted";

    /// <summary>The note on an account whose owner has had his former one deleted.</summary>
    internal const string FollowsDeletionNote = "followsDeletion";

    readonly Database database;
    readonly ServerLoop loop;
    readonly People people;
    readonly Func<string, string> addressOf;
    readonly Random? chance;

    /// <param name="addressOf">Maps a picture name to its URL. Accounts store the name, since the URL changes with each start.</param>
    /// <param name="chance">
    /// Draws the id of the first player, and each player's first name and avatar. With null they are always the same.
    /// </param>
    internal AccountStore(Database database, ServerLoop loop, People people, Func<string, string> addressOf, Random? chance)
    {
        (this.database, this.loop, this.people, this.addressOf, this.chance) = (database, loop, people, addressOf, chance);
        // "IF NOT EXISTS" adopts files from before schema versions.
        database.Migrate(
            "accounts",
            """
            CREATE TABLE IF NOT EXISTS accounts (
                uid INTEGER PRIMARY KEY, nickname TEXT NOT NULL, avatar TEXT NOT NULL, sex INTEGER NOT NULL, robot INTEGER NOT NULL,
                coin INTEGER NOT NULL CHECK (coin >= 0), bean INTEGER NOT NULL CHECK (bean >= 0),
                diamond INTEGER NOT NULL CHECK (diamond >= 0), ticket INTEGER NOT NULL CHECK (ticket >= 0),
                created INTEGER NOT NULL, last_login INTEGER NOT NULL, active_days INTEGER NOT NULL, notes TEXT NOT NULL);
            CREATE TABLE IF NOT EXISTS identities (identity TEXT PRIMARY KEY, uid INTEGER NOT NULL);
            CREATE TABLE IF NOT EXISTS ledger (
                id INTEGER PRIMARY KEY, time INTEGER NOT NULL, uid INTEGER NOT NULL, currency INTEGER NOT NULL,
                change INTEGER NOT NULL, balance INTEGER NOT NULL, reason TEXT NOT NULL);
            CREATE INDEX IF NOT EXISTS ledger_uid ON ledger (uid);
            CREATE TABLE IF NOT EXISTS items (
                uid INTEGER NOT NULL, item INTEGER NOT NULL, count INTEGER NOT NULL CHECK (count >= 0), PRIMARY KEY (uid, item));
            """,
            $"""
            CREATE INDEX identities_uid ON identities (uid);
            CREATE INDEX accounts_deletion ON accounts (notes ->> '{AccountDeletion.RequestedNote}')
                WHERE notes ->> '{AccountDeletion.RequestedNote}' IS NOT NULL;
            """,
            // The hash of the identity that has opened the account. It never changes, and is empty for accounts of older versions.
            "ALTER TABLE accounts ADD COLUMN opened_by TEXT NOT NULL DEFAULT '';"
        );
    }

    /// <summary>
    /// Finds the account of a login identity, creating it on the first login. Only a hash of the identity is stored, since anyone who
    /// knows it can sign in.
    /// </summary>
    public Account Enter(string identity, out bool isNew)
    {
        (var uid, isNew) = database.InTransaction(() =>
        {
            var known = OwnerOf(identity);
            var uid = known == 0 ? Open(identity) : known;
            Return(uid);
            return (uid, known == 0);
        });
        return Find(uid)!;
    }

    long Open(string identity)
    {
        var last = database.Number("SELECT max(uid) FROM accounts");
        var uid = last > FirstPerson ? last + 1 : FirstPerson + 1 + (chance?.Next(FirstIds) ?? 0);
        var drawn = chance?.Next() ?? uid;
        var (picture, sex) = people.Face(drawn);
        Insert(uid, people.Newcomer(drawn), picture, sex, robot: false, StartCoins, StartBeans, StartDiamonds);
        var digest = PlayerIdentity.Hash(identity);
        // An identity without an account had one that was deleted.
        if (database.Number("SELECT count(*) FROM identities WHERE identity = $1", digest) > 0)
            SetNote(uid, FollowsDeletionNote, true);
        database.Run("INSERT OR REPLACE INTO identities VALUES ($1, $2)", digest, uid);
        database.Run("UPDATE accounts SET opened_by = $2 WHERE uid = $1", uid, digest);
        return uid;
    }

    /// <summary>The id of the account that this identity signs in to, or 0.</summary>
    public long OwnerOf(string identity) =>
        database.Number("SELECT uid FROM identities WHERE identity = $1", PlayerIdentity.Hash(identity));

    /// <summary>The hashes of the identities of all accounts that are newer than this one; 0 stands for those that were deleted.</summary>
    internal List<(long Uid, string Hash)> IdentitiesAfter(long uid) =>
        database.All("SELECT uid, identity FROM identities WHERE uid > $1 ORDER BY uid", row => (row.GetInt64(0), row.GetString(1)), uid);

    /// <summary>Lets an account be reached by another identity, and no longer by the one with this hash.</summary>
    internal void ReplaceIdentity(string older, string identity) =>
        database.Run("UPDATE OR REPLACE identities SET identity = $2 WHERE identity = $1", older, PlayerIdentity.Hash(identity));

    /// <summary>Records a login to an existing account.</summary>
    public Account Return(long uid)
    {
        var account = Find(uid)!;
        var newDay = LocalDay.Of(account.LastLogin) != LocalDay.Of(loop.Now);
        CompareClocks(account);
        database.Run("UPDATE accounts SET last_login = $2, active_days = active_days + $3 WHERE uid = $1", uid, loop.Now, newDay ? 1 : 0);
        return Find(uid)!;
    }

    public Account? Find(long uid) => database.All($"SELECT {Columns} FROM accounts WHERE uid = $1", Read, uid).FirstOrDefault();

    /// <summary>A player's public identity. A robot's account is created on first use.</summary>
    public Persona Persona(long uid)
    {
        var account = Find(uid);
        if (account is null && uid is > 0 and < FirstPerson)
        {
            var (nickname, picture, sex) = people.Robot(uid);
            InTransaction(() => Insert(uid, nickname, picture, sex, robot: true, coins: 0, beans: 0, diamonds: 0));
            account = Find(uid);
        }
        return account is null
            ? throw new KeyNotFoundException($"There is no player {uid}.")
            : new Persona(uid, account.Nickname, account.Avatar, account.Sex, account.IsRobot, account.Frame);
    }

    /// <summary>
    /// Deletes all that is stored for an account. An empty row stays: other players' records name it, and its id must never be
    /// given out again, since old login tokens hold it. The hash of its owner's identity stays too, so that he can be told.
    /// </summary>
    internal void Delete(long uid)
    {
        database.DeleteRowsOf(uid, except: ["accounts", "seats", "identities"]);
        database.Run("UPDATE identities SET uid = 0 WHERE uid = $1", uid);
        database.Run(
            """
            UPDATE accounts SET nickname = $2, avatar = $3, sex = $4, coin = 0, bean = 0, diamond = 0, ticket = 0, active_days = 0, notes = $5
            WHERE uid = $1
            """,
            uid,
            DeletedName,
            people.Face(uid).Picture,
            people.Face(uid).Sex,
            new JsonObject { [DeletedNote] = true }.ToJsonString()
        );
    }

    public void Rename(long uid, string nickname) => database.Run("UPDATE accounts SET nickname = $2 WHERE uid = $1", uid, nickname);

    /// <param name="picture">The picture's name, see <see cref="People.Picture"/>.</param>
    internal string AddressOf(string picture) => addressOf(picture);

    public void SetAvatar(long uid, string picture) => database.Run("UPDATE accounts SET avatar = $2 WHERE uid = $1", uid, picture);

    public void SetSex(long uid, int sex) => database.Run("UPDATE accounts SET sex = $2 WHERE uid = $1", uid, sex);

    /// <summary>Stores a per-player value under a feature's key; null removes it.</summary>
    public void SetNote(long uid, string key, JsonNode? value)
    {
        if (Find(uid) is not { } account)
            return;
        if (value is null)
            account.Notes.Remove(key);
        else
            account.Notes[key] = value;
        database.Run("UPDATE accounts SET notes = $2 WHERE uid = $1", uid, account.Notes.ToJsonString());
    }

    /// <summary>Remembers what the player played last, which the lobby offers first.</summary>
    public void NotePlayed(long uid, int category)
    {
        if (Find(uid) is not { } account)
            return;
        var now = loop.Now / 1000;
        // No game was played later than this one, whatever the clock said then.
        var played = new JsonObject(
            (account.Notes[Account.PlayedNote] as JsonObject ?? []).Select(game =>
                KeyValuePair.Create(game.Key, (JsonNode?)Math.Min((long)game.Value!, now - 1))
            )
        );
        played[category.ToString(CultureInfo.InvariantCulture)] = now;
        SetNote(uid, Account.PlayedNote, played);
        SetNote(uid, Account.LastGameNote, category);
    }

    /// <summary>Unix milliseconds on the server's clock.</summary>
    internal long Now => loop.Now;

    /// <inheritdoc cref="Database.InTransaction(Action)"/>
    internal void InTransaction(Action work) => database.InTransaction(work);

    /// <inheritdoc cref="Database.InTransaction(Action)"/>
    internal T InTransaction<T>(Func<T> work) => database.InTransaction(work);

    /// <inheritdoc cref="Database.AfterCommit"/>
    internal void AfterCommit(Action action) => database.AfterCommit(action);

    void Insert(long uid, string nickname, string avatar, int sex, bool robot, long coins, long beans, long diamonds) =>
        database.Run(
            $"INSERT INTO accounts ({Columns}) VALUES ($1, $2, $3, $4, $5, $6, $7, $8, 0, $9, $9, 1, '{{}}')",
            uid,
            nickname,
            avatar,
            sex,
            robot ? 1 : 0,
            coins,
            beans,
            diamonds,
            loop.Now
        );

    Account Read(SqliteDataReader row) =>
        new(
            row.GetInt64(0),
            row.GetString(1),
            addressOf(row.GetString(2)),
            row.GetInt32(3),
            row.GetInt32(4) != 0,
            row.GetInt64(5),
            row.GetInt64(6),
            row.GetInt64(7),
            row.GetInt64(8),
            Math.Min(row.GetInt64(9), loop.Now),
            row.GetInt64(10),
            row.GetInt32(11),
            JsonNode.Parse(row.GetString(12))!.AsObject()
        );
}

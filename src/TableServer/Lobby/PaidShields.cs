using Lumora.TableServer.Accounts;
using Lumora.TableServer.Play;

namespace Lumora.TableServer.Lobby;

/// <summary>
/// The shields that players have paid for in running rounds. If a crash cuts off such a round, they have them again in the next one at a
/// table where players go bankrupt.
/// </summary>
sealed class PaidShields(Database database)
{
    public const string Table = "CREATE TABLE paid_shields (uid INTEGER PRIMARY KEY, room INTEGER NOT NULL, count INTEGER NOT NULL)";

    /// <summary>In place of a room whose round was cut off.</summary>
    const int NoRoom = 0;

    public void Add(Room room, long uid, int count) =>
        database.InTransaction(() =>
            database.Run(
                """
                INSERT INTO paid_shields VALUES ($1, $2, $3)
                ON CONFLICT (uid) DO UPDATE SET room = excluded.room, count = count + excluded.count
                """,
                uid,
                room.Id,
                count
            )
        );

    /// <summary>The round that is dealt in this room gets those that the player has left from one that was cut off.</summary>
    public int Return(Room room, long uid) =>
        database.InTransaction(() =>
        {
            var count = (int)database.Number("SELECT coalesce(sum(count), 0) FROM paid_shields WHERE uid = $1 AND room = $2", uid, NoRoom);
            if (count > 0)
                database.Run("UPDATE paid_shields SET room = $2 WHERE uid = $1", uid, room.Id);
            return count;
        });

    /// <summary>They are for one round only.</summary>
    public void RoundSettled(Room room) => database.Run("DELETE FROM paid_shields WHERE room = $1", room.Id);

    /// <summary>At the start of the program no round is left. Returns who has shields.</summary>
    public IReadOnlyCollection<long> Keep()
    {
        database.Run("UPDATE paid_shields SET room = $1", NoRoom);
        return database.All("SELECT uid FROM paid_shields", row => row.GetInt64(0));
    }
}

using Microsoft.Data.Sqlite;

namespace Lumora.TableServer.Accounts;

/// <summary>The embedded database. Every statement takes its values as $1, $2 and so on.</summary>
sealed partial class Database : IDisposable
{
    readonly SqliteConnection connection;
    readonly Dictionary<string, SqliteCommand> prepared = [];
    readonly Lock gate = new(),
        backup = new();
    readonly ServerLog log;
    readonly DatabaseFile? disk;

    /// <summary>The count of changes that the backup holds; null before there is one.</summary>
    long? changesInBackup;

    /// <param name="file">The database file; null keeps the database in memory.</param>
    public Database(string? file, ServerLog log)
    {
        this.log = log;
        disk = file is null ? null : new DatabaseFile(file, log);
        Recovery = disk?.Repair();
        connection = DatabaseFile.Connect(file ?? ":memory:");
        connection.Open();
        // SQLite's companion files inherit this file's permissions.
        if (file is not null)
            DatabaseFile.MakePrivate(file);
        // With write-ahead logging, transactions stay atomic for readers and across a crash.
        Prepare("PRAGMA journal_mode = WAL", []).ExecuteNonQuery();
        Prepare("PRAGMA synchronous = FULL", []).ExecuteNonQuery();
        // Only a commit touches the disk, so a step of play can finish even when the disk is full.
        Prepare("PRAGMA cache_spill = OFF; PRAGMA temp_store = MEMORY", []).ExecuteNonQuery();
        // What a deleted account held is overwritten in the file too.
        Prepare("PRAGMA secure_delete = ON", []).ExecuteNonQuery();
        MigrateState();
    }

    /// <summary>How a damaged file was recovered at start-up; null when it was intact.</summary>
    public Recovery? Recovery { get; }

    /// <summary>
    /// Moves everything from the write-ahead log into the file itself, which is worth nothing without its log until then. When that
    /// fails, the log stays.
    /// </summary>
    public void MergeLog()
    {
        lock (gate)
            try
            {
                Prepare("PRAGMA wal_checkpoint(TRUNCATE)", []).ExecuteNonQuery();
            }
            catch (SqliteException e)
            {
                log.Note($"The write-ahead log was not merged: {e.Message}");
            }
    }

    /// <summary>
    /// Updates the file itself and its backup if anything has changed. When that fails, the older backup stays. It takes its time, but
    /// holds nobody up.
    /// </summary>
    public void SaveBackup()
    {
        lock (backup)
        {
            try
            {
                if (disk is null || CountChanges() is not { } changes || changes == changesInBackup)
                    return;
                disk.SaveBackup(MergeLog);
                changesInBackup = changes;
            }
            catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
            {
                log.Error($"The last good copy of the players' data was not renewed: {e.Message}");
            }
        }
    }

    /// <summary>Null once the database is closed.</summary>
    long? CountChanges()
    {
        lock (gate)
            return connection.State == System.Data.ConnectionState.Open ? Number("SELECT total_changes()") : null;
    }

    public List<T> All<T>(string query, Func<SqliteDataReader, T> read, params object?[] values)
    {
        lock (gate)
        {
            using var reader = Prepare(query, values).ExecuteReader();
            var found = new List<T>();
            while (reader.Read())
                found.Add(read(reader));
            return found;
        }
    }

    public long Number(string query, params object?[] values)
    {
        lock (gate)
            return Prepare(query, values).ExecuteScalar() is long number ? number : 0;
    }

    /// <summary>Deletes an account's rows from all tables with a column "uid", those of features included.</summary>
    public void DeleteRowsOf(long uid, string[] except)
    {
        var tables = All(
            "SELECT it.name FROM sqlite_master it, pragma_table_info(it.name) field WHERE it.type = 'table' AND field.name = 'uid'",
            row => row.GetString(0)
        );
        foreach (var table in tables.Except(except))
            Run($"DELETE FROM {table} WHERE uid = $1", uid);
    }

    public void Dispose()
    {
        lock (gate)
        {
            foreach (var command in prepared.Values)
                command.Dispose();
            connection.Dispose();
        }
    }

    SqliteCommand Prepare(string statement, object?[] values)
    {
        if (!prepared.TryGetValue(statement, out var command))
        {
            command = connection.CreateCommand();
            command.CommandText = statement;
            prepared.Add(statement, command);
        }
        command.Transaction = transaction;
        command.Parameters.Clear();
        for (var i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue("$" + (i + 1), values[i] ?? DBNull.Value);
        return command;
    }
}

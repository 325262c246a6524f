using Microsoft.Data.Sqlite;

namespace Lumora.TableServer.Accounts;

/// <summary>The embedded database. Every statement takes its values as $1, $2 and so on.</summary>
sealed partial class Database : IDisposable
{
    const int Damaged = 11,
        NoDatabase = 26;

    readonly SqliteConnection connection;
    readonly Dictionary<string, SqliteCommand> prepared = [];
    readonly Lock gate = new();
    readonly ServerLog log;

    /// <param name="file">The file to keep it in; none keeps it in memory.</param>
    /// <exception cref="IOException">The file cannot be used.</exception>
    public Database(string? file, ServerLog log)
    {
        this.log = log;
        try
        {
            connection = Open(file);
        }
        catch (SqliteException e) when (file is not null && e.SqliteErrorCode is Damaged or NoDatabase)
        {
            // Kept for whoever can mend it. Left in its place it would shut the player out at every start.
            foreach (var end in (string[])["-wal", "-shm"])
                File.Delete(file + end);
            File.Move(file!, file + ".damaged", overwrite: true);
            connection = Open(file);
        }
        catch (SqliteException e)
        {
            throw new IOException($"The players' data in {file} cannot be used: {e.Message}", e);
        }
        // It holds the key that signs logins; the files beside it take over its permissions.
        if (file is not null && !OperatingSystem.IsWindows())
            File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        // The log lets a reader and a kill at any moment see either all of a transaction or none of it.
        Prepare("PRAGMA journal_mode = WAL", []).ExecuteNonQuery();
        Prepare("PRAGMA synchronous = FULL", []).ExecuteNonQuery();
        MigrateState();
    }

    static SqliteConnection Open(string? file)
    {
        var opened = new SqliteConnection(
            new SqliteConnectionStringBuilder { DataSource = file ?? ":memory:", Pooling = false }.ToString()
        );
        try
        {
            opened.Open();
            // Opening alone reads nothing yet.
            using var look = opened.CreateCommand();
            look.CommandText = "SELECT count(*) FROM sqlite_master";
            look.ExecuteScalar();
            return opened;
        }
        catch
        {
            opened.Dispose();
            throw;
        }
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

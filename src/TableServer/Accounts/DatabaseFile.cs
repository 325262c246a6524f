using Microsoft.Data.Sqlite;

namespace Lumora.TableServer.Accounts;

/// <summary>The database on disk: checks it before use, keeps a last good copy, and goes back to that copy after damage.</summary>
sealed class DatabaseFile(string path, ServerLog log)
{
    // SQLite's error codes.
    const int Unreadable = 1,
        Corrupt = 11,
        NotADatabase = 26;

    string Backup => path + ".good";

    public static SqliteConnection Connect(string file, SqliteOpenMode mode = SqliteOpenMode.ReadWriteCreate)
    {
        var settings = new SqliteConnectionStringBuilder
        {
            DataSource = file,
            Mode = mode,
            Pooling = false,
        };
        return new SqliteConnection(settings.ToString());
    }

    /// <summary>Leaves an intact file, or no file, at the path. Returns null when nothing was wrong.</summary>
    public Recovery? Repair()
    {
        if (!File.Exists(path) && !File.Exists(Backup) || (FindDamage(path) ?? FindLoss()) is not { } damage)
            return null;
        log.Error($"{Path.GetFileName(path)} is damaged: {damage}");
        SetAside(path);
        if (FindDamage(Backup) is { } backupDamage)
        {
            log.Error($"The last good copy cannot be used, so the players' data starts empty: {backupDamage}");
            SetAside(Backup);
            return new Recovery(null);
        }
        Replace(path, fresh => File.Copy(Backup, fresh, overwrite: true));
        log.Note("The last good copy was restored.");
        return new Recovery(File.GetLastWriteTime(Backup));
    }

    /// <summary>Replaces the last good copy, unless the new one turns out damaged. An older copy with more accounts is kept beside it.</summary>
    /// <param name="mergeLog">Moves what is left in the write-ahead log into the file, which nobody may write to meanwhile.</param>
    public void SaveBackup(Action mergeLog)
    {
        // A connection of its own does most of the work while others read and write.
        using var connection = Connect(path, SqliteOpenMode.ReadWrite);
        connection.Open();
        using var command = connection.CreateCommand();
        Replace(
            Backup,
            fresh =>
            {
                command.CommandText = "VACUUM INTO $1";
                command.Parameters.AddWithValue("$1", fresh);
                command.ExecuteNonQuery();
            },
            beforeMove: fresh =>
            {
                // First, so that the file is never behind its backup, not even without its log.
                command.CommandText = "PRAGMA wal_checkpoint";
                command.Parameters.Clear();
                command.ExecuteNonQuery();
                mergeLog();
                if (CountAccounts(fresh) < CountAccounts(Backup))
                    SetAside(Backup, "kept");
            }
        );
    }

    /// <summary>Restricts a file to its owner, because the database holds the key that signs login tokens.</summary>
    public static void MakePrivate(string file)
    {
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserWrite);
    }

    static void Replace(string target, Action<string> write, Action<string>? beforeMove = null)
    {
        var fresh = target + ".new";
        try
        {
            File.WriteAllBytes(fresh, []);
            MakePrivate(fresh);
            write(fresh);
            if (FindDamage(fresh) is { } damage)
                throw new IOException($"The copy for {target} is damaged: {damage}");
            using (var written = new FileStream(fresh, FileMode.Open, FileAccess.Write))
                written.Flush(flushToDisk: true);
            beforeMove?.Invoke(fresh);
            File.Move(fresh, target, overwrite: true);
        }
        finally
        {
            File.Delete(fresh);
        }
    }

    static string? FindDamage(string file)
    {
        if (new FileInfo(file) is not { Exists: true, Length: > 0 })
            return "the file is missing or empty";
        try
        {
            // Read-only, since closing a writable connection would merge the write-ahead log into a damaged file and delete it.
            using var connection = Connect(file, SqliteOpenMode.ReadOnly);
            connection.Open();
            using var check = connection.CreateCommand();
            check.CommandText = "PRAGMA integrity_check(1)";
            return check.ExecuteScalar() is string verdict and not "ok" ? verdict : null;
        }
        catch (SqliteException e) when (e.SqliteErrorCode is Unreadable or Corrupt or NotADatabase)
        {
            return e.Message;
        }
    }

    /// <summary>
    /// A database that has lost its write-ahead log is intact, but without the newest accounts or even without a table. Accounts are
    /// never removed, so it must hold at least as many as its last good copy.
    /// </summary>
    string? FindLoss()
    {
        var (held, expected) = (CountAccounts(path), CountAccounts(Backup));
        return held < expected ? $"it holds {held} accounts, and its last good copy {expected}" : null;
    }

    /// <summary>The number of accounts in a file; 0 when it has no table of accounts or cannot be read.</summary>
    static long CountAccounts(string file)
    {
        if (!File.Exists(file))
            return 0;
        try
        {
            using var connection = Connect(file, SqliteOpenMode.ReadOnly);
            connection.Open();
            using var query = connection.CreateCommand();
            query.CommandText = "SELECT count(*) FROM accounts";
            return (long)query.ExecuteScalar()!;
        }
        catch (SqliteException)
        {
            return 0;
        }
    }

    /// <summary>Keeps a file under an unused name, with its write-ahead log, which may hold the newest data.</summary>
    static void SetAside(string file, string reason = "damaged")
    {
        string[] endings = ["-wal", "-shm", ""];
        var kept = $"{file}.{reason}";
        for (var number = 2; endings.Any(ending => File.Exists(kept + ending)); number++)
            kept = $"{file}.{reason}{number}";
        foreach (var ending in endings)
            if (File.Exists(file + ending))
                File.Move(file + ending, kept + ending);
    }
}

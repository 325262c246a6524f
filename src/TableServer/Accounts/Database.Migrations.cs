namespace Lumora.TableServer.Accounts;

// Each owner of tables numbers its own migrations, so features never compete for the next number or edit a shared list.
sealed partial class Database
{
    readonly HashSet<string> migrated = [];

    /// <summary>
    /// Brings one owner's tables up to date; call it once, when the server starts. The first migration leads to
    /// version 1, the second to version 2, and so on. Each runs once in the life of a file. Only ever append to the list:
    /// players' files have already run what was released.
    /// </summary>
    /// <param name="owner">The stored name of the feature that owns the tables; it never changes.</param>
    /// <param name="migrations">SQL; one migration may hold several statements.</param>
    /// <exception cref="NewerDataException">A newer version of the program has written the file.</exception>
    public void Migrate(string owner, params string[] migrations)
    {
        if (!migrated.Add(owner))
            throw new InvalidOperationException($"Two features migrate under the name \"{owner}\". Give each its own.");
        InTransaction(() =>
        {
            Run("CREATE TABLE IF NOT EXISTS schema_versions (owner TEXT PRIMARY KEY, version INTEGER NOT NULL)");
            var version = (int)Number("SELECT version FROM schema_versions WHERE owner = $1", owner);
            if (version > migrations.Length)
                throw new NewerDataException(
                    $"The players' data in {connection.DataSource} needs a newer version of the game: "
                        + $"\"{owner}\" has schema version {version}, this program knows {migrations.Length}."
                );
            if (version == migrations.Length)
                return;
            foreach (var migration in migrations[version..])
                Run(migration);
            Run("INSERT OR REPLACE INTO schema_versions VALUES ($1, $2)", owner, migrations.Length);
        });
    }
}

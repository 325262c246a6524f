namespace Lumora.TableServer.Accounts;

// State for features that need no SQL tables of their own: an object stored as JSON under a name.
sealed partial class Database
{
    readonly Dictionary<string, Type> stateTypes = [];

    /// <summary>A feature's own object for each account. Ask for it once, in the feature's constructor.</summary>
    /// <param name="name">The stored name; it never changes.</param>
    public AccountState<T> AccountState<T>(string name)
        where T : class, new()
    {
        if (!stateTypes.TryAdd(name, typeof(T)) && stateTypes[name] != typeof(T))
            throw new InvalidOperationException($"The state \"{name}\" already holds {stateTypes[name]}. Give {typeof(T)} another name.");
        return new AccountState<T>(this, name);
    }

    /// <summary>A feature's one object for the whole server. Ask for it once, in the feature's constructor.</summary>
    /// <param name="name">The stored name; it never changes.</param>
    public ServerState<T> ServerState<T>(string name)
        where T : class, new() => new(AccountState<T>("server:" + name));

    void MigrateState() =>
        Migrate(
            "state",
            "CREATE TABLE state (name TEXT NOT NULL, uid INTEGER NOT NULL, json TEXT NOT NULL, PRIMARY KEY (name, uid))",
            "CREATE INDEX state_uid ON state (uid)"
        );
}

using System.Text.Json;

namespace Lumora.TableServer.Accounts;

/// <summary>
/// What one feature stores for each account: the public fields and properties of a <typeparamref name="T"/>, as JSON. They
/// must be settable, lists too. A member added later starts with its default; a renamed one loses its value. Nothing is
/// cached, so a rollback leaves nothing behind.
/// </summary>
sealed class AccountState<T>(Database database, string name)
    where T : class, new()
{
    static readonly JsonSerializerOptions format = new() { IncludeFields = true };

    /// <summary>A copy of the account's state, or a new object when none is stored. Changing the copy stores nothing.</summary>
    public T Get(long uid) =>
        database.All("SELECT json FROM state WHERE name = $1 AND uid = $2", row => Parse(row.GetString(0)), name, uid).FirstOrDefault()
        ?? new T();

    /// <summary>The state of every account that has one, by uid.</summary>
    public Dictionary<long, T> All() =>
        database.All("SELECT uid, json FROM state WHERE name = $1", row => (row.GetInt64(0), Parse(row.GetString(1))), name).ToDictionary();

    public void Set(long uid, T value) =>
        database.Run("INSERT OR REPLACE INTO state VALUES ($1, $2, $3)", name, uid, JsonSerializer.Serialize(value, format));

    /// <summary>Reads the state, changes it, stores it and returns it.</summary>
    public T Update(long uid, Action<T> change)
    {
        var value = Get(uid);
        change(value);
        Set(uid, value);
        return value;
    }

    static T Parse(string json) => JsonSerializer.Deserialize<T>(json, format)!;
}

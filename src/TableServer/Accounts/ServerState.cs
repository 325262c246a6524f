namespace Lumora.TableServer.Accounts;

/// <summary>What one feature stores for the whole server; it is kept like an <see cref="AccountState{T}"/>.</summary>
sealed class ServerState<T>(AccountState<T> rows)
    where T : class, new()
{
    const long NoAccount = 0;

    /// <summary>A copy of the state, or a new object when none is stored. Changing the copy stores nothing.</summary>
    public T Get() => rows.Get(NoAccount);

    public void Set(T value) => rows.Set(NoAccount, value);

    /// <summary>Reads the state, changes it, stores it and returns it.</summary>
    public T Update(Action<T> change) => rows.Update(NoAccount, change);
}

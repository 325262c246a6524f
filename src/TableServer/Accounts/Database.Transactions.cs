using Microsoft.Data.Sqlite;

namespace Lumora.TableServer.Accounts;

// Every write needs a transaction, and every request handler runs in one. So a reward and the mark that it was given are
// stored together or not at all, without the handler doing anything for it.
sealed partial class Database
{
    readonly List<Action> afterCommit = [];
    SqliteTransaction? transaction;
    bool written;

    /// <summary>What failed inside the open transaction. It cannot commit then, even if a handler caught the exception.</summary>
    Exception? failure;

    /// <summary>Called before each write and each commit of one; a test throws here to fail the store.</summary>
    public Action? BeforeWrite { get; set; }

    /// <summary>Runs a statement that writes and returns the number of changed rows.</summary>
    /// <exception cref="InvalidOperationException">No transaction is open.</exception>
    public int Run(string statement, params object?[] values)
    {
        lock (gate)
        {
            if (transaction is null)
                throw new InvalidOperationException(
                    $"A write outside a transaction: {statement}. Put it into one InTransaction call with all that belongs to it."
                );
            if (inStep)
                return RunInStep(statement, values);
            return Join(() =>
            {
                if (Stall is not null)
                    throw new IOException("A step of play must be stored first.", Stall);
                written = true;
                BeforeWrite?.Invoke();
                return Prepare(statement, values).ExecuteNonQuery();
            });
        }
    }

    /// <summary>Stores all that <paramref name="work"/> writes or, when it throws, nothing. A nested call joins the outer one.</summary>
    public void InTransaction(Action work) =>
        InTransaction(() =>
        {
            work();
            return true;
        });

    /// <inheritdoc cref="InTransaction(Action)"/>
    public T InTransaction<T>(Func<T> work)
    {
        T result;
        Action[] waiting;
        lock (gate)
        {
            if (transaction is not null)
                return inStep ? JoinStep(work) : Join(work);
            try
            {
                using (transaction = connection.BeginTransaction())
                {
                    result = work();
                    if (failure is not null)
                        throw new InvalidOperationException("A part of the transaction failed, so none of it is stored.", failure);
                    if (written)
                        BeforeWrite?.Invoke();
                    transaction.Commit();
                }
                waiting = [.. afterCommit];
            }
            finally
            {
                (transaction, failure, written) = (null, null, false);
                afterCommit.Clear();
            }
        }
        foreach (var action in waiting)
            RunCommitted(action);
        return result;
    }

    /// <summary>
    /// Runs <paramref name="action"/> once the open transaction is stored, never after a rollback, and at once when none is open.
    /// For what a rollback cannot undo: changes to state in memory, timers, calls into the tables. Messages to players wait by themselves.
    /// Inside a timer or request of the tables, the transaction is that whole step of play.
    /// </summary>
    public void AfterCommit(Action action)
    {
        lock (gate)
        {
            if (transaction is not null)
            {
                (inStep ? afterSave : afterCommit).Add(action);
                return;
            }
        }
        action();
    }

    T Join<T>(Func<T> work)
    {
        try
        {
            return work();
        }
        catch (Exception fault)
        {
            failure ??= fault;
            throw;
        }
    }

    void RunCommitted(Action action)
    {
        // The change is stored, so the caller must not report a failure and the other messages must still go out.
        try
        {
            action();
        }
        catch (Exception fault)
        {
            log.Error("An action after a commit failed.", fault);
        }
    }
}

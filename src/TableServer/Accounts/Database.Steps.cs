using Microsoft.Data.Sqlite;

namespace Lumora.TableServer.Accounts;

// Rooms and rounds live in memory, where a rollback cannot undo a move. So a step of play is never given up: when the disk
// refuses it, its statements and messages are kept and tried again. Nothing else may write before they are stored.
sealed partial class Database
{
    // SQLite's error codes.
    const int Busy = 5,
        ReadOnly = 8,
        IoError = 10,
        Full = 13,
        CannotOpen = 14;

    readonly List<(string Statement, object?[] Values)> unsaved = [];
    readonly List<Action> afterSave = [];
    bool inStep;

    /// <summary>Why the last step of play is not stored yet; null when it is.</summary>
    public Exception? Stall { get; private set; }

    /// <summary>Whether the disk is at fault rather than the code, so that the same write may succeed later.</summary>
    public static bool IsStorageFault(Exception? fault) =>
        fault is IOException or SqliteException { SqliteErrorCode: Busy or ReadOnly or IoError or Full or CannotOpen }
        || fault is not null && IsStorageFault(fault.InnerException);

    /// <summary>
    /// Runs a step of play as one transaction. If the disk refuses it, <see cref="Stall"/> is set and the next step, which may
    /// be empty, stores it along with its own writes. What <paramref name="work"/> wrote before it threw is stored too.
    /// </summary>
    public void InStep(Action work)
    {
        Action[] waiting = [];
        try
        {
            lock (gate)
            {
                if (transaction is not null)
                {
                    work();
                    return;
                }
                RestartStep();
                (inStep, Stall) = (true, null);
                try
                {
                    work();
                }
                finally
                {
                    waiting = EndStep();
                }
            }
        }
        finally
        {
            foreach (var action in waiting)
                RunCommitted(action);
        }
    }

    /// <summary>Opens a new transaction with all unsaved statements in it. They stay in memory until the commit.</summary>
    void RestartStep()
    {
        CloseTransaction();
        transaction = connection.BeginTransaction(deferred: true);
        try
        {
            foreach (var (statement, values) in unsaved)
                Prepare(statement, values).ExecuteNonQuery();
        }
        catch
        {
            CloseTransaction();
            throw;
        }
    }

    int RunInStep(string statement, object?[] values)
    {
        int changed;
        try
        {
            BeforeWrite?.Invoke();
            changed = Prepare(statement, values).ExecuteNonQuery();
        }
        catch (Exception fault) when (IsStorageFault(fault))
        {
            // SQLite may have rolled back, and the rest of the step must still read what it has written.
            Stall = fault;
            RestartStep();
            changed = Prepare(statement, values).ExecuteNonQuery();
        }
        unsaved.Add((statement, values));
        return changed;
    }

    /// <summary>A feature's transaction inside a step: when it throws, only its own part is undone.</summary>
    T JoinStep<T>(Func<T> work)
    {
        var (statements, actions) = (unsaved.Count, afterSave.Count);
        try
        {
            return work();
        }
        catch
        {
            unsaved.RemoveRange(statements, unsaved.Count - statements);
            afterSave.RemoveRange(actions, afterSave.Count - actions);
            RestartStep();
            throw;
        }
    }

    /// <summary>Commits if it can, and returns the actions that waited for that.</summary>
    Action[] EndStep()
    {
        try
        {
            if (Stall is not null || transaction is null)
                return [];
            if (unsaved.Count > 0)
                BeforeWrite?.Invoke();
            transaction.Commit();
            Action[] waiting = [.. afterSave];
            unsaved.Clear();
            afterSave.Clear();
            return waiting;
        }
        catch (Exception fault)
        {
            Stall = fault;
            return [];
        }
        finally
        {
            inStep = false;
            CloseTransaction();
        }
    }

    void CloseTransaction()
    {
        var open = transaction;
        transaction = null;
        open?.Dispose();
    }
}

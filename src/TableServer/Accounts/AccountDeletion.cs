using System.Text.Json.Nodes;
using Lumora.TableServer.Gate;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Accounts;

/// <summary>Deletes an account a week after its owner has asked for it, unless he withdraws the request before.</summary>
sealed class AccountDeletion(
    Database database,
    AccountStore accounts,
    RoundHistory history,
    Hooks hooks,
    Gateway gate,
    Tables tables,
    ServerLoop loop,
    ServerLog log
) : IFeature
{
    /// <summary>The account note that holds the time of the request, as <see cref="Answers.Time"/> writes it.</summary>
    public const string RequestedNote = "deletion";
    const long Week = 7 * LocalDay.Milliseconds;

    /// <summary>Milliseconds from one look for due accounts to the next, and how many of them one look deletes.</summary>
    const int Interval = 60_000,
        MostAtOnce = 20;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/user/destory-account", request => Note(request.Uid, Answers.Time(accounts.Now)));
        paths.On("vmr/user/cancel-destory-account", request => Note(request.Uid, null));
        loop.Post(DeleteRegularly);
    }

    /// <summary>Deletes an account if its week is over.</summary>
    public void DeleteIfDue(long uid)
    {
        if (Due.Contains(uid))
            database.InTransaction(() => Delete(uid));
    }

    /// <summary>The accounts whose week is over. One that is in use waits until its owner has left.</summary>
    IEnumerable<long> Due =>
        Requested("<=", accounts.Now - Week).Where(uid => !gate.Find(uid).Online && tables.RoomWhereSeated(uid) is null);

    List<long> Requested(string comparison, long time) =>
        database.All(
            $"SELECT uid FROM accounts WHERE notes ->> '{RequestedNote}' {comparison} $1",
            row => row.GetInt64(0),
            Answers.Time(time)
        );

    void DeleteRegularly()
    {
        loop.After(Interval, DeleteRegularly);
        try
        {
            // A request from later than now was made while the clock ran ahead.
            foreach (var uid in Requested(">", accounts.Now))
                database.InTransaction(() => accounts.SetNote(uid, RequestedNote, Answers.Time(accounts.Now)));
            foreach (var uid in Due.Take(MostAtOnce))
                database.InTransaction(() => Delete(uid));
        }
        catch (Exception fault) when (Database.IsStorageFault(fault))
        {
            log.Error("The accounts that are due for deletion could not be deleted yet.", fault);
        }
    }

    void Delete(long uid)
    {
        hooks.DeleteAccount(uid);
        history.DeletePlayer(uid);
        accounts.Delete(uid);
        database.AfterCommit(() =>
        {
            log.Note($"The account {uid} was deleted, as its owner had asked.");
            loop.Aside(database.SaveBackup);
        });
    }

    JsonObject Note(long uid, string? requested)
    {
        accounts.SetNote(uid, RequestedNote, requested);
        return Paths.Ok();
    }
}

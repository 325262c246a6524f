using System.Security.Cryptography;
using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Lobby;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Carnival;

/// <summary>
/// Merges an app account into the player's mini-program account. There is no mini-program, so two levers stand in for it:
/// "mini-account" gives a player such an account, and "merge" confirms the merge, or stops it with "confirm": false.
/// </summary>
sealed class AccountMerge(Database database, AccountStore accounts, Cashier cashier, Tables tables) : IFeature
{
    /// <summary>The note on an account that was given up; it holds the id of the one that was kept.</summary>
    public const string MergedNote = "mergedInto";

    const int Stopped = -1,
        Undecided = 0,
        Done = 1;

    readonly AccountState<Merge> merges = database.AccountState<Merge>("account-merge");

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/festiva/festival-combine-info", request => Paths.Ok(Report(request.Uid)));
    }

    [Lever("mini-account", "gives the player a second account, of the mini program, to merge with")]
    void AddAccount(LeverCommand command) => merges.Set(command.Uid, new() { Target = NewAccount() });

    [Lever("merge [confirm]", "ends the merge of both accounts, or stops it")]
    void Finish(LeverCommand command) => Finish(command.Uid, command.Flag("confirm"));

    long NewAccount() => accounts.Enter(RandomNumberGenerator.GetHexString(32), out _).Uid;

    /// <summary>"bindMode" 0 asks for a new login; 1 says that the player is in the kept account already.</summary>
    JsonObject Report(long uid)
    {
        var merge = merges.Get(uid);
        // A stopped merge is reported once, so that it is not mistaken for the result of the next attempt.
        if (merge.State == Stopped)
            merges.Update(uid, it => it.State = Undecided);
        return new()
        {
            ["uid"] = merge.Target,
            ["bindState"] = merge.State,
            ["bindMode"] = merge.Target == uid ? 1 : 0,
        };
    }

    void Finish(long uid, bool confirmed)
    {
        if (merges.Get(uid) is not { Target: not 0, State: not Done } merge)
            throw new ArgumentException("This player has no second account to merge with.");
        if (tables.RoomWhereSeated(uid) != null)
            throw new ArgumentException("This player is seated at a table.");
        merge.State = confirmed ? Done : Stopped;
        merges.Set(uid, merge);
        if (!confirmed)
            return;
        merges.Set(merge.Target, merge);
        MoveAssets(uid, merge.Target);
        database.Run("UPDATE identities SET uid = $1 WHERE uid = $2", merge.Target, uid);
        // The emptied row stays, since records name it and its id must never be given out again.
        accounts.SetNote(uid, MergedNote, merge.Target);
    }

    void MoveAssets(long from, long to)
    {
        foreach (var currency in (Currency[])[Currency.Coin, Currency.Bean, Currency.Diamond, Currency.Ticket])
        {
            var amount = accounts.Balance(from, currency);
            accounts.Settle(currency, new Dictionary<long, long> { [from] = -amount, [to] = amount }, "merge");
        }
        var now = accounts.Now / 1000;
        foreach (var (item, count) in accounts.Items(from))
        {
            if (!cashier.IsTimed(item))
                accounts.ChangeItem(to, item, count);
            // A timed item's count is the second at which it ends: what is left of it is added.
            else if (count > now)
                accounts.SetItem(to, item, Math.Max(now, accounts.Item(to, item)) + count - now);
            accounts.SetItem(from, item, 0);
        }
    }

    internal sealed class Merge
    {
        /// <summary>The account that is kept; 0 when the player has no other.</summary>
        public long Target;

        /// <summary><see cref="Undecided"/>, <see cref="Done"/> or <see cref="Stopped"/>.</summary>
        public int State;
    }
}

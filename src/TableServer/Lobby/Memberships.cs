using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>Who is a member, and until when. Nothing here sells membership; the test lever "member" grants it for a number of "days".</summary>
sealed class Memberships(Database database, AccountStore accounts) : IFeature
{
    readonly AccountState<Period> periods = database.AccountState<Period>("membership");

    long Now => accounts.Now / 1000;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        hooks.OnLoginAnswer(
            (account, data) =>
            {
                var period = periods.Get(account.Uid);
                (data["hyInfo"]!["beginTime"], data["hyInfo"]!["endTime"]) = (period.Begins, period.Ends);
            }
        );
        hooks.OnLever("member", command => Grant(command.Uid, command.Number("days")));
    }

    public bool IsMember(long uid) => Now < periods.Get(uid).Ends;

    void Grant(long uid, long days) => periods.Set(uid, new() { Begins = Now, Ends = Now + days * 86_400 });

    /// <summary>Unix seconds.</summary>
    internal sealed class Period
    {
        public long Begins,
            Ends;
    }
}

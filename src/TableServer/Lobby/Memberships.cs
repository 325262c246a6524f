using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>Who is a member, and until when. The carnival awards days; the test lever "member" adds a number of "days".</summary>
sealed class Memberships(Database database, AccountStore accounts) : IFeature
{
    readonly AccountState<Period> periods = database.AccountState<Period>("membership");

    long Now => accounts.Now / 1000;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        hooks.OnPlayerRecord(
            (account, data) =>
            {
                var period = periods.Get(account.Uid);
                data["hyInfo"] = new JsonObject
                {
                    ["beginTime"] = period.Begins,
                    ["endTime"] = period.Ends,
                    ["uid"] = account.Uid,
                    ["source"] = 0,
                };
            }
        );
    }

    [Lever("member days", "gives the player days of membership")]
    void Add(LeverCommand command) => Add(command.Uid, command.Number("days"));

    public bool IsMember(long uid) => Now < periods.Get(uid).Ends;

    /// <summary>Days that are still left are kept. The last day counts to its end, since the client tells its date.</summary>
    public void Add(long uid, long days) =>
        periods.Update(
            uid,
            period =>
            {
                if (period.Ends <= Now)
                    (period.Begins, period.Ends) = (Now, LocalDay.EndOf(accounts.StartOfGift(uid) * 1000));
                period.Ends += days * LocalDay.Seconds;
            }
        );

    /// <summary>Unix seconds.</summary>
    internal sealed class Period
    {
        public long Begins,
            Ends;
    }
}

using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>
/// Coins for players who come from elsewhere. Those from the mini-program (the lever "mini-program" makes one) get three
/// awards for fifteen days; an account older than a week can redeem the code for returning players once.
/// </summary>
sealed class Transfers(AccountStore accounts, Database database, Cashier cashier, DailyCounters days) : IFeature
{
    const int RegistrationCoins = 30_000,
        WeeklyCoins = 20_000,
        DailyCoins = 3000,
        ReturnCoins = 20_000;
    const long WeekSeconds = 7 * LocalDay.Seconds;

    /// <summary>No secret: the notice board prints it.</summary>
    const string ReturnCode = "HUILAI-2024";

    readonly AccountState<Awards> awards = database.AccountState<Awards>("transfers");

    /// <summary>Times are Unix seconds; 0 for an award that has never been claimed.</summary>
    public sealed class Awards
    {
        public long PeriodEnd { get; set; }
        public long Registered { get; set; }
        public long NextWeekly { get; set; }
        public long NextDaily { get; set; }
        public bool Returned { get; set; }
    }

    long Now => accounts.Now / 1000;
    long Midnight => LocalDay.StartOf(days.Today + 1);

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.On("vmr/user/export-award-info2", request => Tell(request.Uid, WeeklyCoins));
        paths.On(
            "vmr/user/export-new-award2",
            request => Claim(request.Uid, RegistrationCoins, own => own.Registered == 0, own => own.Registered = Now)
        );
        paths.On(
            "vmr/user/export-award2",
            request => Claim(request.Uid, WeeklyCoins, own => IsDue(own.NextWeekly, WeekSeconds), own => own.NextWeekly = Now + WeekSeconds)
        );
        paths.On(
            "vmr/user/export-day-award2",
            request => Claim(request.Uid, DailyCoins, own => IsDue(own.NextDaily, LocalDay.Seconds), own => own.NextDaily = Midnight)
        );
        paths.On("vmr/user/get-lose-break-award", Redeem);
    }

    [Lever("mini-program", "opens the period in which the player is paid for moving here from the mini program")]
    void OpenPeriod(LeverCommand command) => awards.Update(command.Uid, own => own.PeriodEnd = LocalDay.EndOf(accounts.Now, 15));

    /// <param name="next">When the next claim is due. If that is further off than it can be, it was stored while the clock ran ahead.</param>
    /// <param name="pause">The longest time between two claims, in seconds.</param>
    bool IsDue(long next, long pause) => next <= Now || next > Now + pause;

    /// <summary>A claim that is not due gets the current times and no coins, which resynchronizes the client's buttons.</summary>
    JsonNode Claim(long uid, int coins, Func<Awards, bool> isDue, Action<Awards> mark)
    {
        if (awards.Get(uid) is var own && (Now >= own.PeriodEnd || !isDue(own)))
            return Tell(uid, 0);
        awards.Update(uid, mark);
        cashier.Give(uid, Cashier.Coins, coins, "mini-program");
        return Tell(uid, coins);
    }

    /// <param name="award">The weekly award's size in the overview, else what a claim has paid.</param>
    JsonNode Tell(long uid, int award)
    {
        var own = awards.Get(uid);
        if (Now >= own.PeriodEnd)
            return Paths.Refuse();
        return Paths.Ok(
            new JsonObject
            {
                ["award"] = award,
                ["nexttime"] = IsDue(own.NextWeekly, WeekSeconds) ? 0 : own.NextWeekly,
                ["regtime"] = own.Registered,
                ["regaward"] = RegistrationCoins,
                ["daytime"] = IsDue(own.NextDaily, LocalDay.Seconds) ? 0 : own.NextDaily,
                ["dayaward"] = DailyCoins,
                ["expiretime"] = own.PeriodEnd,
            }
        );
    }

    JsonNode Redeem(WebRequest request)
    {
        if (request["code"] != ReturnCode || days.Today - LocalDay.Of(request.Player!.Created) < 7 || awards.Get(request.Uid).Returned)
            return Paths.Refuse();
        awards.Update(request.Uid, own => own.Returned = true);
        cashier.Give(request.Uid, Cashier.Coins, ReturnCoins, "returning player");
        return Paths.Ok(new JsonObject { ["award"] = ReturnCoins });
    }
}

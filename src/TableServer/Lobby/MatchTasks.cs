using Lumora.TableServer.Accounts;
using Lumora.TableServer.Gate;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Lobby;

/// <summary>
/// The daily coin-table tasks, done in order; each needs a number of consecutive rounds, which a long break interrupts. A finished task
/// waits until it is claimed, and the next day's tasks with it.
/// </summary>
sealed class MatchTasks(
    AccountStore accounts,
    Database database,
    Cashier cashier,
    DailyCounters days,
    Tables tables,
    Gateway gate,
    UnfinishedRounds unfinished
) : IFeature
{
    const int NothingDue = 5006;
    const int LongestBreakMs = 120_000;

    /// <summary>The id that tells the client that all tasks are done.</summary>
    const int NoTask = -1;

    static readonly (int Rounds, int Coins)[] tasks = [(2, 2000), (3, 4000), (5, 13_000)];

    readonly AccountState<Progress> progress = database.AccountState<Progress>("match-tasks");

    public sealed class Progress
    {
        public long Day { get; set; }

        /// <summary>Tasks claimed on that day, which is also the index of the current one.</summary>
        public int Claimed { get; set; }
        public int Rounds { get; set; }

        /// <summary>A round that counts is being played.</summary>
        public bool InRound { get; set; }
        public long LastRoundEnd { get; set; }
    }

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        tables.CoinRoundShown += (uid, begins) =>
            accounts.InTransaction(() => Tell(uid, begins ? progress.Update(uid, own => Begin(uid, own)) : progress.Get(uid)));
        hooks.OnRoundEnd(Count);
        routes.On("stage.player.get_apptask2_awards", Claim);
    }

    void Begin(long uid, Progress own)
    {
        var hadBreak = accounts.Now - own.LastRoundEnd > LongestBreakMs;
        var wasCutOff = unfinished.CutOff.Remove(uid);
        own.InRound = true;
        if (IsFinished(own))
            return;
        // The day rolls over only during a break, so that midnight does not reset a task in progress. A later day than today was stored
        // while the clock ran ahead.
        if (own.Day > days.Today || hadBreak && own.Day < days.Today)
            (own.Day, own.Claimed, own.Rounds) = (days.Today, 0, 0);
        else if (hadBreak && !wasCutOff)
            own.Rounds = 0;
    }

    /// <summary>Whether the current task only waits to be claimed.</summary>
    static bool IsFinished(Progress own) => own.Claimed < tasks.Length && own.Rounds >= tasks[own.Claimed].Rounds;

    void Count(PlayedRound round)
    {
        foreach (var uid in round.Seats.Select(seat => seat.Uid).Where(uid => uid >= AccountStore.FirstPerson))
        {
            // The round does not count for a player who left during it.
            if (
                progress.Get(uid) is not { InRound: true } own
                || tables.SeatOf(uid)?.Room.HomeId != round.HomeId
                || round.CoinRecord.Length == 0
            )
                continue;
            (own.InRound, own.LastRoundEnd) = (false, accounts.Now);
            own.Rounds++;
            progress.Set(uid, own);
            Tell(uid, own);
        }
    }

    void Tell(long uid, Progress own)
    {
        var push = new Push_AppTask2_Info { Id = NoTask };
        if (own.Claimed < tasks.Length)
        {
            var (rounds, coins) = tasks[own.Claimed];
            push = new()
            {
                Id = own.Claimed + 1,
                State = IsFinished(own) ? 1 : 0,
                Progress = Math.Min(own.Rounds, rounds),
                Limit = rounds,
                Awards = { [Cashier.Coins] = coins },
                Name = $"连续完成{rounds}局",
                Tips = "再打[round]局就能获得[gold]，确定要离开吗？",
            };
        }
        gate.Find(uid).Send(new PbMessage { PushAppTask2Info = push });
    }

    void Claim(IPlayerLink player, PbMessage request)
    {
        var own = progress.Get(player.Uid);
        if (!IsFinished(own) || request.ReqAppTask2GetAward?.Tid != own.Claimed + 1)
        {
            player.Send(new PbMessage { ResCode = NothingDue });
            return;
        }
        var coins = tasks[own.Claimed].Coins;
        (own.Claimed, own.Rounds) = (own.Claimed + 1, 0);
        progress.Set(player.Uid, own);
        cashier.Give(player.Uid, Cashier.Coins, coins, "match task");
        player.Send(new PbMessage { ResAppTask2GetAward = new() { Awards = { [Cashier.Coins] = coins } } });
    }
}

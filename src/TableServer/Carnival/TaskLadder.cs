using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Gate;
using Lumora.TableServer.Lobby;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Carnival;

/// <summary>
/// The carnival's daily tasks, each a number of coin rounds that earn days of membership. A player's series starts on visiting the
/// carnival and lasts a week.
/// </summary>
sealed class TaskLadder(Database database, AccountStore accounts, Gateway gate, Memberships memberships) : IFeature
{
    const long Lifetime = 7 * LocalDay.Seconds;

    static readonly (int Rounds, int Days)[] tasks = [(1, 1), (2, 2), (3, 4)];

    readonly AccountState<Progress> ladders = database.AccountState<Progress>("carnival-tasks");

    long Now => accounts.Now / 1000;
    long Tomorrow => LocalDay.StartOf(LocalDay.Of(accounts.Now) + 1);

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        routes.On("stage.player.festival_gameinfo", (player, _) => player.Send(Push(player.Uid)));
        hooks.OnSocketLogin(player =>
        {
            if (Now < Ladder(player.Uid).Expires)
                player.Send(Push(player.Uid));
        });
        hooks.OnRoundEnd(round =>
        {
            if (round.HomeType == (int)RoomKind.Coin)
                foreach (var seat in round.Seats)
                    CountRound(seat.Uid);
        });
    }

    /// <summary>The player's tasks; none when their series is over. Times that lie too far ahead were stored while the clock ran ahead.</summary>
    Progress Ladder(long uid)
    {
        var ladder = ladders.Get(uid);
        if (ladder.Expires > Now + Lifetime)
            return new();
        if (ladder.Begins > Tomorrow)
            ladder.Begins = Now;
        return ladder;
    }

    /// <summary>Starts a new series of tasks, unless one is running.</summary>
    public void Begin(long uid)
    {
        if (Now < Ladder(uid).Expires)
            return;
        ladders.Set(uid, new() { Begins = Now, Expires = Now + Lifetime });
        gate.Find(uid).Send(Push(uid));
    }

    /// <summary>The membership days that the player can still earn.</summary>
    public int DaysLeft(long uid) => Ladder(uid) is var ladder && Now < ladder.Expires ? tasks.Skip(ladder.Done).Sum(task => task.Days) : 0;

    void CountRound(long uid)
    {
        var ladder = Ladder(uid);
        if (Now < ladder.Begins || Now >= ladder.Expires || ladder.Done == tasks.Length)
            return;
        var finished = ++ladder.Rounds == tasks[ladder.Done].Rounds;
        if (finished)
        {
            memberships.Add(uid, tasks[ladder.Done].Days);
            ladder.Done++;
            ladder.Rounds = 0;
            ladder.Begins = Tomorrow;
        }
        ladders.Set(uid, ladder);
        gate.Find(uid).Send(Push(uid, finished));
    }

    /// <param name="present">Makes the client show the tasks on the round result and fill a task's bar. Only for a finished task.</param>
    PbMessage Push(long uid, bool present = false)
    {
        var ladder = Ladder(uid);
        var items = tasks.Select(task => new JsonObject { ["round"] = task.Rounds, ["awardNum"] = task.Days });
        return new()
        {
            PushDeskFestivalGameInfo = new()
            {
                TimeBegin = ladder.Begins,
                TimeExpire = ladder.Expires,
                // One base-100 digit for each task, the first task's the lowest.
                Value = tasks.Take(ladder.Done).Reverse().Aggregate(ladder.Rounds, (digits, task) => digits * 100 + task.Rounds),
                Cfg = new JsonObject { ["isopen"] = 1, ["items"] = new JsonArray([.. items]) }.ToJsonString(),
                State = present ? 1 : 0,
                SrcUid = uid,
            },
        };
    }

    /// <summary>Times are Unix seconds; <see cref="Rounds"/> counts for the first task that is not done, from <see cref="Begins"/> on.</summary>
    internal sealed class Progress
    {
        public long Begins,
            Expires;
        public int Done,
            Rounds;
    }
}

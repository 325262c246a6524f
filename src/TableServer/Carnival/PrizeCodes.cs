using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Carnival;

/// <summary>Checks prize codes and limits wrong attempts. No mini-program issues codes here, so a player's code is their user id.</summary>
sealed class PrizeCodes(Database database, Draws draws, Lottery lottery, TaskLadder tasks) : IFeature
{
    const int MostWrong = 10,
        BlockSeconds = 600;
    const int Blocked = 5209,
        BeforeDraw = 5217,
        WrongCode = 5219,
        NotEntered = 5222,
        NoPrize = 5223;

    readonly AccountState<Attempts> attempts = database.AccountState<Attempts>("carnival-codes");

    public void Register(Paths paths, Routes routes, Hooks hooks) => paths.On("vmr/festiva/app-my-award-current-records", Answer);

    /// <summary>Without a code this only reports the status; the client asks that way when the carnival opens.</summary>
    JsonObject Answer(WebRequest request)
    {
        if (!lottery.IsOpen)
            return Paths.Refuse(Lottery.NoCarnival);
        var uid = request.Uid;
        var period = draws.CurrentPeriod();
        var asksForStatus = request["sign_code"].Length == 0;
        var code = request["sign_code"].Trim();
        tasks.Begin(uid);
        draws.Enter(uid);
        var prize = draws.PrizesOf(period.Fid).Find(prize => prize.Uid == uid);
        var tried = attempts.Get(uid);
        // A block that would last longer than it can was set while the clock ran ahead.
        if (tried.Wrong >= MostWrong && (draws.Now >= tried.BlockedUntil || tried.BlockedUntil > draws.Now + BlockSeconds))
            tried = new();
        var outcome =
            asksForStatus ? 0
            : tried.Wrong >= MostWrong ? Blocked
            : draws.Now < period.DrawStart ? BeforeDraw
            : Check(uid, code, tried, prize);
        attempts.Set(uid, tried);
        return Paths.Ok(
            new JsonObject
            {
                ["err_code"] = outcome,
                ["err_num"] = tried.Wrong,
                ["err_rest"] = Math.Max(0, tried.BlockedUntil - draws.Now),
                [Lottery.News] = draws.HasNews(uid),
                ["my_records"] = prize is { Status: not PrizeStatus.Drawn } ? prize.ForWinner(period) : null,
            }
        );
    }

    /// <summary>Compares the code, and counts a wrong one in <paramref name="tried"/>. A right one makes the prize ready to be claimed.</summary>
    int Check(long uid, string code, Attempts tried, Prize? prize)
    {
        if (code != $"{uid}")
        {
            if (++tried.Wrong == MostWrong)
                tried.BlockedUntil = draws.Now + BlockSeconds;
            return WrongCode;
        }
        tried.Wrong = 0;
        draws.MarkInformed(uid);
        if (prize == null)
            return draws.TakesPart(uid) ? NoPrize : NotEntered;
        if (prize.Status == PrizeStatus.Drawn)
        {
            prize.Status = PrizeStatus.Checked;
            draws.Save(prize);
        }
        return 0;
    }

    internal sealed class Attempts
    {
        public int Wrong;
        public long BlockedUntil;
    }
}

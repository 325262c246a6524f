using System.Text.Json.Nodes;
using Lumora.TableServer.Accounts;

namespace Lumora.TableServer.Lobby;

/// <summary>Per-player counters for daily limits; they reset at midnight.</summary>
sealed class DailyCounters(AccountStore accounts, ServerLoop loop)
{
    /// <summary>Tells a player that a limit is reached.</summary>
    public const string UsedUp = "今天的次数已经用完，明天再来吧";

    public long Today => LocalDay.Of(loop.Now);

    public int Count(Account player, string what) =>
        player.Notes["today:" + what] is JsonObject note && (long)note["day"]! == Today ? (int)note["count"]! : 0;

    /// <summary>Increments the counter; returns false instead when the limit is reached.</summary>
    public bool Use(Account player, string what, int limit)
    {
        if (Count(player, what) >= limit)
            return false;
        Add(player, what);
        return true;
    }

    /// <summary>Undoes uses of today.</summary>
    public void TakeBack(Account player, string what, int times) => Add(player, what, -Math.Min(times, Count(player, what)));

    public void Add(Account player, string what, int times = 1) =>
        accounts.SetNote(player.Uid, "today:" + what, new JsonObject { ["day"] = Today, ["count"] = Count(player, what) + times });
}

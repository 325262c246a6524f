using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using Lumora.TableServer.Play;

namespace Lumora.TableServer.Web;

/// <summary>
/// Answers those who begin an encrypted connection, one after the other. That costs the server far more than it costs them to ask, and the
/// owner's game runs beside it. So strangers get half of one processor at most, and their networks take turns.
/// </summary>
sealed class Greetings : IDisposable
{
    /// <summary>In milliseconds; timers know hardly a shorter time.</summary>
    const int ShortestRest = 20;

    /// <summary>A thread of its own, since the others have thousands of connections to look after.</summary>
    readonly ThreadLoop thread = new(_ => { });
    readonly Inbox strangers,
        friends;

    /// <summary>From where friends have come to a table. They do not wait for strangers.</summary>
    readonly ConcurrentDictionary<string, bool> known = [];

    /// <summary>How long strangers have taken since the last rest.</summary>
    TimeSpan worked;

    public Greetings() => (strangers, friends) = (new(AfterRest), new(thread.Post));

    public void Dispose() => thread.Dispose();

    public void Know(Player player)
    {
        if (!player.IsRobot && IPAddress.TryParse(player.Ip, out var address))
            known[AddressLimits.NetworkOf(address)] = true;
    }

    /// <summary>Runs the work in its turn; completes when it is done.</summary>
    public Task Answer(IPAddress guest, Action work) =>
        known.ContainsKey(AddressLimits.NetworkOf(guest)) ? friends.Add(guest, work) : strangers.Add(guest, () => Measure(work));

    void Measure(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        worked += Stopwatch.GetElapsedTime(start);
    }

    /// <summary>Rests as long as it has worked.</summary>
    void AfterRest(Action work)
    {
        var rest = (int)worked.TotalMilliseconds;
        if (rest < ShortestRest)
            rest = 0;
        else
            worked = TimeSpan.Zero;
        thread.After(rest, work);
    }
}

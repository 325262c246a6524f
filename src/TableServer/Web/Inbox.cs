using System.Net;

namespace Lumora.TableServer.Web;

/// <summary>
/// The requests of guests that wait for the loop. Networks take turns, so that who asks without end keeps nobody waiting but his
/// neighbours, and timers never wait for more than one request.
/// </summary>
sealed class Inbox(ServerLoop loop)
{
    /// <summary>With so many waiting, every second turn of their network is the newest one's: who asks only now and then has to wait less.</summary>
    const int Crowd = 20;

    readonly Dictionary<string, LinkedList<Action>> waiting = [];

    /// <summary>The networks with requests, in the order of their turns.</summary>
    readonly Queue<string> networks = [];
    bool newest;

    /// <summary>Does the work on the loop; completes when it is done.</summary>
    public Task Add(IPAddress guest, Action work)
    {
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        var network = AddressLimits.NetworkOf(guest);
        lock (waiting)
        {
            if (networks.Count == 0)
                loop.Post(ServeNext);
            if (!waiting.TryGetValue(network, out var requests))
            {
                waiting.Add(network, requests = []);
                networks.Enqueue(network);
            }
            requests.AddLast(() =>
            {
                try
                {
                    work();
                }
                finally
                {
                    done.SetResult();
                }
            });
        }
        return done.Task;
    }

    void ServeNext()
    {
        Action work;
        lock (waiting)
        {
            var requests = waiting[networks.Peek()];
            newest = requests.Count > Crowd && !newest;
            work = (newest ? requests.Last : requests.First)!.Value;
            if (newest)
                requests.RemoveLast();
            else
                requests.RemoveFirst();
        }
        try
        {
            work();
        }
        finally
        {
            lock (waiting)
            {
                var network = networks.Dequeue();
                if (waiting[network].Count > 0)
                    networks.Enqueue(network);
                else
                    waiting.Remove(network);
                if (networks.Count > 0)
                    loop.Post(ServeNext);
            }
        }
    }
}

using System.Net;

namespace Lumora.TableServer.Web;

/// <summary>
/// The requests of guests that wait for the loop. Networks take turns, so that who asks without end keeps nobody waiting but his
/// neighbours, and timers never wait for more than one request.
/// </summary>
/// <param name="post">Has the loop do something when it is free.</param>
sealed class Inbox(Action<Action> post)
{
    readonly Dictionary<string, Requests> waiting = [];

    /// <summary>The networks with requests, in the order of their turns.</summary>
    readonly Queue<string> networks = [];

    /// <summary>Does the work on the loop; completes when it is done.</summary>
    public Task Add(IPAddress guest, Action work)
    {
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        var network = AddressLimits.NetworkOf(guest);
        lock (waiting)
        {
            if (networks.Count == 0)
                post(ServeNext);
            if (!waiting.TryGetValue(network, out var requests))
            {
                waiting.Add(network, requests = new());
                networks.Enqueue(network);
            }
            requests.Add(() =>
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
            work = waiting[networks.Peek()].TakeNext();
        try
        {
            work();
        }
        finally
        {
            lock (waiting)
            {
                var network = networks.Dequeue();
                if (waiting[network].Any)
                    networks.Enqueue(network);
                else
                    waiting.Remove(network);
                if (networks.Count > 0)
                    post(ServeNext);
            }
        }
    }

    /// <summary>The requests of one network.</summary>
    sealed class Requests
    {
        /// <summary>With so many waiting, every second turn is the newest one's: who asks only now and then has to wait less.</summary>
        const int Crowd = 20;

        readonly LinkedList<Action> all = [];
        bool newest;

        public bool Any => all.Count > 0;

        public void Add(Action request) => all.AddLast(request);

        public Action TakeNext()
        {
            newest = all.Count > Crowd && !newest;
            var next = newest ? all.Last! : all.First!;
            all.Remove(next);
            return next.Value;
        }
    }
}

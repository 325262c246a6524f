namespace Lumora.Client.Framework;

/// <summary>A timer's callback.</summary>
public delegate void Handler();
public delegate void Handler<in T1>(T1 a);
public delegate void Handler<in T1, in T2>(T1 a, T2 b);
public delegate void Handler<in T1, in T2, in T3>(T1 a, T2 b, T3 c);

/// <summary>
/// Delayed and repeated calls that belong to no component and run until they are cleared, in milliseconds or in ticks. For a delay
/// that shall end with its component use <see cref="Component.InvokeLater"/>. A timer is known by its callback alone: registering one
/// again adds a second timer, <see cref="clearTimer(Handler)"/> ends the earliest.
/// </summary>
public sealed class TimerManager : Singleton<TimerManager>, IAnimatable
{
    readonly List<TimerHandler> _pool = [],
        _handlers = [];
    int _currFrame,
        walk;

    /// <summary>Current time in milliseconds; constant within a frame.</summary>
    public long currentTime => (long)(Stage.Current.Clock.RealTime * 1000);

    public int Count => _handlers.Count;

    public void doOnce(int delay, Handler method) => create(false, false, delay, method, Call0, []);

    /// <summary>Calls back once or, in spite of the name, again and again if <paramref name="repeat"/> is set.</summary>
    public void doOnce(bool repeat, int delay, Handler method) => create(false, repeat, delay, method, Call0, []);

    public void doLoop(int delay, Handler method) => create(false, true, delay, method, Call0, []);

    /// <summary>As <see cref="doLoop(int, Handler)"/>, in place of the timer that the callback may have: for what can open again.</summary>
    public void RestartLoop(int delay, Handler method)
    {
        clear(method);
        doLoop(delay, method);
    }

    [CalledByPatches]
    public void doFrameOnce(int delay, Handler method) => create(true, false, delay, method, Call0, []);

    [CalledByPatches]
    public void doFrameLoop(int delay, Handler method) => create(true, true, delay, method, Call0, []);

    public void doOnce<T1>(int delay, Handler<T1> method, params object?[] args) => create(false, false, delay, method, Call1<T1>, args);

    public void doLoop<T1>(int delay, Handler<T1> method, params object?[] args) => create(false, true, delay, method, Call1<T1>, args);

    [CalledByPatches]
    public void doFrameOnce<T1>(int delay, Handler<T1> method, params object?[] args) =>
        create(true, false, delay, method, Call1<T1>, args);

    [CalledByPatches]
    public void doFrameLoop<T1>(int delay, Handler<T1> method, params object?[] args) => create(true, true, delay, method, Call1<T1>, args);

    public void doOnce<T1, T2>(int delay, Handler<T1, T2> method, params object?[] args) =>
        create(false, false, delay, method, Call2<T1, T2>, args);

    public void doLoop<T1, T2>(int delay, Handler<T1, T2> method, params object?[] args) =>
        create(false, true, delay, method, Call2<T1, T2>, args);

    [CalledByPatches]
    public void doFrameOnce<T1, T2>(int delay, Handler<T1, T2> method, params object?[] args) =>
        create(true, false, delay, method, Call2<T1, T2>, args);

    [CalledByPatches]
    public void doFrameLoop<T1, T2>(int delay, Handler<T1, T2> method, params object?[] args) =>
        create(true, true, delay, method, Call2<T1, T2>, args);

    public void doOnce<T1, T2, T3>(int delay, Handler<T1, T2, T3> method, params object?[] args) =>
        create(false, false, delay, method, Call3<T1, T2, T3>, args);

    public void doLoop<T1, T2, T3>(int delay, Handler<T1, T2, T3> method, params object?[] args) =>
        create(false, true, delay, method, Call3<T1, T2, T3>, args);

    [CalledByPatches]
    public void doFrameOnce<T1, T2, T3>(int delay, Handler<T1, T2, T3> method, params object?[] args) =>
        create(true, false, delay, method, Call3<T1, T2, T3>, args);

    [CalledByPatches]
    public void doFrameLoop<T1, T2, T3>(int delay, Handler<T1, T2, T3> method, params object?[] args) =>
        create(true, true, delay, method, Call3<T1, T2, T3>, args);

    public void clearTimer(Handler method) => clear(method);

    public void clearTimer<T1>(Handler<T1> method) => clear(method);

    public void clearTimer<T1, T2>(Handler<T1, T2> method) => clear(method);

    public void clearTimer<T1, T2, T3>(Handler<T1, T2, T3> method) => clear(method);

    [CalledByPatches]
    public void clearAllTimer()
    {
        while (_handlers.Count > 0)
            removeAt(0);
    }

    /// <summary>The main controller calls it once a frame. A callback that throws ends the tick; the rest follows with the next.</summary>
    public void AdvanceTime()
    {
        _currFrame++;
        for (walk = 0; walk < _handlers.Count; walk++)
        {
            var handler = _handlers[walk];
            var now = handler.inTicks ? _currFrame : currentTime;
            if (now < handler.exeTime)
                continue;
            if (!handler.repeat)
            {
                var (call, method, args) = (handler.call, handler.method!, handler.args);
                removeAt(walk);
                call(method, args);
                continue;
            }
            // A callback that clears its own timer returns the record to the pool, so check that it is still active before each
            // call.
            var life = handler.life;
            while (handler.life == life && now >= handler.exeTime)
            {
                handler.exeTime += handler.delay;
                handler.call(handler.method!, handler.args);
            }
        }
    }

    void create(bool inTicks, bool repeat, int delay, Delegate? method, Action<Delegate, object?[]> call, object?[] args)
    {
        if (method == null)
            return;
        if (delay < 1)
        {
            call(method, args);
            return;
        }
        TimerHandler handler;
        if (_pool.Count == 0)
            handler = new();
        else
        {
            handler = _pool[^1];
            _pool.RemoveAt(_pool.Count - 1);
        }
        handler.method = method;
        handler.args = args;
        handler.call = call;
        handler.delay = delay;
        handler.inTicks = inTicks;
        handler.repeat = repeat;
        handler.exeTime = (inTicks ? _currFrame : currentTime) + delay;
        _handlers.Add(handler);
    }

    void clear(Delegate method)
    {
        for (var i = 0; i < _handlers.Count; i++)
            if (_handlers[i].method!.Equals(method))
            {
                removeAt(i);
                return;
            }
    }

    void removeAt(int index)
    {
        var handler = _handlers[index];
        _handlers.RemoveAt(index);
        handler.method = null;
        handler.args = [];
        handler.life++;
        _pool.Add(handler);
        if (index <= walk)
            walk--;
    }

    static void Call0(Delegate method, object?[] _) => ((Handler)method)();

    static void Call1<T1>(Delegate method, object?[] a) => ((Handler<T1>)method)((T1)a[0]!);

    static void Call2<T1, T2>(Delegate method, object?[] a) => ((Handler<T1, T2>)method)((T1)a[0]!, (T2)a[1]!);

    static void Call3<T1, T2, T3>(Delegate method, object?[] a) => ((Handler<T1, T2, T3>)method)((T1)a[0]!, (T2)a[1]!, (T3)a[2]!);

    sealed class TimerHandler
    {
        public int delay,
            life;
        public bool repeat,
            inTicks;
        public long exeTime;
        public Delegate? method;
        public object?[] args = [];
        public Action<Delegate, object?[]> call = Call0;
    }
}

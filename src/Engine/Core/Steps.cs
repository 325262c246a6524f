/*
 * Keeps three ordered sets of components, which Stage.Frame runs in turn: starts, frames, then
 * late frames. A component is added when it begins running and removed when it stops; WantsOf
 * finds by reflection which sets it joins. The started set remembers whose OnStart was called, so
 * disabling and enabling does not repeat it, until Forget drops the component at its destruction.
 */
using System.Reflection;

namespace Lumora.Engine;

/// <summary>Calls the start and frame hooks of running components. Components that override none are not tracked.</summary>
sealed class Steps
{
    [Flags]
    enum Wants
    {
        None = 0,
        Start = 1,
        Frame = 2,
        LateFrame = 4,
    }

    /// <summary>
    /// Static, so stages on different threads share it; hence the lock in WantsOf.
    /// </summary>
    static readonly Dictionary<Type, Wants> wantsByType = [];
    readonly HashSet<Component> started = [];
    readonly OrderedSet starting = new(),
        frames = new(),
        lateFrames = new();

    readonly Action<Component> start;

    /// <summary>
    /// Keeping one delegate spares RunStarts from allocating a new one each frame.
    /// </summary>
    public Steps() => start = Start;

    public void Add(Component component)
    {
        var wants = WantsOf(component.GetType());
        if ((wants & Wants.Start) != 0 && !started.Contains(component))
            starting.Add(component);
        if ((wants & Wants.Frame) != 0)
            frames.Add(component);
        if ((wants & Wants.LateFrame) != 0)
            lateFrames.Add(component);
    }

    public void Remove(Component component)
    {
        starting.Remove(component);
        frames.Remove(component);
        lateFrames.Remove(component);
    }

    /// <summary>Drops a destroyed component.</summary>
    public void Forget(Component component) => started.Remove(component);

    /// <summary>Runs pending start hooks, including those of components that another start hook activates.</summary>
    public void RunStarts()
    {
        do starting.Run(start);
        while (starting.Count > 0);
    }

    void Start(Component component)
    {
        // Both changes precede the hook: left in the set, the component would keep RunStarts
        // looping, and a disable and enable inside OnStart would queue it again.
        starting.Remove(component);
        started.Add(component);
        component.RunStart();
    }

    public void RunFrames() => frames.Run(static c => c.RunFrame());

    public void RunLateFrames() => lateFrames.Run(static c => c.RunLateFrame());

    static Wants WantsOf(Type type)
    {
        lock (wantsByType)
        {
            if (wantsByType.TryGetValue(type, out var wants))
                return wants;
            if (Overrides(type, "OnStart"))
                wants |= Wants.Start;
            if (Overrides(type, "OnFrame"))
                wants |= Wants.Frame;
            if (Overrides(type, "OnLateFrame"))
                wants |= Wants.LateFrame;
            return wantsByType[type] = wants;
        }
    }

    /// <summary>
    /// GetMethod finds the most derived override, so Component is the declaring type only if
    /// nothing overrides the hook.
    /// </summary>
    static bool Overrides(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);

    /// <summary>A set in insertion order that may change during iteration; items added meanwhile are visited next frame.</summary>
    sealed class OrderedSet
    {
        readonly List<Component?> items = [];
        readonly Dictionary<Component, int> places = [];
        bool holes;

        public int Count => places.Count;

        public void Add(Component component)
        {
            if (places.TryAdd(component, items.Count))
                items.Add(component);
        }

        public void Remove(Component component)
        {
            if (!places.Remove(component, out var place))
                return;
            // A null keeps the later indices valid, so a Run in progress neither skips nor repeats
            // an item.
            items[place] = null;
            holes = true;
        }

        public void Run(Action<Component> step)
        {
            Close();
            var count = items.Count;
            for (var i = 0; i < count; i++)
                if (items[i] is { } component)
                    step(component);
        }

        /// <summary>Closes the holes of all removed items at once, since each takes a walk over the others.</summary>
        void Close()
        {
            if (!holes)
                return;
            holes = false;
            // Removing B from A, B, C leaves A, null, C; closing gives A, C and moves C's place
            // from 2 to 1.
            items.RemoveAll(static item => item == null);
            for (var i = 0; i < items.Count; i++)
                places[items[i]!] = i;
        }
    }
}

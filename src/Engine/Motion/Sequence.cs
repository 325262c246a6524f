namespace Lumora.Engine;

/// <summary>
/// A timeline of tweens, delays and callbacks. It starts at the next tween update, so callers can still add to it.
/// A long frame skips no callback and keeps their order.
/// </summary>
public sealed class Sequence
{
    readonly List<Item> items = [];
    float length,
        lastStart,
        time;
    int loops = 1;
    Ease? overall;

    /// <summary>All items before this one have ended.</summary>
    int next;

    readonly Stage stage;

    internal Sequence(Stage stage) => this.stage = stage;

    /// <summary>Still to run or running; false once it has ended or was killed.</summary>
    public bool IsActive { get; private set; } = true;

    public bool Paused { get; private set; }

    /// <summary>The sequence stops, without further callbacks, when this component is destroyed.</summary>
    public Component? Owner { get; set; }

    public float Length => length;

    public Sequence Append(Tween tween)
    {
        lastStart = length;
        items.Add(new(lastStart, tween));
        length += tween.Length;
        return this;
    }

    /// <summary>Adds a tween that runs in parallel with the item added last.</summary>
    public Sequence Join(Tween tween)
    {
        items.Add(new(lastStart, tween));
        length = MathF.Max(length, lastStart + tween.Length);
        return this;
    }

    public Sequence AppendInterval(float seconds)
    {
        lastStart = length;
        length += seconds;
        return this;
    }

    public Sequence AppendCallback(Action work)
    {
        lastStart = length;
        items.Add(new(length, call: work));
        return this;
    }

    /// <summary>Adds a change of the looks without duration, such as hiding an object. <see cref="Complete"/> makes it too.</summary>
    public Sequence Set(Action change)
    {
        AppendCallback(change);
        items[^1].IsChange = true;
        return this;
    }

    /// <summary>Repeats the sequence; a negative count repeats it forever.</summary>
    public Sequence Loop(int times = -1)
    {
        loops = times;
        return this;
    }

    /// <summary>Applies one easing function to the whole sequence.</summary>
    public Sequence With(Ease ease)
    {
        overall = ease;
        return this;
    }

    public Sequence Pause()
    {
        Paused = true;
        return this;
    }

    public Sequence Play()
    {
        Paused = false;
        return this;
    }

    /// <summary>Stops where it is, for another animation to go on from there. Nothing later is called.</summary>
    public void Kill() => IsActive = false;

    /// <summary>Ends now and leaves everything as at the end. Callbacks are not called.</summary>
    public void Complete()
    {
        if (!IsActive)
            return;
        IsActive = false;
        foreach (var item in items.Where(item => !item.Ended))
            if (item.IsChange)
                Call(item.Call!);
            else if (item.Tween is { TargetGone: false } tween)
                tween.Apply(tween.Length);
        stage.MarkChanged();
    }

    internal void Step(float seconds)
    {
        if (!IsActive || Paused)
            return;
        if (Owner != null && !Owner.IsAlive() || IsAbandoned())
        {
            IsActive = false;
            return;
        }
        time += seconds;
        while (IsActive)
        {
            var at = overall == null || length == 0 ? time : overall(Math.Clamp(time / length, 0, 1)) * length;
            RunUpTo(at, time >= length);
            if (!IsActive || time < length)
                return;
            var isLastPass = loops > 0 && --loops == 0;
            if (isLastPass || length <= 0) // one without a length would repeat within this frame for ever
            {
                IsActive = false;
                return;
            }
            time -= length;
            next = 0;
            foreach (var item in items)
            {
                item.Ended = false;
                item.Tween?.Rewind();
            }
        }
    }

    /// <summary>
    /// True when all tween targets are destroyed. Pending callbacks keep the sequence alive, unless it loops forever:
    /// that would keep the old scene in memory.
    /// </summary>
    bool IsAbandoned()
    {
        var moves = false;
        foreach (var item in items)
        {
            if (item.Tween is { } tween)
            {
                if (!tween.TargetGone)
                    return false;
                moves = true;
            }
            else if (loops >= 0)
                return false;
        }
        return moves;
    }

    void RunUpTo(float at, bool whole)
    {
        var moved = false;
        // Items are ordered by start time; a joined item starts with the one before it.
        for (var i = next; i < items.Count && IsActive; i++)
        {
            var item = items[i];
            if (item.Start > at && !whole)
                break;
            if (item.Ended)
            {
                if (i == next)
                    next++;
                continue;
            }
            if (item.Tween is { } tween)
            {
                if (tween.TargetGone)
                {
                    item.Ended = true;
                    continue;
                }
                tween.Apply(whole ? tween.Length : at - item.Start);
                moved = true;
                item.Ended = whole || at >= item.Start + tween.Length;
            }
            else
            {
                item.Ended = true;
                Call(item.Call!);
            }
        }
        if (moved)
            stage.MarkChanged(); // only tweens need a redraw, delays do not
    }

    void Call(Action work)
    {
        try
        {
            work();
        }
        catch (Exception e)
        {
            stage.Log.Error($"A sequence's call {work.Method.Name} failed: {e}");
        }
    }

    sealed class Item(float start, Tween? tween = null, Action? call = null)
    {
        public float Start { get; } = start;
        public Tween? Tween { get; } = tween;
        public Action? Call { get; } = call;

        /// <summary>The call only changes the looks.</summary>
        public bool IsChange { get; set; }
        public bool Ended { get; set; }
    }
}

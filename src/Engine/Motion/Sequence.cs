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
    int next;

    internal Sequence() { }

    /// <summary>Still to run or running; false once it has ended or was killed.</summary>
    public bool IsActive { get; private set; } = true;

    public bool Paused { get; private set; }

    /// <summary>The sequence stops, without further callbacks, when this component is destroyed.</summary>
    public Component? Owner { get; set; }

    public float Length => length;

    public Sequence Append(Tween tween)
    {
        lastStart = length;
        items.Add(new(lastStart, tween, null));
        length += tween.Length;
        return this;
    }

    /// <summary>Adds a tween that runs in parallel with the item added last.</summary>
    public Sequence Join(Tween tween)
    {
        items.Add(new(lastStart, tween, null));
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
        items.Add(new(length, null, work));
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

    /// <summary>Stops where it is; nothing later is called.</summary>
    public void Kill() => IsActive = false;

    internal void Step(float seconds, Stage stage)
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
            RunUpTo(at, time >= length, stage);
            if (!IsActive || time < length)
                return;
            if (loops > 0 && --loops == 0)
            {
                IsActive = false;
                return;
            }
            if (length <= 0)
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

    void RunUpTo(float at, bool whole, Stage stage)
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
                try
                {
                    item.Call!();
                }
                catch (Exception e)
                {
                    stage.Log.Error($"A sequence's call {item.Call!.Method.Name} failed: {e}");
                }
            }
        }
        if (moved)
            stage.MarkChanged(); // only tweens need a redraw, delays do not
    }

    sealed class Item(float start, Tween? tween, Action? call)
    {
        public float Start { get; } = start;
        public Tween? Tween { get; } = tween;
        public Action? Call { get; } = call;
        public bool Ended { get; set; }
    }
}

/// <summary>Runs the stage's sequences.</summary>
public sealed class Tweens(Stage stage)
{
    readonly List<Sequence> sequences = [];

    public int Count => sequences.Count;

    public Sequence Sequence()
    {
        var made = new Sequence();
        sequences.Add(made);
        return made;
    }

    /// <summary>Plays a single tween.</summary>
    public Sequence Play(Tween tween) => Sequence().Append(tween);

    internal void Step(float seconds)
    {
        var ended = false;
        for (int i = 0, count = sequences.Count; i < count; i++)
        {
            sequences[i].Step(seconds, stage);
            ended |= !sequences[i].IsActive;
        }
        if (ended)
            sequences.RemoveAll(static s => !s.IsActive);
    }
}

namespace Lumora.Engine.Ui;

/// <summary>A widget event; templates bind handlers by name. A listener's exception is logged and the others still run.</summary>
public abstract class UiEventBase
{
    readonly List<Delegate> listeners = [];

    /// <summary>Type of the event's argument, or null when it has none.</summary>
    public abstract Type? ArgumentType { get; }

    public int ListenerCount => listeners.Count;

    public void AddListener(Action listener) => listeners.Add(listener);

    public void RemoveListener(Action listener) => listeners.Remove(listener);

    public void RemoveAllListeners() => listeners.Clear();

    protected void Add(Delegate listener) => listeners.Add(listener);

    protected void Remove(Delegate listener) => listeners.Remove(listener);

    protected void Tell<T>(T value)
    {
        // Listeners may come and go meanwhile: who comes waits for the next time, who goes makes nobody miss this one.
        var count = listeners.Count;
        for (var i = 0; i < count; i++)
        {
            var listener = listeners[i];
            try
            {
                if (listener is Action<T> full)
                    full(value);
                else
                    ((Action)listener)();
            }
            catch (Exception e)
            {
                Stage.Current.Log.Error($"The handler {listener.Method.DeclaringType?.Name}.{listener.Method.Name} failed: {e}");
            }
            count = Math.Min(count, listeners.Count);
            if (i >= count || listeners[i] != listener)
                i--;
        }
    }
}

/// <inheritdoc/>
public sealed class UiEvent : UiEventBase
{
    public override Type? ArgumentType => null;

    public void Invoke() => Tell(0);
}

/// <inheritdoc/>
public sealed class UiEvent<T> : UiEventBase
{
    public override Type? ArgumentType => typeof(T);

    public void AddListener(Action<T> listener) => Add(listener);

    public void RemoveListener(Action<T> listener) => Remove(listener);

    public void Invoke(T value) => Tell(value);
}

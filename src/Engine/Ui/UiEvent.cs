namespace Lumora.Engine.Ui;

/// <summary>A widget event; templates bind handlers by name. A listener's exception is logged and the others still run.</summary>
public abstract class UiEventBase
{
    readonly List<Delegate> listeners = [];

    public void AddListener(Action listener) => listeners.Add(listener);

    public void RemoveListener(Action listener) => listeners.Remove(listener);

    public void RemoveAllListeners() => listeners.Clear();

    protected void Add(Delegate listener) => listeners.Add(listener);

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
    public void Invoke() => Tell(0);
}

/// <inheritdoc/>
public sealed class UiEvent<T> : UiEventBase
{
    public void AddListener(Action<T> listener) => Add(listener);

    public void Invoke(T value) => Tell(value);
}

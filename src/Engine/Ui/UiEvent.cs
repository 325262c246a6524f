namespace Lumora.Engine.Ui;

/// <summary>Something a widget tells. Templates bind handlers to it by name. A listener that fails is logged; the others still hear.</summary>
public abstract class UiEventBase
{
    readonly List<Delegate> listeners = [];

    /// <summary>What listeners may take, or null when the event carries nothing.</summary>
    public abstract Type? ArgumentType { get; }

    public int ListenerCount => listeners.Count;

    public void AddListener(Action listener) => listeners.Add(listener);
    public void RemoveListener(Action listener) => listeners.Remove(listener);
    public void RemoveAllListeners() => listeners.Clear();

    protected void Add(Delegate listener) => listeners.Add(listener);
    protected void Remove(Delegate listener) => listeners.Remove(listener);

    protected void Tell<T>(T value)
    {
        // Backwards over a shrinking list would change the order, so removed ones are looked for instead.
        for (var i = 0; i < listeners.Count; i++)
        {
            var listener = listeners[i];
            try
            {
                if (listener is Action<T> full) full(value);
                else ((Action)listener)();
            }
            catch (Exception e) { Stage.Current.Log.Error($"The handler {listener.Method.DeclaringType?.Name}.{listener.Method.Name} failed: {e}"); }
            if (i < listeners.Count && listeners[i] != listener) i--;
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

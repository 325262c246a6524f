/*
 * Keeps returned objects on a stack so that callers can reuse them. Pop creates an object only
 * when the stack is empty, and ClearPool leaves the pool usable. Objects in use are not tracked,
 * so their holder must push them back.
 */
namespace Lumora.Client.Framework;

/// <summary>Reusable objects; the last one returned is the first one handed out.</summary>
public sealed class ObjectPool<T>(
    int initialBufferSize,
    Action<T>? resetAction = null,
    Func<T>? createAction = null,
    Action<T>? destroyAction = null
)
    where T : class
{
    readonly Stack<T> objectStack = new(initialBufferSize);

    public int Count => objectStack.Count;

    /// <summary>
    /// Without a createAction, T needs a public parameterless constructor, or an empty pool throws
    /// here.
    /// </summary>
    public T Pop() =>
        objectStack.TryPop(out var free) ? free
        : createAction != null ? createAction()
        : Activator.CreateInstance<T>();

    public void Push(T obj)
    {
        if (Log.IsShowDebug())
            foreach (var held in objectStack)
                if (ReferenceEquals(held, obj))
                    Log.Debug($"ObjectPool same obj hash Code {obj.GetHashCode()}");
        objectStack.Push(obj);
        // Reset runs on return, not in Pop, so a newly created object reaches its user without it.
        resetAction?.Invoke(obj);
        Log.Debug($"ObjectPool push {objectStack.Count}");
    }

    public void ClearPool()
    {
        Log.Debug("ObjectPool clear pool");
        if (destroyAction == null)
        {
            objectStack.Clear();
            return;
        }
        while (objectStack.TryPop(out var free))
            destroyAction(free);
    }
}

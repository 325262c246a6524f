namespace Lumora.Client.Framework;

/// <summary>
/// Base of a singleton that is a component. It is taken from the scene, or created on an object that survives scene changes.
/// Once destroyed it is never made again: <see cref="Instance"/> then returns the destroyed component (check with
/// <see cref="Living.IsAlive(Component?)"/>), so code that runs at shutdown needs no null checks.
/// </summary>
public abstract class MonoSingleton<T> : Component
    where T : MonoSingleton<T>, new()
{
    Dictionary<float, object>? waitForSecondsDic;

    public static T Instance
    {
        get
        {
            var slot = Stage.Current.Single<Slot>();
            return slot.Value ??= Stage.Current.FindComponents<T>().FirstOrDefault() ?? Create(slot);
        }
    }

    /// <summary>Called at start-up for the managers that need it.</summary>
    public virtual void Init() { }

    /// <summary>Returns a cached delay to yield from a coroutine.</summary>
    public object GetWaitForSeconds(float seconds)
    {
        waitForSecondsDic ??= [];
        return waitForSecondsDic.TryGetValue(seconds, out var wait) ? wait : waitForSecondsDic[seconds] = Wait.Seconds(seconds);
    }

    protected override void OnDestroy() => Stage.Single<Slot>().Value ??= (T)this;

    static T Create(Slot slot)
    {
        var home = new SceneObject(typeof(T).Name);
        home.KeepOnLoad();
        // The creation hook may already ask for the instance: it then finds this one in the scene.
        return slot.Value = home.AddComponent<T>();
    }

    sealed class Slot
    {
        public T? Value;
    }
}

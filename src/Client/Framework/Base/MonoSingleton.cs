namespace Lumora.Client.Framework;

/// <summary>
/// A service that is a component: the one found in the scene, or a new one on an object that outlives scenes.
/// Once destroyed it is never made again: <see cref="Instance"/> then answers the ended component, which
/// <see cref="Living.IsAlive(Component?)"/> tells, so that the last hooks of a closing game need no null tests.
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
            return slot.Value ?? (slot.Value = Stage.Current.FindComponents<T>().FirstOrDefault()) ?? Create(slot);
        }
    }

    /// <summary>Start-up calls it on the managers that need it.</summary>
    public virtual void Init() { }

    /// <summary>The same delay object for the same duration.</summary>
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

namespace Lumora.Client.Framework;

/// <summary>Base of a service with one instance per game: created on first use, dropped with the stage.</summary>
public abstract class Singleton<T>
    where T : Singleton<T>, new()
{
    public static T Instance => Stage.Current.Single<Slot>().Value ??= new T();

    /// <summary>Forgets the object; the next <see cref="Instance"/> is a new one.</summary>
    public static void ClearInstance() => Stage.Current.Single<Slot>().Value = null;

    sealed class Slot
    {
        public T? Value;
    }
}

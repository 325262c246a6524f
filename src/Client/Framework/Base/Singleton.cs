namespace Lumora.Client.Framework;

/// <summary>A plain service that exists once a game: created on first use, gone with its stage.</summary>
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

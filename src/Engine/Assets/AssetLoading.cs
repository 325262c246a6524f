namespace Lumora.Engine;

/// <summary>An asset that is being loaded; the result is null when it does not exist.</summary>
public sealed class AssetLoading<T> : IOperation
    where T : class
{
    public bool Done { get; private set; }
    public T? Asset { get; private set; }

    internal void End(T? asset)
    {
        Asset = asset;
        Done = true;
    }
}

namespace Lumora.Engine.Platform;

/// <summary>
/// The platform services that the engine needs. The desktop program provides the real ones; tests use <see cref="HeadlessHost"/>.
/// </summary>
public abstract class Host : IDisposable
{
    public abstract ILogSink Log { get; }
    public abstract IInput Input { get; }
    public abstract IAudioDevice Audio { get; }
    public abstract IScreen Screen { get; }
    public abstract ISystem System { get; }

    /// <summary>The game's own files, read only.</summary>
    public abstract string AssetsFolder { get; }

    /// <summary>The player's data folder; each profile has its own.</summary>
    public abstract string DataFolder { get; }

    /// <summary>Where pictures are saved for the player to find.</summary>
    public virtual string PicturesFolder => DataFolder;

    public virtual void Dispose() { }
}

using SkiaSharp;

namespace Lumora.Engine.Platform;

/// <summary>
/// Everything the engine asks of the machine. The desktop program brings the real one; tests bring
/// <see cref="HeadlessHost"/>, in which each part can be set and read by hand.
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

    /// <summary>The player's data; one folder a profile.</summary>
    public abstract string DataFolder { get; }

    /// <summary>Where pictures are saved for the player to find.</summary>
    public virtual string PicturesFolder => DataFolder;

    public virtual void Dispose() { }
}

public interface IScreen
{
    /// <summary>Size of the drawing surface in pixels.</summary>
    int Width { get; }
    int Height { get; }
    int RefreshRate { get; }

    /// <summary>Dots per inch; 0 when the screen does not tell its size.</summary>
    float Dpi => 0;
    GraphicsDevice Graphics => new();
    FrameTiming LastFrame => default;

    /// <summary>Fills the whole screen with a picture of so many pixels.</summary>
    void SetResolution(int width, int height);

    /// <summary>Frames a second to aim for; 0 leaves it to the screen.</summary>
    int TargetFrameRate { get; set; }

    /// <summary>Keeps the screen from blanking while the game has the focus.</summary>
    bool KeepAwake { get; set; }

    /// <summary>What the player sees now, the solid world included; null where nothing is shown.</summary>
    SKImage? Photograph() => null;
}

public interface ISystem
{
    string Clipboard { get; set; }
    bool NetworkReachable { get; }

    /// <summary>The connection is a mobile data one, not a local network.</summary>
    bool OnMobileData { get; }

    /// <summary>0 to 1, or below 0 where there is no battery.</summary>
    float Battery { get; }
    bool Charging { get; }
    string Model { get; }
    string Processor => "";
    int ProcessorMegahertz => 0;
    string OperatingSystem { get; }
    bool Focused { get; }

    /// <summary>The window is minimised.</summary>
    bool Paused { get; }
    void OpenUrl(string url);
    void Quit();
    DateTimeOffset Now { get; }
}

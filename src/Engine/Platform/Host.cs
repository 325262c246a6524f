using SkiaSharp;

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

    /// <summary>Switches to full screen at this resolution.</summary>
    void SetResolution(int width, int height);

    /// <summary>Target frames per second; 0 follows the screen's refresh rate.</summary>
    int TargetFrameRate { get; set; }

    /// <summary>Keeps the screen from blanking while the player watches the game.</summary>
    bool KeepAwake { get; set; }

    /// <summary>A screenshot of the current frame, including the 3D scene; null when there is no screen.</summary>
    SKImage? Photograph() => null;
}

public interface ISystem
{
    /// <summary>Copies a text for other programs.</summary>
    string Clipboard { set; }

    /// <summary>
    /// Hands over the text that the player has copied, or an empty one. It may come some frames later: another program has to give it.
    /// </summary>
    void ReadClipboard(Action<string> read);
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

    /// <summary>Nothing of the window can be seen; the game runs on.</summary>
    bool Minimised { get; }
    void OpenUrl(string url);
    void Quit();

    /// <summary>Ends the game and starts it again.</summary>
    void Restart();
    DateTimeOffset Now { get; }
}

using System.Numerics;

namespace Lumora.Engine.Platform;

/// <summary>A host without a window, GPU or audio. Tests and screenshot tools set its state and read the calls it recorded.</summary>
public sealed class HeadlessHost(string assetsFolder, string dataFolder, ILogSink? log = null) : Host
{
    public override ILogSink Log { get; } = log ?? new LogList();
    public override HeadlessInput Input { get; } = new();
    public override HeadlessAudio Audio { get; } = new();
    public override HeadlessScreen Screen { get; } = new();
    public override HeadlessSystem System { get; } = new();
    public override string AssetsFolder { get; } = assetsFolder;
    public override string DataFolder { get; } = dataFolder;
}

public sealed class LogList : ILogSink
{
    public List<(LogLevel Level, string Text)> Lines { get; } = [];
    public IEnumerable<string> Errors => Lines.Where(l => l.Level == LogLevel.Error).Select(l => l.Text);

    public void Write(LogLevel level, string text) => Lines.Add((level, text));
}

public sealed class HeadlessScreen : IScreen
{
    public int Width { get; set; } = 1280;
    public int Height { get; set; } = 720;
    public int RefreshRate => 60;
    public int TargetFrameRate { get; set; }
    public bool KeepAwake { get; set; }
    public float Dpi { get; set; }
    public GraphicsDevice Graphics { get; set; } = new();
    public FrameTiming LastFrame { get; set; }

    public void SetResolution(int width, int height) => (Width, Height) = (width, height);
}

public sealed class HeadlessAudio : IAudioDevice
{
    /// <summary>The running track, or empty.</summary>
    public string Music { get; private set; } = "";
    public List<string> Sounds { get; } = [];
    public List<(short[] Samples, int Rate)> Voices { get; } = [];

    public void PlayMusic(string file) => Music = file;

    public void StopMusic() => Music = "";

    public void PlaySound(string file, float pitch = 1) => Sounds.Add(file);

    /// <summary>Whether the last voice message may still be playing: nobody has stopped it.</summary>
    public bool IsSpeaking { get; private set; }

    public void PlayVoice(short[] samples, int rate)
    {
        Voices.Add((samples, rate));
        IsSpeaking = true;
    }

    public void StopVoice() => IsSpeaking = false;

    public void Step() { }
}

public sealed class HeadlessSystem : ISystem
{
    public string Clipboard { get; set; } = "";

    public void ReadClipboard(Action<string> read) => read(Clipboard);

    public bool NetworkReachable { get; set; } = true;
    public bool OnMobileData { get; set; }
    public float Battery { get; set; } = 1;
    public bool Charging { get; set; }
    public string Model { get; set; } = "headless";
    public string OperatingSystem => "headless";
    public bool Focused { get; set; } = true;
    public bool Minimised { get; set; }
    public List<string> OpenedUrls { get; } = [];
    public bool HasQuit { get; private set; }
    public bool HasRestarted { get; private set; }
    public DateTimeOffset Now { get; set; } = new(2026, 1, 5, 12, 0, 0, TimeSpan.Zero);

    public void OpenUrl(string url) => OpenedUrls.Add(url);

    public void Quit() => HasQuit = true;

    public void Restart() => HasQuit = HasRestarted = true;
}

/// <summary>Simulated pointer and keyboard. Queued input arrives with the next frame, one press or release per frame.</summary>
public sealed class HeadlessInput : IInput
{
    readonly Queue<Action> queued = new();
    readonly PrimaryButton button = new();
    readonly List<Key> keys = [];
    readonly HashSet<Key> held = [];
    bool isPressed;

    public Vector2 Pointer { get; private set; }
    public bool PrimaryDown => button.Down;
    public bool PrimaryHeld => button.Held;
    public bool PrimaryUp => button.Up;
    public Vector2 Wheel { get; private set; }
    public IReadOnlyList<Touch> Touches => button.Touches;
    public IReadOnlyList<Key> Keys => keys;
    public string Typed { get; private set; } = "";

    public bool Held(Key key) => held.Contains(key);

    public bool Idle => queued.Count == 0;

    public void MoveTo(Vector2 pixels) => queued.Enqueue(() => Pointer = pixels);

    public void Press() => queued.Enqueue(() => isPressed = true);

    public void Release() => queued.Enqueue(() => isPressed = false);

    public void Scroll(float steps, float left = 0) => queued.Enqueue(() => Wheel = new(left, steps));

    public void Type(string text) => queued.Enqueue(() => Typed = text);

    public void Strike(Key key) => queued.Enqueue(() => keys.Add(key));

    public void Hold(Key key, bool down) =>
        queued.Enqueue(() =>
        {
            if (down)
                held.Add(key);
            else
                held.Remove(key);
        });

    public void Poll()
    {
        (Wheel, Typed) = (default, "");
        keys.Clear();
        if (queued.TryDequeue(out var next))
            next();
        button.Update(isPressed, Pointer);
    }

    public void IgnorePress() => button.IgnorePress();
}

using Lumora.Engine.Art;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>
/// Plays a figure (a sprite animation) at its object's pivot. Each completed pass raises an event with the clip's name, even when the art
/// is missing, so that waiting code continues.
/// </summary>
public class Figure : Graphic, IEffect
{
    /// <summary>The seconds that a clip without art lasts.</summary>
    const float MissingLength = 0.5f;

    /// <summary>How far a figure may draw beyond its object, in design units.</summary>
    const float Widest = 900;

    readonly Queue<(string Clip, bool Loop)> next = [];
    Puppet? puppet;
    string source = "",
        skin = "default",
        clip = "";
    float time;
    bool loop,
        playing;

    /// <summary>Counts the clips that were begun or stopped, so that a change by a listener is noticed.</summary>
    int turn;
    (float Start, float End)? window;

    public Figure() => TakesPresses = false;

    /// <summary>The figure's name; folders before it do not matter.</summary>
    public string Source
    {
        get => source;
        set
        {
            if (source == value)
                return;
            source = value;
            puppet = value == "" ? null : Art.Puppet(value);
            puppet?.Wear(skin);
            Refresh();
        }
    }

    /// <summary>The figure's skin, which selects its texts or sprites.</summary>
    public string Skin
    {
        get => skin;
        set
        {
            skin = value;
            puppet?.Wear(value);
            Refresh();
        }
    }

    /// <summary>The clip to play automatically; not needed for a figure with one clip.</summary>
    public string Plays { get; set; } = "";

    /// <summary>Playback speed; 1 is as authored.</summary>
    public float Speed { get; set; } = 1;

    public string Clip => clip;

    /// <summary>Seconds of the clip that have passed.</summary>
    public float Time => time;

    /// <summary>Seconds that the clip lasts at its own speed.</summary>
    public float Length => puppet is { } p && p.Clip == clip ? p.Length : MissingLength;

    public bool Playing => playing;

    public bool Over => !playing && turn > 0;

    /// <summary>Whether the clip now playing starts again at its end.</summary>
    public bool Looping
    {
        get => loop;
        set => loop = value;
    }

    float PassEnd => MathF.Min(window?.End ?? Length, Length);

    public IReadOnlyCollection<string> Clips => puppet?.Clips ?? [];

    /// <summary>Raised with the clip's name when it ends, and after each pass of a loop.</summary>
    public UiEvent<string> OnComplete { get; } = new();

    /// <summary>Starts a clip from the beginning and clears the queue.</summary>
    public void Play(string clip, bool loop = false)
    {
        next.Clear();
        Begin(clip, loop);
    }

    /// <summary>Queues a clip to follow the current one; a looping clip first finishes its pass.</summary>
    public void Queue(string clip, bool loop = false)
    {
        if (playing)
            next.Enqueue((clip, loop));
        else
            Begin(clip, loop);
    }

    /// <summary>Stops playing and shows nothing until the next clip starts.</summary>
    public void Stop()
    {
        next.Clear();
        playing = false;
        clip = "";
        turn++;
        Refresh();
    }

    /// <summary>Puts a sprite into a named slot, or takes it away again.</summary>
    public void Attach(string slot, string? sprite)
    {
        puppet?.Attach(slot, sprite);
        Refresh();
    }

    /// <summary>Repeats the part of the present clip between two of its times, until another clip begins.</summary>
    public void LoopBetween(float start, float end)
    {
        window = (start, end);
        loop = true;
        playing = clip != "";
        if (time < start || time >= end)
            time = start;
    }

    protected override void OnStart()
    {
        if (clip == "")
            Restart();
    }

    /// <summary>Plays the automatic clip from the beginning.</summary>
    public void Restart()
    {
        if (puppet == null)
            return;
        var first =
            Plays != "" ? Plays
            : Clips.Count == 1 ? Clips.First()
            : "";
        if (first == "")
            return;
        Begin(first, false);
        loop = puppet.Loops;
    }

    protected override void OnFrame()
    {
        if (!playing)
            return;
        time += Stage.Clock.DeltaTime * Speed;
        Refresh();
        while (playing && time >= PassEnd)
        {
            var (ended, now) = (clip, turn);
            var rest = time - PassEnd;
            if (next.TryDequeue(out var following))
            {
                Begin(following.Clip, following.Loop);
                time = rest;
                now = turn;
            }
            else if (loop && PassEnd > (window?.Start ?? 0))
                time = (window?.Start ?? 0) + rest;
            else
            {
                playing = false;
                time = PassEnd;
            }
            OnComplete.Invoke(ended);
            if (turn != now)
                return; // a listener has started or stopped a clip
        }
    }

    protected internal override SKRect Reach(SKRect box) => SKRect.Inflate(box, Widest, Widest);

    protected internal override void Paint(SKCanvas canvas, SKRect box, SKPaint paint)
    {
        if (puppet == null || clip == "")
            return;
        puppet.Draw(canvas, time, paint.Color.Alpha / 255f, paint.ColorFilter);
    }

    void Begin(string name, bool again)
    {
        if (puppet?.Play(name) == false)
            Stage.Log.Error($"The figure \"{source}\" has no clip \"{name}\".");
        clip = name;
        loop = again;
        playing = true;
        time = 0;
        window = null;
        turn++;
        Refresh();
    }
}

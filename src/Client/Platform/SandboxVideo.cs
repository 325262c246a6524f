using System.Globalization;

namespace Lumora.Client.Platform;

/// <summary>Stands in for a video of an advertiser. Whoever sees it to its end has earned the reward; leaving early earns nothing.</summary>
public sealed class SandboxVideo : BaseBehaviour
{
    const float Length = 5;

    public Text left = null!;
    public Progress bar = null!;

    float time;
    Action<bool>? ended;

    /// <summary>Plays it above everything else, also through a change of scene.</summary>
    /// <param name="ended">Hears once whether it was seen to its end.</param>
    public static void Play(Action<bool> ended)
    {
        var video = Templates.Instantiate<SandboxVideo>("host/SandboxVideo");
        video.Object.KeepOnLoad();
        video.ended = ended;
    }

    protected override void OnFrame()
    {
        time += Stage.Clock.DeltaTime;
        bar.Value = time / Length;
        left.Value = Math.Max(0, (int)MathF.Ceiling(Length - time)).ToString(CultureInfo.InvariantCulture);
        if (time >= Length)
            End(true);
    }

    void OnClose() => End(false);

    void End(bool seen)
    {
        var tell = ended;
        ended = null;
        if (tell == null)
            return;
        Object.Destroy();
        tell(seen);
    }
}

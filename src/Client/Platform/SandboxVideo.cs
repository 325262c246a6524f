using System.Globalization;

namespace Lumora.Client.Platform;

/// <summary>Placeholder for a rewarded video ad. Watching to the end earns the reward; leaving early does not.</summary>
public sealed class SandboxVideo : BaseBehaviour
{
    const float Length = 5;

    public Text left = null!;
    public Progress bar = null!;

    float time;
    Action<bool>? ended;

    /// <summary>Plays the video above everything else; it survives scene changes.</summary>
    /// <param name="ended">Hears once whether it was seen to its end.</param>
    public static void Play(Action<bool> ended)
    {
        var video = Templates.Instantiate<SandboxVideo>("host/SandboxVideo");
        video.Object.KeepOnLoad();
        video.ended = ended;
        App.MainController.BackKeyHandler = video.OnClose;
        FeatureHooks.Current.RaiseScreenCovered(true);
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
        App.MainController.BackKeyHandler = null;
        Object.Destroy();
        FeatureHooks.Current.RaiseScreenCovered(false);
        tell(seen);
    }
}

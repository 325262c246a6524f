namespace Lumora.Engine;

/// <summary>A small animation state machine: setting a boolean parameter plays the clip of that name once.</summary>
public sealed class Animator : Component
{
    readonly Dictionary<string, (float Length, Action<float> Pose)> clips = [];
    readonly HashSet<string> parameters = [];
    (float Length, Action<float> Pose)? playing;
    float time;

    public float Speed { get; set; } = 1;

    /// <summary>Adds a clip; <paramref name="pose"/> is called in every frame with the progress, 0 to 1.</summary>
    public void AddClip(string parameter, float seconds, Action<float> pose) => clips[parameter] = (seconds, pose);

    public void SetBool(string parameter, bool value)
    {
        if (!value)
            parameters.Remove(parameter);
        else if (parameters.Add(parameter) && clips.TryGetValue(parameter, out var clip))
        {
            playing = clip;
            time = 0;
        }
    }

    protected override void OnFrame()
    {
        if (playing is not { } clip)
            return;
        time += Stage.Clock.DeltaTime * Speed;
        if (time >= clip.Length)
            playing = null;
        clip.Pose(playing == null ? 1 : time / clip.Length);
    }
}

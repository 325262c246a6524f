using System.Collections;

namespace Lumora.Client.Framework;

/// <summary>
/// The location service. A desktop measures no position: the player enters one in the host's panel, which hands it over here.
/// </summary>
public sealed class DeviceLocation : Singleton<DeviceLocation>
{
    /// <summary>Seconds to wait for the first position, and seconds until the service is switched off again.</summary>
    public const int LongestWait = 20,
        RunTime = 100;

    bool started;

    /// <summary>The player lets the game know where he is.</summary>
    public bool EnabledByUser { get; set; }

    /// <summary>Where the player is; null until he has said so.</summary>
    public LocationFix? LastFix { get; set; }

    public LocationStatus Status =>
        !started ? LocationStatus.Stopped
        : !EnabledByUser ? LocationStatus.Failed
        : LastFix == null ? LocationStatus.Initialising
        : LocationStatus.Running;

    public void Start() => started = true;

    public void Stop() => started = false;

    /// <summary>Runs the service for a while, and tells once whether it knows the position. That is read later, at the table.</summary>
    public IEnumerator Run(Action<bool> answer)
    {
        Start();
        var waited = 0;
        for (; Status == LocationStatus.Initialising && waited < LongestWait; waited++)
            yield return Wait.Seconds(1);
        answer(waited < LongestWait && Status != LocationStatus.Failed);
        yield return Wait.Seconds(RunTime);
        Stop();
    }
}

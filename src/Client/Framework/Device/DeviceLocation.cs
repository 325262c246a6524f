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
        Log.Debug("开始获取定位信息");
        if (!EnabledByUser)
            Log.Debug("未授权定位权限，启动定位服务");
        Start();
        Log.Debug("启动定位服务");
        var waited = 0;
        for (; Status == LocationStatus.Initialising && waited < LongestWait; waited++)
        {
            Log.Debug("unit定位服务正在初始化...");
            yield return Wait.Seconds(1);
        }
        answer(waited < LongestWait && Status != LocationStatus.Failed);
        if (waited == LongestWait)
            Log.Debug("获取定位信息超时");
        yield return Wait.Seconds(RunTime);
        Stop();
    }
}

/*
 * Translates the device manager's level into a PerformanceLevel, derives the frame rate target
 * from it, and times stretches of code in debug mode. The level is asked for anew on each call, as
 * nothing is cached here. A measurement runs from StartSampler to EndSampler, which appends its
 * result to the runtime log; disposing a sampler takes the same path, so a using block is enough.
 */
using System.Diagnostics;

namespace Lumora.Client.Framework;

/// <summary>The device's performance level, the frame rate, and timing samplers for developer mode.</summary>
public static class PerformanceUtils
{
    public static PerformanceLevel GetPerformanceLevel()
    {
        var level = App.DeviceManager.GetDeviceLevel() switch
        {
            DeviceLevel.Low => PerformanceLevel.Low,
            DeviceLevel.Middle => PerformanceLevel.Middle,
            DeviceLevel.High => PerformanceLevel.High,
            _ => PerformanceLevel.Unknown,
        };
        Log.Debug($"设备类型={level}");
        return level;
    }

    public static bool IsLowDevice() => GetPerformanceLevel() == PerformanceLevel.Low;

    public static void CheckTargetFrameRate()
    {
        var screen = Stage.Current.Host.Screen;
        if (GlobalConst.IsDebug)
        {
            screen.TargetFrameRate = 0; // the screen's own
            return;
        }
        var level = GetPerformanceLevel();
        Log.Trace($"DeviceLevel {level}");
        // On Android an unknown level gets 60 like High. Platforms other than the two named keep
        // the target they have.
        screen.TargetFrameRate = App.DeviceManager.GetRunningPlatform() switch
        {
            RunningPlatform.Android => level switch
            {
                PerformanceLevel.Low => 30,
                PerformanceLevel.Middle => 45,
                _ => 60,
            },
            RunningPlatform.Ios => 60,
            _ => screen.TargetFrameRate,
        };
    }

    /// <summary>Begins a measurement; none outside developer mode. The graphics card is never measured.</summary>
    public static Sampler? StartSampler(string name, bool collectGpuData = false) => GlobalConst.IsDebug ? new(name) : null;

    /// <summary>
    /// Accepts the null that StartSampler gives outside debug mode. The watch runs on, so each call
    /// for a sampler can append a line.
    /// </summary>
    public static void EndSampler(Sampler? sampler)
    {
        if (sampler == null || !GlobalConst.IsDebug)
            return;
        var ms = sampler.Milliseconds;
        // Whole milliseconds count: 0.9 ms reads as 0 and is not logged, 1.2 ms is logged as 1.
        if (ms < 1)
            return;
        App.FileUtils.AppendText(App.FileUtils.GetMessageRuntimeLogPath(), $"处理时间：total: {ms} ms 方法：{sampler.Name}");
    }

    /// <summary>A running measurement; disposing it ends it.</summary>
    public sealed class Sampler(string name) : IDisposable
    {
        readonly Stopwatch watch = Stopwatch.StartNew();
        public string Name { get; } = name;
        public long Milliseconds => watch.ElapsedMilliseconds;

        public void Dispose() => EndSampler(this);
    }
}

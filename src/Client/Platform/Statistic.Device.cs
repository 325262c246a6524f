/*
 * Passes load times, slow functions and hardware data to Send. A slow function enters at
 * FuncRunTime: while the quota is unknown, its report waits in Kept.WaitingReports and a
 * configuration request fetches the number. Afterwards NextReport decides from the count in local
 * storage, and RealFuncRunTime stores the new count and sends. The hardware methods read
 * Stage.Current.Host and hand an ordered array to SendDevice, which logs it and sends it.
 */
using System.Globalization;

namespace Lumora.Client.Platform;

/// <summary>Reports of load times, slow functions and the hardware.</summary>
public static partial class Statistic
{
    const string RunTimes = "FuncRunTime";

    public static void HallViewInit(string milliseconds) => Send(StatisticEnum.HallView_Init, milliseconds);

    public static void GameScene3DInit(string milliseconds) => Send(StatisticEnum.GameScene3D_Init, milliseconds);

    public static void PlayFan(string pattern) => Send(StatisticEnum.PlayFan, pattern);

    /// <summary>Reports a slow function, up to the daily quota that the server configures.</summary>
    public static void FuncRunTime(string function, long milliseconds, string resource)
    {
        // Calls made while neither the lobby nor the table is shown are dropped, not queued.
        if (!App.ViewManager.IsShow(ViewConst.Hall) && !App.ViewManager.IsShow(ViewConst.GameUI))
            return;
        // A negative number means that the quota has not been loaded yet.
        if (Kept.FuncCollectNum < 0)
            ReportWhenLimited(function, milliseconds, resource);
        // Each call of a listener comes here, mostly when the quota is used up: that must not allocate.
        else if (NextReport() != null)
            RealFuncRunTime(function, milliseconds, resource, PerformanceUtils.GetPerformanceLevel().ToString());
    }

    /// <summary>Loads the quota first.</summary>
    static void ReportWhenLimited(string function, long milliseconds, string resource)
    {
        // Taken now, because the queued report runs only when the answer arrives.
        var level = PerformanceUtils.GetPerformanceLevel().ToString();
        // One request serves all waiting reports: a slow listener of its refusal would otherwise ask again without end.
        var waiting = Kept.WaitingReports;
        waiting.Enqueue(() => RealFuncRunTime(function, milliseconds, resource, level));
        if (waiting.Count > 1)
            return;
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.AppFunction,
            text =>
            {
                // Set before the queue is drained, because NextReport compares with it. Raising a
                // negative answer to 0 keeps it from looking like a quota still to be loaded.
                Kept.FuncCollectNum = Math.Max(0, Json.Parse(text).FirstItem("data").Int("FuncCollectNum"));
                while (waiting.TryDequeue(out var report))
                    report();
            }
        );
    }

    public static void RealFuncRunTime(string function, long milliseconds, string resource, string level)
    {
        // Asked again here because queued reports run one after another and each one sent raises
        // the stored count.
        if (NextReport() is not { } number)
            return;
        // Stored as time and number, for example 1700000000_4, the form that NextReport parses.
        GameUtils.SetLocalStorage(RunTimes, $"{PlayerInfoMgr.ServerSeconds}_{number}");
        Log.Debug($"函数执行耗时埋点 方法名：{function} 耗时：{milliseconds} 资源名：{resource}");
        Send(StatisticEnum.FuncRunTime, function, milliseconds.ToString(CultureInfo.InvariantCulture), resource, level);
    }

    /// <summary>The number of the day's next report; null when the quota is used up.</summary>
    static int? NextReport()
    {
        var stored = GameUtils.GetLocalStorage(RunTimes).AsSpan();
        var mark = Math.Max(0, stored.IndexOf('_'));
        // Without an underscore mark is 0, so the first parse gets empty text and fails, and &&
        // skips the second slice, which would throw on empty text. Unreadable text thus counts as
        // time 0 with no reports.
        var (last, count) =
            long.TryParse(stored[..mark], out var time) && int.TryParse(stored[(mark + 1)..], out var number) ? (time, number) : (0L, 0);
        // A count from another day no longer applies, so the numbering restarts.
        if (GameUtils.CheckIsAnotherDay(last, PlayerInfoMgr.ServerSeconds, 0))
            return 1;
        // With a quota of 5, a stored count of 3 gives 4 and a stored 5 gives null.
        return count < Kept.FuncCollectNum ? count + 1 : null;
    }

    // Values that the machine does not report are empty or 0.

    public static void DeviceBasicInfo()
    {
        var system = Stage.Current.Host.System;
        // The order must match the numbered places in the log line and is also the order sent.
        // Shifting right by 20 turns bytes into mebibytes: 17179869184 becomes 16384.
        string[] values =
        [
            system.Model,
            system.Processor,
            $"{Environment.ProcessorCount}",
            $"{system.ProcessorMegahertz}",
            $"{GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20}",
            system.OperatingSystem,
            Stage.Current.Host.Screen.Graphics.Name,
            "Desktop",
        ];
        SendDevice(
            StatisticEnum.DeviceBasicInfo,
            "硬件信息(基本) 设备型号:{0} 处理器名称:{1} 处理器数量:{2} 处理器频率:{3} 内存容量:{4} 操作系统名称:{5} 图形设备名称:{6} 设备类型:{7}",
            values
        );
    }

    public static void DeviceGPUInfo()
    {
        var graphics = Stage.Current.Host.Screen.Graphics;
        string[] values =
        [
            graphics.Name,
            graphics.Version,
            $"{graphics.ShaderLevel}",
            $"{graphics.MemoryMegabytes}",
            bool.FalseString, // The game draws on its main thread.
            $"{graphics.MaxCubemapSize}",
            $"{graphics.MaxTextureSize}",
            Stage.Current.Host.System.Model,
        ];
        SendDevice(
            StatisticEnum.DeviceGPUInfo,
            "硬件信息（图形设备） 图形设备名称:{0} 图形API和驱动程序版本:{1} 着色器级别:{2} 显存容量:{3} 是否使用多线程渲染:{4} 最大立方体贴图纹理大小:{5} 最大纹理大小:{6}设备型号：{7}",
            values
        );
    }

    /// <summary>
    /// The optional values fill places 3 to 6. Left out, they remain as empty strings, so the model
    /// keeps place 7.
    /// </summary>
    public static void DeviceScreenInfo(string value4 = "", string value5 = "", string value6 = "", string value7 = "")
    {
        var screen = Stage.Current.Host.Screen;
        string[] values =
        [
            $"{screen.Width}x{screen.Height}",
            $"{screen.RefreshRate}",
            screen.Dpi.ToString("0.#", CultureInfo.InvariantCulture),
            value4,
            value5,
            value6,
            value7,
            Stage.Current.Host.System.Model,
        ];
        SendDevice(StatisticEnum.DeviceScreenInfo, "硬件信息(屏幕) 分辨率:{0} 刷新率:{1} dpi:{2} {3} {4} {5} {6} 设备型号:{7}", values);
    }

    /// <summary>
    /// Needs a value for each placeholder in logLine: with too few, Format throws before Send is
    /// reached.
    /// </summary>
    static void SendDevice(StatisticEnum kind, string logLine, string[] values)
    {
        Log.Debug(string.Format(CultureInfo.InvariantCulture, logLine, values));
        Send(kind, values);
    }
}

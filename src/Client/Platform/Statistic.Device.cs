using System.Globalization;

namespace Lumora.Client.Platform;

/// <summary>How the game runs on this machine.</summary>
public static partial class Statistic
{
    const string RunTimes = "FuncRunTime";

    public static void HallViewInit(string value1) => Send(StatisticEnum.HallView_Init, value1);

    public static void GameScene3DInit(string value1) => Send(StatisticEnum.GameScene3D_Init, value1);

    public static void PlayFan(string value1) => Send(StatisticEnum.PlayFan, value1);

    /// <summary>A function took long; a few such reports a day are wanted.</summary>
    public static void FuncRunTime(string value1, long value2, string value3)
    {
        if (!App.ViewManager.IsShow(ViewConst.Hall) && !App.ViewManager.IsShow(ViewConst.GameUI))
            return;
        var level = PerformanceUtils.GetPerformanceLevel().ToString();
        if (Kept.FuncCollectNum >= 0)
        {
            RealFuncRunTime(value1, value2, value3, level);
            return;
        }
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.AppFunction,
            text =>
            {
                var limits = Json.Parse(text).FirstItem("data");
                (Kept.FuncRunTime, Kept.FuncCollectNum) = (limits.Int("FuncRunTime"), limits.Int("FuncCollectNum"));
                RealFuncRunTime(value1, value2, value3, level);
            }
        );
    }

    public static void RealFuncRunTime(string value1, long value2, string value3, string value4)
    {
        var now = PlayerInfoMgr.Instance.GetServerTime(true) / 1000;
        var (last, count) =
            GameUtils.GetLocalStorage(RunTimes).Split('_') is [var time, var number]
            && long.TryParse(time, out var t)
            && int.TryParse(number, out var n)
                ? (t, n)
                : (0L, 0);
        var newDay = GameUtils.CheckIsAnotherDay(last, now, 0);
        if (!newDay && count >= Kept.FuncCollectNum)
            return;
        GameUtils.SetLocalStorage(RunTimes, $"{now}_{(newDay ? 1 : count + 1)}");
        Log.Debug($"函数执行耗时埋点 方法名：{value1} 耗时：{value2} 资源名：{value3}");
        Send(StatisticEnum.FuncRunTime, value1, value2.ToString(CultureInfo.InvariantCulture), value3, value4);
    }

    // What a machine does not tell is 0.

    public static void DeviceBasicInfo()
    {
        var system = Stage.Current.Host.System;
        var memory = GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20;
        Send(
            StatisticEnum.DeviceBasicInfo,
            system.Model,
            System.Runtime.InteropServices.RuntimeInformation.ProcessArchitecture.ToString(),
            $"{Environment.ProcessorCount}",
            No,
            $"{memory}",
            system.OperatingSystem,
            "",
            "Desktop"
        );
    }

    public static void DeviceGPUInfo() =>
        Send(StatisticEnum.DeviceGPUInfo, "", "OpenGL 3.3", No, No, "False", No, No, Stage.Current.Host.System.Model);

    public static void DeviceScreenInfo()
    {
        var screen = Stage.Current.Host.Screen;
        Send(
            StatisticEnum.DeviceScreenInfo,
            $"{screen.Width}x{screen.Height}",
            $"{screen.RefreshRate}",
            No,
            "",
            "",
            "",
            "",
            Stage.Current.Host.System.Model
        );
    }
}

namespace Lumora.Client.Helpers;

/// <summary>Network, vibration and battery.</summary>
public static partial class GameUtils
{
    public static bool GetHasNetwork() => Stage.Current.Host.System.NetworkReachable;

    public static void Vibrate(bool vLong)
    {
        Log.Debug("  Vibrate   1 ");
        var platform = App.DeviceManager.GetRunningPlatform();
        if (platform == RunningPlatform.Ios)
        {
            Log.Debug("    Vibrate   10 ");
            return;
        }
        if (!App.LocalStorage.GetBool(LocalStorageKey.Vibrate))
            return;
        Log.Debug("    Vibrate   2 ");
        if (platform != RunningPlatform.Android)
            return;
        Log.Debug("    Vibrate   3  PhoneVibrate - OK");
        WeChatController.Instance.PhoneVibrate(vLong ? 2 : 0);
    }

    /// <summary>Only writes to the log; a code patch may let the phone vibrate.</summary>
    public static void Vibrator(string pattern) => Log.Debug($"震动：{pattern}");

    /// <summary>Asks for the vibration of the local player's win, if he has switched it on.</summary>
    public static void VibrateOnWin()
    {
        if (App.LocalStorage.GetBool(LocalStorageKey.HuVibrator))
            Vibrator("150");
    }

    public static float GetBatteryLevel()
    {
        var system = Stage.Current.Host.System;
        Log.Debug($"手机电量：{system.Battery}");
        Log.Debug($"手机电池状态：{(system.Charging ? "Charging" : "Discharging")}");
        return system.Battery;
    }
}

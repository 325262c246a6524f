namespace Lumora.Client.Framework;

/// <summary>Whether the game runs in low quality: decided once, at start.</summary>
public static class DisplayManager
{
    public static void SetQuality()
    {
        Now.IsLow = PerformanceUtils.IsLowDevice() || GameUtils.Gray;
        Log.Debug($"是否为低品质游戏: {Now.IsLow}");
    }

    public static bool IsLowQuality() => Now.IsLow;

    public static bool ShowHallCardSpine() => !Now.IsLow && Android.GetChannel() != AndroidChannel.VIVO;

    public static bool ShowFanAnim() => App.LocalStorage.GetBool(LocalStorageKey.YakuAniSwitch);

    static Quality Now => Stage.Current.Single<Quality>();

    sealed class Quality
    {
        public bool IsLow;
    }
}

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

    /// <summary>Whether the games' cards in the lobby move: not on slow devices, nor in the build for one of the stores.</summary>
    public static bool ShowHallCardSpine() => !Now.IsLow && Android.GetChannel() != AndroidChannel.VIVO;

    /// <summary>Whether a won pattern is shown as an animation: the player's own setting.</summary>
    public static bool ShowFanAnim() => App.LocalStorage.GetBool(LocalStorageKey.YakuAniSwitch);

    static Quality Now => Stage.Current.Single<Quality>();

    sealed class Quality
    {
        public bool IsLow;
    }
}

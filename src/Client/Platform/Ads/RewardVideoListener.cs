namespace Lumora.Client.Platform;

/// <summary>Receives the iPhone ad SDK's notices about a rewarded video. Placement ids are settings and stay out of the log.</summary>
[CalledByPatches]
public sealed class RewardVideoListener
{
    /// <summary>Only this callback earns the reward, whatever the close callback reports.</summary>
    public void OnReward(string placementId, JsonNode? info)
    {
        OnNotice("reward", placementId, info);
        App.AdManager.hasCompleteAd = true;
    }

    public void OnClosed(string placementId, bool isReward, JsonNode? info)
    {
        OnNotice($"closed, rewarded {isReward}", placementId, info);
        var ads = App.AdManager;
        ads.OnRewardVideoComplete();
        if (App.LocalStorage.GetBool(LocalStorageKey.MusicOn))
            App.AudioManager.ResumeMusic();
        if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Ios || Android.GetChannel() == AndroidChannel.OFFICIAL)
            ads.LoadRewardAd();
    }

    /// <summary>Progress of loading, bidding or playing, or a click: only logged.</summary>
    public void OnNotice(string notice, string placementId, JsonNode? info) => Log.Debug($"ad {notice} {info?.ToJsonString()}");

    /// <summary>The SDK reports that loading, bidding or playing failed. Only logged: the close callback ends the request.</summary>
    public void OnFailure(string notice, string placementId, string code, string message) =>
        Log.Debug($"ad {notice} failed: {code} {message}");
}

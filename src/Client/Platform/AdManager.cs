namespace Lumora.Client.Platform;

/// <summary>
/// Rewards for watching a video. Each request ends with one of its two actions, once; a reward earned while the connection is down waits
/// for it.
/// </summary>
public sealed class AdManager : MonoSingleton<AdManager>
{
    readonly List<Action> earned = [];
    Action? rewardAdComplete,
        rewardAdFail;

    /// <summary>Rewards wait for the connection.</summary>
    public bool DoSuccess => earned.Count > 0;

    public bool GetHasVideo() => GameUtils.GetHasNetwork();

    public void ShowNoVideoToast() =>
        GameUtils.ToastTips(GameUtils.GetHasNetwork() ? "暂时没有视频请稍后" : "当前网络不佳，请检查您的网络连接状态");

    public bool GetHasVideoFromSdk() =>
        App.DeviceManager.GetRunningPlatform() != RunningPlatform.Android || Android.SendToJava(AndroidType.GetHasVideo) == "1";

    public void ShowRewardVideo(Action? adDelegateSuc, Action? adDelegateFail)
    {
        (rewardAdComplete, rewardAdFail) = (null, adDelegateFail);
        if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Android && GetHasVideoFromSdk())
        {
            rewardAdComplete = adDelegateSuc;
            Android.SendToJava(AndroidType.PlayVideoAd);
            App.AudioManager.StopMusic();
            return;
        }
        Log.Debug("不观看激励视频，直接领取");
        adDelegateSuc?.Invoke();
    }

    internal void OnVideoSeen()
    {
        // Taken out first: a late second answer must not pay again.
        if (rewardAdComplete is not { } reward)
            return;
        rewardAdComplete = null;
        if (App.Socket.IsConnected())
            reward();
        else
            earned.Add(reward);
    }

    internal void OnVideoFailed()
    {
        rewardAdComplete = null;
        rewardAdFail?.Invoke();
    }

    /// <summary>The player is connected again.</summary>
    public void GiveWaiting()
    {
        Action[] rewards = [.. earned];
        earned.Clear();
        foreach (var reward in rewards)
            reward();
    }

    public void LoadRewardAd() { }

    public void ClearVideo() { }

    public void PlayVideo() { }
}

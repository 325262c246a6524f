namespace Lumora.Client.Platform;

/// <summary>
/// Rewarded videos. Each request has an action for the reward, which runs once at most, and one for a failure. A reward earned while
/// offline is granted after reconnecting.
/// </summary>
public sealed class AdManager : MonoSingleton<AdManager>
{
    readonly List<Action> earned = [];
    Action? rewardAdComplete,
        rewardAdFail;

    /// <summary>Rewards wait for the connection.</summary>
    public bool DoSuccess => earned.Count > 0;

    /// <summary>The iPhone's ad SDK, if this device has one.</summary>
    public IAdSdk? Sdk { get; set; }

    /// <summary>The SDK has reported the reward of the video being played.</summary>
    public bool hasCompleteAd { get; set; }

    /// <summary>The app-tracking permission has been asked for.</summary>
    public bool hasReqAtt { get; private set; }

    /// <summary>The SDK's app id; none in a development environment.</summary>
    public string? app_id { get; private set; }
    public string? app_key { get; private set; }
    public string? video_id { get; private set; }
    public IReadOnlyList<string?> placementDList => [video_id];

    static RunningPlatform Platform => App.DeviceManager.GetRunningPlatform();

    public override void Init()
    {
        var settings = Stage.Single<ClientSettings>();
        (app_id, app_key, video_id) = GlobalConst.Env switch
        {
            EnvName.Prod => (settings.AdAppId, settings.AdAppKey, settings.AdPlacementId),
            EnvName.GameOuter => (settings.AdTestAppId, settings.AdAppKey, settings.AdTestPlacementId),
            _ => default((string?, string?, string?)),
        };
    }

    [CalledByPatches]
    public static void callbackmethod(bool success, string message) => Log.Debug($"ad SDK callback {success} {message}");

    public bool GetHasVideo() => GameUtils.GetHasNetwork();

    public void ShowNoVideoToast() =>
        GameUtils.ToastTips(GameUtils.GetHasNetwork() ? "暂时没有视频，请稍后再试" : "当前网络不佳，请检查您的网络连接状态");

    public bool GetHasVideoFromSdk() =>
        Platform switch
        {
            RunningPlatform.Ios => Sdk?.IsReady(video_id) == true,
            RunningPlatform.Android => Android.SendToJava(AndroidType.GetHasVideo) == "1",
            _ => true,
        };

    /// <summary>Plays a video; when there is none to play, the reward is given at once.</summary>
    public void ShowRewardVideo(Action? adDelegateSuc, Action? adDelegateFail)
    {
        (hasCompleteAd, rewardAdComplete, rewardAdFail) = (false, null, adDelegateFail);
        if (Platform is not (RunningPlatform.Android or RunningPlatform.Ios) || !GetHasVideoFromSdk())
        {
            Log.Debug("不观看激励视频，直接领取");
            adDelegateSuc?.Invoke();
            return;
        }
        rewardAdComplete = adDelegateSuc;
        App.AudioManager.StopMusic();
        if (Platform == RunningPlatform.Ios)
            Sdk!.Show(video_id);
        else
            Android.SendToJava(AndroidType.PlayVideoAd);
    }

    /// <summary>A video of the iPhone's SDK has been closed.</summary>
    public void OnRewardVideoComplete()
    {
        if (hasCompleteAd)
        {
            OnVideoSeen();
            return;
        }
        // Cleared first: the failure action may request the next video.
        var fail = rewardAdFail;
        (rewardAdComplete, rewardAdFail) = (null, null);
        fail?.Invoke();
    }

    internal void OnVideoSeen()
    {
        // Cleared first: a late second answer must not grant the reward again.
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
        rewardAdFail?.Invoke(); // kept: Android may report the failure again
    }

    /// <summary>Gives the rewards that were earned while the connection was down.</summary>
    public void GiveWaiting()
    {
        Action[] rewards = [.. earned];
        earned.Clear();
        foreach (var reward in rewards)
            reward();
    }

    /// <summary>Videos load by themselves; an iPhone only needs the tracking permission, asked for once.</summary>
    public void LoadRewardAd()
    {
        if (Platform != RunningPlatform.Ios || hasReqAtt)
            return;
        hasReqAtt = true;
        PlatformUtils.RequstAtt();
    }
}

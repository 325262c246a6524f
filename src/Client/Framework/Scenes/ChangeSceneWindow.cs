namespace Lumora.Client.Framework;

/// <summary>
/// Keeps presses off the old scene during a scene change. It covers the picture only if the change takes long: a short one leads
/// from the old picture straight to the new one.
/// </summary>
public sealed class ChangeSceneWindow : BaseWindow
{
    /// <summary>Seconds until a change takes long.</summary>
    const float Patience = 0.8f;

    /// <summary>Large pictures that are rasterised ahead of time.</summary>
    public static readonly IReadOnlyList<string> Pictures = ["scene/cloth"];

    /// <summary>Covers the old scene at once. The game has no use for it, but a code patch may show it.</summary>
    public SceneObject bg = null!;

    /// <summary>Covers the old scene in a change that takes long.</summary>
    public CanvasGroup curtain = null!;

    [CalledByPatches]
    public Transform? progressBarRect;

    [CalledByPatches]
    public SceneObject? barBg;

    public override void Open(object?[] data)
    {
        base.Open(data);
        bg.SetActive(false);
        // The login screen shows its own progress and stays until the lobby is ready.
        curtain.Object.SetActive(App.SceneController.GetCurSceneKey() != SceneConst.Loading);
        curtain.Alpha = 0;
        AddSequence(Stage.Tweens.Sequence().AppendInterval(Patience).Append(Tween.FadeGroup(curtain, 1, AnimationTime)));
        if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Ios || Android.GetChannel() == AndroidChannel.OFFICIAL)
            App.AdManager.LoadRewardAd();
    }

    public override void OnCloseBkg() { }

    /// <summary>Called when the new scene is ready. It keeps the backdrop hidden; a code patch may show it.</summary>
    public void ShowBg() => bg.SetActive(false);

    /// <summary>Logs the progress, in percent. The window shows none.</summary>
    public void SetProgress(float progress) => Log.Debug($"changeScene Progress  33 {progress}");
}

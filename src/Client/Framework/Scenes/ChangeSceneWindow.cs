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

    public Transform? progressBarRect;
    public SceneObject? barBg;
    public SceneObject bg = null!;
    public CanvasGroup curtain = null!;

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

    public void ShowBg() => bg.SetActive(false);

    public void SetProgress(float progress) => Log.Debug($"changeScene Progress  33 {progress}");
}

namespace Lumora.Client.Framework;

/// <summary>Covers the screen during a scene change.</summary>
public sealed class ChangeSceneWindow : BaseWindow
{
    /// <summary>Large pictures that are rasterised ahead of time.</summary>
    public static readonly IReadOnlyList<string> Pictures = ["scene/cloth"];

    public Transform? progressBarRect;
    public SceneObject? barBg;
    public SceneObject bg = null!,
        curtain = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        bg.SetActive(false);
        // The login screen shows its own progress and stays until the lobby is ready.
        curtain.SetActive(App.SceneController.GetCurSceneKey() != SceneConst.Loading);
        if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Ios || Android.GetChannel() == AndroidChannel.OFFICIAL)
            App.AdManager.LoadRewardAd();
    }

    public override void OnCloseBkg() { }

    public void ShowBg() => bg.SetActive(false);

    public void SetProgress(float progress) => Log.Debug($"changeScene Progress  33 {progress}");
}

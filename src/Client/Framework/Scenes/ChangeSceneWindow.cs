namespace Lumora.Client.Framework;

/// <summary>Stands before the eyes while one scene goes and the next is built.</summary>
public sealed class ChangeSceneWindow : BaseWindow
{
    public Transform? progressBarRect;
    public SceneObject? barBg;
    public SceneObject bg = null!;

    public override void Open(object?[] data)
    {
        base.Open(data);
        bg.SetActive(false);
        if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Ios || Android.GetChannel() == "official") App.AdManager.LoadRewardAd();
    }

    public override void OnCloseBkg() { }

    public void ShowBg() => bg.SetActive(false);
    public void SetProgress(float progress) => Log.Debug($"changeScene Progress  33 {progress}");
}

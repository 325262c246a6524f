namespace Lumora.Client.Economy;

/// <summary>The texts of a rating prompt, passed to the platform.</summary>
public sealed class NativeRateUS(string title, string message, string yes = "Rate app", string later = "Later", string no = "No, thanks")
{
    public readonly string title = title,
        message = message,
        yes = yes,
        later = later,
        no = no;

    public string appleId { get; private set; } = "";

    [CalledByPatches]
    public void SetAppleId(string id) => appleId = id;

    /// <summary>Android has no such prompt. For iOS one of the game's own windows stands in.</summary>
    public void InitRateUS()
    {
        if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Ios)
            App.WindowManager.Open(RateWindow.Key, this);
    }
}

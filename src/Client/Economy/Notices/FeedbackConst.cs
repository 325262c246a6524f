namespace Lumora.Client.Economy;

/// <summary>The stored setting that stops the automatic request for feedback.</summary>
public static class FeedbackConst
{
    public const string SaveKeyAutoShow = "AutoShowFeedback",
        SaveStateDisable = "Disable";

    [CalledByPatches]
    public const string SaveStateEnable = "";
}

namespace Lumora.Client.Platform;

/// <summary>The iPhone's own alerts and rating page. This build has neither, so each call does nothing.</summary>
public static class IOSNativePopUp
{
    [CalledByPatches]
    public static void showRateUsPopUP(string title, string message, string rate, string remind, string declined) { }

    [CalledByPatches]
    public static void showDialog(string title, string message, string yes, string no) { }

    [CalledByPatches]
    public static void showMessage(string title, string message, string ok) { }

    [CalledByPatches]
    public static void RedirectToAppStoreRatingPage(string appleId) { }

    [CalledByPatches]
    public static void RedirectToWebPage(string urlString) { }

    [CalledByPatches]
    public static void DismissCurrentAlert() { }

    [CalledByPatches]
    public static void QuickRate() { }
}

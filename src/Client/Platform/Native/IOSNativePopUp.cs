namespace Lumora.Client.Platform;

/// <summary>The iPhone's own alerts and rating page. This build has neither, so each call does nothing.</summary>
public static class IOSNativePopUp
{
    public static void showRateUsPopUP(string title, string message, string rate, string remind, string declined) { }

    public static void showDialog(string title, string message, string yes, string no) { }

    public static void showMessage(string title, string message, string ok) { }

    public static void RedirectToAppStoreRatingPage(string appleId) { }

    public static void RedirectToWebPage(string urlString) { }

    public static void DismissCurrentAlert() { }

    public static void QuickRate() { }
}

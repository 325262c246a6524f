/*
 * Opens a link on iOS and sends a message to the Java side on Android; on other platforms, or
 * Android's VIVOAD channel, Open does nothing.
 */
namespace Lumora.Client.Economy;

/// <summary>The game's page in the platform's app store.</summary>
static class AppStore
{
    public static void Open()
    {
        var platform = App.DeviceManager.GetRunningPlatform();
        if (platform == RunningPlatform.Ios)
            Stage.Current.Host.System.OpenUrl($"https://apps.apple.com/app/id{GlobalConst.AppId}");
        else if (platform == RunningPlatform.Android && Android.GetChannel() != AndroidChannel.VIVOAD)
            Android.SendToJava(AndroidType.JumpToMarket);
    }
}

namespace Lumora.Client.Platform;

/// <summary>Not built yet.</summary>
public sealed class NotificationMgr : Singleton<NotificationMgr>
{
    public void Init() { }

    public void OnFocus(bool hasFocus) { }

    public void OpenNotificationSetting() => Android.SendToJava(AndroidType.OpenNoticeSetting);

    public void OnSendTokenError() { }

    public void RequstDeviceToken(bool reqPerm) { }
}

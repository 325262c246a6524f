namespace Lumora.Client.Platform;

/// <summary>The platform's local notifications. The desktop shows none, so most of it has no effect.</summary>
public sealed class LocalNotifications
{
    /// <summary>The notification by which the player opened the game, if any.</summary>
    public string? OpenedBy { get; set; }

    public void OnForeground() { }

    public void OnBackground() { }

    public string? GetLastNotification() => OpenedBy;

    public void DismissAllDisplayedNotifications() => OpenedBy = null;
}

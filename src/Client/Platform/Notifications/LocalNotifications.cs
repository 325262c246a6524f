namespace Lumora.Client.Platform;

/// <summary>The platform's local notifications. The desktop shows none, so this only keeps track of what it is told.</summary>
public sealed class LocalNotifications
{
    /// <summary>The notification by which the player opened the game, if any.</summary>
    public string? OpenedBy { get; set; }

    public bool InForeground { get; private set; }

    public void OnForeground() => InForeground = true;

    public void OnBackground() => InForeground = false;

    public string? GetLastNotification() => OpenedBy;

    public void DismissAllDisplayedNotifications() => OpenedBy = null;
}

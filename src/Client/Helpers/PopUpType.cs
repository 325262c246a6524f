namespace Lumora.Client.Helpers;

/// <summary>What a question is about. All are shown alike.</summary>
public enum PopUpType
{
    ALL = -1,
    NORMAL,
    NETWORK,
    REQUEST_NET,
    WINDOW_NET,
}

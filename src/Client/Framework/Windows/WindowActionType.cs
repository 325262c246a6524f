namespace Lumora.Client.Framework;

/// <summary>Older templates name one of these. It changes nothing.</summary>
public enum WindowActionType
{
    None,
    Default,
}

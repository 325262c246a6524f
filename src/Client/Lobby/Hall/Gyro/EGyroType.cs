namespace Lumora.Client.Lobby;

/// <summary>Which way the device has turned since the last frame.</summary>
public enum EGyroType
{
    NoRotate,
    ToUp,
    ToDown,
    ToLeft,
    ToRight,
}

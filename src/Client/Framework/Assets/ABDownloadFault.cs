namespace Lumora.Client.Framework;

/// <summary>Why a bundle was not downloaded.</summary>
public enum ABDownloadFault
{
    None,

    /// <summary>The line broke, or nothing came for a while.</summary>
    Network,

    /// <summary>It could not be stored.</summary>
    Disk,

    /// <summary>The server has no such file, or another one than the list names. To ask again would not help.</summary>
    NotOffered,
}

namespace Lumora.Client.Framework;

/// <summary>How far the download of a bundle is.</summary>
public enum ABDownloadState
{
    INIT,
    SUCCESS,
    ERROR,
    DOING,
}

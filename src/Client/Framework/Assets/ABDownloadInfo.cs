/*
 * Joins a bundle's listed values with the state, fault and request that ABDownloadManager sets
 * while fetching it.
 */
namespace Lumora.Client.Framework;

/// <summary>One bundle of the running batch.</summary>
public sealed class ABDownloadInfo
{
    public string name = "",
        localPath = "",
        md5 = "";

    [CalledByPatches]
    public uint crc;
    public ulong size;
    public ABDownloadState state;
    public ABDownloadFault fault;
    public WebRequest? request;

    /// <summary>
    /// Zero until a request is assigned.
    /// </summary>
    public ulong downloadedBytes => (ulong)(request?.ReceivedBytes ?? 0);
}

namespace Lumora.Client.Framework;

/// <summary>JSON keys of the bundle lists.</summary>
public static class ABJsonKey
{
    public const string ListKey = "abList",
        NameKey = "name",
        CrcKey = "crc",
        MD5Key = "md5",
        ResPath = "resPath",
        SizeKey = "size",
        IsAutoBuild = "isAutoBuild";
}

/// <summary>Names of downloads that are not made up from the names of their bundles.</summary>
public static class ABDownloadTaskName
{
    /// <summary>All bundles that have changed, at login.</summary>
    public const string AllDifAb = "AllDifAb";
}

public enum ABDownloadState
{
    INIT,
    SUCCESS,
    ERROR,
    DOING,
}

/// <summary>Download progress: megabytes received, megabytes in total, and the fraction done.</summary>
public delegate void AbProgressListener(float downloaded, float total, float downloadProgress);
public delegate void AbEndListener();
public delegate void AbErrorListner();

/// <summary>Options and callbacks of an on-demand download check.</summary>
public sealed class DownloadTaskData
{
    public bool showToast,
        showWindow,
        isSilence;
    public AbEndListener? endCallback;
    public AbErrorListner? error;
    public AbProgressListener? progress;
}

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
    public WebRequest? request;

    public ulong downloadedBytes => (ulong)(request?.ReceivedBytes ?? 0);
}

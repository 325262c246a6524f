namespace Lumora.Client.Framework;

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

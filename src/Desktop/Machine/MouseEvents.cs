using System.Collections.Concurrent;

namespace Lumora.Desktop.Machine;

/// <summary>
/// Every click and turn of the wheel, each with its place. The window library only samples the mouse once a frame: it misses a tap that
/// begins and ends between two frames, and on a slow machine a double click.
/// </summary>
abstract unsafe partial class MouseEvents
{
    static MouseEvents? listener;

    protected static ConcurrentQueue<MouseEvent> Heard { get; } = new();

    /// <summary>The next event in this window's coordinates, if there is one.</summary>
    public virtual bool TryTake(out MouseEvent next) => Heard.TryDequeue(out next);

    public bool IsEmpty => Heard.IsEmpty;

    /// <summary>
    /// Forgets what was heard before. Null where the system offers no way to listen. On Linux the process has one listener: the X
    /// libraries damage the memory when one thread closes a connection while another opens one.
    /// </summary>
    public static MouseEvents? Listen()
    {
        try
        {
            if (OperatingSystem.IsLinux())
                listener ??= new Linux();
            else if (OperatingSystem.IsWindows())
                listener = new Windows();
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException or PlatformNotSupportedException) { }
        Heard.Clear();
        return listener;
    }
}

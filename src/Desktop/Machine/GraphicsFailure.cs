using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Lumora.Desktop.Machine;

/// <summary>
/// Ends the program with a message when the driver lacks OpenGL 3.3. The window library crashes then, after a warning in its log, so
/// this reads the log. A trial window would cost every start half a second.
/// </summary>
static unsafe class GraphicsFailure
{
    /// <summary>The warning names the system's interface to OpenGL that failed.</summary>
    static readonly string[] signs = ["Description: WGL:", "Description: GLX:", "Description: EGL:", "Description: NSGL:"];

    /// <summary>Call it before the window opens.</summary>
    public static void Watch()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&Read);
    }

    /// <summary>Call it once the window is open.</summary>
    public static void EndWatch()
    {
        Raylib.SetTraceLogCallback(null);
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Read(int level, sbyte* text, sbyte* arguments)
    {
        string line = Logging.GetLogMessage((nint)text, (nint)arguments);
        if (level >= (int)TraceLogLevel.Error)
            Console.Error.WriteLine(line);
        if (!signs.Any(line.Contains))
            return;
        FailureMessage.Tell(
            line.Contains("Failed to load GLX")
                ? "No window can be opened without libGL. Please install it (Debian: sudo apt-get install libgl1)."
                : "No window could be opened. The game needs OpenGL 3.3: please update the graphics driver.",
            "显卡驱动不支持 OpenGL 3.3，请更新显卡驱动后再试。"
        );
        Environment.Exit(1);
    }
}

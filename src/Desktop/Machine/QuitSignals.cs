using System.Runtime.InteropServices;

namespace Lumora.Desktop.Machine;

/// <summary>Ends the program in order when the system asks it to end: at a log-out, a closed console, a "kill" or Ctrl+C.</summary>
public sealed class QuitSignals : IDisposable
{
    readonly Action quit;
    readonly PosixSignalRegistration[] signals;
    volatile bool holding;

    public QuitSignals(Action quit)
    {
        this.quit = quit;
        signals =
        [
            .. new[] { PosixSignal.SIGTERM, PosixSignal.SIGHUP, PosixSignal.SIGINT }.Select(signal =>
                PosixSignalRegistration.Create(signal, Answer)
            ),
        ];
    }

    void Answer(PosixSignalContext context)
    {
        context.Cancel = true;
        quit();
        if (!OperatingSystem.IsWindows() || context.Signal == PosixSignal.SIGINT)
            return;
        // Windows kills the program as soon as this returns, so it stays until the program has stored everything and ended.
        holding = true;
        Thread.CurrentThread.Join();
    }

    public void Dispose()
    {
        if (holding)
            return; // Windows would wait for the handler to return
        foreach (PosixSignalRegistration signal in signals)
            signal.Dispose();
    }
}

using System.Runtime.InteropServices;
using Microsoft.Win32;

namespace Lumora.Desktop.Machine;

/// <summary>Ends the program in order when the system asks it to end: at a log-out, a closed console, a "kill" or Ctrl+C.</summary>
public sealed class QuitSignals : IDisposable
{
    readonly Action quit;
    readonly PosixSignalRegistration[] signals;
    readonly ManualResetEventSlim stored = new();

    public QuitSignals(Action quit)
    {
        this.quit = quit;
        signals =
        [
            .. new[] { PosixSignal.SIGTERM, PosixSignal.SIGHUP, PosixSignal.SIGINT }.Select(signal =>
                PosixSignalRegistration.Create(signal, Answer)
            ),
        ];
        // Windows announces a log-out or shutdown only to windows, even when the program has a console.
        if (OperatingSystem.IsWindows())
            SystemEvents.SessionEnded += AnswerSessionEnd;
    }

    void Answer(PosixSignalContext context)
    {
        context.Cancel = true;
        quit();
        if (OperatingSystem.IsWindows() && context.Signal != PosixSignal.SIGINT)
            stored.Wait();
    }

    void AnswerSessionEnd(object sender, SessionEndedEventArgs end)
    {
        quit();
        stored.Wait();
    }

    /// <summary>Call this once everything is stored: Windows may kill the program as soon as its signal is answered.</summary>
    public void Dispose()
    {
        stored.Set();
        foreach (PosixSignalRegistration signal in signals)
            signal.Dispose();
        if (OperatingSystem.IsWindows())
            SystemEvents.SessionEnded -= AnswerSessionEnd;
    }
}

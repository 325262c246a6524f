using System.Runtime.InteropServices;

namespace Lumora.Desktop.Machine;

/// <summary>Ends the program in order when the system asks it to end: at a log-out, a "kill" or Ctrl+C.</summary>
public sealed class QuitSignals(Action quit) : IDisposable
{
    readonly PosixSignalRegistration[] signals =
    [
        .. new[] { PosixSignal.SIGTERM, PosixSignal.SIGHUP, PosixSignal.SIGINT }.Select(signal =>
            PosixSignalRegistration.Create(
                signal,
                context =>
                {
                    context.Cancel = true;
                    quit();
                }
            )
        ),
    ];

    public void Dispose()
    {
        foreach (PosixSignalRegistration signal in signals)
            signal.Dispose();
    }
}

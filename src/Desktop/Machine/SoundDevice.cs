using System.Runtime.InteropServices;
using System.Runtime.Versioning;
using Raylib_cs;

namespace Lumora.Desktop.Machine;

/// <summary>
/// The library's sound device. It dies when the system's sound server ends, and can be opened again when that runs. Used by one thread.
/// </summary>
sealed class SoundDevice
{
    /// <summary>Milliseconds between two attempts to open the device.</summary>
    public const int Retry = 5000;

    /// <summary>Milliseconds without a sign of life after which the device has died.</summary>
    const long LongestSilence = 3000;

    /// <summary>Milliseconds to wait for a device to close. One whose sound server hangs cannot before that goes on.</summary>
    const int LongestClose = 2000;

    /// <summary>Milliseconds between two attempts to wake the library.</summary>
    const int WakePause = 50;

    const int HeartbeatRate = 8000,
        HeartbeatFrames = 256;

    /// <summary>A silent stream. The library does not tell when the device has died, but then nobody consumes this any more.</summary>
    AudioStream heartbeat;
    long lastBeat,
        nextTry;

    /// <summary>The library keeps each device in the same memory, so none may open before the last has closed.</summary>
    static Task closing = Task.CompletedTask;

    public bool IsOpen { get; private set; }

    /// <summary>False when there is no device, or when the last attempt was a moment ago.</summary>
    public bool TryOpen()
    {
        if (Environment.TickCount64 < nextTry)
            return false;
        nextTry = Environment.TickCount64 + Retry;
        if (!HasClosed())
            return false;
        Raylib.InitAudioDevice();
        IsOpen = Raylib.IsAudioDeviceReady();
        if (!IsOpen)
            return false;
        heartbeat = Raylib.LoadAudioStream(HeartbeatRate, 16, 1);
        Raylib.PlayAudioStream(heartbeat);
        lastBeat = Environment.TickCount64;
        return true;
    }

    /// <summary>Call this after all sounds have been unloaded.</summary>
    public void Close()
    {
        Raylib.UnloadAudioStream(heartbeat);
        IsOpen = false;
        closing = Task.Run(Raylib.CloseAudioDevice);
        HasClosed();
    }

    public unsafe bool IsAlive()
    {
        long now = Environment.TickCount64;
        if (Raylib.IsAudioStreamProcessed(heartbeat))
        {
            short* silence = stackalloc short[HeartbeatFrames];
            new Span<short>(silence, HeartbeatFrames).Clear();
            Raylib.UpdateAudioStream(heartbeat, silence, HeartbeatFrames);
            lastBeat = now;
        }
        return now - lastBeat < LongestSilence;
    }

    /// <summary>Whether the last device, of this thread or one before, has closed.</summary>
    static bool HasClosed()
    {
        for (int waited = 0; !closing.Wait(WakePause) && waited < LongestClose; waited += WakePause)
            if (OperatingSystem.IsLinux())
                WakeLibrary();
        return closing.IsCompleted;
    }

    /// <summary>
    /// To close, the library waits for a thread of its own, which sleeps until the sound server says something: for ever, when that has
    /// ended. Any signal wakes it that the process handles. The thread has the name of the one that has opened the device.
    /// </summary>
    [SupportedOSPlatform("linux")]
    static void WakeLibrary()
    {
        using var handled = PosixSignalRegistration.Create(PosixSignal.SIGWINCH, _ => { });
        foreach (string thread in Directory.GetDirectories("/proc/self/task"))
            try
            {
                if (File.ReadAllText(Path.Combine(thread, "comm")).TrimEnd() == SoundThread.Name)
                    _ = tgkill(Environment.ProcessId, int.Parse(Path.GetFileName(thread)), WindowChanged);
            }
            catch (IOException) { } // it has just ended
    }

    const int WindowChanged = 28; // SIGWINCH, which does nothing else here

    [DllImport("libc")]
    static extern int tgkill(int process, int thread, int signal);
}

using System.Net.Sockets;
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

    /// <summary>Milliseconds that a living device needs at most to close.</summary>
    const int LongestClose = 2000;

    const int HeartbeatRate = 8000,
        HeartbeatFrames = 256;

    /// <summary>A silent stream. The library does not tell when the device has died, but then nobody consumes this any more.</summary>
    AudioStream heartbeat;
    long lastBeat,
        nextTry;

    /// <summary>The library waits for ever for its link to a dead sound server to end. Such a device is left behind.</summary>
    bool isAbandoned;

    public bool IsOpen { get; private set; }

    /// <summary>False when there is no device, or when the last attempt was a moment ago.</summary>
    public bool TryOpen()
    {
        if (Environment.TickCount64 < nextTry)
            return false;
        nextTry = Environment.TickCount64 + Retry;
        if (isAbandoned && !HasSoundServer())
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
        isAbandoned = isAbandoned || !Task.Run(Raylib.CloseAudioDevice).Wait(LongestClose);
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
            isAbandoned = false;
        }
        return now - lastBeat < LongestSilence;
    }

    /// <summary>Whether the sound server runs again. The library cannot tell a failure from the device that was abandoned.</summary>
    static bool HasSoundServer()
    {
        string folder = Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "";
        try
        {
            using var line = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
            line.Connect(new UnixDomainSocketEndPoint(Path.Combine(folder, "pulse", "native")));
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }
}

using Lumora.Desktop.Host;
using SDL;
using static SDL.SDL3;

namespace Lumora.Desktop.Machine;

/// <summary>The machine's default recording device. It is open only while the player talks.</summary>
public sealed unsafe class Microphone : IMicrophone
{
    /// <summary>Milliseconds to wait for the sound server: it may hang, and when it ends during a recording, the device never closes.</summary>
    const int LongestWait = 1000;

    /// <summary>While a device opens or closes, the library would let nobody open another.</summary>
    static Task busy = Task.CompletedTask;

    SDL_AudioStream* stream;

    /// <summary>ALSA lists a microphone even without a sound card; only opening it tells.</summary>
    public bool IsPresent()
    {
        if (stream != null)
            return true;
        var opened = Open();
        Release();
        return opened;
    }

    public bool Start()
    {
        Release();
        if (Open() && SDL_ResumeAudioStreamDevice(stream))
            return true;
        Release();
        return false;
    }

    public short[] Stop()
    {
        if (stream == null)
            return [];
        SDL_PauseAudioStreamDevice(stream);
        SDL_FlushAudioStream(stream);
        var samples = new short[VoiceClip.LongestRecording * VoiceClip.Rate];
        int bytes;
        fixed (short* first = samples)
            bytes = SDL_GetAudioStreamData(stream, (nint)first, samples.Length * sizeof(short));
        Release();
        return samples[..(Math.Max(bytes, 0) / sizeof(short))];
    }

    bool Open()
    {
        if (!busy.Wait(LongestWait))
            return false;
        var opening = Task.Run(OpenStream);
        busy = opening;
        if (opening.Wait(LongestWait))
            stream = (SDL_AudioStream*)opening.Result;
        else
            busy = opening.ContinueWith(late => Close(late.Result));
        return stream != null;
    }

    /// <summary>0 when there is no device.</summary>
    static nint OpenStream()
    {
        try
        {
            // The PulseAudio driver loses most of a recording from some sources. The environment variable of the same name still wins.
            if (OperatingSystem.IsLinux())
                SDL_SetHint("SDL_AUDIO_DRIVER", "pipewire,alsa,pulseaudio");
            if (SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) == 0 && !SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
                return 0;
        }
        catch (DllNotFoundException)
        {
            return 0;
        }
        var form = new SDL_AudioSpec
        {
            format = SDL_AudioFormat.SDL_AUDIO_S16LE,
            channels = 1,
            freq = VoiceClip.Rate,
        };
        return (nint)SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_RECORDING, &form, null, 0);
    }

    void Release()
    {
        if (stream == null)
            return;
        var old = (nint)stream;
        stream = null;
        busy = Task.Run(() => Close(old));
    }

    static void Close(nint stream) => SDL_DestroyAudioStream((SDL_AudioStream*)stream);
}

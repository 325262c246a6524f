using System.Collections.Concurrent;
using Lumora.Engine;
using Lumora.Engine.Platform;
using Raylib_cs;

namespace Lumora.Desktop.Machine;

/// <summary>
/// Plays audio on its own thread, so decoding never delays a frame and a slow frame never interrupts the music. Silent without an
/// audio device.
/// </summary>
public sealed class SoundThread : IAudioDevice, IDisposable
{
    /// <summary>
    /// Decoded sounds kept for the next time. A second takes 0.4 MB and a few milliseconds to decode, so only the frequent ones stay.
    /// </summary>
    const long MostKept = 6L << 20;

    /// <summary>Milliseconds between two steps of decoding the music.</summary>
    const int Tick = 10;

    /// <summary>Milliseconds after which the program ends without waiting for a device that does not answer.</summary>
    const int LongestEnd = 1000;

    /// <summary>The library keeps a sound as two channels of 32-bit samples.</summary>
    const long FrameSize = 2 * sizeof(float);

    sealed class Kept(Sound sound, long size)
    {
        public Sound Sound => sound;
        public long Size => size;
        public int LastUse;
        public int Playing;
    }

    public const string Name = "sound";

    /// <summary>The library has one device for the whole process: a thread that ends late must not meet the next one there.</summary>
    static readonly Lock oneDevice = new();

    readonly BlockingCollection<Action> orders = [];
    readonly Thread thread;
    readonly ILogSink log;

    // These fields are used only by the audio thread.
    readonly SoundDevice device = new();
    readonly Dictionary<string, Kept> sounds = [];
    readonly List<(Sound Copy, Kept Of)> playing = [];
    Music music;
    string? musicName; // also while there is no device
    byte[] musicFile = []; // decoded while it plays
    Sound? voice;
    bool hasMusic,
        isPaused;
    long kept;
    int uses;

    public SoundThread(ILogSink log)
    {
        this.log = log;
        thread = new Thread(Run) { IsBackground = true, Name = Name };
        thread.Start();
    }

    public void PlayMusic(string file) => Order(() => StartMusic(file));

    public void StopMusic() =>
        Order(() =>
        {
            EndMusic();
            musicName = null;
        });

    /// <summary>Nobody wants music from a minimised game.</summary>
    public bool IsMusicPaused
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Order(() => PauseMusic(value));
        }
    }

    public void PlaySound(string file) => Order(() => StartSound(file));

    public void PlayVoice(short[] samples, int rate) => Order(() => StartVoice(samples, rate));

    public void StopVoice() => Order(EndVoice);

    public void Dispose()
    {
        orders.CompleteAdding();
        thread.Join(LongestEnd);
    }

    void Order(Action order)
    {
        if (!orders.IsAddingCompleted)
            orders.Add(order);
    }

    void Run()
    {
        lock (oneDevice)
            UseDevice();
    }

    void UseDevice()
    {
        QuietSound.Begin();
        OpenDevice();
        if (!device.IsOpen)
            log.Write(LogLevel.Info, "No sound device: the game stays silent until there is one.");
        while (!orders.IsCompleted)
        {
            if (orders.TryTake(out Action? order, device.IsOpen ? Tick : SoundDevice.Retry))
                Guard(order);
            if (!device.IsOpen && !orders.IsAddingCompleted)
                OpenDevice();
            if (!device.IsOpen)
                continue;
            if (hasMusic && !isPaused)
                Raylib.UpdateMusicStream(music);
            EndFinished();
            if (!device.IsAlive())
            {
                log.Write(LogLevel.Info, "The sound device has died.");
                CloseDevice();
            }
        }
        if (device.IsOpen)
            CloseDevice();
    }

    void OpenDevice()
    {
        if (device.TryOpen() && musicName is { } name)
            Guard(() => StartMusic(name));
    }

    void CloseDevice()
    {
        EndMusic();
        EndVoice();
        foreach (var (copy, _) in playing)
            Raylib.UnloadSoundAlias(copy);
        foreach (Kept sound in sounds.Values)
            Raylib.UnloadSound(sound.Sound);
        playing.Clear();
        sounds.Clear();
        kept = 0;
        device.Close();
    }

    void Guard(Action order)
    {
        try
        {
            order();
        }
        catch (Exception e)
        {
            log.Write(LogLevel.Error, $"A sound could not be played: {e}");
        }
    }

    void StartMusic(string file)
    {
        EndMusic();
        musicName = file;
        if (!device.IsOpen)
            return;
        musicFile = ReadPinned(file);
        music = Raylib.LoadMusicStreamFromMemory(Path.GetExtension(file), musicFile);
        hasMusic = Raylib.IsMusicValid(music);
        if (!hasMusic)
        {
            log.Write(LogLevel.Error, $"The music {file} cannot be played.");
            return;
        }
        music.Looping = true;
        Raylib.PlayMusicStream(music);
        PauseMusic(isPaused);
    }

    void PauseMusic(bool pause)
    {
        isPaused = pause;
        if (!hasMusic)
            return;
        if (pause)
            Raylib.PauseMusicStream(music);
        else
            Raylib.ResumeMusicStream(music);
    }

    void EndMusic()
    {
        if (hasMusic)
            Raylib.UnloadMusicStream(music);
        hasMusic = false;
        musicFile = [];
    }

    /// <summary>
    /// Reads a file into memory that never moves. The sound library gets no paths, because on Windows it cannot open those with letters
    /// outside the system's code page.
    /// </summary>
    static byte[] ReadPinned(string file)
    {
        using FileStream stream = File.OpenRead(file);
        byte[] content = GC.AllocateUninitializedArray<byte>((int)stream.Length, pinned: true);
        stream.ReadExactly(content);
        return content;
    }

    static Sound Load(string file)
    {
        Wave wave = Raylib.LoadWaveFromMemory(Path.GetExtension(file), ReadPinned(file));
        Sound sound = Raylib.LoadSoundFromWave(wave);
        Raylib.UnloadWave(wave);
        return sound;
    }

    void StartSound(string file)
    {
        if (!device.IsOpen)
            return;
        if (!sounds.TryGetValue(file, out Kept? sound))
        {
            Sound loaded = Load(file);
            if (!Raylib.IsSoundValid(loaded))
            {
                log.Write(LogLevel.Error, $"The sound {file} cannot be played.");
                return;
            }
            sounds[file] = sound = new Kept(loaded, loaded.FrameCount * FrameSize);
            kept += sound.Size;
        }
        sound.LastUse = ++uses;
        sound.Playing++;
        ForgetOldest(); // only now, or the new sound would count as the oldest
        Sound copy = Raylib.LoadSoundAlias(sound.Sound); // shares the samples, so that a sound may overlap itself
        Raylib.PlaySound(copy);
        playing.Add((copy, sound));
    }

    unsafe void StartVoice(short[] samples, int rate)
    {
        EndVoice();
        if (!device.IsOpen)
            return;
        fixed (short* first = samples)
            voice = Raylib.LoadSoundFromWave(
                new Wave
                {
                    SampleCount = (uint)samples.Length,
                    SampleRate = (uint)rate,
                    SampleSize = 16,
                    Channels = 1,
                    Data = first,
                }
            );
        Raylib.PlaySound(voice.Value);
    }

    void EndVoice()
    {
        if (voice is { } old)
            Raylib.UnloadSound(old);
        voice = null;
    }

    void EndFinished()
    {
        for (int i = playing.Count - 1; i >= 0; i--)
        {
            if (Raylib.IsSoundPlaying(playing[i].Copy))
                continue;
            Raylib.UnloadSoundAlias(playing[i].Copy);
            playing[i].Of.Playing--;
            playing.RemoveAt(i);
        }
    }

    void ForgetOldest()
    {
        while (kept > MostKept)
        {
            string? oldest = sounds.Where(s => s.Value.Playing == 0).OrderBy(s => s.Value.LastUse).Select(s => s.Key).FirstOrDefault();
            if (oldest == null)
                return;
            kept -= sounds[oldest].Size;
            Raylib.UnloadSound(sounds[oldest].Sound);
            sounds.Remove(oldest);
        }
    }
}

namespace Lumora.Engine.Platform;

public sealed class HeadlessAudio : IAudioDevice
{
    /// <summary>The running track, or empty.</summary>
    public string Music { get; private set; } = "";
    public List<string> Sounds { get; } = [];
    public List<(short[] Samples, int Rate)> Voices { get; } = [];

    public void PlayMusic(string file) => Music = file;

    public void StopMusic() => Music = "";

    public void PlaySound(string file) => Sounds.Add(file);

    /// <summary>Whether the last voice message may still be playing: nobody has stopped it.</summary>
    public bool IsSpeaking { get; private set; }

    public void PlayVoice(short[] samples, int rate)
    {
        Voices.Add((samples, rate));
        IsSpeaking = true;
    }

    public void StopVoice() => IsSpeaking = false;
}

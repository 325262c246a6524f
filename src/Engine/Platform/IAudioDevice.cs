namespace Lumora.Engine.Platform;

/// <summary>One music track and any number of overlapping sounds. Files are OGG; a device that cannot play stays silent.</summary>
public interface IAudioDevice
{
    /// <summary>Loops a track from its start, replacing the current one.</summary>
    void PlayMusic(string file);
    void StopMusic();
    void PlaySound(string file);

    /// <summary>Plays mono samples, replacing the voice message that is playing.</summary>
    void PlayVoice(short[] samples, int rate);
    void StopVoice();
}

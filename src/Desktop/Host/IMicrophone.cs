namespace Lumora.Desktop.Host;

/// <summary>Records mono sound at <see cref="VoiceClip.Rate"/> samples a second. Scripts put a tone in its place.</summary>
public interface IMicrophone
{
    /// <summary>Whether there is a device that can be opened.</summary>
    bool IsPresent();

    /// <summary>False when the device cannot be opened.</summary>
    bool Start();

    /// <summary>Releases the device and returns the samples recorded since <see cref="Start"/>.</summary>
    short[] Stop();
}

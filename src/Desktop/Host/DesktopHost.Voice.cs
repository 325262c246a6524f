using System.Buffers.Text;
using System.Globalization;
using System.Text.Json.Nodes;
using Lumora.Client.Platform;

namespace Lumora.Desktop.Host;

/// <summary>Voice messages: recording the player's, and playing those of others.</summary>
public sealed partial class DesktopHost
{
    const string NoMicrophone = "没有找到麦克风";

    /// <summary>Null in tests and tools, which must not record real audio.</summary>
    public IMicrophone? Microphone { get; set; }

    bool HasPermission(string name) => name == "android.permission.RECORD_AUDIO" && Microphone?.IsPresent() == true;

    void StartRecording()
    {
        if (Microphone?.Start() == true)
            return;
        Toast(NoMicrophone);
        // The recording window waits for an answer, and keeps the music off until then.
        EndRecording();
    }

    void EndRecording()
    {
        var samples = Microphone?.Stop() ?? [];
        var clip = new JsonObject
        {
            ["data"] = samples.Length == 0 ? "" : Convert.ToBase64String(VoiceClip.Encode(samples)),
            ["duration"] = ((double)samples.Length / VoiceClip.Rate).ToString("0.###", CultureInfo.InvariantCulture),
        };
        Answer(ReceiveType.OnVoiceBase64, clip.ToJsonString());
    }

    void PlayVoice(string base64)
    {
        byte[] clip = Base64.IsValid(base64) ? Convert.FromBase64String(base64) : [];
        if (VoiceClip.IsValid(clip))
            stage.Host.Audio.PlayVoice(VoiceClip.Decode(clip), VoiceClip.Rate);
        else
            stage.Log.Warn($"A voice message of {base64.Length} characters was dropped: it is too long or not in the agreed form.");
    }
}

/*
 * Answers each voice call by giving the call's own name to NotThereYet.Tell; the arguments go
 * unused, so no clip is played from here.
 */
namespace Lumora.Client.TableUi;

/// <summary>Voice chat on the overlay. Not built yet.</summary>
public partial class GameUIView
{
    public void OnVoiceBase64(string clip) => NotThereYet.Tell("GameUIView.OnVoiceBase64");

    public void PlayVoice(byte[] bytes) => NotThereYet.Tell("GameUIView.PlayVoice");

    public void ShowVoiceChat(Direction direction, string text, int seconds, int bubbleId) => NotThereYet.Tell("GameUIView.ShowVoiceChat");

    public void HideVoiceChat(Direction direction) => NotThereYet.Tell("GameUIView.HideVoiceChat");
}

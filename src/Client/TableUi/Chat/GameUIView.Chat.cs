/*
 * Forwards the table's chat calls to TableChat and its voice calls to TableVoice, which hold the
 * behaviour, so both fields must be set before a call arrives. The exceptions are a tap on a
 * bubble, which goes to TouchItem, and OnBase64ToMp3, which only logs.
 */
namespace Lumora.Client.TableUi;

/// <summary>What the table asks of <see cref="TableChat"/> and <see cref="TableVoice"/>.</summary>
public partial class GameUIView
{
    public TableChat chat = null!;
    public TableVoice voice = null!;

    void OnChat() => chat.OnChat();

    public void OnTapChatBubble() => TouchItem();

    public void ShowInput(long uid, string text, int bubbleId) => chat.ShowInput(uid, text, bubbleId);

    /// <summary>
    /// The type is a ChatType as a number; typed text comes through ShowInput instead.
    /// </summary>
    public void ShowChat(long uid, int type, int id, long targetUid, int num, int bubbleId) =>
        chat.ShowChat(uid, type, id, targetUid, num, bubbleId);

    public void ShowChatBubble(Direction dir, string des, int bubbleId, float time, bool needShowDot) =>
        chat.ShowChatBubble(dir, des, bubbleId, time, needShowDot);

    void OnVoiceChatStart() => voice.OnVoiceChatStart();

    public void OnVoiceBase64(string value) => voice.OnVoiceBase64(value);

    /// <summary>
    /// Writes the path to the debug log and plays nothing.
    /// </summary>
    public void OnBase64ToMp3(string path) => Log.Debug($"语音文件路径：{path}");

    public void PlayVoice(SoundClip clip) => voice.PlayVoice(clip);

    public void PlayVoice(byte[] bytes) => voice.PlayVoice(bytes);

    public void ShowVoiceChat(Direction direction, string text, int seconds, int bubbleId) =>
        voice.ShowVoiceChat(direction, text, seconds, bubbleId);

    public void HideVoiceChat(Direction direction) => voice.HideVoiceChat(direction);
}

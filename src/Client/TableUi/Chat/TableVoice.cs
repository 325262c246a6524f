using System.Buffers.Text;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>The voice button, the bubbles of voice messages, and the hand-over of recordings to and from the host.</summary>
public sealed class TableVoice : OverlayElement
{
    const string RecordPermission = "android.permission.RECORD_AUDIO";

    public SceneObject VChatBtn = null!;

    bool isMySaying;

    public override void Open() => VChatBtn.SetActive(IsFriendRoom && !IsLevel && Room is { voiceSwitch: true });

    public override void RoomGone() => VChatBtn.SetActive(false);

    /// <summary>What a friend is saying belongs to his room.</summary>
    protected override void OnDestroy() => Stage.Host.Audio.StopVoice();

    public void OnVoiceChatStart()
    {
        if (isMySaying)
            GameUtils.ToastTips("正在播放语音中，请稍候");
        else if (Android.SendToJava(AndroidType.HasPermission, RecordPermission) == "0")
            Android.SendToJava(AndroidType.REQUEST_MICROPHONE_PERMISSION);
        else
            InnerVoiceStart();
    }

    /// <summary>Opens the recorder; the microphone is allowed.</summary>
    static void InnerVoiceStart()
    {
        if (!App.WindowManager.IsShow(WindowConst.VoiceChat))
            App.WindowManager.Open(WindowConst.VoiceChat);
    }

    /// <summary>The host's finished recording: JSON with "data" in Base64 and "duration" in seconds.</summary>
    public void OnVoiceBase64(string value)
    {
        var clip = value == "" ? null : Json.Parse(value);
        var data = clip.Text("data");
        var seconds = clip.Double("duration");
        Log.Debug($"接收原生录音数据：{data.Length}");
        Log.Debug($"原生录音时长：{seconds}");
        var wholeSeconds = (int)seconds;
        App.WindowManager.GetWindow<VoiceChatWindow>(WindowConst.VoiceChat)
            ?.VoiceCompleted(Base64.IsValid(data) ? Convert.FromBase64String(data) : [], wholeSeconds * 1000);
    }

    /// <summary>Plays a voice message that is already a sound file.</summary>
    public void PlayVoice(SoundClip clip) => Stage.Host.Audio.PlaySound(clip.File);

    /// <summary>Hands a recording to the host, which decodes and plays it.</summary>
    public void PlayVoice(byte[] bytes) => WeChatController.Instance.PlayRecord(Convert.ToBase64String(bytes));

    public void ShowVoiceChat(Direction direction, string text, int seconds, int bubbleId)
    {
        isMySaying = direction == Direction.Front;
        Overlay.chat.ShowChatBubble(direction, text, bubbleId, seconds, true);
    }

    public void HideVoiceChat(Direction direction)
    {
        if (direction == Direction.Front)
            isMySaying = false;
        Overlay.chat.HideBubble(direction);
    }
}

using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Table chat: phrases, emotions, typed text and the voice message queue.</summary>
public sealed partial class GameController
{
    const float ChatCooldown = 4;

    /// <summary>In milliseconds; the music and the queue wait as long as a clip claims to last.</summary>
    const int LongestVoice = 12_000;

    /// <summary>So many voice messages of one player wait at a time, or nobody else would be heard.</summary>
    const int MostWaiting = 3;

    /// <summary>False for some seconds after the local player has spoken.</summary>
    bool canChat = true;

    /// <summary>Voice messages waiting to be played, oldest first.</summary>
    public readonly List<VoiceData> VoiceList = [];
    public bool IsVoicing;

    /// <summary>Sends a chat message. Arguments: a <see cref="ChatType"/> or its number, id and optionally target, count and text.</summary>
    object? Chat(object?[] datas)
    {
        if (datas is not [var kind, int id, ..])
            return null;
        var type = (ChatType)Convert.ToInt32(kind);
        var target = datas.Length > 2 ? Convert.ToInt64(datas[2]) : -1;
        var count = datas.Length > 3 ? Convert.ToInt32(datas[3]) : -1;
        var text = datas.Length > 4 ? datas[4] as string ?? "" : "";
        if (!App.ConnManager.IsOnline)
        {
            GameUtils.ToastTips("网络已断开，消息没有发出");
            return null;
        }
        Close(WindowConst.ChatWindow);
        var free = type is ChatType.ChatTypeInteractionEmotion or ChatType.ChatTypePrayEmotion;
        if (!canChat && !free)
        {
            GameUtils.ToastTips("您发言太快了，请休息一会儿吧！");
            return null;
        }
        if (type == ChatType.ChatTypeInput && IsCoinMatch && Model.roundStatus == ERoundStatus.RoundEnd)
        {
            GameUtils.ToastTips("本局已结束，消息没有发出");
            return null;
        }
        if (Model.homeInfo is { HomeId: > 0 } room)
        {
            if (type == ChatType.ChatTypeInput)
                MahjongSocketCmd.SendChat(room.HomeId, text);
            else
                MahjongSocketCmd.ReqQuickTxt(room.HomeId, type, id, target, count);
            if (!free)
                canChat = false;
        }
        // The server echoes typed text to everyone; the other kinds are shown to the sender at once.
        if (type != ChatType.ChatTypePrayEmotion || !App.WindowManager.IsShow(WindowConst.RoundResult))
            Overlay?.chat.ShowChat(GameContext.Uid, (int)type, id, target, count, 0);
        if (!free)
            InvokeLater(() => canChat = true, ChatCooldown);
        return null;
    }

    void OnChat(object? body)
    {
        if (body is not PbMessage { ResHomeShortcutText: { } chat } || Overlay is not { } overlay)
            return;
        overlay.chat.ShowChat(chat.Uid, chat.Type, chat.Id, chat.TargetUid, chat.SendNum, chat.ClBubbleId);
        if (chat.Type == (int)ChatType.ChatTypePrayEmotion && chat.Uid != GameContext.Uid)
            BlessMgr.Instance.PlayBless(BlessMgr.Instance.GetBlessData(chat.Id), chat.SendNum, seat: TableSeats.SeatOf(chat.Uid));
    }

    void OnInput(object? body)
    {
        if (body is not PbMessage { ResHomeInputChat: { } chat })
            return;
        if (chat.Uid == GameContext.Uid)
            TextDraft.Forget(ChatMgr.Draft);
        Overlay?.chat.ShowInput(chat.Uid, chat.InputText, chat.ClBubbleId);
    }

    // ---- voices ----

    void OnVoiceChat(object? body)
    {
        if (body is not PbMessage { PushStageVoiceChat: { Msg: { } voice } chat })
            return;
        if (voice.Duration > LongestVoice)
        {
            Log.Warn($"A voice message of {voice.Duration} ms was dropped.");
            return;
        }
        var said = new VoiceData(voice.Data.ToByteArray(), TableSeats.SeatOf(chat.Sender), (int)voice.Duration, chat.ClBubbleId);
        if (IsVoicing)
        {
            if (VoiceList.Count(waiting => waiting.dir == said.dir) < MostWaiting)
                VoiceList.Add(said);
            return;
        }
        App.AudioManager.StopMusic();
        IsVoicing = true;
        PlayVoice(said);
    }

    void PlayVoice(VoiceData said)
    {
        if (Overlay is not { } overlay)
            return;
        overlay.voice.PlayVoice(said.bytes);
        PlayCallBack(said.dir, said.duration, said.bubbleId);
        TimerManager.Instance.doOnce(said.duration, () => EndCallBack(said.dir));
    }

    /// <summary>Shows the speaking bubble of a voice message that has started.</summary>
    static void PlayCallBack(Direction dir, int duration, int bubbleId)
    {
        var seconds = duration / 1000;
        if (duration >= 0)
            Overlay?.voice.ShowVoiceChat(dir, $"{seconds}s 正在说话", seconds, bubbleId);
    }

    /// <summary>Hides the bubble, then plays the next message or resumes the music.</summary>
    void EndCallBack(Direction dir)
    {
        if (Overlay is not { } overlay)
            return;
        overlay.voice.HideVoiceChat(dir);
        if (VoiceList.Count == 0)
        {
            IsVoicing = false;
            App.AudioManager.ResumeMusic();
            return;
        }
        var next = VoiceList[0];
        VoiceList.RemoveAt(0);
        PlayVoice(next);
    }
}

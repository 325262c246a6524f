/*
 * Starts the microphone as the window opens, then lets OnFrame watch the pointer and a repeating
 * timer watch the length; whichever ends first calls OnVoiceChatEND. The audio comes back later
 * through TableVoice.OnVoiceBase64 into VoiceCompleted, which sends or discards it. The flag
 * recording guards against stopping twice, and completed marks that a result was taken or that the
 * window went away.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>Push to talk: records while the voice button is held, and sends at release unless the pointer slid up.</summary>
public sealed class VoiceChatWindow : BaseWindow
{
    /// <summary>The longest recording, in steps of so many milliseconds, and the shortest one, in milliseconds.</summary>
    const int MostTicks = 20,
        Tick = 500,
        ShortestClip = 1000;
    const float CancelSlide = 40;

    public SceneObject Record = null!,
        Cancel = null!,
        TShort = null!,
        Pic1 = null!,
        Pic2 = null!,
        Pic3 = null!;
    public Text TimeTxt = null!,
        Des = null!;

    bool IsSend = true,
        recording,
        completed;
    int counter;
    float ClickObjY;

    /// <summary>
    /// Measured from the pointer's height at Open: with a start of 300, 340 is not yet slid up and
    /// 341 is.
    /// </summary>
    bool IsSlidUp => Stage.Host.Input.Pointer.Y - ClickObjY > CancelSlide;

    public override void Open(object?[] data)
    {
        base.Open(data);
        ClickObjY = Stage.Host.Input.Pointer.Y;
        VoiceStart();
        TimerManager.Instance.RestartLoop(Tick, OnInterval);
        App.AudioManager.StopMusic();
        ChangeStatus(Record, "鼠标上移，取消发送");
        // Must follow ChangeStatus, which empties the time.
        TimeTxt.Value = "0秒";
        UpdateRecording(0);
    }

    public override void Close(object?[] data)
    {
        Abandon();
        base.Close(data);
    }

    protected override void OnDestroy()
    {
        Abandon();
        base.OnDestroy();
    }

    /// <summary>The end of a round or of the scene may take the window away; the microphone must not stay on.</summary>
    void Abandon()
    {
        OnVoiceChatEND();
        TimerManager.Instance.clearTimer(OnClickClose);
        // If VoiceCompleted ran, it has already resumed the music. Setting completed below drops a
        // recording that arrives late and leaves a second Abandon nothing to resume.
        if (!completed)
            App.AudioManager.ResumeMusic();
        completed = true;
    }

    void VoiceStart()
    {
        Log.Debug("开始录音");
        recording = true;
        WeChatController.Instance.StartRecord();
    }

    protected override void OnFrame()
    {
        if (!recording)
            return;
        if (IsSlidUp)
        {
            // Cancelling sticks: moving back down does not set IsSend again.
            IsSend = false;
            ChangeStatus(Cancel, "松开鼠标，取消发送");
        }
        if (!Stage.Host.Input.PrimaryHeld)
            OnVoiceChatEND();
    }

    void OnInterval()
    {
        // Ticks 1 to 20 update the display, so tick 2 shows 1 second and tick 20 shows 10; tick
        // 21, after 10.5 seconds, stops the recording.
        if (++counter > MostTicks)
            OnVoiceChatEND();
        else if (!IsSlidUp)
        {
            UpdateRecording(counter - 1);
            TimeTxt.Value = $"{counter / 2}秒";
        }
    }

    void UpdateRecording(int step)
    {
        Pic1.SetActive(step % 3 == 0);
        Pic2.SetActive(step % 3 == 1);
        Pic3.SetActive(step % 3 == 2);
    }

    void ChangeStatus(SceneObject look, string hint)
    {
        foreach (var each in (SceneObject[])[Record, Cancel, TShort])
            each.SetActive(each == look);
        TimeTxt.Value = "";
        Des.Value = hint;
    }

    /// <summary>Stops the recording; the host then hands it to <see cref="VoiceCompleted"/>.</summary>
    public void OnVoiceChatEND()
    {
        if (!recording)
            return;
        recording = false;
        TimerManager.Instance.clearTimer(OnInterval);
        WeChatController.Instance.StopRecord();
    }

    /// <param name="duration">In milliseconds.</param>
    public void VoiceCompleted(byte[] obj, int duration)
    {
        if (completed)
            return;
        completed = true;
        recording = false;
        App.AudioManager.ResumeMusic();
        TimerManager.Instance.clearTimer(OnInterval);
        // TableVoice passes whole seconds times 1000, so 1.9 seconds arrive as 1000 and pass,
        // while 0.9 arrive as 0 and are too short.
        if (duration < ShortestClip)
        {
            ChangeStatus(TShort, "说话时间太短");
            TimerManager.Instance.doOnce(Tick, OnClickClose);
            return;
        }
        Log.Debug(IsSend ? "发送语音" : "向上滑动 取消了 发送语音");
        // Audio that was not valid Base64 arrives as an empty array and is not sent.
        if (IsSend && obj.Length > 0 && Model?.homeInfo is { } room)
            MahjongSocketCmd.VoiceChat(room.HomeId, obj, duration);
        App.WindowManager.CloseWindow(this);
    }
}

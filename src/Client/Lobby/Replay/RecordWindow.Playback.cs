using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Lobby;

/// <summary>Playing, stepping and seeking.</summary>
public sealed partial class RecordWindow
{
    enum PlayMode
    {
        /// <summary>After a pause, in which the frame before can be seen.</summary>
        Continue,
        StartNow,

        /// <summary>At once, and then no further.</summary>
        OneFrame,
    }

    const float FramePause = 0.6f,
        RoundResultPause = 7;

    /// <summary>Seconds in which the win and the horses are shown at the longest, before the round's result.</summary>
    const float LongestRoundEnd = 30;

    public Image playIcon = null!;

    int frame = -1,
        totalFrame;

    /// <summary>The mode of the playback in progress.</summary>
    PlayMode m_time;
    Sequence? sequence;

    /// <summary>The next frame to show; the table reflects all frames before it.</summary>
    [SetByCode]
    public int curFrame
    {
        get => frame;
        set
        {
            frame = Math.Min(value, FrameCount);
            UpdateProgress();
        }
    }

    public bool isPlaying
    {
        get;
        private set
        {
            field = value;
            playIcon.Sprite = value ? "recorder_pause" : "recorder_play";
        }
    }

    public int FrameCount => totalFrame + 1;

    public void OnPlayBtn()
    {
        HideRoundList();
        if (isPlaying)
        {
            Pause();
            return;
        }
        // After the end it plays from the start again.
        if (curFrame >= FrameCount)
        {
            curFrame = 0;
            GotoAndStop();
        }
        Resume();
    }

    public void OnForwardBtn()
    {
        isPlaying = false;
        Play(PlayMode.OneFrame);
        HideRoundList();
    }

    public void OnBackwardBtn()
    {
        curFrame--;
        GotoAndStop();
        HideRoundList();
    }

    public void Resume()
    {
        isPlaying = true;
        if (curFrame < FrameCount)
            HidePlayerPanel();
        Play(PlayMode.StartNow);
    }

    public void Pause() => Stop();

    public void Stop()
    {
        isPlaying = false;
        Cancel(ref sequence);
    }

    void Play(PlayMode mode)
    {
        m_time = mode;
        if (curFrame >= FrameCount)
        {
            Stop();
            return;
        }
        if (mode == PlayMode.Continue && Replay.BackStep(curFrame) > Replay.DataTotal())
            AwaitRoundResult(LongestRoundEnd);
        else
            Schedule(ref sequence, mode == PlayMode.Continue ? FramePause : 0, OnPlay);
    }

    /// <summary>The match's final result comes when the round's own result has been seen, which opens after the win and the horses.</summary>
    void AwaitRoundResult(float patience)
    {
        if (patience <= 0 || App.WindowManager.IsShow(WindowConst.RoundResult))
            Schedule(ref sequence, RoundResultPause, OnPlay);
        else
            Schedule(ref sequence, FramePause, () => AwaitRoundResult(patience - FramePause));
    }

    void OnPlay()
    {
        Cancel(ref sequence);
        if (!App.WindowManager.IsShow(WindowConst.Record) || curFrame >= FrameCount)
            return;
        foreach (var index in Replay.StepsOf(curFrame))
            Replay.Handler(index, Stop, false);
        curFrame++;
        if (m_time != PlayMode.OneFrame)
            Play(PlayMode.Continue);
    }

    /// <summary>Rebuilds the table from the start of the round up to <see cref="curFrame"/>, without animation.</summary>
    public void GotoAndStop()
    {
        curFrame = Math.Max(0, curFrame);
        var dataCurrent = Replay.BackStep(curFrame);
        Pause();
        Reset();
        CloseRView();
        Replay.Parser(true);
        if (Overlay is { } overlay)
        {
            overlay.laidAside.Reset();
            overlay.seatBadges.HideAbsence();
            overlay.autoPlay.Show(false);
            overlay.readyHandButton.Ting?.SetActive(false);
            foreach (var player in Model?.partnerList ?? [])
                overlay.seatBadges.ShowAutoPlay(player.Uid);
        }
        for (var index = 0; index < dataCurrent; index++)
            Replay.Handler(index, null, true);
        View?.StopAllHand();
        App.ControllerManager.GetController<GameController>(ControllerConst.Game)?.InnerReplayDesk(true, true);
        View?.InnerShowPoint(Model?.riverInfo?.LastRiverCardInfo);
        if (dataCurrent > Replay.DataTotal())
            Replay.ShowFinalTable();
        ShowTableMarks();
    }

    void Schedule(ref Sequence? slot, float seconds, Action work)
    {
        Cancel(ref slot);
        AddSequence(slot = Stage.Tweens.Sequence().AppendInterval(seconds).AppendCallback(work));
    }

    void Cancel(ref Sequence? slot)
    {
        if (slot == null)
            return;
        slot.Kill();
        RemoveSequence(slot);
        slot = null;
    }
}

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
        var wait =
            mode != PlayMode.Continue ? 0
            : Replay.BackStep(curFrame) > Replay.DataTotal() ? RoundResultPause
            : FramePause;
        Schedule(ref sequence, wait, OnPlay);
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

namespace Lumora.Client.Economy;

/// <summary>The marquee strip of the lobby and the table: one line of text that scrolls from right to left.</summary>
public sealed class RunHintWindow : BaseBehaviour
{
    public Text label = null!;

    /// <summary>The moving group; its position is the left edge of the text.</summary>
    public Transform hint = null!;

    /// <summary>Interface units a second.</summary>
    public float speed = 150;

    /// <summary>What lies over the strip when it is shown.</summary>
    public SceneObject? cover;

    float stripWidth,
        textWidth;
    int passesLeft;

    /// <summary>An interrupted text goes on where it was; a new one comes in from the right.</summary>
    bool isInterrupted;

    Sequence? broadSeq;

    /// <summary>Where the strip takes turns with other notices; none in the lobby.</summary>
    TableNotices? Notices => Object.GetComponentInParents<GameUIView>()?.notices;

    [CalledByPatches]
    public bool IsShow() => Object.ActiveSelf;

    public void ShowWindow(bool show)
    {
        if (!show)
            ClearWindow();
        else
            Object.SetActive(true);
    }

    /// <summary>The text waits, out of sight, while something covers it, and at a table while a call, a win or a sum plays.</summary>
    protected override void OnFrame()
    {
        const float fadeSpeed = 5;
        var waits = cover is { ActiveSelf: true } || Notices != null && TableNow.View?.gameAniView is { IsPlaying: true };
        if (waits)
            broadSeq?.Pause();
        else
            broadSeq?.Play();
        var group = Object.GetComponent<CanvasGroup>()!;
        group.Alpha = Math.Clamp(group.Alpha + (waits ? -fadeSpeed : fadeSpeed) * Stage.Clock.DeltaTime, 0, 1);
    }

    public void ClearWindow()
    {
        Notices?.Withdraw(this);
        Stop();
    }

    void Stop()
    {
        broadSeq?.Kill();
        Object.SetActive(false);
    }

    /// <param name="text">May be coloured with the server's font tags, which become colour tags.</param>
    public void PlayBroad(string text, int playNum)
    {
        ClearWindow();
        if (Notices != null && Visits.Current.IsGuest)
            return; // at a friend's table the way home stands here, and the notices are meant for his host
        label.Value = text.Replace("font color=0x", "color=#").Replace("font", "color");
        (passesLeft, isInterrupted) = (playNum, false);
        if (Notices is { } notices)
            notices.Add(this, NoticeRank.Background, TableNotices.Endless, Run);
        else
            Run(true);
    }

    void Run(bool on)
    {
        if (!on)
        {
            Stop();
            isInterrupted = true;
            return;
        }
        ShowWindow(true);
        Object.GetComponent<CanvasGroup>()!.Alpha = 0;
        stripWidth = Transform.Width;
        textWidth = label.Transform.Width = label.PreferredWidth;
        // The table's strip is so narrow that it would stand there empty until the first letters come.
        if (!isInterrupted)
            hint.LocalPosition = hint.LocalPosition with { X = Notices == null ? stripWidth / 2 : 0 };
        Move();
    }

    /// <param name="num">The passes that are left, this one included.</param>
    public void Play(int num)
    {
        passesLeft = num;
        hint.LocalPosition = hint.LocalPosition with { X = stripWidth / 2 };
        Move();
    }

    void Move()
    {
        broadSeq?.Kill();
        var end = -stripWidth / 2 - textWidth;
        broadSeq = Stage
            .Tweens.Play(Tween.MoveLocalX(hint, end, (hint.LocalPosition.X - end) / speed).With(Eases.Linear))
            .AppendCallback(() =>
            {
                if (passesLeft > 1)
                    Play(passesLeft - 1);
                else
                    App.MessageCenter.Dispatch(BroadCastController.StripFinished);
            });
        broadSeq.Owner = this;
    }
}

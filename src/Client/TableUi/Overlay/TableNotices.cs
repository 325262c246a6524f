using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>What a notice over the table is about. The highest one shows first.</summary>
public enum NoticeRank
{
    /// <summary>Stays until it is withdrawn, and shows whenever nothing else does.</summary>
    Background,
    Tip,

    /// <summary>About the round that is being played; the next round drops it.</summary>
    Round,

    /// <summary>Says what to do now, or answers a press, so it shows at once.</summary>
    Action,
}

/// <summary>
/// The short notices over the table. One shows at a time; the next waits until it has gone, and also while the player is asked for a
/// decision, a window is open, or a round begins or ends.
/// </summary>
public sealed class TableNotices : OverlayElement
{
    /// <summary>For a notice that stays until it is withdrawn.</summary>
    public const float Endless = float.PositiveInfinity;

    const float HintTime = 1.5f,
        Pause = 0.5f,
        AboveAutoPlay = 68,
        AboveButtons = 92;

    /// <summary>A notice has been seen after this part of its time. One that is interrupted before comes back for the rest.</summary>
    const float Enough = 0.5f;

    /// <summary>Windows that leave the table free.</summary>
    static readonly string[] besideTable = [WindowConst.Hint, WindowConst.CardRecordWindow, WindowConst.RequstMaskWindow];

    readonly List<Notice> notices = [];
    Notice? shown;
    double endsAt,
        nextAt;

    /// <summary>How far the line of text that shows has moved up; null while none shows.</summary>
    float? lifted;

    /// <summary>Shows a line of text above the own hand.</summary>
    /// <param name="rank">What it is about.</param>
    /// <param name="text">Also the key by which it can be withdrawn.</param>
    /// <param name="holds">See <see cref="Add"/>.</param>
    /// <param name="seconds">For how long.</param>
    public void Say(NoticeRank rank, string text, Func<bool>? holds = null, float seconds = HintTime) =>
        Add(
            text,
            rank,
            seconds,
            on =>
            {
                lifted = on ? Lift : null;
                if (on)
                    App.WindowManager.Open(WindowConst.Hint, text, true, lifted);
                else
                    App.WindowManager.Close(WindowConst.Hint);
            },
            holds
        );

    /// <param name="key">By which it can be withdrawn. A notice takes the place of an older one with the same key.</param>
    /// <param name="rank">What it is about.</param>
    /// <param name="seconds">For how long it shows.</param>
    /// <param name="show">Shows and hides it.</param>
    /// <param name="holds">False once the notice has lost its reason: it goes, whether it shows or still waits.</param>
    /// <param name="seen">Runs once the player has had the time to read it, such as to remember that it need not come again.</param>
    public void Add(object key, NoticeRank rank, float seconds, Action<bool> show, Func<bool>? holds = null, Action? seen = null)
    {
        Drop(old => old.Key.Equals(key) || rank == NoticeRank.Action && old.Rank == rank);
        notices.Add(new(key, rank, seconds, show, holds, seen));
        ShowNext();
    }

    /// <summary>Takes away a notice that has lost its reason. Called so often that it must not allocate.</summary>
    public void Withdraw(object key)
    {
        for (var i = 0; i < notices.Count; i++)
            if (notices[i].Key.Equals(key))
            {
                Remove(notices[i]);
                return;
            }
    }

    /// <summary>Takes away a notice that the player has pressed, or whose advice he has followed.</summary>
    public void Dismiss(object key)
    {
        foreach (var notice in notices.FindAll(notice => notice.Key.Equals(key)))
            notice.Seen?.Invoke();
        Withdraw(key);
    }

    /// <summary>Whether it shows or waits.</summary>
    public bool Has(object key) => notices.Exists(notice => notice.Key.Equals(key));

    public override void Reset() => Drop(notice => notice.Rank is NoticeRank.Round or NoticeRank.Action);

    protected override void OnFrame()
    {
        if (notices.Count == 0)
            return;
        for (var i = notices.Count - 1; i >= 0; i--)
            if (notices[i] == shown && Stage.Clock.Time >= endsAt || notices[i].Holds?.Invoke() == false)
                Remove(notices[i]);
        ShowNext();
        if (lifted != null && lifted != Lift)
            shown?.Show(true);
    }

    /// <summary>The table is hidden, and time stands still here.</summary>
    protected override void OnDisable()
    {
        if (!Overlay.IsGoing)
            Show(null);
    }

    void Drop(Predicate<Notice> isOver)
    {
        foreach (var notice in notices.FindAll(isOver))
            Remove(notice);
    }

    void Remove(Notice notice)
    {
        notices.Remove(notice);
        if (notice != shown)
            return;
        Show(null);
        Rest();
    }

    void Rest() => nextAt = Stage.Clock.Time + Pause;

    void ShowNext()
    {
        if (IsTableTaken)
            Rest();
        var next = shown != null && MayShow(shown) ? shown : null;
        foreach (var notice in notices)
            if (MayShow(notice) && (next == null || GoesBefore(notice, next)))
                next = notice;
        if (next != shown)
            Show(next);
    }

    bool MayShow(Notice notice) =>
        notice.Rank switch
        {
            NoticeRank.Action => !App.WindowManager.IsShow(WindowConst.ToastWindow),
            NoticeRank.Tip when Overlay.autoPlay.IsOn => false, // nobody is there to read it
            _ => Stage.Clock.Time >= nextAt,
        };

    /// <summary>By rank. One that shows already gives way only to an action, unless it is a background.</summary>
    bool GoesBefore(Notice notice, Notice other) =>
        notice.Rank > other.Rank && (other != shown || notice.Rank == NoticeRank.Action || other.Rank == NoticeRank.Background);

    void Show(Notice? next)
    {
        if (shown is { } last)
        {
            last.Show(false);
            last.Left = (float)(endsAt - Stage.Clock.Time);
            if (last.Left < last.Seconds * (1 - Enough))
            {
                notices.Remove(last);
                last.Seen?.Invoke();
            }
        }
        shown = next;
        if (next == null)
            return;
        endsAt = Stage.Clock.Time + next.Left;
        next.Show(true);
    }

    /// <summary>How far a line moves up for what stands above the own hand.</summary>
    float Lift =>
        View?.ActionPanel is { IsOffering: true } panel ? AboveButtons + panel.AboveMarks
        : Overlay.autoPlay.IsOn ? AboveAutoPlay
        : 0;

    /// <summary>Something else speaks to the player.</summary>
    bool IsTableTaken =>
        Model?.roundStatus is ERoundStatus.Preplay or ERoundStatus.Dice or ERoundStatus.RoundEnd
        || View?.GetIFrontHandView() is { IsDealing: true }
        || View?.ActionPanel is { IsOffering: true }
        || Overlay.startTips.Object.ActiveSelf
        || App.WindowManager.HasOpenExcept(besideTable);

    sealed record Notice(object Key, NoticeRank Rank, float Seconds, Action<bool> Show, Func<bool>? Holds, Action? Seen)
    {
        /// <summary>Seconds for which it has still to show.</summary>
        public float Left { get; set; } = Seconds;
    }
}

using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>
/// Knows that a round has ended whose result the player has not seen yet. The server is past it while the table still shows the
/// win, so whatever leads away from the table waits: until the result shows, and if it was asked for before, until he has read it.
/// </summary>
public sealed class UnreadResult : MonoSingleton<UnreadResult>
{
    /// <summary>Seconds after which no result is expected any more; a win is shown for less than eight.</summary>
    const float LongestWin = 10;

    /// <summary>Seconds in which the next window of the result opens, once one has closed.</summary>
    const float Pause = 0.3f;

    /// <summary>Seconds after which the player has seen how the round has ended, once the result shows.</summary>
    const float TimeToSee = 1;

    /// <summary>Tells the server what the player need not read again, by the rooms' numbers or as it has numbered its texts.</summary>
    static readonly Request<JsonNode> Seen = new("vmr/unread/seen");

    Action? leave,
        news;
    float left;

    /// <summary>The points of a friend match's rounds, and of how many he has seen or read how they have ended.</summary>
    IReadOnlyList<Bean_Desk_RoundItemPointInfo> rounds = [];
    int known;

    /// <summary>How often the player had asked for a seat, or to give one up, when the result opened.</summary>
    int seatRequests;

    /// <summary>No window has shown yet how the round has ended.</summary>
    public bool IsComing { get; private set; }

    static bool IsAtTable =>
        App.SceneController is { IsChanging: false } scenes
        && scenes.GetCurSceneKey() == SceneConst.Game
        && !GameMatchController.IsSearching
        && !IsReplay;

    static bool IsOpen => App.WindowManager.HasOpen(window => window.showsResult);

    /// <summary>What the win goes on with before its result.</summary>
    static bool IsShowingWin => App.WindowManager.HasOpen(window => window is BaseResultWindow or BigWinShareWindow);

    /// <summary>The player has seen how his round in this room has ended, or has read these texts.</summary>
    public static void Report(params IEnumerable<long> ids)
    {
        if (string.Join(',', ids) is { Length: > 0 } all) // other messages of the server have no number
            Seen.Load(("ids", all));
    }

    /// <summary>The server has told a round's end.</summary>
    public void Expect(Push_Desk_RoundEndInfo end)
    {
        if (!IsAtTable)
            return;
        (IsComing, left, rounds) = (true, LongestWin, end.RoundItemPointInfoList);
        known = Math.Min(known, rounds.Count - 1); // another match may have begun
    }

    /// <summary>Another round begins. In a friend match it waits for nobody: a line tells of a result that could not be seen.</summary>
    public void Skip()
    {
        if (IsComing && IsFriendRoom && rounds is { Count: var all and > 0 })
            GameUtils.ToastTips(TableReload.TellEnd([.. rounds.Skip(known)]), 5, onRead: () => known = all);
        Forget();
    }

    /// <summary>Leads away from the table, or asks whether to, now or when the player has read the result.</summary>
    public void Leave(Action way)
    {
        // In an open result he asks anew for what he wants then.
        if (IsComing || left > 0 && App.Socket.SeatRequests == seatRequests)
            leave = way;
        else
            way();
    }

    /// <summary>True if it keeps a scene change that would overtake the result.</summary>
    public bool Keeps(Action change)
    {
        if (IsComing)
            leave = change;
        return IsComing;
    }

    /// <summary>Tells the player what would cover the result, now or when he sees that.</summary>
    public void Tell(Action what)
    {
        if (IsComing)
            news += what;
        else
            what();
    }

    protected override void OnFrame()
    {
        if (left <= 0)
            return;
        var isOpen = IsOpen;
        if (!IsAtTable)
            Forget();
        else if (IsComing && (isOpen || Overlay?.roundEnd.IsShown == true) && !Stage.Host.System.Minimised)
            Show();
        else if (isOpen)
            left = Pause;
        else if (!IsComing || !IsShowingWin && !App.SocketMessageHandler.IsBehind)
            left -= Stage.Clock.DeltaTime;
        if (left <= 0)
            End();
    }

    void Show()
    {
        (IsComing, left, seatRequests, known) = (false, Pause, App.Socket.SeatRequests, rounds.Count);
        var room = Model?.homeInfo?.HomeId ?? 0;
        InvokeLater(() => Report(room), TimeToSee);
        var told = news;
        news = null;
        told?.Invoke();
    }

    void End()
    {
        var way = IsComing || App.Socket.SeatRequests == seatRequests ? leave : null;
        var told = news;
        Forget();
        told?.Invoke();
        way?.Invoke();
    }

    /// <summary>The player has gone, or another round begins.</summary>
    void Forget() => (IsComing, left, leave, news) = (false, 0, null, null);
}

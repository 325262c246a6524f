using System.Collections;

namespace Lumora.Client.Login;

/// <summary>
/// Takes the player to a friend's server and home again. Each server gets a stage of its own, on which nothing of the one before is
/// left. So a move ends this stage, and the program goes on with <see cref="Next"/>.
/// </summary>
public sealed class Visits
{
    /// <summary>
    /// Seconds until a neighbour has to answer, until the game in which the guest is has to answer if it also does elsewhere, and until he
    /// has to be at the table.
    /// </summary>
    const float AnswerTime = 4,
        StillThere = 2,
        ArrivalTime = 20;

    /// <summary>The lobby appears only after a while, and a greeting follows the toast at once.</summary>
    const float HomeToastTime = 4;

    /// <summary>Seconds between two notes of where the guest sits. A crash leaves him the last one.</summary>
    const float NoteStep = 10;

    /// <summary>Set once the player has read where his matches at friends' are recorded.</summary>
    const string RecordsKey = "visit.records-told";

    HostQuestion? question,
        wayBack;
    Task? following,
        knocking;
    Move? next;
    string toast = "";
    int closedRoom;
    bool hasAskedToReturn;

    public static Visits Current => Stage.Current.Single<Visits>();

    /// <summary>Where the player is a guest; null on his own server.</summary>
    public Visit? Visit { get; internal set; }

    public bool IsGuest => Visit != null;

    /// <summary>Whether an invitation leads to the player's own game.</summary>
    public Func<Invitation, bool> IsOwn { get; set; } = _ => false;

    /// <summary>
    /// Asks the neighbours in the network for the room with a number, in the game with a key or, if that is empty, in any. A game without a
    /// network has no neighbours.
    /// </summary>
    public Func<int, string, Task<Invitation?>> FindRoom { get; set; } = (_, _) => Task.FromResult<Invitation?>(null);

    /// <summary>Where the game goes on after this stage; null when it ends.</summary>
    public Move? Next =>
        next is { } move
            ? move with
            {
                Refusal = IsGuest && move.Setback == null ? PlayerInfoMgr.Instance.errorCode : PlayerInfoMgr.NoRefusal,
                Location = DeviceLocation.Instance.EnabledByUser ? DeviceLocation.Instance.LastFix : null,
                Uid = IsGuest ? GameContext.Uid : 0,
                Session = IsGuest ? PlayerInfoMgr.Instance.loginData?.session ?? "" : "",
                Toast = App.WindowManager.GetWindow<ToastWindow>(WindowConst.ToastWindow)?.tipsText.Value ?? "",
            }
            : null;

    /// <summary>Continues on this stage what the player has done on the one before.</summary>
    internal void Begin(Move move)
    {
        Visit = move.Visit;
        (DeviceLocation.Instance.EnabledByUser, DeviceLocation.Instance.LastFix) = (move.Location != null, move.Location);
        if (Visit != null)
        {
            var own = Stage.Current.Single<ClientSettings>();
            string[] services = [own.MapAddress, own.BundleHost, own.AnalyticsAddress, own.CloudStorageHost];
            Stage.Current.Single<Web>().Others = [.. services.Where(each => each.Length > 0).Select(each => new Uri(each).Authority)];
            PlatformUtils.SetFriendRoomId(Visit.Room);
            // He has agreed to go there, so he need not press the login button.
            App.LocalStorage.SetString(LocalStorageKey.DozLogin, "True");
            App.MainController.StartRoutine(Accompany(Visit));
        }
        else
        {
            GameUtils.openFriendRoom = false; // he comes to his lobby, whatever he has played elsewhere
            hasAskedToReturn = true;
            App.MainController.StartRoutine(KeptSeat.Watch(move.Uid, move.Session));
            // He was invited to the room, so it did exist, and his own server cannot know it.
            PlayerInfoMgr.Instance.errorCode =
                move.Refusal == (int)SocketErrno.E_HOME_NOT_EXIST ? (int)SocketErrno.E_HOME_STATUS_DISBAND : move.Refusal;
            if (move.Setback != null)
                Tell(move.Setback);
            else
                toast = move.Toast;
        }
    }

    public void ReturnToSeat()
    {
        if (GuestSeat.Visit is { } seat)
            Go(seat);
    }

    // ---- to a friend ----

    /// <summary>Whether the invitation leads to another game than the player's own and the one that he is in.</summary>
    public bool IsElsewhere(Invitation invitation) =>
        invitation.Server is { } server && !IsOwn(invitation) && server.Authority != new Uri(App.Http.serverUrl).Authority;

    /// <summary>Asks the player whether to follow an invitation to another server. Nothing is sent there before he agrees.</summary>
    /// <param name="invitation">It names the server.</param>
    /// <param name="declined">Runs when he does not want to go there.</param>
    /// <returns>False when something else is asked just now.</returns>
    public bool Offer(Invitation invitation, Action? declined = null)
    {
        if (question.IsAlive() || next != null)
            return false;
        // A rematch at his friend's may be the player's own room.
        var inviter = invitation.Host == PlayerInfoMgr.Instance.loginData?.userInfo?.nickname ? "" : invitation.Host;
        var visit = new Visit(invitation.Server!, invitation.Room, inviter) { Servers = invitation.Servers, Game = invitation.Game };
        var host = inviter.Length > 0 ? inviter : "好友";
        question = HostQuestion.Offer(
            "去好友的游戏里打牌？",
            $"<b>{Text.Literal(host)}</b> 邀请您打 <b>{Text.Literal(invitation.Match)}</b>\n房号 {invitation.Room}\n地址 {visit.Server.Authority}",
            "去打牌",
            () => Go(visit),
            declined
        );
        return true;
    }

    /// <summary>
    /// The player's own server does not know a room. A friend's may have it, so the neighbours in the network are asked before the player
    /// reads that it does not exist.
    /// </summary>
    /// <param name="room">The room's number.</param>
    /// <param name="notFound">Tells the player so.</param>
    public async Task Search(int room, Action notFound)
    {
        var search = FindRoom(room, "");
        if (!search.IsCompleted)
        {
            GameUtils.ShowRequstMask(); // the number is sent once
            GameUtils.ToastTips("正在附近找这个房间…", AnswerTime);
        }
        var found = await search;
        if (App.SceneController.GetCurSceneKey() != SceneConst.Hall)
            return; // he plays elsewhere by now
        GameUtils.HideRequstMask();
        GameUtils.HideTips();
        if (found != null)
            Offer(found);
        else
            notFound();
    }

    /// <summary>The guest is in this room now. A rematch has a new number.</summary>
    public void Remember(int room)
    {
        if (Visit == null || next != null)
            return;
        Visit = Visit with { Room = room };
        GuestSeat.Take(Visit, TableNow.IsMatchOn ? GuestSeat.LongestAbsence : 0);
    }

    /// <summary>
    /// The player is in his own lobby, where he reads why he is at home again. If the program has ended while he had a seat at a friend's, he
    /// is asked once whether to go back, provided that his friend's game has the room, or told that the match has not waited for him.
    /// </summary>
    public async Task EnterLobby()
    {
        if (toast.Length > 0)
            GameUtils.ToastTips(toast, HomeToastTime);
        toast = "";
        if (hasAskedToReturn || GuestSeat.Visit is not { } seat)
            return;
        hasAskedToReturn = true;
        var isLost = GuestSeat.IsLost;
        if (GuestSeat.TimeLeft == 0)
            GuestSeat.Leave();
        App.MainController.StartRoutine(KeptSeat.Watch(0, "")); // the lobby's greetings wait for its end
        var found = await FindRoom(seat.Room, seat.Game);
        if (App.SceneController.GetCurSceneKey() == SceneConst.Game)
            return;
        if (found != null)
            Offer(found with { Host = seat.Host }); // the room may be the guest's own
        else if (isLost)
            HostQuestion.Tell(
                "牌局已经结束",
                $"您离开超过五分钟，和 {(seat.Host.Length > 0 ? Text.Literal(seat.Host) : "好友")} 的牌局没有再等您"
            );
    }

    void Go(Visit visit)
    {
        if (knocking is not { IsCompleted: false })
            knocking = Knock(visit);
    }

    /// <summary>The player stays at home until the friend's game has answered.</summary>
    async Task Knock(Visit visit)
    {
        GameUtils.ToastTips("正在联系好友的电脑……", HostSearch.AnswerTime);
        var found = await HostSearch.Find(visit);
        GameUtils.HideTips();
        if (next != null)
            return;
        if (found is not { Game.Length: > 0 })
        {
            Tell(found == null ? Setback.Unreachable(visit) : Setback.Older(visit));
            return;
        }
        var user = PlayerInfoMgr.Instance.loginData.userInfo;
        var portrait = Path.GetFileNameWithoutExtension(user.avatarUrl);
        Leave(new() { Visit = found with { Nickname = user.nickname, Portrait = portrait, Gender = user.gender } });
    }

    void Tell(Setback setback)
    {
        question = wayBack = HostQuestion.Offer(setback.Title, setback.Advice, setback.Again, TryAgain);

        void TryAgain()
        {
            if (!setback.AsksForLocation)
                Go(setback.Visit);
            else
                GameUtils.AuthLocation(granted =>
                {
                    if (granted)
                        Go(setback.Visit);
                });
        }
    }

    /// <summary>The match is over: the player is not asked any more whether to go back to it.</summary>
    public void CloseWayBack()
    {
        if (wayBack.IsAlive())
            wayBack!.Dismiss();
    }

    // ---- home ----

    IEnumerator Accompany(Visit visit)
    {
        // Updates may take longer, and while they come the friend's game does answer.
        for (var since = Stage.Current.Clock.Time; Stage.Current.Clock.Time - since < ArrivalTime; )
        {
            yield return null;
            if (AssetBundleMgr.Instance.HoldsLogin || UpdateManager.Instance.HoldsLogin)
                since = Stage.Current.Clock.Time;
        }
        if (App.SceneController.GetCurSceneKey() != SceneConst.Game)
            GoHome(Setback.Unreachable(visit));
        while (next == null)
        {
            yield return Wait.Seconds(NoteStep);
            Remember(Visit!.Room);
        }
    }

    /// <summary>
    /// The friend's game does not answer. If it has another address by now, the guest goes on there, where the server leads him back to
    /// his table. If it answers where it was, only the connection is dead: this computer may have another address.
    /// </summary>
    public Task FollowHost() => following is { IsCompleted: false } ? following : following = LookForHost();

    async Task LookForHost()
    {
        // A key is needed, or any game could call itself the friend's.
        if (Visit is not { Game.Length: > 0 } visit || await HostSearch.Find(visit) is not { } found)
            return;
        // It may answer at several addresses, and the one in use after all.
        if (found.Server == visit.Server || await Stage.Current.Single<Web>().KeyOf(visit.Server, StillThere) == visit.Game)
            App.ConnManager.RenewSilentLine();
        else
            Leave(new() { Visit = found });
    }

    /// <summary>
    /// The connection to the friend's game is lost, and cannot be made again. Who reads the result of a match that has ended goes home when
    /// he has read it.
    /// </summary>
    public async Task LoseHost()
    {
        if (!IsRoomClosed)
            await FollowHost();
        if (PlayerReturn.LooksAtResult)
            return;
        if (IsRoomClosed)
            GameUtils.ToastTips("房间已解散"); // he reads it at home
        GoHome(IsRoomClosed ? null : Setback.Lost(Visit!));
    }

    /// <summary>The friend's server has closed the guest's room, so there is no seat to return to.</summary>
    public bool IsRoomClosed => Visit != null && closedRoom == Visit.Room;

    public void NoteClosed(int room) => closedRoom = room;

    /// <summary>The guest goes home while his match is running. He knows that it waits for him, and the lobby shows for how long.</summary>
    public void LeaveMatch()
    {
        GuestSeat.Take(Visit!, GuestSeat.LongestAbsence);
        Leave(new());
    }

    public void GoHome(Setback? setback = null)
    {
        if (next != null)
            return;
        if (setback == null)
        {
            TellWhereRecorded();
            GuestSeat.Leave();
        }
        else if (setback.SeatTime > 0)
            GuestSeat.Take(setback.Visit, setback.SeatTime);
        Leave(new() { Setback = setback });
    }

    /// <summary>He reads it at home, the first time that he has played a match to its end.</summary>
    static void TellWhereRecorded()
    {
        if (!PlayerReturn.LooksAtResult || App.LocalStorage.HasKey(RecordsKey))
            return;
        App.LocalStorage.SetInt(RecordsKey, 1);
        GameUtils.ToastTips("在好友那里打的牌局，战绩记在好友的游戏里");
    }

    void Leave(Move move)
    {
        if (next != null)
            return;
        next = move;
        Stage.Current.Host.System.Quit();
    }
}

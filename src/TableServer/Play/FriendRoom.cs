using System.Text.Json.Nodes;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>A friend room before its first round: joining, getting ready and kicking players.</summary>
sealed partial class FriendRoom : Room
{
    readonly Req_Stage_HomeCreate request;
    readonly Bean_Stage_HomeCreate_Basic_Rule options;
    readonly CoinRoom? row;

    /// <summary>Robots fill free seats until the owner kicks one; from then on the seats are kept for friends.</summary>
    bool robotsWelcome = true;
    IDisposable? arrival;

    /// <summary>The people whom an owner has kicked; they cannot come back.</summary>
    readonly HashSet<long> sentAway = [];

    /// <summary>Where they came from: a guest's program could come back at once with another account.</summary>
    readonly HashSet<string> addressesSentAway = [];

    /// <summary>Until this time, free seats are kept for invited friends.</summary>
    long robotsFrom;

    public FriendRoom(Tables tables, int id, Req_Stage_HomeCreate request)
        : base(tables, id, RoomKind.Friend, RulesOf(request))
    {
        this.request = request;
        options = request.BasicRule ?? new();
        row = tables.Catalogue.FriendRoom(request.Category);
        roundsToPlay = Math.Max(1, options.RoundNum);
    }

    /// <summary>Only the server opens rooms of the types without a creation form. They are played as the type is by itself.</summary>
    static GameRules RulesOf(Req_Stage_HomeCreate request) =>
        CanCreate(request.Category)
            ? GameRules.ForFriend(request.Category, request.BasicRule ?? new(), request.FanMap)
            : GameRules.ForType(request.Category) with
            {
                IsFriendRoom = true,
            };

    public override int ServerId => row?.ServerId ?? 0;
    public override string FanConfig => RoomText.FansOf(Rules);

    protected override JsonObject Options()
    {
        var text = RoomText.Of(request, row);
        text["roundNum"] = roundsToPlay;
        text["isFull"] = Players.Count >= Rules.Seats && RobotToReplace is null;
        return text;
    }

    public override int TimeToAct => options.SystemCountdownTime * 1000;
    public override int RoundsToPlay => roundsToPlay;
    public override bool IsQuick => options.QuickMode;
    public override bool AllowsVoice => options.VoiceSwitch;
    public override bool AllowsThrownEmotions => options.ToolSwitch;

    /// <summary>Only players who share their location may join.</summary>
    public bool AsksForLocation => options.PositionSwitch;

    public static bool CanCreate(int category) => RoomFormLayout.Of(category) is not null;

    /// <summary>A room that a robot opens, for a game type without a creation form.</summary>
    public static FriendRoom Hosted(Tables tables, int id, int category)
    {
        var room = new FriendRoom(
            tables,
            id,
            new()
            {
                Category = category,
                HomeType = (int)RoomKind.Friend,
                BasicRule = new()
                {
                    RoundNum = 4,
                    PlayerNum = 4,
                    SystemCountdownTime = 15,
                    ToolSwitch = true,
                    VoiceSwitch = true,
                },
            }
        );
        room.Found(tables.RobotPool.Hire([]));
        return room;
    }

    public void Found(Persona owner)
    {
        Owner = owner.Uid;
        Sit(owner, 1).State = PlayerState.Ready;
        WaitForFriendsOf(owner);
        ExpectRobot();
    }

    /// <summary>The player opened this room with the same options and still sits in it alone.</summary>
    public bool WasJustOpenedBy(long uid, Req_Stage_HomeCreate options) => Owner == uid && Players.Count == 1 && request.Equals(options);

    public bool HasSentAway(long uid) => sentAway.Contains(uid);

    public bool HasSentAway(IPlayerLink link) =>
        HasSentAway(link.Uid) || link.Entrance == Entrance.Guests && addressesSentAway.Contains(link.Address);

    public bool HasChairFor(long uid) =>
        State == RoomState.Waiting
        && !HasSentAway(uid)
        && (Players.Count < Rules.Seats || !Tables.Bank.Persona(uid).IsRobot && RobotToReplace is not null);

    Player? RobotToReplace => Players.LastOrDefault(player => player.IsRobot && player.Uid != Owner);

    /// <summary>Seats a player for whom there is a chair, see <see cref="HasChairFor"/>. In a full room it is a robot's.</summary>
    public void Join(Persona persona)
    {
        if (Players.Count >= Rules.Seats)
            SendAway(RobotToReplace!, kicked: false);
        Sit(persona, FreePlace(Rules.Seats));
        TellAll(new() { ResStageHomeJoin = new() { HomeInfo = Info() } });
        FreeAbandonedSeats();
        WaitForFriendsOf(persona);
        ExpectRobot();
    }

    public Refusal? Ready(Player player)
    {
        if (State != RoomState.Waiting)
            return Refusal.RoundRunning;
        player.State = PlayerState.Ready;
        TellAll(
            new()
            {
                ResStageHomeReady = new() { HomeInfo = Info(), PlayerInfo = player.Info(Id) },
            }
        );
        ExpectStart();
        return null;
    }

    /// <summary>A robot that owns the room starts the match soon after everybody is there and ready.</summary>
    void ExpectStart()
    {
        if (Find(Owner) is { IsRobot: true } host && IsComplete)
            LetRobot(
                host,
                after: (1200, 2500),
                () =>
                {
                    if (IsComplete)
                        StartBy(host);
                }
            );
    }

    /// <summary>Where robots are not welcome, nobody else may ever come.</summary>
    bool IsComplete => AllReady && (Players.Count == Rules.Seats || !robotsWelcome);

    bool AllReady => Players.All(player => player.Uid == Owner || player.State == PlayerState.Ready);

    public Refusal? StartBy(Player player)
    {
        if (player.Uid != Owner)
            return Refusal.NotTheOwner;
        if (State != RoomState.Waiting)
            return Refusal.RoundRunning;
        if (Players.Count < 2 || !AllReady)
            return Refusal.NotEverybodyReady;
        StartMatch();
        return null;
    }

    // Robots.

    void WaitForFriendsOf(Persona arrived)
    {
        if (!arrived.IsRobot)
            robotsFrom = Loop.Uptime + Tables.TimeForFriends;
    }

    /// <summary>Makes room for the friends who can come from now on, or lets robots in again when none can.</summary>
    public void ExpectFriends()
    {
        if (State != RoomState.Waiting || !HasPeople)
            return;
        robotsFrom = Loop.Uptime + Tables.TimeForFriends;
        if (Tables.TimeForFriends > 0)
            foreach (var robot in Players.Where(player => player.IsRobot && player.Uid != Owner).ToList())
                SendAway(robot, kicked: false);
        ExpectRobot();
    }

    /// <summary>Lets a robot come after a while if a seat is free for it.</summary>
    void ExpectRobot()
    {
        arrival?.Dispose();
        arrival = null;
        if (!robotsWelcome || State != RoomState.Waiting || Players.Count >= Rules.Seats)
            return;
        // A room with only robots keeps its last seat for a human player.
        if (!HasPeople && Players.Count == Rules.Seats - 1)
            return;
        arrival = Loop.After(
            (int)Math.Max(0, robotsFrom - Loop.Uptime) + Chance.Next(2500, 5000),
            () => Arrive(Tables.RobotPool.Hire(Players))
        );
    }

    void Arrive(Persona robot)
    {
        Join(robot);
        var player = Find(robot.Uid)!;
        LetRobot(player, after: (900, 2600), () => Ready(player));
    }

    /// <summary>Brings a robot from the previous match into the rematch.</summary>
    public void Invite(long robot) =>
        Loop.After(
            Chance.Next(1200, 4000),
            () =>
            {
                if (State == RoomState.Waiting && Players.Count < Rules.Seats && Tables.RobotPool.Hire(robot) is { } persona)
                    Arrive(persona);
            }
        );

    // Leaving.

    public override Refusal? Exit(Player player)
    {
        if (State != RoomState.Waiting)
            return Refusal.RoundRunning;
        if (player.Uid == Owner)
            return Disband(player);
        SendAway(player, kicked: false);
        if (!HasPeople)
            Close();
        return null;
    }

    void SendAway(Player player, bool kicked)
    {
        var gone = player.Info(Id);
        gone.Status = (int)PlayerState.Free;
        // The leaving player gets this message too, so it is sent first, with that player removed from the room record.
        var record = Info();
        record.JoinUidMap.Remove(player.Place);
        record.JoinPlayerMap.Remove(player.Uid);
        var news = new Res_Stage_HomeExit
        {
            HomeId = Id,
            HomeInfo = record,
            PlayerInfo = gone,
        };
        TellOthers(player, new() { ResStageHomeExit = news });
        // Only he learns whether he was kicked.
        Tell(player, new() { ResStageHomeExit = new(news) { IsKick = kicked } });
        StandUp(player);
        ExpectRobot();
        ExpectStart();
    }

    public Refusal? Kick(Player owner, long uid)
    {
        if (owner.Uid != Owner)
            return Refusal.NotTheOwner;
        if (State != RoomState.Waiting)
            return Refusal.RoundRunning;
        if (uid == Owner || Find(uid) is not { } player)
            return Refusal.NotInThisRoom;
        if (player.IsRobot)
            robotsWelcome = false;
        else
        {
            sentAway.Add(uid);
            addressesSentAway.Add(player.Ip);
        }
        SendAway(player, kicked: true);
        return null;
    }

    public Refusal? MakeOwner(Player owner, long uid)
    {
        if (owner.Uid != Owner)
            return Refusal.NotTheOwner;
        if (uid == Owner || Find(uid) is not { } heir)
            return Refusal.NotInThisRoom;
        Owner = uid;
        if (State == RoomState.Waiting)
        {
            owner.State = PlayerState.Joined;
            if (heir.State != PlayerState.Offline)
                heir.State = PlayerState.Ready;
        }
        TellAll(
            new()
            {
                PushStageHomeOwnerChange = new() { UidOrigin = owner.Uid, UidNew = uid },
            }
        );
        ExpectStart();
        return null;
    }
}

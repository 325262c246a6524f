using System.Text.Json.Nodes;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>
/// The base class of all rooms: seats, players and messaging. Subclasses decide how a match begins, what happens between rounds and what
/// the stakes are.
/// </summary>
abstract partial class Room(Tables tables, int id, RoomKind kind, GameRules rules)
{
    readonly List<Player> players = [];
    readonly List<long> confirmed = [];

    RobotChat? robotChat;

    protected Tables Tables { get; } = tables;
    public ServerLoop Loop => Tables.Loop;
    public Random Chance => Tables.Chance;
    public RobotChat RobotChat => robotChat ??= new RobotChat(this);

    public int Id { get; } = id;
    public RoomKind Kind { get; } = kind;

    /// <summary>Unique, since no two rooms open with the same number at the same time.</summary>
    public string Uuid { get; } = $"{tables.Loop.Now:x16}{id:x16}";

    /// <summary>What is played here. Whatever the client is told about it is written from this.</summary>
    public GameRules Rules { get; protected set; } = rules;
    public int Category => Rules.Category;

    /// <summary>The row of "home_config" that the room belongs to.</summary>
    public abstract int ServerId { get; }

    /// <summary>The room's options and rules as JSON. After a reconnect the client uses this as the whole room record.</summary>
    public string HomeConfig => Configurations.Write(Rules.Describe(Options()));
    public virtual string FanConfig => "[]";

    /// <summary>What the client must know of the room beside its rules.</summary>
    protected abstract JsonObject Options();

    public virtual int RoundsToPlay => 1;

    /// <summary>Pauses between moves are shorter. The players' time limits do not change.</summary>
    public virtual bool IsQuick => false;
    public virtual bool AllowsVoice => true;
    public virtual bool AllowsThrownEmotions => true;

    public long Owner { get; protected set; }
    public RoomState State { get; set; } = RoomState.Waiting;

    /// <summary>The players in seat order.</summary>
    public IReadOnlyList<Player> Players => players;
    public Round? Round { get; protected set; }

    /// <summary>A round has been dealt and is not over.</summary>
    public bool IsInRound => Round is { IsDealt: true, IsOver: false };

    /// <summary>Whether a human player is still in the room.</summary>
    public bool HasPeople => players.Any(p => !p.IsRobot && !p.Away);

    public Player? Find(long uid) => players.Find(p => p.Uid == uid);

    /// <summary>Lets a robot act as soon as a person might, unless it has lost its seat by then.</summary>
    /// <param name="after">The least and the most milliseconds that it takes.</param>
    public void LetRobot(Player robot, (int Least, int Most) after, Action act) =>
        Loop.After(
            Chance.Next(after.Least, after.Most),
            () =>
            {
                if (Find(robot.Uid) == robot)
                    act();
            }
        );

    // Stakes: points, which may fall below zero, unless a room plays for money.

    public virtual long Held(Player player) => player.Points;

    public virtual void Pay(IReadOnlyDictionary<long, long> changes, string reason)
    {
        foreach (var player in players)
            player.Points += (int)changes.GetValueOrDefault(player.Uid);
    }

    /// <summary>What one multiple is worth.</summary>
    public virtual long BasePoint => 1;

    /// <summary>What everybody pays the house before a round.</summary>
    public virtual long Fee => 0;
    public virtual bool HousePaysForLosers => false;

    /// <summary>The players vote on ending the match, and the question covers their tables.</summary>
    public virtual bool IsVoting => false;

    /// <summary>How plainly the robots play: 0 as well as they can, 1 like somebody who only draws and discards.</summary>
    public virtual double Carelessness => 0;

    /// <summary>Milliseconds for each decision; 0 for no time limit.</summary>
    public abstract int TimeToAct { get; }

    public int Pause(int milliseconds) => IsQuick ? milliseconds * 7 / 10 : milliseconds;

    /// <summary>Everybody has his tiles.</summary>
    public virtual void TilesDealt() { }

    public abstract void RoundEnded(RoundOutcome outcome);

    public void NoteSettled() => Tables.RoundSettled?.Invoke(this);

    public void NoteShieldsPaid(long uid, int count) => Tables.ShieldsPaid?.Invoke(this, uid, count);

    public int TakeShieldsKept(long uid) => Tables.ShieldsKept?.Invoke(this, uid) ?? 0;

    public void Keep(PlayedRound round) => Tables.Keep(round);

    /// <summary>
    /// Whether the offered win would cost the player what he plays for. He is warned before it counts, and auto-play passes it.
    /// </summary>
    public virtual bool IsUnwise(Question offer) => false;

    /// <summary>Called after a player has made a meld or won.</summary>
    public virtual void MeldLaid(Seat seat) { }

    /// <summary>A player has seen the result and wants to go on.</summary>
    public abstract Refusal? Confirm(Player player);

    /// <summary>Who wants to go on.</summary>
    protected IReadOnlyList<long> Confirmed => confirmed;

    /// <summary>False when the player had confirmed before. Then only he is told, since he may have missed the answer.</summary>
    protected bool NoteConfirmed(Player player)
    {
        var isNew = !confirmed.Contains(player.Uid);
        if (isNew)
            confirmed.Add(player.Uid);
        var push = new Push_Desk_RoundCloseSettle { UidList = { confirmed } };
        if (isNew)
            TellAll(new() { PushDeskRoundCloseSettle = push });
        else
            Tell(player, new() { PushDeskRoundCloseSettle = push });
        return isNew;
    }

    public abstract Refusal? Exit(Player player);

    /// <summary>Gives up the seat for one in another room; false where the player must stay.</summary>
    public virtual bool LeaveForAnother(Player player) => false;

    public virtual void PresenceChanged(Player player, bool online) { }

    // Reconnecting.

    /// <summary>Gives a returning player the seat back from auto-play. A snapshot request alone does not do this.</summary>
    public void Return(Player player)
    {
        if (!player.Away)
            return;
        player.Away = false;
        Round?.SetAutoPlay(player, false);
    }

    public Res_Home_Reload Snapshot(Player viewer)
    {
        var snapshot = new Res_Home_Reload
        {
            HomeInfo = Info(),
            DeskInfo = new()
            {
                HomeId = Id,
                Status = (int)State,
                HomeType = (int)Kind,
            },
            IsQuickMode = IsQuick,
        };
        Round?.AddTo(snapshot, viewer);
        AddTo(snapshot, viewer);
        return snapshot;
    }

    /// <summary>Adds the room's own state to a reconnect snapshot.</summary>
    protected virtual void AddTo(Res_Home_Reload snapshot, Player viewer) { }

    // Seats.

    /// <summary>The first free seat number at a table for that many; two players sit opposite each other.</summary>
    protected int FreePlace(int seats)
    {
        int[] places = seats switch
        {
            2 => [1, 3],
            3 => [1, 2, 4],
            _ => [1, 2, 3, 4],
        };
        return places.First(place => players.TrueForAll(player => player.Place != place));
    }

    protected Player Sit(Persona persona, int place)
    {
        var player = new Player(persona, place);
        players.Insert(players.TakeWhile(p => p.Place < place).Count(), player);
        if (!persona.IsRobot)
            Tables.Seated(persona.Uid, this);
        if (Kind == RoomKind.Friend)
            Tables.FriendSeated?.Invoke(player);
        return player;
    }

    /// <summary>Frees a seat. A player who has since joined another room stays in that one.</summary>
    protected void StandUp(Player player)
    {
        if (!players.Remove(player))
            return;
        confirmed.Remove(player.Uid);
        if (player.IsRobot)
            Tables.RobotPool.Dismiss(player.Uid);
        else
            Tables.Left(player.Uid, this);
    }

    /// <summary>Nobody decides anything more in the running round: the program ends.</summary>
    public virtual void LeaveToAutoPlay()
    {
        foreach (var player in players)
            if (!player.IsRobot)
                Round?.SetAutoPlay(player, true);
    }

    public virtual void EndWithProgram() => Close();

    protected virtual void Close()
    {
        State = RoomState.Over;
        Round?.Abandon();
        foreach (var player in players.ToArray())
            StandUp(player);
        Tables.Closed(this);
    }

    // Rounds.

    /// <summary>Prepares a round: the players in turn order from the dealer (a random one if the dealer has left), and the wall.</summary>
    protected (Player[] Players, Piece[] Tiles) SetTable(long dealer, IReadOnlyList<Piece>? lastTiles = null)
    {
        confirmed.Clear();
        var first = players.FindIndex(player => player.Uid == dealer);
        if (first < 0)
            first = Chance.Next(players.Count);
        Piece[] tiles;
        if (players.Find(player => Tables.PresetWalls.ContainsKey(player.Uid)) is { } player)
        {
            Tables.PresetWalls.Remove(player.Uid, out var laid);
            first = (players.IndexOf(player) + laid!.Dealer) % players.Count;
            tiles = laid.Build(Rules, Chance);
        }
        else if (Rules.NoShuffle && lastTiles is not null)
            tiles = [.. Wall.Reused(lastTiles, Chance)];
        else
            Chance.Shuffle(tiles = [.. Wall.Tiles(Rules)]);
        return ([.. players.Skip(first), .. players.Take(first)], tiles);
    }

    // Messages.

    public void Tell(Player player, PbMessage message)
    {
        if (player.IsRobot || player.Away)
            return;
        Tables.Send(player.Uid, message);
    }

    public void TellAll(PbMessage message)
    {
        foreach (var player in players)
            Tell(player, message);
    }

    public void TellOthers(Player speaker, PbMessage message)
    {
        foreach (var player in players)
            if (player != speaker)
                Tell(player, message);
    }

    public virtual Bean_Home_HomeInfo Info()
    {
        var info = new Bean_Home_HomeInfo
        {
            HomeId = Id,
            OwnerUid = Owner,
            Status = (int)State,
            HomeType = (int)Kind,
            Category = Category,
            ServerId = ServerId,
            HomeConfig = HomeConfig,
            HomeFanConfig = FanConfig,
            UUID = Uuid,
        };
        foreach (var player in players)
        {
            info.JoinUidMap[player.Place] = player.Uid;
            info.JoinPlayerMap[player.Uid] = player.Info(Id);
            if (player.UsesCard)
                info.CardUids.Add(player.Uid);
        }
        return info;
    }
}
